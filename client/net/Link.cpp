#include "client/net/Link.h"
#include "client/net/PairSocket.h"
#include "client/net/SocketService.h"
#include "engine/device/Hosts.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"

namespace {
const bool s_known =
    Registry<MakeSocket>::Add("SocketService", [] { return std::make_unique<MakeSocket>(&Link::MakeUsualSocket); });
}

std::unique_ptr<SocketBase> Link::MakeUsualSocket(const ServerAddress& address, SocketOwner& owner) {
    return PairSocket::IsInUse() ? MakeSocketOf<PairSocket>(address, owner)
                                 : MakeSocketOf<SocketService>(address, owner);
}

Link::Link(std::unique_ptr<INetworkInterface> codec, MakeSocket makeSocket)
    : m_codec(std::move(codec)), m_makeSocket(std::move(makeSocket)) {}
Link::~Link() = default;

void Link::SetServer(const std::string& host, int port) {
    Log::Info("Set IP=>", host, ":", port);
    const std::string ip = Hosts::Find(host).front().ip;
    if (ip != host) Log::Info("解析域名：", ip);
    m_address = {ip, port};
}

void Link::Connect() {
    const Phase phase = m_phase; // once: the socket's thread changes it
    if (phase == Phase::Open) Close();
    if (phase == Phase::Connecting && m_connectedTo == m_address) return;
    m_socket.reset();
    m_codec->Connect();
    m_phase = Phase::Connecting;
    m_connectedTo = m_address;
    Report(NetworkState::Connecting);
    try {
        m_socket = m_makeSocket(m_address, *this);
    } catch (const std::exception& failure) {
        Log::Error("no socket to ", m_address.ip, ":", m_address.port, ": ", failure.what());
        OnStatus(NetworkState::FaildToConnect);
    }
}

void Link::Close() {
    m_socket.reset();
    const bool wasConnecting = m_phase.exchange(Phase::Closed) == Phase::Connecting;
    Report(NetworkState::ConnectBreak);
    if (wasConnecting) Report(NetworkState::FaildToConnect);
}

void Link::Send(std::string_view bytes) {
    const Phase phase = m_phase; // once: the socket's thread changes it
    if (phase == Phase::Open) return m_socket->Send(bytes);
    if (phase == Phase::Connecting) return; // lost, but that is no break
    Log::Error("Send Error: there is no connection to ", m_address.ip, ":", m_address.port);
    Report(NetworkState::ConnectBreak);
}

void Link::SendMessage(const Value& data) {
    if (!IsConnect()) return Log::Error("socket 未连接！");
    const Value* const type = data.Find("MT");
    if (!type) return Log::Error("NetworkManager SendMessage Error ：消息没有加 MT 字段！");
    try {
        SendMessage(ReadAs<std::string>(*type), data);
    } catch (const std::exception& failure) {
        Log::Error("SendMessage Error ", failure.what());
    }
}

void Link::Step(float seconds) {
    if (m_socket) m_socket->Step(seconds);
}

NetworkNews Link::TakeNews() {
    std::lock_guard guard(m_lock);
    m_waiting = 0;
    return std::exchange(m_news, {});
}

void Link::SetHeartBeat(std::optional<float> spaceTime) {
    std::string bytes;
    if (spaceTime) bytes = m_codec->PackMessage(HeartBeatBase::HeartBeatMT, Value::Map());
    std::lock_guard guard(m_lock);
    m_heartBeatBytes = std::move(bytes);
    m_heartBeat.reset();
    if (spaceTime) m_heartBeat.emplace(*spaceTime);
}

void Link::OnStatus(NetworkState status) {
    if (status == NetworkState::Connected) m_phase = Phase::Open;
    if (status == NetworkState::ConnectBreak || status == NetworkState::FaildToConnect) m_phase = Phase::Closed;
    Report(status);
}

void Link::Report(NetworkState status) {
    std::lock_guard guard(m_lock);
    if (m_heartBeat) m_heartBeat->Reset();
    m_news.states.push_back(status);
}

bool Link::TakesMore() {
    std::lock_guard guard(m_lock);
    return !IsFull();
}

bool Link::OnBytes(std::string_view bytes) {
    NetworkNews news;
    const bool isSound = m_codec->SpiltMessage(bytes, news);
    std::erase_if(news.messages, [](const NetWorkMessage& message) {
        if (message.m_MessageType.empty()) Log::Error("ReceviceMeaasge m_MessageType is null !");
        return message.m_MessageType.empty();
    });
    std::lock_guard guard(m_lock);
    const auto isBeat = [](const NetWorkMessage& message) {
        return message.m_MessageType == HeartBeatBase::HeartBeatMT;
    };
    if (m_heartBeat && std::erase_if(news.messages, isBeat) > 0) m_heartBeat->OnAnswer();
    std::ranges::move(news.messages, std::back_inserter(m_news.messages));
    std::ranges::move(news.gameMessages, std::back_inserter(m_news.gameMessages));
    if (!m_news.messages.empty() || !m_news.gameMessages.empty()) m_waiting += bytes.size();
    return isSound;
}

bool Link::OnTick(SocketBase& socket) {
    std::lock_guard guard(m_lock);
    if (!m_heartBeat) return true;
    if (IsFull()) m_heartBeat->OnAnswer(); // its answer may still wait in the socket
    const HeartBeatBase::Beat beat = m_heartBeat->Step(std::chrono::milliseconds(TickTime).count());
    if (beat == HeartBeatBase::Beat::Send) socket.Send(m_heartBeatBytes);
    if (beat == HeartBeatBase::Beat::Break) Log::Info("HeartBeat Break connect");
    return beat != HeartBeatBase::Beat::Break;
}
