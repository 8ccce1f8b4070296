#pragma once
#include "client/protocol/Frames.h"
#include "practice/Feature.h"

namespace proto {
class CGPlayerReconnectionBuf;
}

namespace practice {

/// How badly the server behaves, for tests: so many messages of a hundred come late, damaged, twice or never, or have
/// numbers beyond all bounds, and so many requests are refused without a reason.
struct Trouble {
    int late = 0, garbled = 0, twice = 0, never = 0, absurd = 0, refused = 0;

    // What an honest server may do as well.

    /// The seconds until it turns to a request, by the request's id. Each waits for itself: answers may change places.
    std::function<double(int request)> seconds;
    /// A text that it says whenever it hears a request, about something else.
    int words = 0;
};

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
    /// How many there have been so far.
    int Links() const { return m_lastLink; }

    Trouble trouble;
    /// How many messages have gone out damaged.
    int Garbled() const { return m_garbled; }

    /// Tells players what has happened to them.
    void Send(const Replies& replies);

    /// Lets time pass, for the world and for all who are in it, and writes what has changed.
    void Step(int64_t milliseconds);

private:
    struct Link {
        Ways ways;
        FrameCutter frames;
        Player* player = nullptr;
        std::string token;                        // brings the player back after a break
        std::multimap<int64_t, std::string> late; // frames, by when they go out
    };

    /// Goes on without what can't be written, which the next second tries again.
    void Save();
    void Take(int id, Link& link, std::string_view envelope);
    void Answer(int id, Link& link, const google::protobuf::Message& request);
    void Login(int id, Link& link, const std::string& account);
    void Return(int id, Link& link, const proto::CGPlayerReconnectionBuf& ask);
    void EnterScene(Link& link);
    /// The player is on this link only; an older one is closed.
    void Seat(int id, Link& link, Player& player);
    void Close(int id);
    void Send(Link& link, const google::protobuf::Message& message);
    void SendBadly(Link& link, std::string frame);
    void SendAtLast(Link& link, std::string frame);
    bool Happens(int ofAHundred) { return ofAHundred > 0 && static_cast<int>(m_dice() % 100) < ofAHundred; }

    World& m_world;
    std::map<int, Link> m_links;
    std::map<std::string, Player*> m_tokens;
    std::multimap<int64_t, std::function<void()>> m_waiting; // what it will turn to, by the time
    int m_lastLink = 0, m_garbled = 0;
    int64_t m_sinceTimePassed = 0;
    bool m_hasWork = false; // to be saved
    bool m_isKept = true;
    std::minstd_rand m_dice{1};
};
}
