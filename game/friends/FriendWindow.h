#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's friends; and who asks for friendship, beside a search for new ones.
class FriendWindow : public ScreenWindow<FriendWindow, class FriendCtrl> {};
