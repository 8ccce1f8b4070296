#include "game/campaign/older/ScrollViewOrvessaEffect.h"
#include "client/input/InputAcceptors.h"
#include "engine/object/Log.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

void UILevel_item_chile::OnInit() {
    layers.Init(reward_scroll_view);
    layers.Things().RefreshOver = [this] {
        for (const auto& thing : layers.Things().GetChileren())
            thing->reward_item_txt->SetText("X" + thing->reward_item_txt->GetText());
    };
}

void StackAround(int index, const std::vector<UIRect*>& cells, float viewHeight, float step) {
    const int count = static_cast<int>(cells.size());
    float up = -viewHeight / 2, down = viewHeight / 2;
    const auto place = [&](int i, int away, float y) {
        if (i < 0 || i >= count) return 0.f;
        UIRect& cell = *cells[static_cast<size_t>(i)];
        cell.SetAnchoredPosition({step * static_cast<float>(away), y});
        return cell.Size().y;
    };
    for (int away = 0; index - away >= 0 || index + away < count; ++away) {
        up += place(index - away, away, up);
        down += place(index + away, away, -down);
    }
}

void ScrollViewOrvessaEffect::InitUI(Ref<ScrollView> scrollView, int plate, int band, int room, int interval) {
    m_top = static_cast<float>(plate);
    m_beneath = static_cast<float>(band);
    m_middle = static_cast<float>(plate + room);
    m_interval = static_cast<float>(interval);
    Init(scrollView);
    RefreshOver = [this] {
        if (!m_scrollView->IsDragged()) ChangeSizePO(m_indexNow); // else it follows the drag's end
    };

    // Only fingers move it, and as far as `DragEvent` lets them.
    scrollView->SetEnds(ScrollView::Ends::Open);
    scrollView->SetInertia(false);
    scrollView->SetMover([this](Vec2 position) {
        if (m_scrollView->IsDragged()) m_content->SetAnchoredPosition(position);
    });
    DragAcceptor& drags = scrollView->Node().GetOrAdd<DragAcceptor>();
    drags.m_OnBeginDrag.Add([this](const PointerEvent&) { m_indexBefore = m_indexNow; });
    drags.m_OnDrag.Add([this](const PointerEvent&) { Change(); });
    drags.m_OnEndDrag.Add([this](const PointerEvent&) { ChangeSizePO(m_indexNow); });
}

void ScrollViewOrvessaEffect::ChangeSizePO(int index) {
    m_content->SetAnchoredPosition({0, 0});
    ChangeLevel(index);
    const Vec2 view = m_scrollView->Viewport().Size();
    std::vector<UIRect*> cells;
    for (const auto& chile : m_chiles) {
        chile->com->SetSize({view.x, m_beneath});
        cells.push_back(chile->com.Get());
    }
    StackAround(index, cells, view.y, m_interval);
    if (index < 0 || index >= m_count) return;
    for (int i = 0; i < m_count; ++i) ChangeChildTopY(i);
}

/// The further from the middle, the further behind.
void ScrollViewOrvessaEffect::ChangeLevel(int index) {
    for (int away = 0; away < m_count; ++away)
        for (const int i : {index - away, index + away})
            if (UILevel_item_chile* cell = GetChile(i)) cell->GObj().SetAsFirstSibling();
}

float ScrollViewOrvessaEffect::AboveMiddle(int index) {
    return GetChile(index)->com->AnchoredPosition().y + m_content->AnchoredPosition().y +
           m_scrollView->Viewport().Size().y / 2;
}

void ScrollViewOrvessaEffect::ChangeChildTopY(int index) {
    constexpr float Seen = 20; // of the band, always
    const UILevel_item_chile& cell = *GetChile(index);
    const float above = AboveMiddle(index), away = std::abs(above);
    float out = away < m_middle ? away - m_beneath + Seen : 0;
    if (above <= 0) out /= 2;
    UIRect& band = UIRect::Get(cell.beneath_bg->Node());
    band.SetAnchoredPosition({band.AnchoredPosition().x, std::clamp(out, Seen - m_beneath, 0.f)});
    cell.com->SetAnchoredPosition({away / m_middle * m_interval, cell.com->AnchoredPosition().y});
}

void ScrollViewOrvessaEffect::Change() {
    if (DragEvent()) return;
    for (int i = 0; i < m_count; ++i) {
        if (std::abs(AboveMiddle(i)) < std::floor(m_middle / 2)) IndexNowChang(i);
        ChangeChildTopY(i);
    }
}

/// Holds the list where its first or last entry has been pulled far enough from the middle.
bool ScrollViewOrvessaEffect::DragEvent() {
    if (m_count == 0) return false;
    const float lowest = -std::floor(m_top / 3),
                since = m_middle * static_cast<float>(std::abs(m_indexBefore - m_indexNow));
    if (m_indexNow == 0 && AboveMiddle(0) <= lowest)
        m_content->SetAnchoredPosition({0, lowest - since});
    else if (m_indexNow == m_count - 1 && AboveMiddle(m_indexNow) >= m_top)
        m_content->SetAnchoredPosition({0, m_top + since});
    else
        return false;
    return true;
}

void ScrollViewOrvessaEffect::IndexNowChang(int index) {
    if (index == m_indexNow) return;
    m_indexNow = index;
    if (indexNowChang)
        indexNowChang(index);
    else
        Log::Info("indexNowChang is null");
    ChangeLevel(index);
    for (int i = 0; RefreshChile && i < m_count; ++i) RefreshChile(*m_chiles[static_cast<size_t>(i)], i);
}
