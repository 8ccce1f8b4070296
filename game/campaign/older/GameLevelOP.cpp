#include "game/campaign/older/GameLevelOP.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

COMPONENT(GameLevelOP)

void GameLevelOP::OnStart() {
    m_indexNow = m_countIndexNow;
    if (m_scrollRect) m_scrollRect->Moved.AddFor(Ref<const Tracked>(this), [this](Vec2) { Change(); });
    if (!m_content || !m_scrollViewTransfrom) return;
    CreatItems();
    ChangeSizePO(m_indexNow);
}

void GameLevelOP::CreatItems() {
    for (int i = 0; i < m_count; ++i) {
        const auto& item = m_items.emplace_back(std::make_shared<UILevel_item_chile>());
        UIBaseScenodeExpand::Init(*item, Ref(UINilcManage::GetGObjByN<UILevel_item>()->Create(m_content->Node())));
    }
}

void GameLevelOP::ChangeSizePO(int index) {
    ChangeSizeDelta(-1);
    std::vector<UIRect*> cells;
    for (const auto& item : m_items) cells.push_back(item->com.Get());
    StackAround(index, cells, m_scrollViewTransfrom->Size().y, static_cast<float>(m_xInterval));
}

void GameLevelOP::ChangeSizeDelta(int index) {
    for (int i = 0; i < static_cast<int>(m_items.size()); ++i) {
        const UILevel_item_chile& item = *m_items[static_cast<size_t>(i)];
        const int below = i == index ? m_heightBeneathMax : m_yLeaveBlank;
        item.com->SetSize({m_scrollViewTransfrom->Size().x, static_cast<float>(m_heightTopMax + below)});
        UIRect::Get(item.beneath_bg->Node())
            .SetAnchoredPosition({0, static_cast<float>(m_heightTopMax + below - m_heightBeneathMax) / -2});
    }
}

void GameLevelOP::Change() {
    const float reach = static_cast<float>(m_heightTopMax + m_heightBeneathMax) / 2,
                middle = m_scrollViewTransfrom->Size().y / 2 + m_content->AnchoredPosition().y;
    const auto now = std::ranges::find_if(
        m_items, [&](const auto& item) { return std::abs(item->com->AnchoredPosition().y + middle) < reach; });
    if (now != m_items.end()) SetIndexNow(static_cast<int>(now - m_items.begin()));
}

void GameLevelOP::SetIndexNow(int index) {
    if (index == m_indexNow) return;
    m_indexNow = index;
    for (int i = 0; i < static_cast<int>(m_items.size()); ++i) {
        UIRect& cell = *m_items[static_cast<size_t>(i)]->com;
        cell.SetAnchoredPosition({static_cast<float>(std::abs(i - index) * m_xInterval), cell.AnchoredPosition().y});
    }
}
