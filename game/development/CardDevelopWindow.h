#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's cards, and beside them one of four tools: raising a hero's quality, sharing a level, going back to the
/// first level, letting low cards go.
class CardDevelopWindow : public ScreenWindow<CardDevelopWindow, class CardDevelopCtrl> {};
