#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/battle/WarWindow.h"
#include "game/player/AttributeManager.h"
#include "game/shop/BuyVitalityWindow.h"
#include "game/shop/VitalityTimerWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

using namespace proto;

namespace {
class StaminaWindowsTest : public WindowTest {
protected:
    static void HoldDiamonds(int amount) {
        GCPropertyChangedStringBuf change;
        (*change.mutable_properties())[ALL_BOND_ROLE_PROPERTY] = Str(amount);
        Say(change);
    }
    static void Offer(int price, int left) {
        GCOpenBuyPowerDlgBuf offer;
        offer.mutable_cost()->set_amount(price);
        offer.set_buypower(120);
        offer.set_leftcount(left);
        Say(offer);
    }
    static std::string TextOf(std::string_view window, std::string_view name) {
        return UIManager::GetUI(window)->Get<Text>(name).GetText();
    }
    static void Press(std::string_view button) { UIManager::GetUI("BuyVitalityWindow")->Get<Button>(button).Click(); }
    static void TellTimes(int64_t next, int64_t all) {
        GCPowerTipsBuf times;
        times.set_nextrecovertime(next);
        times.set_finishrecovertime(all);
        Say(times);
    }

    GameServer m_server;
};
}

TEST_F(StaminaWindowsTest, TheOfferIsDrawnAndTaken) {
    HoldDiamonds(320);
    Offer(60, 2);
    const Ref<UIWindowBase> window = UIManager::GetUI("BuyVitalityWindow");
    EXPECT_EQ(TextOf("BuyVitalityWindow", "information_txt"), "花費60顆鑽石，購買120點體力？");
    EXPECT_EQ(TextOf("BuyVitalityWindow", "information2_txt"), "今日還可購買2次");
    EXPECT_EQ(TextOf("BuyVitalityWindow", "vitality_num_txt"), "120 ");
    const Color rest = window->Get<Text>("diamond_now_txt").Tint();
    HoldDiamonds(50);
    Engine::Step(0.01f);
    EXPECT_EQ(TextOf("BuyVitalityWindow", "diamond_now_txt"), "50 ");
    EXPECT_NE(window->Get<Text>("diamond_now_txt").Tint(), rest) << "too few";

    Press("yes_btn");
    EXPECT_EQ(m_server.Heard<CGBuyPowerBuf>().size(), 1u) << "the server decides";
    EXPECT_FALSE(UIManager::GetUI("BuyVitalityWindow"));
    GCBuyPowerBuf bought;
    bought.set_power(120);
    Say(bought);
    EXPECT_TRUE(UIManager::GetUI("GetItemWindow"));
    Say(GCCostFailDlgBuf());
    EXPECT_EQ(TextOf("UIPromptPopWindow", "prompt_txt"), "鑽石不足，是否前往購買鑽石");
    GCFuncListBuf functions;
    functions.add_funcinfolist()->set_functype(403);
    Say(functions);
    UIManager::GetUI("UIPromptPopWindow")->Get<Button>("confirm_btn").Click();
    EXPECT_TRUE(UIManager::GetUI("RechargeWindow"));
    GCCostFailDlgBuf elsewhere; // such as a place in the crystal
    elsewhere.mutable_cost()->set_currency(7);
    Say(elsewhere);
    EXPECT_EQ(TextOf("UIPromptPopWindow", "prompt_txt"), "月晶不足");
}

TEST_F(StaminaWindowsTest, AnOfferThatComesDuringAFightIsTooLate) {
    WarWindow::OpenWindow();
    Offer(60, 2);
    EXPECT_FALSE(UIManager::GetUI("BuyVitalityWindow"));
    WarWindow::CloseWindow();
    Offer(60, 2);
    EXPECT_TRUE(UIManager::GetUI("BuyVitalityWindow"));
}

TEST_F(StaminaWindowsTest, NothingIsBoughtOnceTheDayIsOver) {
    Offer(60, 0);
    EXPECT_TRUE(UIManager::GetUI("BuyVitalityWindow")->GetScenode("yes_btn").Get<Image>()->IsGrey());
    Press("yes_btn");
    EXPECT_EQ(m_server.Heard<CGBuyPowerBuf>().size(), 0u);
    EXPECT_EQ(TextOf("UIPromptPopWindow", "prompt_txt"), "今日購買次數不足");
}

TEST_F(StaminaWindowsTest, TheTipHangsWhereItWasTold) {
    constexpr Vec3 Place{1, 3, 0};
    const Ref<VitalityTimerWindow> tip = VitalityTimerWindow::OpenWindow();
    tip->SetPO(Place);
    for (int i = 0; i < 30; ++i) Engine::Step(0.01f); // it grows meanwhile
    const Vec3 hangs = tip->GetScenode("vitality_timer_nilc").Position();
    EXPECT_NEAR(hangs.x, Place.x, 1e-4f);
    EXPECT_NEAR(hangs.y, Place.y, 1e-4f);
}

TEST_F(StaminaWindowsTest, TheTipCountsDownAndAsksWhenAPointIsDue) {
    TellTimes(2500, 100'500);
    VitalityTimerWindow::OpenWindow();
    const auto times = [] {
        return TextOf("VitalityTimerWindow", "next_num_txt") + ", " + TextOf("VitalityTimerWindow", "all_num_txt");
    };
    EXPECT_EQ(times(), "00 : 00 : 02, 00 : 01 : 40");
    EXPECT_EQ(m_server.Heard<CGPowerTipsBuf>().size(), 1u);
    TellTimes(2500, 100'500);
    for (int i = 0; i < 2; ++i) Wait(1.1f);
    EXPECT_EQ(times(), "00 : 00 : 00, 00 : 01 : 38");
    Wait(1.1f);
    EXPECT_EQ(times(), "00 : 06 : 00, 00 : 01 : 37");
    EXPECT_GE(m_server.Heard<CGPowerTipsBuf>().size(), 1u);

    TellTimes(500, 0);
    Wait(2.1f);
    EXPECT_EQ(times(), "00 : 00 : 00, 00 : 00 : 00");
    EXPECT_EQ(m_server.Heard<CGPowerTipsBuf>().size(), 0u) << "all is back";
}
