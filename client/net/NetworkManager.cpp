#include "client/net/NetworkManager.h"
#include "client/app/ApplicationManager.h"
#include "client/net/InputNetworkEvents.h"
#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "engine/object/Guard.h"
#include "engine/object/RealTime.h"
#include <deque>
#include <google/protobuf/message.h>

namespace {
/// Of a frame, for all messages together: what a server says in excess has to wait.
constexpr std::chrono::milliseconds FrameShare(200);

struct State {
    std::array<std::shared_ptr<Link>, 3> links; // by the kind of the server
    std::deque<std::function<void()>> waiting;  // news that is to be handed on
    std::optional<float> heartBeat;
    bool isDraining = false, endsWithTheGame = false;
};

GameTalk& Talk() {
    static GameTalk talk;
    return talk;
}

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
    Talk().hear(message);
}

void DispatchState(ServerKind server, NetworkState state) {
    const bool isOver = state == NetworkState::ConnectBreak || state == NetworkState::FaildToConnect;
    if (server == ServerKind::Game && isOver && !NetworkManager::IsConnect()) Talk().loseLink();
    Guard("connection", [&] { InputNetworkEventProxy::DispatchStatusEvent(server, state); });
}

/// All of it at once, so that the end of a link comes after its last message.
void TakeNews(ServerKind server) {
    const std::shared_ptr<Link> link = LinkTo(server);
    if (!link) return;
    const auto wait = [&](auto& all, auto dispatch) {
        for (auto& news : all)
            Service<State>().waiting.push_back([server, link, dispatch, news = std::move(news)]() mutable {
                // A handler may replace the link whose news it gets. The rest is then dropped.
                if (LinkTo(server) == link) dispatch(news);
            });
    };
    NetworkNews news = link->TakeNews();
    wait(news.messages, [](NetWorkMessage& message) {
        InputNetworkEventProxy::DispatchMessageEvent(std::move(message.m_MessageType), std::move(message.m_data));
    });
    wait(news.gameMessages, &DispatchProtoMsg);
    wait(news.states, [server](NetworkState state) { DispatchState(server, state); });
}

void HandOn() {
    std::deque<std::function<void()>>& waiting = Service<State>().waiting;
    for (const RealTime::Share share(FrameShare); !waiting.empty() && !share.IsSpent();) {
        const std::function<void()> next = std::move(waiting.front());
        waiting.pop_front();
        next();
    }
}

void Update() {
    const std::deque<std::function<void()>>& waiting = Service<State>().waiting;
    if (waiting.empty())
        for (const ServerKind server : {ServerKind::Account, ServerKind::Game}) TakeNews(server);
    HandOn();
    for (const std::shared_ptr<Link>& link : Service<State>().links)
        if (link) link->Step(Clock::UnscaledDelta());
    if (waiting.empty()) Talk().step(Clock::UnscaledDelta()); // else what it waits for may be among them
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

void NetworkManager::Send(const google::protobuf::Message& message) { Send(MessageIdOf(message), message); }
void NetworkManager::Send(int messageId, const google::protobuf::Message& message) {
    Send(messageId, message.SerializeAsString());
}
void NetworkManager::Send(int messageId, const std::string& content) {
    const bool mayGo = Talk().letOut(messageId, content);
    if (Link* const game = Find(ServerKind::Game); game && mayGo) game->Send(WriteFrame(messageId, content));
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

bool NetworkManager::SetTalk(const GameTalk& talk) { return Talk() = talk, true; }
