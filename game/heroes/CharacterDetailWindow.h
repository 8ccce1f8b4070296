#pragma once
#include "client/ui/ScreenWindow.h"

/// One of the player's heroes, large and moving, who rises by levels here.
/// `CharacterManager::OpenCharacterDetailWindow` opens it.
class CharacterDetailWindow : public ScreenWindow<CharacterDetailWindow, class CharacterDetailCtrl> {};
