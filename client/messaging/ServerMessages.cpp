#include "client/messaging/ServerMessages.h"
#include "client/messaging/Login.h"
#include "client/messaging/Requests.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"

namespace {
struct Listeners {
    std::string name; // of their message, for the log
    LiveList<Handler<const ProtobufMessage&>> all;
};
struct State {
    std::unordered_map<int, Listeners> listeners;
    bool isListening = false;
};
/// None for a message that never had a listener.
Listeners* Find(int messageId) {
    auto& listeners = Service<State>().listeners;
    const auto found = listeners.find(messageId);
    return found == listeners.end() ? nullptr : &found->second;
}

std::vector<void (*)()>& Features() {
    static std::vector<void (*)()> features;
    return features;
}
}

SignalToken NetEventCenter::AddListener(int messageId, Handler<const ProtobufMessage&> listener) {
    auto& [name, all] = Service<State>().listeners[messageId];
    if (name.empty()) name = Str("message ", messageId);
    all.RemoveIf([](const auto& old) { return !old.IsLive(); });
    return all.Add(std::move(listener)).Token();
}

void NetEventCenter::RemoveListener(int messageId, SignalToken listener) {
    if (Listeners* const listeners = Find(messageId))
        listeners->all.RemoveIf([&](const auto& known) { return known.Token() == listener; });
}

bool NetEventCenter::HasListener(int messageId) {
    const Listeners* const listeners = Find(messageId);
    return listeners && !listeners->all.Empty();
}

void NetEventCenter::Broadcast(const ProtobufMessage& message, const Handler<const ProtobufMessage&>& scripts) {
    const bool isWanted = Requests::Hear(message);
    Guard("net_message_broadcast", [&] { scripts(message); });
    if (!isWanted) return;
    if (Listeners* const listeners = Find(message.msgCode))
        listeners->all.Each([&](const auto& listener) { Guard(listeners->name, [&] { listener(message); }); });
}

ServerMessages::ServerMessages(void (*listen)()) { Features().push_back(listen); }

void ServerMessages::Init() {
    if (std::exchange(Service<State>().isListening, true)) return;
    Login::Init();
    for (void (*listen)() : Features()) listen();
}
