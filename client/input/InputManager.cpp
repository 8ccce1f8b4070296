#include "client/input/InputManager.h"
#include "client/input/InputOperationEventProxy.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::map<std::string, std::shared_ptr<IInputDispatcher>> dispatchers; // by the name of the event class
    InputEventCallBack onEveryEvent;
    float recordingTime = 0;
    bool isActive = true;
};

#define ADD_CLASS(Event) InputManager::AddClass<Event>(),
const bool s_known = (EACH_UI_EVENT(ADD_CLASS) true);
#undef ADD_CLASS
}

void IInputEventBase::Reset() {
    m_eventKey.clear();
    m_t = Service<State>().recordingTime;
}

void InputManager::Init() { InputOperationEventProxy::Init(); }

std::shared_ptr<IInputDispatcher> InputManager::Find(const std::string& name,
                                                     const std::function<std::unique_ptr<IInputDispatcher>()>& make) {
    State& state = Service<State>();
    std::shared_ptr<IInputDispatcher>& dispatcher = state.dispatchers[name];
    if (!dispatcher) {
        dispatcher = make();
        dispatcher->m_OnAllEventDispatch = state.onEveryEvent;
    }
    return dispatcher;
}

IInputDispatcher& InputManager::LoadDispatcher(const std::string& name) {
    if (Service<State>().dispatchers.contains(name)) throw std::runtime_error(name + " Dispatcher has exist!");
    return GetDispatcher(name);
}

IInputDispatcher& InputManager::GetDispatcher(const std::string& name) {
    const auto& dispatchers = Service<State>().dispatchers;
    if (const auto found = dispatchers.find(name); found != dispatchers.end()) return *found->second;
    if (name.starts_with("InputDispatcher") || name == "IInputDispatcher")
        throw std::runtime_error(name + " is not IInputDispatcher subclass!");
    if (!Registry<IInputDispatcher>::Has(name)) throw std::runtime_error(name + " is not dont have class!");
    return *Find(name, [&] { return Registry<IInputDispatcher>::Create(name); });
}

void InputManager::RemoveDispatcher(const std::string& name) { Service<State>().dispatchers.erase(name); }

void InputManager::Dispatch(const std::string& eventName, const IInputEventBase& inputEvent) {
    GetDispatcher(eventName);
    // Held: a listener may unload it.
    const std::shared_ptr<IInputDispatcher> dispatcher = Service<State>().dispatchers.at(eventName);
    dispatcher->Dispatch(inputEvent);
}

InputEventCallBack& InputManager::OnEveryEventDispatch() { return Service<State>().onEveryEvent; }
void InputManager::SetRecordingTime(float seconds) { Service<State>().recordingTime = seconds; }

bool IInputProxyBase::IsActive() { return Service<State>().isActive; }
void IInputProxyBase::SetActive(bool isActive) { Service<State>().isActive = isActive; }
