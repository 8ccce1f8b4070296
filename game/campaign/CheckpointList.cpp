#include "game/campaign/CheckpointList.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace {
constexpr float Step = 154, Above = 100, Below = 350;
}

void CheckpointList::InitComponent(Ref<ScrollView> scrollView) {
    Init(scrollView);
    CountChange = [this] { RefreshEnd(); };
    scrollView->Moved.Add([this](Vec2) { ControlChildrenPosition(); });
}

void CheckpointList::RefreshEnd() {
    m_content->SetSizeDelta({0, Above + Step * static_cast<float>(m_count) + Below});
    for (int i = 0; i < m_count; ++i) {
        UIRect& cell = UIRect::Get(m_chiles[static_cast<size_t>(i)]->GObj());
        cell.SetAnchors({0.5f, 1}, {0.5f, 1});
        cell.SetAnchoredPosition({0, -Above - Step * static_cast<float>(i)});
    }
    ControlChildrenPosition();
}

void CheckpointList::ControlPosition(int index) {
    const float most = std::max(0.f, m_content->Size().y - m_scrollView->Viewport().Size().y);
    m_content->SetAnchoredPosition({0, std::clamp(Step * static_cast<float>(index) - 50, 0.f, most)});
    m_scrollView->StopMoving();
    ControlChildrenPosition();
}

/// Cells lie on a curve: the further above the middle, the more to the right, and below it even more.
void CheckpointList::ControlChildrenPosition() {
    constexpr float AboveIt = 0.05f, BelowIt = 0.25f, Middle = 419.f / 1080; // of the screen, from its top
    const UIRect& view = m_scrollView->Viewport();
    const float middle = (view.Size().y - view.SizeDelta().y) * Middle + view.OffsetMax().y;
    for (const auto& chile : m_chiles) {
        UIRect& cell = UIRect::Get(chile->GObj());
        const Vec2 place = cell.AnchoredPosition();
        const float down = -place.y - m_content->AnchoredPosition().y - middle;
        cell.SetAnchoredPosition({down < 0 ? -down * AboveIt : down * BelowIt, place.y});
    }
}
