#pragma once
#include "client/protocol/Frames.h"
#include "practice/Feature.h"

namespace proto {
class CGPlayerReconnectionBuf;
}

namespace practice {

/// The game server, without its sockets: whoever owns a client's link hands over what came and sends what is to go.
class Server {
public:
    struct Ways {
        std::function<void(const std::string& bytes)> send;
        std::function<void()> close;
    };

    explicit Server(World& world) : m_world(world) {}

    /// A client has connected. The number stands for its link from now on.
    int Join(Ways ways);
    /// Bytes in pieces of any size.
    void Hear(int link, std::string_view bytes);
    void Leave(int link);

    /// Lets time pass, for the world and for all who are in it, and writes what has changed.
    void Step(int64_t milliseconds);

private:
    struct Link {
        Ways ways;
        FrameCutter frames;
        Player* player = nullptr;
        std::string token; // brings the player back after a break
    };

    void Take(int id, Link& link, std::string_view envelope);
    void Login(int id, Link& link, const std::string& account);
    void Return(int id, Link& link, const proto::CGPlayerReconnectionBuf& ask);
    void EnterScene(Link& link);
    /// The player is on this link only; an older one is closed.
    void Seat(int id, Link& link, Player& player);
    void Close(int id);
    void Send(const Replies& replies);
    static void Send(Link& link, const google::protobuf::Message& message);

    World& m_world;
    std::map<int, Link> m_links;
    std::map<std::string, Player*> m_tokens;
    int m_lastLink = 0;
    int64_t m_sinceTimePassed = 0;
};
}
