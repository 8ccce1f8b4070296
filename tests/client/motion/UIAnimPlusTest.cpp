#include "client/motion/UIAnimPlus.h"
#include "engine/render/Picture.h"
#include "engine/ui/Image.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
class UIAnimPlusTest : public ClientTest {
protected:
    UIAnimPlusTest() {
        m_image.Node().SetLocalPosition({100, 0});
        AnimSystem::ClearAllAnim();
        Engine::Step(0); // the tweens join the frame
    }
    /// Where the picture is after each of the next frames.
    std::string Way(int frames, float seconds, bool upright = false) {
        std::string way;
        while (frames-- > 0) {
            Engine::Step(seconds);
            const Vec3 place = m_image.Node().LocalPosition();
            way += Str(std::round(upright ? place.y : place.x), " ");
        }
        return way;
    }

    Image& m_image = []() -> Image& {
        Scenode& node = Scenode::Create("picture");
        node.Add<UIRect>();
        return node.Add<Image>();
    }();
};
}

TEST_F(UIAnimPlusTest, ShakesAndComesBack) {
    UIAnimPlus::UIAnimPingPangX(m_image, 1, 4);
    EXPECT_EQ(Way(11, 0.025f), "100 50 100 150 100 50 100 125 100 100 100 ");
    UIAnimPlus::UIAnimPingPangY(m_image, 1, 2, 10, 20);
    EXPECT_EQ(Way(5, 0.05f, true), "-5 -20 -5 0 0 ");
    UIAnimPlus::UIAnimPingPangX(m_image, 1, -1);
    EXPECT_EQ(Way(6, 0.05f), "50 150 50 150 50 150 ") << "for ever";
    AnimSystem::StopAnim(Ref(m_image.Node()), true);
    EXPECT_EQ(Way(2, 0.05f), "100 100 ") << "unless it is stopped with its last call";
}

TEST_F(UIAnimPlusTest, ShakesThatOverlapEndWhereTheFirstBegan) {
    for (int i = 0; i < 3; ++i) {
        UIAnimPlus::UIAnimPingPangX(m_image, 1, 4);
        Way(1, 0.05f);
    }
    EXPECT_TRUE(Way(12, 0.05f).ends_with(" 100 100 "));
    m_image.Node().SetLocalPosition({200, 0});
    UIAnimPlus::UIAnimPingPangX(m_image, 1, 4);
    EXPECT_TRUE(Way(12, 0.05f).ends_with(" 200 200 "));
}

TEST_F(UIAnimPlusTest, SizesFromWhatIsThere) {
    UIRect& rect = *UIRect::Of(m_image.Node());
    UIAnimPlus::UIAnimSize(m_image, 2, 0);
    Engine::Step(0.1f);
    UIAnimPlus::UIAnimSize(m_image, 2, 0);
    Engine::Step(0.1f);
    EXPECT_EQ(rect.Size(), (Vec2{400, 400}));
    UIAnimPlus::UIAnimSize(m_image, {30, 40}, 0);
    Engine::Step(0.1f);
    EXPECT_EQ(rect.Size(), (Vec2{30, 40}));
}

TEST_F(UIAnimPlusTest, PopsExpressionsUp) {
    const MemoryAssets assets{{"art/joy.png", Picture{8, 8, std::vector<uint8_t>(256, 255)}.ToPng()}};
    Scenode& role = m_image.Node();
    UIAnimPlus::UIAnimExpression(m_image, "", {}, {1, 1});
    EXPECT_EQ(role.ChildCount(), 0);
    UIAnimPlus::UIAnimExpression(m_image, "joy", {5, 6}, {1, 1});
    const Scenode& joy = role.Child(0);
    EXPECT_EQ(joy.Name(), "joy");
    EXPECT_EQ(joy.LocalPosition(), Vec3(5, 6));
    std::string sizes;
    for (int i = 0; i < 4; ++i) {
        Engine::Step(0.15f);
        sizes += Str(UIRect::Of(joy)->Size().x, " ");
    }
    EXPECT_EQ(sizes, "9 9 8 8 ");
    UIAnimPlus::UIAnimExpression(m_image, "", {}, {1, 1});
    EXPECT_FALSE(joy.IsActiveSelf());
}
