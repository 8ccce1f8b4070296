#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's heroes as cards, the highest level first, with what the player owns above them.
class CardBagWindow : public ScreenWindow<CardBagWindow, class CardBagCtrl> {};
