#include "game/story/BulletScreenWindow.h"
#include "engine/ui/Image.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class BulletScreenWindowTest : public WindowTest {
protected:
    static void Wait(float seconds) {
        for (float passed = 0; passed < seconds - 0.05f; passed += 0.1f) Engine::Step(0.1f);
    }
    static int Count() { return UIManager::GetUI<BulletScreenWindow>()->m_uiRoot->ChildCount(); }
    static void PointAt(Vec2 fromMiddle) { Pointers::Push({PointerInput::Move, fromMiddle + Vec2{960, 540}}); }
};

TEST_F(BulletScreenWindowTest, ARemarkWaitsForWhoeverPointsAtIt) {
    BulletScreenWindow::OpenWindow();
    Wait(1.9f);
    EXPECT_EQ(Count(), 0);
    Wait(0.2f);
    ASSERT_EQ(Count(), 1);
    Wait(3);
    EXPECT_EQ(Count(), 2);

    const Ref<Scenode> remark = UIManager::GetUI<BulletScreenWindow>()->m_uiRoot->Child(0);
    const Ref<Image> plate = remark->Get("BG_Image").Get<Image>();
    Wait(5);
    EXPECT_EQ(plate->Tint().a, 0);
    PointAt(remark->LocalPosition().XY());
    Wait(0.1f);
    const float held = remark->LocalPosition().x;
    Wait(2);
    EXPECT_EQ(remark->LocalPosition().x, held);
    EXPECT_EQ(plate->Tint().a, 1);
    EXPECT_FALSE(Pointers::IsOverUI()) << "touches reach the story's buttons below it";

    PointAt({0, 535});
    Wait(10); // it takes as long for the rest as for the whole way
    EXPECT_NEAR(remark->LocalPosition().x, (held - 1300) / 2, 20);
    EXPECT_EQ(plate->Tint().a, 0);
    Wait(10.2f);
    EXPECT_FALSE(remark);
}
}
