#pragma once
#include "client/ui/ScreenWindow.h"

namespace proto {
class RewardInfo;
}

/// Who has come: a bottle from the sea that the player shakes until all its stars are lit, then the heroes.
class ShowCardWindow : public ScreenWindow<ShowCardWindow, class ShowCardCtrl> {
public:
    /// Heroes who came with other things, without a bottle. Goes on once the player has seen them, or at once where
    /// there are none.
    static void Present(const proto::RewardInfo& won, const CallBack<>& goOn = {});
};
