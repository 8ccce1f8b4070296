#pragma once
#include "client/remote/PeerNetClient.h"
#include <map>

namespace VeskRemoteConsole {

/// A developer's connection with a running game, in lines of text: the commands that are typed, and the game's answers.
/// "help" lists the commands.
class Session : public Tracked {
public:
    using Say = std::function<void(const std::string&)>;
    /// Looks for games at this port. At one address of this machine, or at all when none is said.
    Session(Say say, int port, const std::string& address = "");
    ~Session() override;

    /// Logs in at a game, as soon as it answers. Without an address at the first that is found.
    void Open(const std::string& address, std::string key, std::string password);
    void Do(const std::string& line);
    void Update(float seconds);
    /// Logged in, and the lists of values and functions have come.
    bool IsReady() const { return m_sinceLogin > 0.3f; }
    /// After a "quit", once the game has ended the session: then it has run all commands before that.
    bool IsOver() const { return m_hasFailed || (m_hasQuit && !PeerNetClient::IsLogin()); }
    /// The game has refused the login, or is gone.
    bool HasFailed() const { return m_hasFailed; }

private:
    void Listen();
    void OnLogin(const Login2Client& answer);
    void ShowInfo(const std::string& word) const;
    void ShowFunctions() const;
    void Call(std::string_view words);
    void Switch(std::string_view words);

    const Say m_say;
    std::string m_key, m_password;
    std::map<std::string, ShowInfoData> m_infos;
    std::vector<MethodData> m_methods;
    float m_sinceLogin = 0, m_untilLogout = 0.3f; // from the "quit" on, so that the last log lines still arrive
    bool m_hasQuit = false, m_hasFailed = false, m_isWatching = false, m_takesAny = false;
};
}
