#pragma once
#include "client/ui/FadingWindow.h"

/// The gate to the game. It shows the server that the player is about to enter; scripts connect to it, and have the
/// gate log in.
class MainLoginWindow : public FadingWindow {
public:
    /// Logs in once there is a connection: with the platform's token, else as the guest of this device.
    void GameStart();
    /// Whether somebody is on the way in. Until the server answers the gate hears no other press.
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
};
