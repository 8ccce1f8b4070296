#pragma once
#include "engine/object/Component.h"

namespace VeskRemoteConsole {

/// Stands in the game's first scene and starts the server through which developers look into the game from other
/// machines: at once, or after a gesture when the settings say so. Without a key and a password it never starts. A
/// second component of this class destroys itself.
class ServerConsoleControllerStarter : public Component {
public:
    static Ref<ServerConsoleControllerStarter> Instance();
    /// Whether the server runs.
    static bool isStart();
    /// False when it runs already, when nobody could log in, and, after a log line, when it can't.
    static bool ConsoleToolStart();

private:
    void OnCreate() override;
    void OnFrame() override;
    void Init();
};
}
