#pragma once
#include "client/remote/ServiceManager.h"

namespace VeskRemoteConsole {

/// Decides whether a tool may log in.
class PlayerLoginHandlerBase {
public:
    virtual ~PlayerLoginHandlerBase() = default;
    /// Makes the player, or returns the reason for a refusal. The password is already decrypted.
    virtual LoginCode LoginLogic(const Login2Server& message, int64_t connectId, PlayerPtr& player) = 0;
};

/// Accepts tools that know the key and the password from the settings. While the settings lack either, it accepts none.
class SimplePlayerLoginHandler : public PlayerLoginHandlerBase {
public:
    LoginCode LoginLogic(const Login2Server& message, int64_t connectId, PlayerPtr& player) override;
};

/// Logs developers' tools in and out. Logins are checked one after the other, and each wrong password makes the next
/// login wait longer.
class LoginService : public ServiceBase {
public:
    /// How a password travels: the length of its cipher text in 4 digits, that text, and the key that opens it. This
    /// hides the password from a glance, not from an attacker who reads the network.
    static std::string WrapPassword(std::string_view password);

    std::unique_ptr<PlayerLoginHandlerBase> playerLoginHandler;
    Signal<Player&> OnPlayerLogin, OnPlayerLoginAfter;

private:
    void OnStart() override;
    void OnUpdate(float seconds) override;
    void Answer(int64_t connectionId, const Login2Server& message);
    LoginCode Login(Login2Server message, int64_t connectionId, PlayerPtr& player);
    void Logout(const PlayerPtr& player);

    std::vector<std::pair<int64_t, Login2Server>> m_waiting; // one of each connection
    float m_pause = 0, m_nextPause = ShortestPause;
    static constexpr float ShortestPause = 0.5f, LongestPause = 60;
};
}
