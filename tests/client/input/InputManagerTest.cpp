/*
 * Follows input events from controls, proxies and watchers through InputManager to their
 * listeners. A proxy builds an event and its key; the dispatcher of the event's class then calls
 * the listeners of that key, those for the whole class and the hooks for all events. Because
 * events can be written as text and made again from it, a recording can be replayed by calling
 * InputManager directly while the proxies are switched off.
 */
#include "client/input/InputAcceptors.h"
#include "client/input/InputOperationEventProxy.h"
#include "client/input/InputUIEventProxy.h"
#include "engine/ui/Button.h"
#include "tests/client/ClientTest.h"

namespace {
class InputManagerTest : public ClientTest {
protected:
    // The handler ignores its event and leaves a mark, so calls shows who ran and in what order.
    template<class Event> InputEventHandle<Event> Mark(char mark) {
        return [this, mark] { calls += mark; };
    }
    std::string calls;
};

struct KeyPressed : InputEvent<KeyPressed, IInputOperationEventBase> {};
DESCRIBE_MORE(KeyPressed, IInputOperationEventBase)
struct KeyWatcher : IInputOperationEventCreater {
    void EventTriggerLogic() override {
        InputOperationEventProxy::DispatchInputOperationEvent(KeyPressed(), "KeyPressed");
        // Throws after sending, so a test can see both that the event got through and that the
        // watcher is asked again next frame.
        throw std::runtime_error("no more");
    }
};
}

TEST_F(InputManagerTest, RecordedEventsComeBackUnderTheirKeys) {
    struct Line {
        std::string key, name, fields;
    };
    std::vector<Line> lines;
    InputManager::OnEveryEventDispatch().Add([&](const std::string& key, const IInputEventBase& inputEvent) {
        // Keeps the class name and the fields as text, which is all the replay below needs.
        lines.push_back({key, inputEvent.ClassName(), inputEvent.Serialize()});
    });
    const PointerEvent pointer{.act = PointerAct::Drag, .position = {30, 40}, .delta = {-1, 2.5f}};
    InputUIEventProxy::DispatchOnClickEvent("Bag@0", "close_btn", "");
    InputUIEventProxy::DispatchLongPressEvent("Bag@0", "card", "7", InputUIEventType::PressDown);
    InputUIEventProxy::DispatchBeginDragEvent("Bag@0", "card", "", pointer);
    InputUIEventProxy::DispatchDragEvent("Bag@0", "card", "", pointer);
    InputUIEventProxy::DispatchEndDragEvent("Bag@0", "card", "", pointer);
    InputUIEventProxy::DispatchMouseEvent("Bag@0", "card", false, "");
    InputUIEventProxy::DispatchScrollEvent("Bag@0", "list", "", {0, 120});
    // Dispatchers take over these hooks when they are made. Clearing the list leaves the existing
    // ones as they are, so the replay still fills lines.
    InputManager::OnEveryEventDispatch().Clear(); // what has a dispatcher keeps its listeners

    std::string keys;
    for (const Line& line : lines) keys += line.key + ' ';
    // A key is window, control, parameter and kind joined by dots, so an empty parameter leaves
    // two dots in a row. The false given to DispatchMouseEvent shows as PressUp.
    EXPECT_EQ(keys, "Bag@0.close_btn..Click Bag@0.card.7.LongPress Bag@0.card..BeginDrag Bag@0.card..Drag "
                    "Bag@0.card..EndDrag Bag@0.card..PressUp Bag@0.list..Scroll ");
    EXPECT_EQ(lines.at(3).fields, R"({"m_t":0,"m_name":"Bag@0","m_compName":"card","m_type":6,"m_pram":"",)"
                                  R"("m_dragPosition":[30,40],"m_delta":[-1,2.5]})");

    // This silences the proxies but not InputManager::Dispatch, which the loop calls itself.
    IInputProxyBase::SetActive(false); // as a recording plays
    InputUIEventProxy::DispatchOnClickEvent("Bag@0", "close_btn", "");
    // Takes the recording out of lines first, because the hook appends to lines during the loop.
    for (const Line& line : std::vector(std::exchange(lines, {}))) {
        const std::unique_ptr<IInputEventBase> inputEvent = Registry<IInputEventBase>::Create(line.name);
        // The key is not handed over; it must follow from the restored fields, which the
        // comparison below proves.
        inputEvent->Deserialize(line.fields);
        InputManager::Dispatch(line.name, *inputEvent);
        ASSERT_EQ(lines.size(), 1u);
        EXPECT_EQ(lines.back().key, line.key);
        EXPECT_EQ(lines.back().fields, line.fields);
        lines.clear();
    }
}

TEST_F(InputManagerTest, ControlsReachTheirHandlersThroughTheHub) {
    Scenode& node = Scenode::Create("card");
    node.Add<UIRect>();
    Button& button = node.Add<Button>();
    DragAcceptor& acceptor = node.Add<DragAcceptor>();
    auto click = InputUIEventProxy::GetOnClickListener(button, "Bag", "card", "3", Mark<InputUIOnClickEvent>('c'));
    auto drag = InputUIEventProxy::GetOnDragListener(acceptor, "Bag", "card", "", Mark<InputUIOnDragEvent>('d'));
    button.Click();
    // Getting a listener only prepares it; no handler is called before AddListener.
    EXPECT_EQ(calls, "");
    click.AddListener();
    drag.AddListener();
    button.Click();
    acceptor.m_OnDrag({.act = PointerAct::Drag});
    EXPECT_EQ(calls, "cd");
    click.RemoveListener();
    button.Click();
    // Sent past the button, to show that the handler has left InputManager as well as the control.
    InputUIEventProxy::DispatchOnClickEvent("Bag", "card", "3");
    node.Destroy();
    Engine::Step(0.1f);
    // The acceptor is already destroyed here, and removal must still work and take the handler out
    // of InputManager.
    drag.RemoveListener();
    InputUIEventProxy::DispatchDragEvent("Bag", "card", "", {.act = PointerAct::Drag});
    EXPECT_EQ(calls, "cd");
}

TEST_F(InputManagerTest, AFailingHandlerHoldsUpNobody) {
    const Quiet quiet;
    using Click = InputUIOnClickEvent;
    // Added before the first click listener, so the click dispatcher takes it over when it is
    // made; the one for l comes after that.
    InputManager::OnEveryEventDispatch().Add([this] { calls += 'e'; });
    const std::string key = Click::KeyOf("Bag", "buy");
    InputManager::AddListener<Click>(key, [] { throw std::runtime_error("no"); });
    InputManager::AddListener<Click>(key, Mark<Click>('x'));
    InputManager::AddAllEventListener<Click>(Mark<Click>('a'));
    InputManager::OnEveryEventDispatch().Add([this] { calls += 'l'; }); // too late for clicks
    InputUIEventProxy::DispatchOnClickEvent("Bag", "buy", "");
    // Listeners of the key run first, then those for all clicks, then the hook. The one that
    // throws is logged and holds up none of them.
    EXPECT_EQ(calls, "xae");
    EXPECT_EQ(quiet.Lines().at(0), "listener: no");

    const InputEventHandle<IInputEventBase> any = Mark<IInputEventBase>('b');
    InputManager::AddListener("InputUIOnClickEvent", "other", any);
    // This key already has listeners that take InputUIOnClickEvent, and a handler for the base
    // type cannot join them. Under the unused key above it could.
    EXPECT_THROW(InputManager::AddListener("InputUIOnClickEvent", key, any), std::runtime_error);
    InputManager::RemoveListener("InputUIOnClickEvent", "other", any);
    // The first removal took the handler away, so removing it again is an error.
    EXPECT_THROW(InputManager::RemoveListener("InputUIOnClickEvent", "other", any), std::runtime_error);
    // The dispatcher exists since the first AddListener and cannot be loaded twice.
    EXPECT_THROW(InputManager::LoadDispatcher("InputUIOnClickEvent"), std::runtime_error);
    EXPECT_THROW(InputManager::LoadDispatcher("Nonsense"), std::runtime_error);
    // The named class and the class of the event must agree.
    EXPECT_THROW(InputManager::Dispatch("InputUIOnClickEvent", InputUIOnScrollEvent()), std::bad_cast);
}

TEST_F(InputManagerTest, WatchersAreAskedEveryFrame) {
    ApplicationManager::Start(ApplicationSettings{});
    const Quiet quiet;
    InputManager::AddClass<KeyPressed>();
    // Given without a key, so it hears KeyPressed under whatever key it is sent.
    InputManager::AddListener<KeyPressed>(Mark<KeyPressed>('k'));
    InputOperationEventProxy::LoadEventCreater<KeyWatcher>();
    EXPECT_THROW(InputOperationEventProxy::LoadEventCreater<KeyWatcher>(), std::runtime_error);
    Engine::Step(0.1f);
    Engine::Step(0.1f);
    // One k for each of the two frames, although the watcher threw in both.
    EXPECT_EQ(calls, "kk");
    IInputProxyBase::SetActive(false);
    Engine::Step(0.1f);
    // Unloaded while the proxies are off, so that the step after switching them on again proves
    // the watcher is gone.
    InputOperationEventProxy::UnLoadEventCreater<KeyWatcher>();
    IInputProxyBase::SetActive(true);
    Engine::Step(0.1f);
    EXPECT_EQ(calls, "kk");
    // Two lines for four frames: while switched off the watcher is not even asked, or it would
    // have thrown again.
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>(2, "KeyWatcher: no more"));
}
