#pragma once
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/net/PairSocket.h"
#include "client/net/ProtocolNetworkService.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"

/// Lets the game server say something to the game.
template<class T> void Say(const T& message) {
    ServerMessages::Init();
    NetEventCenter::Broadcast({MessageId<T>(), message.SerializeAsString()});
}

/// The server says who plays.
inline void SayPlayer(int64_t uuid) {
    proto::GCPropertyChangedStringBuf player;
    player.set_roleuuid(uuid);
    Say(player);
}

/// The game asks to be let back in after a break, and hears whether it is.
inline void ComeBack(bool isKnown = true) {
    NetworkManager::Send(proto::CGPlayerReconnectionBuf());
    proto::GCPlayerReconnectionBuf answer;
    answer.set_success(isKnown);
    Say(answer);
}

/// Refuses all orders that aren't over. Words may be about anything until the pings behind the orders are answered too,
/// and nothing else comes for a while.
inline void Refuse(int text = 0) {
    Requests::Step(0);
    proto::GCSystemMessageBuf words;
    words.set_content(static_cast<proto::LangConstantsType>(text));
    Say(words);
    for (int pings = 0; pings < 10; ++pings) Say(proto::GCPingBuf());
    Requests::Step(3);
}

/// The server's end of the game's link, which hears what the game asks for.
class GameServer {
public:
    GameServer() {
        PairEnd::ReplaceNetwork([this](const ServerAddress&) { return m_end; });
        Link& link = NetworkManager::Init<ProtocolNetworkService>();
        link.SetServer("127.0.0.1", 1);
        link.Connect();
    }
    ~GameServer() { PairEnd::ReplaceNetwork(nullptr); }

    /// The requests of one class since the last question; all others are forgotten.
    template<class T> std::vector<T> Heard() {
        std::vector<T> requests;
        m_frames.Add(m_end->Take());
        for (std::string_view bytes; m_frames.Next(bytes);) {
            const auto envelope = ParseMessage<proto::GameBaseProtobufMessage>(bytes);
            if (envelope->code() == MessageId<T>()) ParseMessage(envelope->content(), requests.emplace_back());
        }
        return requests;
    }

    /// The link breaks. It may be connected anew.
    void Leave() { m_end->Close(); }

private:
    std::shared_ptr<PairEnd> m_end = std::make_shared<PairEnd>();
    FrameCutter m_frames;
};
