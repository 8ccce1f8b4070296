#pragma once
#include "client/remote/ServiceManager.h"

namespace VeskRemoteConsole {

/// Decides who gets in.
class PlayerLoginHandlerBase {
public:
    virtual ~PlayerLoginHandlerBase() = default;
    /// Makes the player, or says why not. The password is in the clear.
    virtual LoginCode LoginLogic(const Login2Server& message, int64_t connectId, PlayerPtr& player) = 0;
};

/// Whoever knows the key and the password that the settings have. While they lack either, nobody.
class SimplePlayerLoginHandler : public PlayerLoginHandlerBase {
public:
    LoginCode LoginLogic(const Login2Server& message, int64_t connectId, PlayerPtr& player) override;
};

/// Lets developers' tools in and out. Those who want in are heard one after the other, and each wrong password keeps
/// the next one waiting for longer.
class LoginService : public ServiceBase {
public:
    /// How a password travels: the length of its cipher text in 4 digits, that text, and the key that opens it. It
    /// hides the password from a glance, not from who listens to the network.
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
