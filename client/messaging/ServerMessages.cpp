#include "client/messaging/ServerMessages.h"
#include "engine/object/Guard.h"

namespace {
struct State {
    std::unordered_map<int, std::vector<Handler<const ProtobufMessage&>>> listeners;
    bool isListening = false;
};
std::vector<void (*)()>& Features() {
    static std::vector<void (*)()> features;
    return features;
}
}

SignalToken NetEventCenter::AddListener(int messageId, Handler<const ProtobufMessage&> listener) {
    return Service<State>().listeners[messageId].emplace_back(std::move(listener)).Token();
}

void NetEventCenter::RemoveListener(int messageId, SignalToken listener) {
    std::erase_if(Service<State>().listeners[messageId], [&](const auto& known) { return known.Token() == listener; });
}

bool NetEventCenter::HasListener(int messageId) { return !Service<State>().listeners[messageId].empty(); }

void NetEventCenter::Broadcast(const ProtobufMessage& message) {
    auto& listeners = Service<State>().listeners[message.msgCode];
    std::erase_if(listeners, [](const auto& listener) { return !listener.IsLive(); });
    for (const auto& listener : std::vector(listeners))
        Guard(Str("message ", message.msgCode), [&] { listener(message); });
}

ServerMessages::ServerMessages(void (*listen)()) { Features().push_back(listen); }

void ServerMessages::Init() {
    if (std::exchange(Service<State>().isListening, true)) return;
    for (void (*listen)() : Features()) listen();
}
