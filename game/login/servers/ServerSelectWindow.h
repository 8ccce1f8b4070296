#pragma once
#include "client/ui/FadingWindow.h"
#include "client/ui/UIManagerExpand.h"

/// Lets a developer say at which port the game server listens, then opens the gate.
class ServerSelectWindow : public FadingWindow {
public:
    static int Port();

private:
    void OnInit() override;
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
    void Choose(int port);
};
