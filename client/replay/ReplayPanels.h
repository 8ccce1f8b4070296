#pragma once
#include "engine/object/Signal.h"

/// What developers control a recording or a replay with, in a panel over the game.
class ReplayPanels {
public:
    static void Add(bool isReplay);
    /// The performance data: each handler says its lines with Dear ImGui.
    static Signal<>& ProfileGUICallBack();
};
