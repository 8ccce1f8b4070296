/*
 * Runs one small counter window through opening, drawing, closing, failing and destruction, and
 * checks when it draws and what. The controller changes the model, the view adds the number and
 * the weather and records the sum in s_drawn, and the tests compare that record with what they
 * expect. Hooks in s_at let a test act inside the controller's OnInit and OnShow or the view's
 * OnRefresh. Both are globals, so the fixture empties them before each test.
 */
#include "client/ui/Screen.h"
#include "engine/render/Opacity.h"
#include "engine/scene/Template.h"
#include "tests/client/ui/WindowTest.h"

class CounterWindow : public ScreenWindow<CounterWindow, class CounterCtrl> {
public:
    using ScreenWindow::OpenUnlessOpen;
    using ScreenWindow::OpenWindow;
    // Declaring this overload hides the inherited OpenWindow, which is why the using declaration
    // above brings the one without arguments back.
    static Ref<CounterWindow> OpenWindow(int start);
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

constexpr EventCode<int> Counted{1};
constexpr EventCode<> Hundred{2}, Dawn{3};

struct Weather {
    int degrees;
};

struct CounterModel : UIBaseModel {
    Shown<int> number{this};
    Received<Weather> weather;
};

std::vector<int> s_drawn;
/// What a test has the screen do at some moment of its life.
struct {
    std::function<void(CounterCtrl&)> init, show, draw;
} s_at;

class CounterView : public UIBaseView<UIBaseBG, UICounterRoot, CounterCtrl, CounterModel> {
    void OnRefresh() override {
        // The sum is recorded before the draw hook runs, so a drawing whose hook throws still
        // counts. Without a weather message the number stands alone: 1 with 20 degrees gives 21,
        // and 1 with none gives 1.
        s_drawn.push_back(Model().number + (Model().weather ? Model().weather->degrees : 0));
        Root().name_txt->SetText("screen");
        Root().row_nilc.name_txt->SetText("row");
        if (s_at.draw) s_at.draw(Ctrl());
    }
};
}

class CounterCtrl : public ScreenCtrl<CounterModel, CounterView> {
public:
    void Count(int by) { m_model.number = m_model.number + by; }
    void Start(int number) { m_model.number = number; }

private:
    void OnInit() override {
        // Registered once for the life of the controller, so it is heard while the window is
        // closed too. Counted is registered in OnShow instead and is heard only while the window
        // is open.
        Listen(Hundred, [this] { Count(100); });
        if (s_at.init) s_at.init(*this);
    }
    void OnShow() override {
        // The hook comes before the listener, so a hook that throws leaves Counted unregistered.
        if (s_at.show) s_at.show(*this);
        Listen(Counted, &CounterCtrl::Count);
    }
};
SCREEN(CounterWindow)

Ref<CounterWindow> CounterWindow::OpenWindow(int start) { return OpenFilled(&CounterCtrl::Start, start); }

namespace {
constexpr std::string_view CounterTemplate = R"(
window:
bg:
root: { row_nilc: { name_txt: }, name_txt: }
)";

class ScreenTest : public WindowTest {
protected:
    ScreenTest() : WindowTest({{"windows/CounterWindow.yaml", std::string(CounterTemplate)}}) {
        s_drawn.clear();
        s_at = {};
    }
    // Returns what was drawn during act and the two frames after it. Drawings made at once by an
    // opening come first. The second frame would reveal a change that is drawn twice, and it gives
    // a drawing that causes another one time to show it.
    static std::vector<int> DrawnIn(const std::function<void()>& act) {
        s_drawn.clear();
        act();
        Engine::Step(0.01f);
        Engine::Step(0.01f);
        return std::exchange(s_drawn, {});
    }
};
using Drawn = std::vector<int>;
}

TEST_F(ScreenTest, DrawsTheNewestMessage) {
    NetDataManage::Add(Weather{20});
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(1); }), Drawn{21});
    // Two messages within one frame lead to a single drawing with the later one, 1 + 40 = 41.
    EXPECT_EQ(DrawnIn([] { NetDataManage::Add(Weather{30}), NetDataManage::Add(Weather{40}); }), Drawn{41});
    CounterWindow::CloseWindow();
    // Clearing the message while the window is closed draws nothing. The next opening shows 1 + 0,
    // so the number outlives the closing but the weather doesn't.
    EXPECT_EQ(DrawnIn([] { NetDataManage::Clear<Weather>(); }), Drawn{});
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(); }), Drawn{1});
}

TEST_F(ScreenTest, DrawsAtEachOpeningAndOnceAFrameWhatHasChanged) {
    const Ref<CounterWindow> window = CounterWindow::OpenWindow(5);
    EXPECT_EQ(s_drawn, Drawn{5}) << "before the player sees it";
    const auto count = [](int by) { EventFactoryClass::Broadcast(Counted, by); };

    EXPECT_EQ(DrawnIn([] {}), Drawn{});
    // Both counts fall into one frame: 5 + 1 + 1 = 7 is drawn once, and 6 never appears.
    EXPECT_EQ(DrawnIn([&] { count(1), count(1); }), Drawn{7});
    // The controller has no listener for Dawn and the number is unchanged, yet the open window
    // draws again.
    EXPECT_EQ(DrawnIn([] { EventFactoryClass::Broadcast(Dawn); }), Drawn{7}) << "it may show what that is about";
    EXPECT_EQ(window->Get<Text>("name_txt").GetText(), "screen");
    EXPECT_EQ(window->GetScenode("row_nilc").Get("name_txt").Get<Text>()->GetText(), "row");

    CounterWindow::CloseWindow();
    EXPECT_EQ(DrawnIn([&] { count(1), EventFactoryClass::Broadcast(Hundred); }), Drawn{})
        << "the first is not heard while it is closed";
    // Only the hundred was added while the window was closed, so 7 became 107.
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(); }), Drawn{107});
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(); }), Drawn{107}) << "tables may say something else now";
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(3); }), Drawn{3});
    // Opening by name through UIManager also redraws an open window, whereas OpenUnlessOpen below
    // leaves it alone.
    EXPECT_EQ(DrawnIn([] { UIManager::OpenGameUI("CounterWindow"); }), Drawn{3});
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenUnlessOpen(); }), Drawn{});
    EXPECT_EQ(UIManager::GetUI("CounterWindow"), window);
}

TEST_F(ScreenTest, FadesInAtEachOpeningAndAPopupGrowsIntoPlace) {
    const Ref<CounterWindow> window = CounterWindow::OpenWindow();
    window->m_UIType = UIType::PopUp;
    for (int opening = 0; opening < 2; ++opening) {
        CounterWindow::CloseWindow();
        CounterWindow::OpenWindow();
        // A hundredth of a second is early in the animation, so both opacity and scale are still
        // short of 1. The further 0.3 seconds complete it. The second round shows that the
        // animation starts afresh at a later opening.
        Engine::Step(0.01f);
        Scenode& root = *window->m_uiRoot;
        EXPECT_LT(root.Get<Opacity>()->Amount(), 0.5f);
        EXPECT_LT(root.LocalScale().x, 1);
        Engine::Step(0.3f);
        EXPECT_EQ(root.Get<Opacity>()->Amount(), 1);
        EXPECT_EQ(root.LocalScale().x, 1);
    }
}

TEST_F(ScreenTest, KnowsWhatIsNewSinceTheLastDrawing) {
    std::vector<bool> isNew;
    s_at.draw = [&](CounterCtrl& ctrl) { isNew.push_back(ctrl.GetModel().number.IsNew()); };
    DrawnIn([] { CounterWindow::OpenWindow(5); });
    DrawnIn([] { EventFactoryClass::Broadcast(Dawn); });
    // The number is 5 already, but opening with it again makes it new. The redraw for Dawn before
    // it didn't.
    DrawnIn([] { CounterWindow::OpenWindow(5); });
    EXPECT_EQ(isNew, (std::vector{true, false, true}));
}

TEST_F(ScreenTest, DrawsWhatChangesWhileItDrawsInTheNextFrame) {
    s_at.draw = [](CounterCtrl& ctrl) {
        if (s_drawn.back() < 7) ctrl.Count(1);
    };
    // The opening draws 5 at once, and each of the two frames in DrawnIn draws the change made by
    // the drawing before it. At 7 the hook stops counting.
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(5); }), (Drawn{5, 6, 7}));

    const Quiet quiet;
    s_at.draw = [](CounterCtrl&) { throw std::runtime_error("no"); };
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(8); }), Drawn{8}) << "a failure doesn't come back in every frame";
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"CounterWindow OnRefresh Exception: no"});
}

TEST_F(ScreenTest, IsFilledBeforeItOpensOnce) {
    std::string events;
    const auto note = [&](UIEvent event, char letter) {
        UISystemEvent::RegisterEvent("CounterWindow", event, [&events, letter] { events += letter; });
    };
    note(UIEvent::OnOpen, 'o'), note(UIEvent::OnClosed, 'c');
    s_at.show = [](CounterCtrl& ctrl) {
        // Closes the window from inside its own opening, before it has drawn anything.
        if (ctrl.GetModel().number == 0) CounterWindow::CloseWindow(); // there is nothing to show
    };
    CounterWindow::OpenWindow(0);
    // The number is 0 when OnShow runs, so the value passed to OpenWindow is already in the model
    // by then. Open and closed are still reported as a pair.
    EXPECT_EQ(events, "oc");
    EXPECT_FALSE(UIManager::GetUI("CounterWindow"));
    const Ref<UIWindowBase> window = CounterWindow::OpenWindow(1);
    EXPECT_EQ(window, UIManager::GetUI("CounterWindow"));
    CounterWindow::CloseWindow();
    // Closing a closed window does nothing, so no third c follows.
    CounterWindow::CloseWindow();
    EXPECT_EQ(events, "ococ");
    EXPECT_EQ(s_drawn, Drawn{1});
}

TEST_F(ScreenTest, ClosesWhateverFails) {
    const Quiet quiet;
    const auto fail = [](CounterCtrl&) { throw std::runtime_error("no"); };
    s_at.init = fail;
    const Ref<CounterWindow> window = CounterWindow::OpenWindow(1);
    // A failure in OnInit is logged and the opening goes on: the window draws 1 and is reused by
    // the next opening.
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"CounterWindowOnInit Exception: no"});
    EXPECT_EQ(s_drawn, Drawn{1});
    EXPECT_EQ(CounterWindow::OpenWindow(2), window);
    CounterWindow::CloseWindow();
    EXPECT_FALSE(UIManager::GetUI("CounterWindow"));

    s_at.show = fail;
    // A failure in OnShow, unlike one in OnInit, reaches the caller, and the window is closed on
    // the way.
    EXPECT_THROW(CounterWindow::OpenWindow(3), std::runtime_error);
    EXPECT_FALSE(UIManager::GetUI("CounterWindow")) << "nothing is left half open";
}

TEST_F(ScreenTest, DestroyedWhileOpenItNoLongerListens) {
    CounterWindow::OpenWindow(5);
    UIManager::DestroyAllUI();
    EXPECT_EQ(DrawnIn([] { EventFactoryClass::Broadcast(Counted, 1); }), Drawn{});
    // Destruction takes the model along. The new window starts at 0, where a merely closed one
    // would have kept its 5.
    EXPECT_EQ(DrawnIn([] { CounterWindow::OpenWindow(); }), Drawn{0});
}

TEST_F(ScreenTest, SaysWhichControlsATemplateLacks) {
    const auto missingIn = [](std::string_view yaml) {
        return ExpectedControls::MissingIn(Template::Parse(yaml, "CounterWindow.yaml")->Create());
    };
    EXPECT_EQ(missingIn(CounterTemplate), "");
    // name_txt exists but is an image, so the message adds the type that was expected. row_nilc is
    // absent as a whole and is named once, without the text inside it.
    EXPECT_EQ(missingIn("{ window: , bg: , root: { name_txt: { kind: image } } }"), "name_txt, a Text; row_nilc");
    EXPECT_EQ(missingIn("window:"), "name_txt; row_nilc");
}
