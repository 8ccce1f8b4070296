#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class CurrencyInfo;
class ExpInfo;
class SimpleItemInfo;
}

/// Explains one thing among rewards.
class ItemDetailWindow : public ScreenWindow<ItemDetailWindow, class ItemDetailCtrl> {
public:
    static void OpenWindow(const proto::CurrencyInfo& entry);
    static void OpenWindow(const proto::SimpleItemInfo& entry);
    static void OpenWindow(const proto::ExpInfo& entry);
};
