#pragma once
#include "client/ui/ScreenWindow.h"

/// Says what more places for heroes cost, once the server has offered some. Nothing is bought here.
class CardBagExtendWindow : public ScreenWindow<CardBagExtendWindow, class CardBagExtendCtrl> {};
