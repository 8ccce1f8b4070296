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
    SETTINGS(GameLevelOP, m_content, m_scrollViewTransfrom, m_scrollRect, m_count, m_countIndexNow, m_heightTopMax,
             m_heightBeneathMax, m_yLeaveBlank, m_xInterval)
    void OnStart() override;
    void CreatItems();
    void Change();

    Ref<UIRect> m_content, m_scrollViewTransfrom;
    Ref<ScrollView> m_scrollRect;
    int m_count = 5, m_countIndexNow = 2;
    int m_heightTopMax = 130, m_heightBeneathMax = 110, m_yLeaveBlank = 10, m_xInterval = 40;
    std::vector<std::shared_ptr<UILevel_item_chile>> m_items;
    int m_indexNow = 0;
};
