#pragma once
#include "client/ui/FadingWindow.h"

/// Lets a developer say at which port the game server listens, then opens the login screen.
class ServerSelectWindow : public FadingWindow {
public:
    static int Port();

private:
    void OnInit() override;
    void OnOpen() override;
    void Choose(int port);
};
