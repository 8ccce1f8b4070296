#pragma once
#include "engine/object/Component.h"

namespace VeskRemoteConsole {

/// Stands in the game's first scene and lets developers look in from other machines: at once, or after a gesture when
/// the settings say so. While nobody could log in, nothing listens. A second one goes by itself.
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
