#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class GCBuyPowerBuf;
class GCShopBuyBuf;
class HeroInfo;
class RewardInfo;
}

/// Shows what the player has just gained. A second gain takes the place of the first.
class GetItemWindow : public ScreenWindow<GetItemWindow, class GetItemCtrl> {
public:
    static void OpenWindow(const proto::RewardInfo& reward);
    /// What so many purchases of these goods bring.
    static void OpenWindow(const proto::GCShopBuyBuf& goods, int count = 1);
    static void OpenWindow(const proto::GCBuyPowerBuf& power);
    /// A hero who was taken back to the first level, and what that gave back.
    static void OpenWindow(const proto::HeroInfo& hero, const proto::RewardInfo& reward);
};
