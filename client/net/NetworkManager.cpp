#include "client/net/NetworkManager.h"
#include "client/app/ApplicationManager.h"
#include "client/messaging/Login.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/InputNetworkEvents.h"
#include "client/protocol/Frames.h"
#include "engine/object/Guard.h"
#include "message/proto/message_type_desc.pb.h"
#include <chrono>
#include <deque>
#include <google/protobuf/message.h>

namespace {
/// Of a frame, for all messages together: what a server says in excess has to wait.
constexpr std::chrono::milliseconds FrameShare(200);

struct State {
    std::array<std::shared_ptr<Link>, 3> links; // by the kind of the server
    std::deque<std::function<void()>> waiting;  // news that is to be handed on
    Handler<const ProtobufMessage&> scriptHook;
    std::optional<float> heartBeat;
    bool isDraining = false, endsWithTheGame = false;
};

std::shared_ptr<Link>& LinkTo(ServerKind server) { return Service<State>().links[static_cast<size_t>(server)]; }

/// The link that typed messages take.
Link* TypedLink() {
    Link* const account = NetworkManager::Find(ServerKind::Account);
    return account ? account : NetworkManager::Find(ServerKind::Game);
}

/// The heartbeat goes to where typed messages go.
void PassHeartBeat() {
    for (const std::shared_ptr<Link>& link : Service<State>().links)
        if (link) link->SetHeartBeat(link.get() == TypedLink() ? Service<State>().heartBeat : std::nullopt);
}

void DispatchProtoMsg(const ProtobufMessage& message) {
    const MessageKind* kind = FindMessageKind(message.msgCode);
    Log::Warning("message ", message.msgCode, " ", kind ? kind->scriptName : "");
    NetEventCenter::Broadcast(message, Service<State>().scriptHook);
}

/// A handler may replace the link whose messages it gets. The remaining ones are then dropped.
template<class News, class Dispatch> void Take(std::vector<News> (Link::*take)(), Dispatch dispatch) {
    for (const ServerKind server : {ServerKind::Account, ServerKind::Game}) {
        const std::shared_ptr<Link> link = LinkTo(server);
        if (!link) continue;
        for (News& news : (*link.*take)())
            Service<State>().waiting.push_back([server, link, dispatch, news = std::move(news)]() mutable {
                if (LinkTo(server) == link) dispatch(server, news);
            });
    }
}

void HandOn() {
    std::deque<std::function<void()>>& waiting = Service<State>().waiting;
    const auto end = std::chrono::steady_clock::now() + FrameShare;
    while (!waiting.empty() && std::chrono::steady_clock::now() < end) {
        const std::function<void()> next = std::move(waiting.front());
        waiting.pop_front();
        next();
    }
}

void Update() {
    if (Service<State>().waiting.empty()) {
        Take(&Link::TakeMessages, [](ServerKind, NetWorkMessage& message) {
            InputNetworkEventProxy::DispatchMessageEvent(std::move(message.m_MessageType), std::move(message.m_data));
        });
        Take(&Link::TakeGameMessages, [](ServerKind, const ProtobufMessage& message) { DispatchProtoMsg(message); });
    }
    HandOn();
    if (Service<State>().waiting.empty()) { // a link's end comes after its last message
        Take(&Link::TakeStates, [](ServerKind server, NetworkState state) {
            Guard("connection", [&] { InputNetworkEventProxy::DispatchStatusEvent(server, state); });
        });
        HandOn();
    }
    for (const std::shared_ptr<Link>& link : Service<State>().links)
        if (link) link->Step(Clock::UnscaledDelta());
    Requests::Step(Clock::UnscaledDelta());
}
}

Link& NetworkManager::Init(std::unique_ptr<INetworkInterface> codec, MakeSocket makeSocket) {
    State& state = Service<State>();
    if (!std::exchange(state.isDraining, true)) ApplicationManager::s_OnApplicationUpdate.Add(&Update);
    if (!std::exchange(state.endsWithTheGame, true)) ApplicationManager::s_OnApplicationQuit.Add(&Dispose);
    std::shared_ptr<Link>& link = LinkTo(codec->Server());
    link = std::make_shared<Link>(std::move(codec), std::move(makeSocket));
    Guard("heartbeat", &PassHeartBeat);
    return *link;
}

Link& NetworkManager::Init(const std::string& networkInterfaceName, const std::string& socketName) {
    return Init(Registry<INetworkInterface>::Create(networkInterfaceName), *Registry<MakeSocket>::Create(socketName));
}

Link* NetworkManager::Find(ServerKind server) { return LinkTo(server).get(); }

void NetworkManager::Send(const google::protobuf::Message& message) {
    const std::string content = message.SerializeAsString();
    if (!Requests::IsDue(MessageIdOf(message), content)) Send(MessageIdOf(message), content);
}
void NetworkManager::Send(int messageId, const google::protobuf::Message& message) {
    Send(messageId, message.SerializeAsString());
}
void NetworkManager::Send(int messageId, const std::string& content) {
    Link* const game = Find(ServerKind::Game);
    if (messageId == proto::CG_PLAYER_LOGIN || messageId == proto::CG_PLAYER_COOKIE_LOGIN) Login::Begin();
    if (messageId == proto::CG_PLAYER_RECONNECTION) Login::Return();
    if (game && Requests::LetOut(messageId, content)) game->Send(WriteFrame(messageId, content));
}

bool NetworkManager::IsConnect() {
    const Link* const game = Find(ServerKind::Game);
    return game && game->IsConnect();
}

bool NetworkManager::SendMessage(const std::string& type, const Value& data) {
    Link* const link = TypedLink();
    if (link && link->IsConnect()) return Guard("SendMessage Error", [&] { link->SendMessage(type, data); });
    Log::Error("socket 未连接！");
    return false;
}
void NetworkManager::SendMessage(const Value& data) {
    if (Link* const link = TypedLink()) return link->SendMessage(data);
    Log::Error("socket 未连接！");
}

void NetworkManager::InitHeartBeat(float spaceTime) {
    Service<State>().heartBeat = spaceTime;
    Guard("heartbeat", &PassHeartBeat);
}

void NetworkManager::DisConnect() {
    Log::Info("断开连接");
    if (Link* const link = TypedLink()) link->Close();
}

void NetworkManager::Dispose() {
    State& state = Service<State>();
    state.links = {};
    state.heartBeat.reset();
    if (std::exchange(state.isDraining, false)) ApplicationManager::s_OnApplicationUpdate.Remove(&Update);
}

void NetworkManager::SetScriptHook(Handler<const ProtobufMessage&> hook) {
    Service<State>().scriptHook = std::move(hook);
}
