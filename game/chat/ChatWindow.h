#pragma once
#include "client/ui/ScreenWindow.h"

/// What all players say to each other.
class ChatWindow : public ScreenWindow<ChatWindow, class ChatCtrl> {};
