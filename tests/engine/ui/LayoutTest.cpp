#include "engine/ui/Layout.h"
#include "engine/device/Screen.h"
#include "engine/scene/Template.h"
#include "tests/engine/ui/UITest.h"

namespace {
class LayoutTest : public UITest {
protected:
    /// Upper left corners of the active children, from the parent's upper left corner.
    static std::string Places(const Scenode& node) {
        std::string places;
        const Rect area = UIRect::Of(node)->Area();
        for (const auto& child : node.Children()) {
            if (!child->IsActiveSelf()) continue;
            const Vec3 at = child->LocalPosition();
            const Rect own = UIRect::Of(*child)->Area();
            places += Str(at.x + own.x - area.x, ",", area.Top() - at.y - own.Top(), " ");
        }
        return places;
    }
    Scenode& Build(std::string_view layout) {
        const std::string text =
            Str("{ size: [100, 100], with: ", layout,
                ", a: { size: [10, 10] }, b: { size: [20, 30] }, c: { size: [30, 20], pivot: [0, 1] }, "
                "off: { active: false }, d: { size: [10, 10] } }");
        Scenode& node = Template::Parse(text, "box.yaml")->Create(canvas->Node());
        Engine::Step(0);
        return node;
    }
};
}

TEST_F(LayoutTest, SetsChildrenInOrder) {
    struct Case {
        const char *layout, *places;
    };
    for (const Case& c : {
             Case{"{ GridLayout: { cell: [40, 20] } }", "0,0 40,0 0,20 40,20 "},
             Case{"{ GridLayout: { cell: [30, 20], spacing: [5, 2], margins: [1, 3, 1, 0] } }", "1,3 36,3 1,25 36,25 "},
             Case{"{ GridLayout: { cell: [20, 20], columns: 3, align: LowerRight } }", "40,60 60,60 80,60 40,80 "},
             Case{"{ GridLayout: { cell: [20, 20], rows: 2, align: LowerRight } }", "60,60 60,80 80,60 80,80 "},
             Case{"{ LineLayout: { spacing: [5, 5] } }", "0,0 15,0 40,0 75,0 "},
             Case{"{ LineLayout: { vertical: true, align: MiddleCenter } }", "45,15 40,25 35,55 45,75 "},
             Case{"{ LineLayout: { align: MiddleLeft, margins: 10 } }", "10,45 20,35 40,40 70,45 "},
             Case{"{ GridLayout: { cell: [40, 20] }, SizeFitter: { width: false } }", "0,0 40,0 0,20 40,20 "},
         }) {
        SCOPED_TRACE(c.layout);
        EXPECT_EQ(Places(Build(c.layout)), c.places);
    }
}

TEST_F(LayoutTest, FollowsEveryChange) {
    Scenode& box = Build("{ LineLayout: { spacing: [5, 0] }, SizeFitter: { height: false } }");
    EXPECT_EQ(UIRect::Of(box)->Size(), Vec2(85, 100));
    box.Get("off").SetActive(true);
    box.Get("b").SetAsFirstSibling();
    UIRect::Of(box.Get("c"))->SetSize({50, 20});
    Engine::Step(0);
    EXPECT_EQ(Places(box), "0,0 25,0 40,0 95,0 200,0 ");
    EXPECT_EQ(UIRect::Of(box)->Size(), Vec2(210, 100));
    box.Get("off").Destroy();
    Layout::RunNow(box);
    EXPECT_EQ(Places(box), "0,0 25,0 40,0 95,0 ");
}

TEST_F(LayoutTest, FittersFollowThePicture) {
    const auto fits = [&](auto& image, const auto& picture) {
        image.Node().template Add<SizeFitter>();
        Engine::Step(0);
        image.SetPicture(picture);
        Engine::Step(0);
        return image.Area().Size();
    };
    const auto texture = std::make_shared<Texture>(30, 20);
    EXPECT_EQ(fits(*AddImage("icon", {0, 0}, {10, 10}).Get<Image>(), Sprite::Whole(texture)), Vec2(30, 20));
    EXPECT_EQ(fits(Add("photo", {0, 0}, {10, 10}).Add<RawImage>(), texture), Vec2(30, 20));
}

TEST_F(LayoutTest, SaysWhenThereIsNothingToLayOut) {
    const Quiet quiet;
    Scenode::Create("plain").Add<SizeFitter>();
    Engine::Step(0);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"layout of plain: plain has no rectangle"});
}

TEST_F(LayoutTest, KeepsProportions) {
    struct Case {
        const char* mode;
        Vec2 size;
    };
    for (const Case& c : {Case{"Inside", {200, 50}}, Case{"Around", {400, 100}}, Case{"WidthRules", {60, 15}},
                          Case{"HeightRules", {120, 30}}}) {
        Scenode& frame = Add("frame", {0, 0}, {200, 100});
        Scenode& box =
            Template::Parse(Str("{ size: [60, 30], with: { AspectFitter: { ratio: 4, mode: ", c.mode, " } } }"),
                            "b.yaml")
                ->Create(frame);
        Engine::Step(0);
        EXPECT_EQ(UIRect::Of(box)->Size(), c.size) << c.mode;
    }
}

TEST_F(LayoutTest, KeepsClearOfNotches) {
    Scenode& box = Add("safe", {0, 0}, {10, 10});
    box.Add<SafeArea>();
    const ScreenFacts before = Screen::Facts();
    ScreenFacts notched = before;
    notched.width = 960;
    notched.height = 540;
    notched.hiddenLeft = 30;
    notched.hiddenTop = 10;
    Screen::SetFacts(notched);
    Engine::Step(0);
    EXPECT_EQ(UIRect::Of(box)->OffsetMin(), Vec2(60, 0));
    EXPECT_EQ(UIRect::Of(box)->OffsetMax(), Vec2(0, -20));
    Screen::SetFacts(before);
}
