#include "client/events/EventTable.h"
#include "engine/object/Str.h"
#include "engine/object/TypeName.h"

std::unique_ptr<EventListeners>& EventTable::ToAdd(int code, const std::type_info& type) {
    std::unique_ptr<EventListeners>& entry = m_entries[code];
    if (!entry || typeid(*entry) == type) return entry;
    if (entry->IsHeard())
        throw std::runtime_error(Str("尝试为事件", code, "添加不同类型的委托，当前事件对应的的委托是",
                                     TypeName(typeid(*entry)), "，要添加的委托类型是", TypeName(type)));
    entry.reset(); // all of them have ended, so the next one fixes the arguments anew
    return entry;
}

EventListeners& EventTable::ToRemove(int code, const std::type_info& type) {
    const auto found = m_entries.find(code);
    if (found == m_entries.end()) throw std::runtime_error(Str("移除监听错误:没有事件码", code));
    EventListeners& entry = *found->second;
    if (typeid(entry) != type)
        throw std::runtime_error(Str("移除监听错误:尝试为事件", code, "移除不同类型的委托，当前委托类型为",
                                     TypeName(typeid(entry)), ",要移除的委托的类型为", TypeName(type)));
    return entry;
}

const EventListeners* EventTable::ToCall(int code, const std::type_info& type) const {
    const auto found = m_entries.find(code);
    if (found == m_entries.end() || !found->second->IsHeard()) return nullptr;
    if (typeid(*found->second) != type)
        throw std::runtime_error(Str("广播事件错误:事件", code, "对应的委托具有不同类型"));
    return found->second.get();
}
