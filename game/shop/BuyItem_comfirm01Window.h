#pragma once
#include "client/ui/ScreenWindow.h"

class Goods;

/// Asks how much of something is to be bought, and buys it.
class BuyItem_comfirm01Window : public ScreenWindow<BuyItem_comfirm01Window, class BuyItem_comfirm01Ctrl> {
public:
    static void OpenWindow(const Goods& goods);
};
