#pragma once
#include "client/ui/ScreenWindow.h"

/// Says what more places for heroes would cost. Nothing is bought here.
class CardBagExtendWindow : public ScreenWindow<CardBagExtendWindow, class CardBagExtendCtrl> {};
