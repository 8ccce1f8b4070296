#pragma once
#include "client/remote/PeerNetClient.h"
#include "client/remote/PeerNetServer.h"
#include "client/remote/ServerConsoleControllerStarter.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "engine/device/Launch.h"
#include "tests/client/ClientTest.h"
#include <thread>

/// A game's console and a developer's tool, over this machine's own network.
class ConsoleTest : public ClientTest {
protected:
    explicit ConsoleTest(const std::string& login = "123456:secret") {
        Launch::SetOption("console-at", "127.0.0.1:0");
        if (!login.empty()) Launch::SetOption("console", login);
    }
    ~ConsoleTest() override {
        Launch::SetOption("console-at", std::nullopt);
        Launch::SetOption("console", std::nullopt);
        Log::SetEnabled(true); // the console switches it for the whole program
    }

    static void StartConsole() {
        Scenode::Create("RemoteConsole").Add<VeskRemoteConsole::ServerConsoleControllerStarter>();
    }
    static int Port() { return VeskRemoteConsole::PeerNetServer::NetManager()->Transport()->LocalPort(); }

    /// Lets both sides go on until it is so.
    template<class Test> static bool Until(Test test) {
        for (int patience = 0; patience < 3000; ++patience) {
            if (test()) return true;
            Engine::Step(0.001f);
            VeskRemoteConsole::PeerNetClient::Update(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
};
