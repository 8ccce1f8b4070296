#include "game/campaign/older/GameLevelOP.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

COMPONENT(GameLevelOP)

void GameLevelOP::OnStart() {
    m_indexNow = countIndexNow;
    if (scrollRect) scrollRect->Moved.AddFor(Ref<const Tracked>(this), [this](Vec2) { Change(); });
    if (!content || !scrollViewTransfrom) return;
    CreatItems();
    ChangeSizePO(m_indexNow);
}

void GameLevelOP::CreatItems() {
    for (int i = 0; i < count; ++i) {
        const auto& item = items.emplace_back(std::make_shared<UILevel_item_chile>());
        UIBaseScenodeExpand::Init(*item, Ref(UINilcManage::GetGObjByN<UILevel_item>()->Create(content->Node())));
    }
}

void GameLevelOP::ChangeSizePO(int index) {
    ChangeSizeDelta(-1);
    std::vector<UIRect*> cells;
    for (const auto& item : items) cells.push_back(item->com.Get());
    StackAround(index, cells, scrollViewTransfrom->Size().y, static_cast<float>(xInterval));
}

void GameLevelOP::ChangeSizeDelta(int index) {
    for (int i = 0; i < static_cast<int>(items.size()); ++i) {
        const UILevel_item_chile& item = *items[static_cast<size_t>(i)];
        const int below = i == index ? heightBeneathMax : yLeaveBlank;
        item.com->SetSize({scrollViewTransfrom->Size().x, static_cast<float>(heightTopMax + below)});
        UIRect::Get(item.beneath_bg->Node())
            .SetAnchoredPosition({0, static_cast<float>(heightTopMax + below - heightBeneathMax) / -2});
    }
}

void GameLevelOP::Change() {
    const float reach = static_cast<float>(heightTopMax + heightBeneathMax) / 2,
                middle = scrollViewTransfrom->Size().y / 2 + content->AnchoredPosition().y;
    const auto now = std::ranges::find_if(
        items, [&](const auto& item) { return std::abs(item->com->AnchoredPosition().y + middle) < reach; });
    if (now != items.end()) SetIndexNow(static_cast<int>(now - items.begin()));
}

void GameLevelOP::SetIndexNow(int index) {
    if (index == m_indexNow) return;
    m_indexNow = index;
    for (int i = 0; i < static_cast<int>(items.size()); ++i) {
        UIRect& cell = *items[static_cast<size_t>(i)]->com;
        cell.SetAnchoredPosition({static_cast<float>(std::abs(i - index) * xInterval), cell.AnchoredPosition().y});
    }
}
