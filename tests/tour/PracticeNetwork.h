#pragma once
#include "client/net/PairSocket.h"
#include "practice/Server.h"
#include "practice/WebFiles.h"
#include "practice/accounts/AccountServer.h"
#include <deque>

/// The practice server in this process, in place of the client's network: no socket, no thread, no luck. It goes on
/// only with `Step`, which belongs before each frame. With `--slowly`, the client hears one message in each.
class PracticeNetwork {
    static constexpr int GamePort = 9001, AccountPort = 9002;

public:
    /// Players are kept in that folder.
    explicit PracticeNetwork(std::string folder);
    ~PracticeNetwork();
    PracticeNetwork(const PracticeNetwork&) = delete;
    PracticeNetwork& operator=(const PracticeNetwork&) = delete;

    /// Takes the network's place; an `Engine::Reset` gives it back.
    void Connect();
    void Step(float seconds);
    /// All links end, as when a train enters a tunnel.
    void Break();
    bool isReachable = true; // for new links
    bool hears = true;       // what is said meanwhile is lost

    practice::World world;
    practice::Server server{world};
    static constexpr std::string_view WebAddress = "http://127.0.0.1:8080"; // as the game's own config has it
    practice::WebFiles web{world, std::string(WebAddress), GamePort};

private:
    struct Line {
        std::shared_ptr<PairEnd> end;
        std::shared_ptr<std::deque<std::string>> coming; // to the client
        std::function<void(std::string_view bytes)> heard;
        std::function<void()> left;
    };
    std::shared_ptr<PairEnd> Answer(const ServerAddress& address);

    std::vector<Line> m_lines;
    float m_unspent = 0; // of a millisecond
};
