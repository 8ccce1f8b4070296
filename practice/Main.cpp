#include "engine/device/FolderLock.h"
#include "engine/device/Folders.h"
#include "engine/device/Launch.h"
#include "engine/device/Listener.h"
#include "engine/device/Terminal.h"
#include "engine/object/Guard.h"
#include "practice/Commands.h"
#include "practice/Server.h"
#include "practice/Sockets.h"
#include "practice/WebFiles.h"
#include "practice/WebRequest.h"
#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"
#include <chrono>
#include <iostream>
#include <poll.h>
#include <unistd.h>

// The practice server on this machine:
//
//     practice_server [--folder PLAYERS] [--updates BUNDLES] [--sockets "GAME ACCOUNTS WEB"] [--settled GUEST]
//
// The game starts it with three sockets that listen already, and with its lock on the players' folder. It ends when its
// input does.

namespace {
using namespace practice;

/// Those that the game has opened, or the usual ones.
std::array<int, 3> ListeningSockets() {
    std::array<int, 3> sockets{};
    if (const std::optional<std::string> given = Launch::Option("sockets")) {
        if (std::sscanf(given->c_str(), "%d %d %d", &sockets[0], &sockets[1], &sockets[2]) != 3)
            throw std::runtime_error("--sockets takes three numbers");
        return sockets;
    }
    static const Listener game(9001), accounts(9002), web(8080);
    std::cout << "./play --servers http://127.0.0.1:8080/cfg/servers.txt" << std::endl;
    return {game.Socket(), accounts.Socket(), web.Socket()};
}

bool InputHasEnded() {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    char byte = 0;
    return poll(&input, 1, 0) > 0 && read(STDIN_FILENO, &byte, 1) <= 0;
}

void Run() {
    using Clock = std::chrono::system_clock;
    const auto milliseconds = [](Clock::duration time) {
        return std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
    };
    const std::string players = Launch::Option("folder").value_or(Folders::Persistent() + "/practice");
    std::optional<FolderLock> lock;
    if (!Launch::Option("sockets")) lock.emplace(players);
    const auto [game, account, web] = ListeningSockets();
    auto last = Clock::now();
    World world(players, milliseconds(last.time_since_epoch()), static_cast<uint64_t>(last.time_since_epoch().count()));
    Server server(world);
    WebFiles files(world, Str("http://127.0.0.1:", Listener::PortOf(web)), Listener::PortOf(game));
    if (const std::optional<std::string> guest = Launch::Option("settled")) Settle(world.Enter(AccountOfGuest(*guest)));
    files.updates = Launch::Option("updates").value_or("build/bundles");

    Sockets sockets;
    sockets.Listen(game, [&](Sockets::Connection& connection) {
        const int link = server.Join({[&connection](const std::string& bytes) { connection.Send(bytes); },
                                      [&connection] { connection.Close(); }});
        connection.heard = [&server, link](std::string_view bytes) { server.Hear(link, bytes); };
        connection.left = [&server, link] { server.Leave(link); };
    });
    sockets.Listen(account, [&](Sockets::Connection& connection) {
        const auto caller =
            std::make_shared<Caller>(world, [&connection](const std::string& bytes) { connection.Send(bytes); });
        connection.heard = [caller](std::string_view bytes) { caller->Hear(bytes); };
    });
    sockets.Listen(web, [&](Sockets::Connection& connection) {
        connection.heard = [&files, &connection, request = std::string()](std::string_view bytes) mutable {
            request += bytes;
            if (const std::optional<std::string> answer = AnswerRequest(files, request)) {
                connection.Send(*answer);
                connection.Close();
            }
        };
    });
    while (!InputHasEnded()) {
        sockets.Step(20);
        const auto now = Clock::now();
        const auto passed = milliseconds(now - last);
        last += std::chrono::milliseconds(passed);
        server.Step(std::max<int64_t>(passed, 0));
    }
}
}

int main(int count, char** arguments) {
    Launch::Read(count, arguments);
    if (Launch::Option("sockets")) Terminal::ShowFailuresOnly(); // it is the game's
    return Guard("the practice server ends", Run) ? 0 : 1;
}
