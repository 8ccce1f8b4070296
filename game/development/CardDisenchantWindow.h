#pragma once
#include "client/ui/ScreenWindow.h"

/// Lets up to twelve low cards go that are chosen in CardDevelopWindow.
class CardDisenchantWindow : public ScreenWindow<CardDisenchantWindow, class CardDisenchantCtrl> {};
