#pragma once
#include "client/ui/ScreenWindow.h"

class Goods;

/// The market as it once was.
class Shop03VerWindow : public ScreenWindow<Shop03VerWindow, class ShopCtrl> {};

/// Sells one entry of that market as it stands there, without asking how many.
class BuyItem_comfirm02Window : public ScreenWindow<BuyItem_comfirm02Window, class BuyItem_comfirm02Ctrl> {
public:
    static void OpenWindow(const Goods& goods);
};
