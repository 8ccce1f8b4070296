#pragma once
#include "client/ui/ScreenWindow.h"

/// What the currency bar can show.
enum class CurrencyEnum { disenchant, crystal, energy, coin, diamond };

/// The bar at the top of many screens with what the player owns. The screens that open it close it when they leave.
///
///     CurrencyWindow::OpenWindow({CurrencyEnum::coin, CurrencyEnum::diamond});
class CurrencyWindow : public ScreenWindow<CurrencyWindow, class CurrencyCtrl> {
public:
    static void OpenWindow(const std::vector<CurrencyEnum>& sections);
};
