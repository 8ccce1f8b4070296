#include "client/messaging/ServerMessages.h"
#include "client/messaging/Login.h"
#include "client/messaging/Requests.h"
#include "client/net/NetworkManager.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"
#include "message/proto/message_type_desc.pb.h"

namespace {
struct Listeners {
    std::string name; // of their message, for the log
    LiveList<Handler<const ProtobufMessage&>> all;
};
struct State {
    std::unordered_map<int, Listeners> listeners;
    Handler<const ProtobufMessage&> scriptHook;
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

bool LetOut(int messageId, const std::string& content) {
    if (messageId == proto::CG_PLAYER_LOGIN || messageId == proto::CG_PLAYER_COOKIE_LOGIN) Login::Begin();
    if (messageId == proto::CG_PLAYER_RECONNECTION) Login::Return();
    return Requests::LetOut(messageId, content);
}
const bool s_talks =
    NetworkManager::SetTalk({&LetOut, &NetEventCenter::Broadcast, &Requests::LoseLink, &Requests::Step});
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

void NetEventCenter::SetScriptHook(Handler<const ProtobufMessage&> hook) {
    Service<State>().scriptHook = std::move(hook);
}

void NetEventCenter::Broadcast(const ProtobufMessage& message) {
    const bool isWanted = Requests::Hear(message);
    Guard("net_message_broadcast", [&] { Service<State>().scriptHook(message); });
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
