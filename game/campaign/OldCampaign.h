#pragma once
#include "client/ui/ScreenWindow.h"

// The campaign's screens as they once were. They lead along the same road as the present ones.

/// Four places of the map, a chapter each.
class WorldMapWindow : public ScreenWindow<WorldMapWindow, class WorldMapCtrl> {};
/// A chapter's missions; the one in the middle of the list is chosen.
class GameLevelWindow : public ScreenWindow<GameLevelWindow, class GameLevelCtrl> {};
