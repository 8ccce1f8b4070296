/*
 * Leads through a guide of two steps, with its table and windows given as text. The boat step
 * begins the guide and waits for a touch on a button; the wind step ends it and waits for a call
 * of Next(). Clicks reach the guide as input events through InputManager. Saved records hold the
 * switch that allows guides and the mark of a finished one.
 */
#include "client/files/RecordManager.h"
#include "client/input/InputManager.h"
#include "engine/device/Files.h"
#include "engine/text/Text.h"
#include "spare/guide/GuideSystemBase.h"
#include "spare/guide/GuideWindowBase.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class GuideSystemTest : public WindowTest {
protected:
    GuideSystemTest()
        : WindowTest(
              {{"windows/GuideWindow.yaml", Files::Read("spare/guide/GuideWindow.yaml").value()},
               {"windows/IslandWindow.yaml",
                "{ window: { class: UIWindowBase }, bg: , root: { boat_btn: , sea_btn: } }"},
               {"tables/GuideData.txt",
                "key\tStartPoint\tEndPoint\tClickToNext\tCallToNext\tGuideWindowName\tGuideObjectName\tTipContent\n"
                "type\tBool\tBool\tBool\tBool\tString\tStringArray\tString\n"
                "boat\ttrue\t\ttrue\t\tIslandWindow\tboat_btn\tA boat.\n"
                "wind\t\ttrue\t\ttrue\t\t\t\n"}}) {
        ApplicationManager::s_launch = [](ApplicationManager&) {};
        ApplicationManager::Start({});
        UIManager::Init();
    }
    static void Click(const char* window, const char* control) {
        InputUIOnClickEvent click;
        click.m_name = window;
        click.m_compName = control;
        InputManager::Dispatch(click);
    }
};
}

TEST_F(GuideSystemTest, LeadsFromTouchToCallAndRemembersTheEnd) {
    GuideSyetem& guide = GuideSyetem::Instance();
    // A guide begins only at a row marked as StartPoint, and wind isn't one.
    EXPECT_FALSE(guide.CanStartGuide("wind"));
    guide.Start();
    ASSERT_TRUE(guide.IsStart());
    const auto tip = [] { return UIManager::GetUI<GuideWindow>()->GetScenode("Tips").IsActive(); };
    // The step points into IslandWindow, which isn't open yet.
    EXPECT_FALSE(tip());
    const auto island = UIManager::OpenUIWindow("IslandWindow"); // the step has waited for it
    EXPECT_TRUE(tip());
    EXPECT_EQ(island->GetHeightLightObjects().size(), 1u);

    // The right window with the wrong control, then the other way round: neither is the touch this
    // step wants.
    Click("IslandWindow", "sea_btn");
    Click("OtherWindow", "boat_btn");
    guide.Next(); // this step wants a touch
    EXPECT_EQ(island->GetHeightLightObjects().size(), 1u);
    Click("IslandWindow", "boat_btn");
    // The touch has led on to wind, which names no object and has no tip.
    EXPECT_TRUE(island->GetHeightLightObjects().empty());
    EXPECT_FALSE(tip());
    EXPECT_TRUE(guide.IsStart());

    guide.Next();
    EXPECT_FALSE(guide.IsStart());
    EXPECT_EQ(UIManager::GetUI("GuideWindow"), nullptr);
    // The record is kept under the key of the first step, boat, though wind was the last.
    EXPECT_TRUE(RecordManager::GetBoolRecord("GuideRecord", "boat", false));
    EXPECT_THROW(guide.Start("moon"), std::runtime_error);
}

TEST_F(GuideSystemTest, StaysAwayWhenSwitchedOff) {
    // The switch comes from the saved records, so it must be there before Start().
    RecordManager::SaveRecord("GuideRecord", "GuideSwitch", false);
    GuideSyetem::Instance().Start("boat");
    EXPECT_FALSE(GuideSyetem::Instance().IsStart());
}

TEST_F(GuideSystemTest, WhatPointsIntoAnotherWindowComesBack) {
    GuideWindow& guide = *UIManager::OpenUIWindow<GuideWindow>();
    const auto island = UIManager::OpenUIWindow("IslandWindow");
    const Scenode &boat = island->GetScenode("boat_btn"), &tips = guide.GetScenode("Tips");
    guide.ShowGuideUI("Tips", *island, "boat_btn", {5, 0, 0}, true);
    EXPECT_TRUE(tips.IsActive() && tips.IsBelow(boat)) << "it moves with the button";
    guide.ShowGuideUI("Tips", *island, "boat_btn", {5, 0, 0}, false);
    EXPECT_TRUE(tips.IsActive() && tips.IsBelow(guide.Node())) << "it stays where the button was";
    const Ref<Scenode> effect = guide.CreateEffect("buff_burn", *island, {}, true);
    EXPECT_TRUE(effect->IsBelow(island->Node()));
    guide.Clear();
    EXPECT_FALSE(tips.IsActive());
    // The effect may be destroyed or just hidden; an emptied Ref counts as gone.
    EXPECT_FALSE(effect && effect->IsActive());
    // After Clear() nothing of the guide may stay below a button of another window.
    EXPECT_EQ(boat.ChildCount(), 0);
}
