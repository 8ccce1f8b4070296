#pragma once
#include <string>

/// The connection to the game server, as scripts and tests command it. To send a message, use `NetworkManager::Send`.
class GameNetCommand {
public:
    /// In place of an earlier connection. How it went is told as a state of the link.
    static void ConnectToServerNew(int port, const std::string& ip);
    static void DisConnected();

    /// Sends a message by its id alone: some have a body for such occasions, others go out empty.
    static void SendMsg(int messageId);
};
