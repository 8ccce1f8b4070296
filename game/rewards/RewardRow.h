#pragma once
#include "client/ui/common/RewardCells.h"
#include "client/ui/lists/UIList.h"

namespace proto {
class RewardInfo;
}

/// What a mission, a letter or a quest brings, side by side: heroes first, then the rest. A tap on a thing explains it.
///
///     m_rewards.Init(Root().reward_item_scrv); // whose content is a grid
///     m_rewards.Show(quest.rewardinfo());
class RewardRow {
public:
    void Init(Ref<ScrollView> view);
    void Show(const proto::RewardInfo& reward);
    UIList<UIReward_item>& Things() { return m_things; }

    // One cell, for lists of other kinds.
    static void Fill(UIReward_item& cell, const proto::RewardInfo& reward, int index);
    static void Fill(UIReward_card& cell, int hero);
    /// Centres so many cells in a view, or lets them scroll if they need more room.
    static void Fit(ScrollView& view, int cells);

private:
    std::string m_shown; // the reward, as a message
    UIList<UIReward_card> m_heroes;
    UIList<UIReward_item> m_things;
};
