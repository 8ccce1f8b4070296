#include "client/ui/UISystemEvent.h"
#include "client/ui/UIWindowBase.h"
#include "engine/object/Service.h"
#include <map>

namespace {
using Watchers = std::map<UIEvent, Signal<UIWindowBase&>>;
struct State {
    Watchers ofAll;
    std::map<std::string, Watchers, std::less<>> ofOne;
};

const Signal<UIWindowBase&>* Find(const Watchers& watchers, UIEvent event) {
    const auto found = watchers.find(event);
    return found == watchers.end() ? nullptr : &found->second;
}
}

void UISystemEvent::RegisterAllUIEvent(UIEvent event, UICallBack callback) {
    Service<State>().ofAll[event].Add(std::move(callback));
}

void UISystemEvent::RemoveAllUIEvent(UIEvent event, const UICallBack& callback) {
    Watchers& watchers = Service<State>().ofAll;
    if (const auto found = watchers.find(event); found != watchers.end())
        found->second.Remove(callback);
    else
        Log::Error("RemoveAllUIEvent don't exits: ", EnumName(event));
}

void UISystemEvent::RegisterEvent(std::string_view UIName, UIEvent event, UICallBack callback) {
    Service<State>().ofOne[std::string(UIName)][event].Add(std::move(callback));
}

void UISystemEvent::RemoveEvent(std::string_view UIName, UIEvent event, const UICallBack& callback) {
    auto& ofOne = Service<State>().ofOne;
    if (const auto named = ofOne.find(UIName); named != ofOne.end())
        if (const auto found = named->second.find(event); found != named->second.end()) {
            found->second.Remove(callback);
            return;
        }
    Log::Error("RemoveEvent 不存在的事件！ UIName ", UIName, " UIEvent ", EnumName(event));
}

void UISystemEvent::Dispatch(UIWindowBase& window, UIEvent event) {
    const State& state = Service<State>();
    const std::string name = window.Node().Name();
    if (const auto* watchers = Find(state.ofAll, event)) (*watchers)(window);
    if (const auto named = state.ofOne.find(name); named != state.ofOne.end())
        if (const auto* watchers = Find(named->second, event)) (*watchers)(window);
}
