#pragma once
#include "game/campaign/older/ScrollViewOrvessaEffect.h"

/// Shows what a curved list looks like in a scene, without data: it makes its cells itself, and while the list is
/// scrolled, the one in the middle becomes the present one.
///
///     with: { GameLevelOP: { content: level_cont, scrollRect: level_scrv, scrollViewTransfrom: level_scrv, count: 7 }
///     }
class GameLevelOP : public Component {
public:
    int IndexNow() const { return m_indexNow; }
    void SetIndexNow(int index);
    /// Stacks the cells around one of them.
    void ChangeSizePO(int index);
    /// Gives one cell room for its whole band, and no other.
    void ChangeSizeDelta(int index);

private:
    SETTINGS(GameLevelOP, content, scrollViewTransfrom, scrollRect, count, countIndexNow, heightTopMax,
             heightBeneathMax, yLeaveBlank, xInterval)
    void OnStart() override;
    void CreatItems();
    void Change();

    Ref<UIRect> content, scrollViewTransfrom;
    Ref<ScrollView> scrollRect;
    int count = 5, countIndexNow = 2;
    int heightTopMax = 130, heightBeneathMax = 110, yLeaveBlank = 10, xInterval = 40;
    std::vector<std::shared_ptr<UILevel_item_chile>> items;
    int m_indexNow = 0;
};
