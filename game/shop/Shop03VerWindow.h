#pragma once
#include "client/ui/ScreenWindow.h"

/// The market as it once was.
class Shop03VerWindow : public ScreenWindow<Shop03VerWindow, class ShopCtrl> {};
