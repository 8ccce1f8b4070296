#pragma once
#include "client/protocol/Frames.h"
#include "engine/object/Ref.h"
#include "practice/Habits.h"

namespace proto {
class CGPlayerReconnectionBuf;
}

namespace practice {

/// The faults that the server makes on purpose, for tests. Of a hundred messages so many come late, damaged, twice or
/// never, or hold extreme numbers; of a hundred requests so many are refused without a reason.
struct Trouble {
    int late = 0, garbled = 0, twice = 0, never = 0, absurd = 0, refused = 0;

    // What an honest server may do as well.

    /// How many seconds the server waits before it answers a request, by the request's id. Each request waits on its
    /// own, so answers may come in another order.
    std::function<double(int request)> seconds;
    /// A text of sys_lang_sheet that it sends at every request, though it has nothing to do with that.
    int words = 0;
};

/// The game server, without its sockets: the owner of a client's connection hands over the bytes that came, and sends
/// those that it is given.
class Server : public Tracked {
public:
    struct Connection {
        std::function<void(const std::string& bytes)> send;
        std::function<void()> close;
    };

    explicit Server(World& world) : m_world(world) {}

    /// A client has connected. The number stands for its link from now on.
    int Join(Connection connection);
    /// Bytes in pieces of any size.
    void Hear(int link, std::string_view bytes);
    void Leave(int link);
    /// How many clients have connected so far.
    int Links() const { return m_lastLink; }

    Trouble trouble;
    Habits habits;
    /// How many messages have gone out damaged.
    int Garbled() const { return m_garbled; }

    /// Sends the replies to their players.
    void Send(const Replies& replies);

    /// Lets time pass for the world and all players who are online, and saves what has changed.
    void Step(int64_t milliseconds);

private:
    struct Link {
        Connection connection;
        FrameCutter frames;
        Player* player = nullptr;
        std::string token;                        // lets the player return after the link was lost
        std::multimap<int64_t, std::string> late; // frames, by when they go out
    };

    /// What can't be written is tried again a second later.
    void Save();
    void Take(int id, Link& link, std::string_view envelope);
    void Answer(int id, Link& link, const google::protobuf::Message& request);
    void Login(int id, Link& link, const std::string& account);
    void Return(int id, Link& link, const proto::CGPlayerReconnectionBuf& ask);
    void EnterScene(Link& link);
    void TellScene(Player& player);
    /// Connects the player with this link alone; an older one is closed.
    void Attach(int id, Link& link, Player& player);
    void Close(int id);
    void Send(Link& link, const google::protobuf::Message& message);
    void SendBadly(Link& link, std::string frame);
    void SendAtLast(Link& link, std::string frame);
    bool Happens(int ofAHundred) { return ofAHundred > 0 && static_cast<int>(m_dice() % 100) < ofAHundred; }

    World& m_world;
    std::map<int, Link> m_links;
    std::map<std::string, Player*> m_tokens;
    int m_lastLink = 0, m_garbled = 0;
    int64_t m_sinceTimePassed = 0;
    bool m_hasWork = false; // to be saved
    bool m_isKept = true;
    std::minstd_rand m_dice{1};
};
}
