#pragma once
#include "client/ui/ScreenWindow.h"

/// All heroes of the player, or those of a camp: large cards side by side, or heads in rows.
class CardListWindow : public ScreenWindow<CardListWindow, class CardListCtrl> {};
