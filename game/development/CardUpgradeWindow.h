#pragma once
#include "client/ui/ScreenWindow.h"

/// Raises a hero's quality by hand, or those of many at once, beside the cards of CardDevelopWindow.
class CardUpgradeWindow : public ScreenWindow<CardUpgradeWindow, class CardUpgradeCtrl> {};
