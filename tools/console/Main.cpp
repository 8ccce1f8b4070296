#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "engine/device/Launch.h"
#include "engine/object/Log.h"
#include "tools/console/Session.h"
#include <cstdio>
#include <iostream>
#include <poll.h>
#include <unistd.h>

using namespace VeskRemoteConsole;

namespace {
constexpr int FrameTime = 20; // milliseconds

/// Waits for the length of a frame, and adds what is typed meanwhile. False when the input has ended.
bool ReadInput(std::string& typed) {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    if (::poll(&input, 1, FrameTime) <= 0) return true;
    char bytes[4096];
    const ssize_t size = ::read(STDIN_FILENO, bytes, sizeof bytes);
    if (size > 0) typed.append(bytes, static_cast<size_t>(size));
    return size > 0;
}

void Pass(Session& session) {
    ::poll(nullptr, 0, FrameTime);
    session.Update(FrameTime / 1000.0f);
}

void Talk(Session& session) {
    while (!session.IsReady() && !session.IsOver()) Pass(session);
    std::string typed;
    for (bool isTyping = true; isTyping && !session.IsOver();) {
        isTyping = ReadInput(typed);
        session.Update(FrameTime / 1000.0f);
        for (size_t end; (end = typed.find('\n')) != typed.npos; typed.erase(0, end + 1))
            session.Do(typed.substr(0, end));
    }
    session.Do("quit");
    while (!session.IsOver()) Pass(session);
}
}

int main(int count, char** arguments) {
    Launch::Read(count, arguments);
    if (Launch::Option("help")) {
        std::puts("GAME_CONSOLE=KEY:PASSWORD console [--console-at ADDRESS:PORT]\n"
                  "Logs in at a running game: at the address, or at the first on the local network that answers.\n"
                  "With --save it puts key and password into the content of the next build instead, enciphered.");
        return 0;
    }
    const VeskRemoteConsoleSettingData& settings = VeskRemoteConsoleSettingData::GetCofig();
    if (Launch::Option("save")) return VeskRemoteConsoleSettingData::SaveConfig(settings) ? 0 : 1;
    Log::SetPrinting(false);
    try {
        Session session([](const std::string& line) { std::cout << line << std::endl; }, settings.netPort);
        if (settings.address.empty())
            std::cerr << "Looking for a game on the local network, at port " << settings.netPort << '\n';
        session.Open(settings.address, settings.loginKey, settings.loginPassword);
        Talk(session);
        return session.HasFailed() ? 1 : 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
