#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's friends; on a second tab those who ask to become one, and a search for others.
class FriendWindow : public ScreenWindow<FriendWindow, class FriendCtrl> {};
