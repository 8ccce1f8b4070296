#pragma once
#include "client/ui/ScreenWindow.h"

/// Takes the hero back to the first level who is chosen among the cards of CardDevelopWindow.
class CardResetWindow : public ScreenWindow<CardResetWindow, class CardResetCtrl> {};
