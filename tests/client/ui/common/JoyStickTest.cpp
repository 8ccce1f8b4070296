#include "client/ui/common/JoyStick.h"
#include "engine/ui/Canvas.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class JoyStickTest : public WindowTest {
protected:
    JoyStickTest()
        : WindowTest({{"windows/StickWindow.yaml",
                       "{ window: { class: UIWindowBase }, root: {"
                       "a_img: { size: [300, 300], b_img: { size: [100, 100] }, with: { WIXELJoyStick: { content: "
                       "b_img } } },"
                       "c_img: { size: [300, 300], d_img: { size: [100, 100] }, with: { WIXELJoyStickBase: { content: "
                       "d_img } } },"
                       "e_img: { size: [300, 300], f_img: { size: [100, 100] }, ray_img: { active: false },"
                       "         with: { WIXELJoyStick_Ro: { content: f_img, rotate: ray_img, center: ray_img } } },"
                       "g_img: { size: [300, 300], h_img: { size: [100, 100] }, with: { WIXELJoyStick_BgMove: { "
                       "content: h_img } } },"
                       "i_img: { fill: true, j_img: { size: [300, 300], k_img: { size: [100, 100] } },"
                       "         with: { WIXELJoyStick_hide: { content: k_img, bg: j_img, rocker: j_img } } } } }"}}) {
        Camera::SetScreenSize({960, 1080});
        m_window = UIManager::OpenUIWindow("StickWindow");
    }
    void Do(PointerAct act, Vec2 position, Vec2 delta = {}) const {
        m_stick->OnPointer({.act = act, .position = position, .delta = delta});
    }

    Ref<UIWindowBase> m_window;
    Ref<JoyStick> m_stick;
};
}

TEST_F(JoyStickTest, TellsWhereItIsPushed) {
    struct Case {
        const char *stick, *handle;
        Vec2 moved; // by ten pixels each way
        bool tellsRelease;
    };
    const Case cases[] = {{"a_img", "b_img", {20, 10}, false},
                          {"c_img", "d_img", {10, 10}, true},
                          {"e_img", "f_img", {20, 20}, false},
                          {"g_img", "h_img", {20, 20}, true},
                          {"i_img", "k_img", {20, 10}, true}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.stick);
        m_stick = m_window->Get<JoyStick>(c.stick);
        const UIRect& handle = UIRect::Get(*m_window->Node().FindDeep(c.handle));
        std::vector<Vec3> told;
        m_stick->onJoyStick = [&](Vec3 direction) { told.push_back(direction); };

        Do(PointerAct::BeginDrag, {});
        Do(PointerAct::Drag, {}, {10, 10});
        EXPECT_EQ(handle.AnchoredPosition(), c.moved);
        Engine::Step(0.02f);
        ASSERT_EQ(told.size(), 1u);
        EXPECT_EQ(told.back(), Vec3(c.moved.x / 100, 0, c.moved.y / 100));
        Do(PointerAct::Drag, {}, {-3000, 0});
        Engine::Step(0.02f);
        EXPECT_NEAR(told.back().x, -1, 0.001f) << "the rim holds it";
        Do(PointerAct::EndDrag, {});
        Engine::Step(0.02f);
        EXPECT_EQ(told.size(), c.tellsRelease ? 3u : 2u);
        EXPECT_EQ(told.back() == Vec3(), c.tellsRelease);
        EXPECT_EQ(handle.AnchoredPosition(), Vec2());
    }
}

TEST_F(JoyStickTest, ComesToTheFingerOrFollowsIt) {
    m_stick = m_window->Get<JoyStick>("i_img");
    const Scenode& rocker = *m_window->Node().FindDeep("j_img");
    Engine::Step(0.02f);
    EXPECT_FALSE(rocker.IsActive());
    for (const PointerAct end : {PointerAct::Up, PointerAct::EndDrag}) {
        Do(PointerAct::Down, {240, 810});
        EXPECT_TRUE(rocker.IsActive());
        EXPECT_EQ(rocker.LocalPosition(), Vec3(-480, 270));
        if (end == PointerAct::EndDrag) Do(PointerAct::BeginDrag, {240, 810});
        Do(end, {});
        EXPECT_FALSE(rocker.IsActive());
    }

    m_stick = m_window->Get<JoyStick>("g_img");
    Do(PointerAct::BeginDrag, {480, 540});
    Do(PointerAct::Drag, {680, 540}, {200, 0});
    EXPECT_EQ(m_stick->Node().LocalPosition(), Vec3(300, 0)) << "the handle stays under the finger";
    Do(PointerAct::EndDrag, {680, 540});
    EXPECT_EQ(m_stick->Node().LocalPosition(), Vec3(-725.5f, -285.5f));
}
