#pragma once
#include "client/events/GlobalEvent.h"
#include "client/scripts/LuaEntry.h"

/// Lets scripts hear what windows hear: a signal, or the events of a type. They say which of their functions is to be
/// called from then on.
///
///     {"OnPayCallBack", ScriptListener(StorePayController::OnPayCallBack)},
///     {"OnUserRemeedCode", ScriptListener<RemeedCodeUse2Client>()}
///
///     function OnPaid(result) … end
///     StorePayController.OnPayCallBack("OnPaid")
template<class... Args> auto ScriptListener(Signal<Args...>& (*signal)()) {
    return [signal](const std::string& function) { signal().Add(LuaEntry::Function<Args...>(function)); };
}
template<class Event> auto ScriptListener() {
    return [](const std::string& function) {
        GlobalEvent::AddTypeEvent<Event>(LuaEntry::Function<const Event&>(function));
    };
}
