#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class RewardInfo;
}

/// Shows recruited heroes: first a bottle that the player shakes until all its stars are lit, then the heroes.
class ShowCardWindow : public ScreenWindow<ShowCardWindow, class ShowCardCtrl> {
public:
    /// Shows the heroes among a reward, without the bottle. Calls `goOn` once the player has seen them, or at once when
    /// there are none.
    static void Present(const proto::RewardInfo& won, const CallBack<>& goOn = {});
};
