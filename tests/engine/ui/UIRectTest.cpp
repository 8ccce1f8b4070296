#include "tests/engine/ui/UITest.h"

using UIRectTest = UITest;

TEST_F(UIRectTest, LiesWhereItsAnchorsSay) {
    Scenode& parent = Add("parent", {0, 0}, {400, 200});
    UIRect::Of(parent)->SetPivot({0, 1}); // its rectangle runs from 0, -200 to 400, 0
    struct Case {
        const char* what;
        Vec2 min, max, pivot, delta, at;
        Vec2 size;
        Vec3 position;
    };
    for (const Case& c : {
             Case{"middle", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {50, 20}, {10, 5}, {50, 20}, {210, -95}},
             Case{"corner", {1, 0}, {1, 0}, {1, 0}, {50, 20}, {-8, 8}, {50, 20}, {392, -192}},
             Case{"whole parent", {0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {0, 0}, {400, 200}, {200, -100}},
             Case{"stretched across", {.25f, 1}, {.75f, 1}, {0, 1}, {-20, 30}, {10, 0}, {180, 30}, {110, 0}},
         }) {
        SCOPED_TRACE(c.what);
        UIRect& rect = *UIRect::Of(Add("child", c.at, c.delta, parent));
        rect.SetAnchors(c.min, c.max);
        rect.SetPivot(c.pivot);
        EXPECT_EQ(rect.Size(), c.size);
        EXPECT_EQ(rect.Node().LocalPosition(), c.position);
        rect.Node().SetLocalPosition({7, 8, 9});
        EXPECT_EQ(rect.Node().LocalPosition(), Vec3(7, 8, 9));
        EXPECT_EQ(rect.Size(), c.size);
    }
}

TEST_F(UIRectTest, DocksToEdgesAndKeepsItsOffsets) {
    Scenode& parent = Add("parent", {0, 0}, {400, 200});
    UIRect& rect = *UIRect::Of(Add("child", {3, 4}, {50, 20}, parent));
    rect.Dock(UIRect::Edge::Right, 10, 60);
    EXPECT_EQ(rect.AnchoredPosition(), Vec2(-40, 4));
    EXPECT_EQ(rect.Size(), Vec2(60, 20));
    rect.Dock(UIRect::Edge::Bottom, 5, 30);
    EXPECT_EQ(rect.OffsetMin(), Vec2(-70, 5));
    EXPECT_EQ(rect.OffsetMax(), Vec2(-10, 35));
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets({10, 20}, {-30, -40});
    EXPECT_EQ(rect.Size(), Vec2(360, 140));
    rect.SetSize({100, 100});
    EXPECT_EQ(rect.Size(), Vec2(100, 100));
}

TEST_F(UIRectTest, FollowsItsParentsSize) {
    Scenode& parent = Add("parent", {0, 0}, {400, 200});
    Scenode& middle = Add("middle", {0, 0}, {0, 0}, parent);
    UIRect::Of(middle)->Fill(10);
    Scenode& corner = Add("corner", {0, 0}, {10, 10}, middle);
    UIRect::Of(corner)->SetAnchors({1, 1}, {1, 1});
    EXPECT_EQ(corner.Position(), parent.ToWorld() * Vec3(190, 90));
    UIRect::Of(parent)->SetSize({600, 400});
    EXPECT_EQ(UIRect::Of(middle)->Size(), Vec2(580, 380));
    EXPECT_EQ(corner.Position(), parent.ToWorld() * Vec3(290, 190));
    // Under another parent it is measured anew, and the world placement stays when asked for.
    const Vec3 before = middle.Position();
    middle.SetParent(canvas->Node(), true);
    EXPECT_EQ(UIRect::Of(middle)->Size(), Vec2(1900, 1060));
    EXPECT_EQ(middle.Position(), before);
}

TEST_F(UIRectTest, CanvasShowsAtLeastItsReferenceOnEveryScreen) {
    struct Case {
        Vec2 pixels, canvas;
    };
    for (const Case& c : {Case{{1280, 720}, {1920, 1080}}, Case{{2400, 1080}, {2400, 1080}},
                          Case{{1024, 768}, {1920, 1440}}, Case{{1080, 1920}, {1920, 1920 * 1920.0f / 1080}}}) {
        Camera::SetScreenSize(c.pixels);
        Engine::Step(0);
        EXPECT_EQ(canvas->Size(), c.canvas);
        // The canvas's corner is the screen's, and a canvas unit is 1/108 of the world's.
        const std::array<Vec3, 4> corners = UIRect::Of(canvas->Node())->WorldCorners();
        const Vec3 corner = canvas->ShownBy()->WorldToScreen(corners[2]);
        EXPECT_NEAR(corner.x, c.pixels.x, 0.01f);
        EXPECT_NEAR(corner.y, c.pixels.y, 0.01f);
        EXPECT_FLOAT_EQ(corners[2].x * 108, c.canvas.x / 2);
    }
}
