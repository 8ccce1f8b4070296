#include "client/ui/Screen.h"
#include "engine/scene/Template.h"
#include "game/campaign/CampaignEvents.h"
#include "game/player/PlayerEvents.h"
#include "game/quests/QuestEvents.h"
#include "game/shop/ShopEvents.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/ui/BuyVitality.h"
#include "tests/client/ui/ServerStandIns.h"
#include "tests/client/ui/WindowTest.h"

class CounterWindow : public ScreenWindow<CounterWindow, class CounterCtrl> {
public:
    static Ref<CounterWindow> OpenWindow(int start);
    Routine ExitAnim() override {
        if (secondsToLeave > 0) co_await Seconds(secondsToLeave);
    }
    static inline float secondsToLeave = 0;
};

namespace {
struct UIRow_nilc : UIBaseNilc {
    Ref<Text> name_txt;
};
DESCRIBE(UIRow_nilc, name_txt)

struct UICounterRoot : UIBaseRoot {
    Ref<Text> name_txt;
    UIRow_nilc row_nilc;
};
DESCRIBE(UICounterRoot, name_txt, row_nilc)

struct CounterModel : UIBaseModel {
    Shown<int> number{this};
};

std::vector<std::string> s_drawn;

class CounterView : public UIBaseView<UIBaseBG, UICounterRoot, CounterCtrl, CounterModel> {
    void OnRefresh() override {
        s_drawn.push_back(Str(+Model().number, Root().GObj().IsActive() ? " shown" : " hidden"));
        Root().name_txt->SetText("screen");
        Root().row_nilc.name_txt->SetText("row");
        if (Model().number < 0) throw std::runtime_error("below zero");
    }
};
}

class CounterCtrl : public ScreenCtrl<CounterModel, CounterView> {
public:
    void Count(int by) { m_model.number = m_model.number + by; }
    void Start(int number) { m_model.number = number; }

private:
    void OnInit() override {
        Listen(OP_OPEN_MISSION_OK, [this] { Count(100); });
    }
    void OnShow() override {
        Listen(OP_TASK_DAILY_BTNUIUPDATE, &CounterCtrl::Count);
        RefreshOn(OP_CHANGE_GOLDCOIN, OP_CHANGE_VITALITY);
    }
};
SCREEN(CounterWindow)

Ref<CounterWindow> CounterWindow::OpenWindow(int start) { return OpenFilled(&CounterCtrl::Start, start); }

namespace {
constexpr std::string_view BuyVitalityTemplate = R"(
window: { camera: GuideUI, type: PopUp }
bg: { colse_btn: { fill: true } }
root:
  information_txt: { at: [0, 80] }
  information2_txt: { at: [0, 20] }
  yes_btn: { at: [-160, -150], yes_txt: }
  no_btn: { at: [160, -150], no_txt: }
  close_btn: { at: [330, 200] }
)";
constexpr std::string_view CounterTemplate = R"(
window:
bg:
root: { row_nilc: { name_txt: }, name_txt: }
)";

class ScreenTest : public WindowTest {
protected:
    ScreenTest()
        : WindowTest({{"windows/BuyVitalityWindow.yaml", std::string(BuyVitalityTemplate)},
                      {"windows/CounterWindow.yaml", std::string(CounterTemplate)}}) {
        s_drawn.clear();
    }
    ~ScreenTest() override { CounterWindow::secondsToLeave = 0; }
    static std::vector<std::string> DrawnIn(const std::function<void()>& act) {
        s_drawn.clear();
        act();
        Engine::Step(0.01f);
        Engine::Step(0.01f);
        return std::exchange(s_drawn, {});
    }
};
using Drawn = std::vector<std::string>;
}

TEST_F(ScreenTest, ShowsWhatTheServerSentAndReacts) {
    proto::GCOpenBuyPowerDlgBuf offer;
    offer.mutable_cost()->set_amount(50);
    offer.set_buypower(120);
    offer.set_leftcount(2);
    NetDataManage::latest<proto::GCOpenBuyPowerDlgBuf> = std::make_shared<proto::GCOpenBuyPowerDlgBuf>(offer);

    const Ref<BuyVitalityWindow> window = BuyVitalityWindow::OpenWindow();
    Engine::Step(0.01f);
    EXPECT_EQ(window->Get<Text>("information_txt").GetText(), "花費50顆鑽石，購買120點體力？");
    EXPECT_EQ(BuyVitalityWindow::OpenWindow(), window);

    window->Get<Button>("yes_btn").Click();
    EXPECT_EQ(ServerStandIns::said, "buys");
    EXPECT_EQ(window->windowStatus, WindowStatus::Close);
    EventFactoryClass::Broadcast(OP_CHANGE_BUY_POWER_NO);
    EXPECT_EQ(ServerStandIns::said, "too dear") << "heard while it is closed";
}

TEST_F(ScreenTest, DrawsOnceAFrameWhatHasChanged) {
    const Ref<CounterWindow> window = CounterWindow::OpenWindow(5);
    EXPECT_EQ(s_drawn, Drawn{"5 hidden"}) << "filled before it shows";
    const auto count = [](int by) { EventFactoryClass::Broadcast(OP_TASK_DAILY_BTNUIUPDATE, by); };

    EXPECT_EQ(DrawnIn([] {}), Drawn{"5 shown"});
    EXPECT_EQ(DrawnIn([] {}), Drawn{});
    EXPECT_EQ(DrawnIn([&] { count(1), count(1); }), Drawn{"7 shown"});
    EXPECT_EQ(DrawnIn([] { EventFactoryClass::Broadcast(OP_CHANGE_VITALITY); }), Drawn{"7 shown"});
    EXPECT_EQ(window->Get<Text>("name_txt").GetText(), "screen");
    EXPECT_EQ(window->GetScenode("row_nilc").Get("name_txt").Get<Text>()->GetText(), "row");

    CounterWindow::CloseWindow();
    EXPECT_EQ(DrawnIn([&] { count(1), EventFactoryClass::Broadcast(OP_OPEN_MISSION_OK); }), Drawn{})
        << "the first is not heard while it is closed";
    EXPECT_EQ(DrawnIn([] { UIManager::OpenUIWindow("CounterWindow"); }), Drawn{"107 shown"});

    const Quiet quiet;
    EXPECT_EQ(DrawnIn([&] { count(-200); }), Drawn{"-93 shown"}) << "a failure doesn't come back in every frame";
}

TEST_F(ScreenTest, DestroyedWhileOpenItNoLongerListens) {
    CounterWindow::OpenWindow(5);
    UIManager::DestroyAllUI();
    EventFactoryClass::Broadcast(OP_TASK_DAILY_BTNUIUPDATE, 1);
    EXPECT_EQ(DrawnIn([] { UIManager::OpenUIWindow("CounterWindow"); }), Drawn{"5 shown"});
}

TEST_F(ScreenTest, SaysWhichControlsATemplateLacks) {
    const auto missingIn = [](std::string_view yaml) {
        return ExpectedControls::MissingIn(Template::Parse(yaml, "CounterWindow.yaml")->Create());
    };
    EXPECT_EQ(missingIn(CounterTemplate), "");
    EXPECT_EQ(missingIn("{ window: , bg: , root: { name_txt: { kind: image } } }"), "name_txt, a Text; row_nilc");
    EXPECT_EQ(missingIn("window:"), "name_txt; row_nilc");
}

TEST_F(ScreenTest, FillsBeforeItShowsAndOpensTwiceForThatTheFirstTime) {
    std::string events;
    const auto note = [&](UIEvent event, char letter) {
        UISystemEvent::RegisterEvent("CounterWindow", event, [&events, letter] { events += letter; });
    };
    note(UIEvent::OnOpen, 'o'), note(UIEvent::OnClosed, 'c');
    const Ref<CounterWindow> window = CounterWindow::OpenWindow(1);
    EXPECT_EQ(events, "oco");
    EXPECT_EQ(CounterWindow::OpenWindow(2), window);
    CounterWindow::CloseWindow();
    CounterWindow::CloseWindow();
    EXPECT_EQ(CounterWindow::OpenWindow(3), window);
    EXPECT_EQ(events, "ococo");
    EXPECT_EQ(s_drawn, (Drawn{"1 hidden", "2 shown", "3 hidden"}));

    UIManager::DestroyAllUI();
    CounterWindow::secondsToLeave = 1;
    EXPECT_THROW(CounterWindow::OpenWindow(4), std::runtime_error) << "it would go as soon as it has come";
}
