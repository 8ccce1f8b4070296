#pragma once
#include "client/ui/FadingWindow.h"

/// The login screen. It shows the chosen server. Scripts connect to that server, and then call `GameStart`.
class MainLoginWindow : public FadingWindow {
public:
    /// The preference with the number by which servers know this device's guest.
    static constexpr const char* GuestNumber = "PLAYER_NAME";

    /// Logs in once there is a connection: with the platform's token, else as the guest of this device.
    void GameStart();
    /// Shows whether a login is under way. Until the server answers, the start button does nothing. The
    /// platform's token may serve only once: after two logins in vain the platform is asked for another.
    void ShowWaiting(bool isWaiting);

private:
    void OnInit() override;
    void OnOpen() override;
    void WireMusic();
    void ShowNotices();
    void ShowServer();

    void LoginRun();
    Routine Login();
    std::string GetBIOSSerialNumber() const;
    void GcSceneInfoRun();
    void GcEnterSceneRun();

    RunningRoutine m_login;
    int m_logins = 0; // in vain, since the platform was last asked
};
