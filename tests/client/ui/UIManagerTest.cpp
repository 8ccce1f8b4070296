#include "client/ui/UILayerManager.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIRect.h"
#include "tests/client/assets/References.h"
#include "tests/client/ui/WindowTest.h"

namespace {
std::vector<std::string> s_steps;

void Note(std::string_view step, const UIWindowBase& window) {
    s_steps.push_back(Str(step, " ", EnumName(window.windowStatus)));
}

/// Writes down every hook, with the status at that moment.
struct TraceWindow : UIWindowBase {
    void OnInit() override { Note("hook OnInit", *this); }
    void OnOpen() override { Note("hook OnOpen", *this); }
    void OnClose() override { Note("hook OnClose", *this); }
    void OnHide() override { Note("hook OnHide", *this); }
    void OnShow() override { Note("hook OnShow", *this); }
    void OnRefresh() override { Note("hook OnRefresh", *this); }
    Routine EnterAnim() override {
        Note("enters", *this);
        if (seconds > 0) co_await Seconds(seconds);
    }
    void OnCompleteEnterAnim() override { Note("hook OnCompleteEnterAnim", *this); }
    Routine ExitAnim() override {
        Note("leaves", *this);
        if (seconds > 0) co_await Seconds(seconds);
    }
    void OnCompleteExitAnim() override { Note("hook OnCompleteExitAnim", *this); }
    void OnUIDestroy() override { Note("hook OnUIDestroy", *this); }

    static inline float seconds = 0.1f;
};
COMPONENT(TraceWindow)

/// Takes a moment to enter, and lets the test do something then.
struct HastyWindow : UIWindowBase {
    void OnOpen() override { EXPECT_NE(windowStatus, WindowStatus::Close); }
    Routine EnterAnim() override {
        co_await Seconds(0.1f);
        entering(*this);
    }
    static inline UICallBack entering;
};
COMPONENT(HastyWindow)

class UIManagerTest : public WindowTest {
protected:
    UIManagerTest()
        : WindowTest({{"windows/TraceWindow.yaml", "{ window: , bg: , root: }"},
                      {"windows/HastyWindow.yaml", "window:"},
                      {"windows/PlainWindow.yaml", "{ window: { class: UIWindowBase, type: Normal } }"},
                      {"windows/BuyWindow.yaml", "{ window: { class: TraceWindow }, kind: button, sprite: '' }"},
                      {"windows/LostWindow.yaml", "{ window: { class: UIWindowBase, camera: nowhere } }"},
                      {"windows/GamePart.yaml", "{ window: { class: UIWindowBase, type: GameUI }, at: [30, 40, 5] }"},
                      {"windows/TopPart.yaml", "{ window: { class: UIWindowBase, type: PopUp, camera: GuideUI } }"}}) {
        s_steps.clear();
    }
    static Ref<UIWindowBase> Open(std::string_view name) { return UIManager::OpenUIWindow(name); }
    static std::string LayerOf(const Ref<UIWindowBase>& window) {
        const Ref<Scenode> layer = window->Node().Parent();
        return Str(layer->Parent()->Name(), "/", layer->Name());
    }
};
}

TEST_F(UIManagerTest, EveryStepOfAWindowsLifeHasItsPlace) {
    for (const auto& [name, event] : DescribeEnum(UIEvent{}))
        UISystemEvent::RegisterAllUIEvent(event, [what = Str("event ", name)](UIWindowBase& w) { Note(what, w); });
    const auto open = [](float seconds) {
        TraceWindow::seconds = seconds;
        return UIManager::OpenUIWindow("TraceWindow", {}, [](UIWindowBase& w) { Note("callback", w); });
    };
    const auto close = [](bool animated) {
        UIManager::CloseUIWindow("TraceWindow", animated, [](UIWindowBase& w) { Note("callback", w); });
    };

    const struct {
        std::string_view what;
        std::function<void()> act;
        std::vector<std::string> steps;
    } cases[] = {
        {"the first opening, without animation",
         [&] { open(0); },
         {"event OnInit Create", "hook OnInit Create", "event OnOpen OpenAnim", "hook OnOpen OpenAnim",
          "event OnOpened OpenAnim", "event OnStartEnterAnim OpenAnim", "enters OpenAnim",
          "event OnCompleteEnterAnim OpenAnim", "hook OnCompleteEnterAnim OpenAnim", "callback Open"}},
        {"a refresh", [] { UIManager::OpenGameUI("TraceWindow"); }, {"event OnRefresh Open", "hook OnRefresh Open"}},
        {"hiding in place", [] { UIManager::HideUI("TraceWindow"); }, {"event OnHide Hide", "hook OnHide Hide"}},
        {"showing again", [] { UIManager::ShowUI("TraceWindow"); }, {"event OnShow Open", "hook OnShow Open"}},
        {"closing with an animation that takes no time",
         [&] { close(true); },
         {"event OnStartExitAnim CloseAnim", "leaves CloseAnim", "event OnCompleteExitAnim CloseAnim",
          "hook OnCompleteExitAnim CloseAnim", "callback Close", "event OnClose Close", "hook OnClose Close",
          "event OnClosed Close"}},
        {"the next opening, with animation",
         [&] { open(1); },
         {"event OnOpen OpenAnim", "hook OnOpen OpenAnim", "event OnOpened OpenAnim", "event OnStartEnterAnim OpenAnim",
          "enters OpenAnim"}},
        {"its end",
         [] { Engine::Step(1.1f); },
         {"event OnCompleteEnterAnim OpenAnim", "hook OnCompleteEnterAnim OpenAnim", "callback Open"}},
        {"closing with animation", [&] { close(true); }, {"event OnStartExitAnim CloseAnim", "leaves CloseAnim"}},
        {"its end",
         [] { Engine::Step(1.1f); },
         {"event OnCompleteExitAnim CloseAnim", "hook OnCompleteExitAnim CloseAnim", "callback Close",
          "event OnClose Close", "hook OnClose Close", "event OnClosed Close"}},
        {"opening",
         [&] { open(1); },
         {"event OnOpen OpenAnim", "hook OnOpen OpenAnim", "event OnOpened OpenAnim", "event OnStartEnterAnim OpenAnim",
          "enters OpenAnim"}},
        {"closing at once while it enters",
         [&] { close(false); },
         {"callback OpenAnim", "event OnClose Close", "hook OnClose Close", "event OnClosed Close"}},
        {"nothing is left of that", [] { Engine::Step(2); }, {}},
        {"destroying a closed one",
         [] { UIManager::DestroyUI(UIManager::GetHideUI("TraceWindow")); },
         {"event OnDestroy Close", "hook OnUIDestroy Close"}},
        {"opening it anew",
         [&] { open(1), Engine::Step(1.1f); },
         {"event OnInit Create", "hook OnInit Create", "event OnOpen OpenAnim", "hook OnOpen OpenAnim",
          "event OnOpened OpenAnim", "event OnStartEnterAnim OpenAnim", "enters OpenAnim",
          "event OnCompleteEnterAnim OpenAnim", "hook OnCompleteEnterAnim OpenAnim", "callback Open"}},
        {"closing without animation",
         [&] { close(false); },
         {"callback Open", "event OnClose Close", "hook OnClose Close", "event OnClosed Close"}},
        {"destroying an open one",
         [&] { open(0), s_steps.clear(), UIManager::DestroyAllActiveUI(); },
         {"event OnDestroy Open", "hook OnUIDestroy Open"}},
        {"destroying one that leaves",
         [&] {
             const Ref<UIWindowBase> window = open(0);
             TraceWindow::seconds = 1;
             close(true), s_steps.clear(), UIManager::DestroyUI(window), Engine::Step(2);
         },
         {"event OnDestroy CloseAnim", "hook OnUIDestroy CloseAnim"}},
    };
    for (const auto& [what, act, steps] : cases) {
        SCOPED_TRACE(what);
        s_steps.clear();
        act();
        EXPECT_EQ(s_steps, steps);
    }
    EXPECT_EQ(UIManager::GetNormalUICount(), 0);
}

TEST_F(UIManagerTest, AnimationsEndWithTheirWindow) {
    const Quiet quiet;
    TraceWindow::seconds = 1;
    for (const bool closes : {false, true}) {
        const Ref<UIWindowBase> window = Open("TraceWindow");
        if (closes) UIManager::CloseUIWindow(window);
        s_steps.clear();
        window->Node().Destroy();
        Engine::Step(1.1f); // it would end in the frame that takes the window away
        EXPECT_TRUE(s_steps.empty());
    }
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}

TEST_F(UIManagerTest, NothingIsTouchedWhileAWindowLeaves) {
    TraceWindow::seconds = 1;
    std::string touched;
    for (const char name : {'a', 'b'}) {
        const Ref<UIWindowBase> window = Open("BuyWindow");
        window->Node().Get<Button>()->Clicked.Add([&touched, name, window] {
            touched += name;
            UIManager::CloseUIWindow(window);
        });
    }
    Tap({}), Tap({});
    EXPECT_EQ(touched, "b") << "neither that window again nor the one behind it";
    Engine::Step(1);
    Tap({});
    EXPECT_EQ(touched, "ba");
    Engine::Step(2);
    Open("BuyWindow");
    Tap({});
    EXPECT_EQ(touched.size(), 3u) << "open again, it is as it was";
}

TEST_F(UIManagerTest, AWindowThatLeavesCountsAsClosed) {
    const Ref<UIWindowBase> plain = Open("PlainWindow"), leaving = Open("TraceWindow");
    TraceWindow::seconds = 1;
    UIManager::CloseLastUI(UIType::Normal);
    EXPECT_NE(Open("TraceWindow")->UIID(), leaving->UIID()) << "their input is known by it";
    for (int i = 0; i < 3; ++i) UIManager::CloseLastUI(UIType::Normal);
    EXPECT_EQ(plain->windowStatus, WindowStatus::Close);
}

TEST_F(UIManagerTest, ADestroyedWindowComesBackAsItsTemplateSays) {
    const Ref<UIWindowBase> part = Open("GamePart");
    Scenode::Create("left behind", part->Node());
    UIManager::CloseUIWindow(part);
    UIManager::DestroyAllHideUI();
    Engine::Step(0);
    EXPECT_EQ(Open("GamePart")->Node().LocalPosition(), (Vec3{30, 40, 0}));
    EXPECT_EQ(UIManager::GetUI("GamePart")->Node().ChildCount(), 0);
}

TEST_F(UIManagerTest, MostWindowsAreOpenOrClosedAtOnce) {
    bool entered = false;
    const Ref<UIWindowBase> window = UIManager::OpenUIWindow("PlainWindow", {}, [&] { entered = true; });
    EXPECT_TRUE(entered);
    EXPECT_EQ(window->windowStatus, WindowStatus::Open);
    UIManager::CloseUIWindow(window);
    EXPECT_FALSE(window->Node().IsActive());
    EXPECT_EQ(UIManager::GetUI("PlainWindow"), nullptr);
    EXPECT_EQ(Open("PlainWindow"), window) << "used again";
}

TEST_F(UIManagerTest, WindowsOfOneNameLiveSideBySide) {
    const Ref<UIWindowBase> first = Open("PlainWindow"), second = Open("PlainWindow"), third = Open("PlainWindow");
    EXPECT_EQ(UIManager::GetUI("PlainWindow"), third);
    EXPECT_EQ(third->UIEventKey(), "PlainWindow@2");
    EXPECT_EQ(&UIManager::GetUIWindowByEventKey("PlainWindow@1"), &*second);
    UIManager::CloseUIWindow(first, false);
    UIManager::DestroyAllHideUI();
    EXPECT_EQ(Open("PlainWindow")->UIID(), 3) << "2 is taken";
    EXPECT_THROW(UIManager::GetUIWindowByEventKey("PlainWindow@0"), std::runtime_error);

    UIManager::CloseLastUI(UIType::Normal);
    EXPECT_EQ(UIManager::GetNormalUICount(), 2);
    UIManager::DestroyUI(second);
    EXPECT_EQ(UIManager::GetNormalUICount(), 1);
    EXPECT_THROW(UIManager::CloseLastUI(UIType::Upper), std::runtime_error);
}

TEST_F(UIManagerTest, NobodyOpensEndlesslyManyOfOneName) {
    for (int i = 0; i < 20; ++i) Open("PlainWindow");
    EXPECT_THROW(Open("PlainWindow"), std::runtime_error);
    UIManager::CloseUIWindow("PlainWindow", false);
    EXPECT_TRUE(Open("PlainWindow"));
}

TEST_F(UIManagerTest, EachWindowStandsOnItsLayer) {
    EXPECT_EQ(LayerOf(Open("PlainWindow")), "MainUI/Normal");
    EXPECT_EQ(LayerOf(Open("TopPart")), "GuideUI/PopUp");
    EXPECT_EQ(LayerOf(UIManager::OpenUIWindow("TopPart", "")), "MainUI/PopUp");
    EXPECT_EQ(Open("PlainWindow")->Node().SiblingIndex(), 1) << "over the one before";
    const Ref<UIWindowBase> plain = UIManager::GetUI("PlainWindow"), part = Open("GamePart");
    EXPECT_EQ(UIRect::Of(plain->Node())->Size(), (Vec2{1920, 1080}));
    EXPECT_EQ(part->Node().LocalPosition(), (Vec3{30, 40, 0}));

    EXPECT_THROW(UIManager::OpenUIWindow("PlainWindow", "no camera"), std::runtime_error);
    EXPECT_THROW(Open("LostWindow"), std::runtime_error);
    EXPECT_THROW(Open("LostWindow"), std::runtime_error) << "also once it is kept";
    EXPECT_EQ(UIManager::GetNormalUICount(), 2) << "nothing was opened";
}

TEST_F(UIManagerTest, WhateverFailsTheWindowCloses) {
    const Quiet quiet;
    const auto fail = [] { throw std::runtime_error("no"); };
    UIManager::CloseUIWindow(Open("PlainWindow"), true, fail);
    EXPECT_TRUE(UIManager::GetHideUI("PlainWindow"));
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"window callback: no"});
    EXPECT_THROW(UIManager::CloseUIWindow(Open("PlainWindow"), false, fail), std::runtime_error);
    EXPECT_TRUE(UIManager::GetHideUI("PlainWindow"));
    EXPECT_EQ(UIManager::GetNormalUICount(), 0);

    EXPECT_THROW(UIManager::CloseUIWindow(UIManager::GetHideUI("PlainWindow")), std::runtime_error);
    UIManager::CloseUIWindow("PlainWindow");
    EXPECT_EQ(quiet.Lines().back(), "CloseUIWindow Error UI ->PlainWindow<-  not Exist!");

    Open("PlainWindow"), Open("TopPart");
    UISystemEvent::RegisterEvent("PlainWindow", UIEvent::OnClose, [] { UIManager::CloseUIWindow("TopPart"); });
    UIManager::CloseAllUI();
    EXPECT_FALSE(UIManager::GetUI("TopPart"));
}

TEST_F(UIManagerTest, OpensAWindowOnceItsTemplateIsLoaded) {
    bool entered = false;
    UIManager::OpenUIAsync("TopPart", [&] { entered = true; });
    EXPECT_FALSE(UIManager::GetUI("TopPart"));
    for (int frame = 0; frame < 100 && !entered; ++frame) Engine::Step(0.01f);
    EXPECT_TRUE(entered);
    EXPECT_EQ(LayerOf(UIManager::GetUI("TopPart")), "MainUI/PopUp") << "before the first camera, whatever it says";
    EXPECT_EQ(References("TopPart"), 1) << "that of the window";
}

TEST_F(UIManagerTest, WatchersOfOneWindowHearWhateverThoseOfAllDo) {
    const Quiet quiet;
    int heard = 0;
    const UICallBack fails = [] { throw std::runtime_error("no"); };
    UISystemEvent::RegisterAllUIEvent(UIEvent::OnOpen, fails);
    UISystemEvent::RegisterEvent("PlainWindow", UIEvent::OnOpen, [&] { ++heard; });
    Open("TopPart"), Open("PlainWindow");
    EXPECT_EQ(heard, 1);
    UISystemEvent::RemoveEvent("PlainWindow", UIEvent::OnShow, fails);
    EXPECT_EQ(quiet.Lines(),
              (std::vector<std::string>{"listener: no", "listener: no",
                                        "RemoveEvent 不存在的事件！ UIName PlainWindow UIEvent OnShow"}));
}

TEST_F(UIManagerTest, AWatcherMayCloseWhatShowsAgain) {
    const Ref<UIWindowBase> window = Open("PlainWindow");
    UISystemEvent::RegisterEvent("PlainWindow", UIEvent::OnShow, [](UIWindowBase& w) { UIManager::CloseUIWindow(w); });
    UIManager::HideUI(window);
    UIManager::ShowUI(window);
    EXPECT_FALSE(window->Node().IsActive());
}

TEST_F(UIManagerTest, AWindowMayCloseAtAnyMoment) {
    const Quiet quiet;
    std::string_view moment;
    const auto close = [&](std::string_view now) {
        return [&moment, now](UIWindowBase& window) {
            if (moment == now) UIManager::CloseUIWindow(window);
        };
    };
    HastyWindow::entering = close("enters");
    for (const UIEvent event :
         {UIEvent::OnOpen, UIEvent::OnOpened, UIEvent::OnStartEnterAnim, UIEvent::OnCompleteEnterAnim})
        UISystemEvent::RegisterEvent("HastyWindow", event, close(EnumName(event)));
    for (const char* when : {"OnOpen", "OnOpened", "OnStartEnterAnim", "enters", "OnCompleteEnterAnim", "callback"}) {
        SCOPED_TRACE(when);
        moment = when;
        const Ref<UIWindowBase> window = UIManager::OpenUIWindow("HastyWindow", {}, close("callback"));
        for (int frame = 0; frame < 3; ++frame) Engine::Step(0.1f);
        EXPECT_EQ(UIManager::GetHideUI("HastyWindow"), window);
        EXPECT_EQ(window->windowStatus, WindowStatus::Close);
        EXPECT_FALSE(window->Node().IsActive());
        EXPECT_EQ(UIManager::GetNormalUICount(), 0);
    }
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}
