#pragma once
#include "client/ui/ScreenWindow.h"

/// The half of the main screen that shows the player, and the ways to others: mail, friends, chat, shop.
class Main01Window : public ScreenWindow<Main01Window, class Main01Ctrl> {};
