#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class GCBuyPowerBuf;
class HeroInfo;
class RewardInfo;
}

/// Shows what the player has just gained. Of several rewards the newest comes first; closing it shows the one before.
class GetItemWindow : public ScreenWindow<GetItemWindow, class GetItemCtrl> {
public:
    static void OpenWindow(const proto::RewardInfo& reward);
    static void OpenWindow(const proto::GCBuyPowerBuf& power);
    /// A hero who was taken back to the first level, and what that gave back.
    static void OpenWindow(const proto::HeroInfo& hero, const proto::RewardInfo& reward);
};
