#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class GCBuyPowerBuf;
class HeroInfo;
class RewardInfo;
}

/// Shows what the player has just gained. Who gains twice sees the newer first, and the other once he has closed that.
class GetItemWindow : public ScreenWindow<GetItemWindow, class GetItemCtrl> {
public:
    static void OpenWindow(const proto::RewardInfo& reward);
    static void OpenWindow(const proto::GCBuyPowerBuf& power);
    /// A hero who was taken back to the first level, and what that gave back.
    static void OpenWindow(const proto::HeroInfo& hero, const proto::RewardInfo& reward);
};
