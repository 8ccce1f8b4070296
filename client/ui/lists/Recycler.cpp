/*
 * Keeps views for one unbroken run of entries and reuses them as the list scrolls. ShowInSight
 * turns the scroll position into a range of entries, and ShowRange parks the views outside it,
 * takes views for the new entries and fills them. `m_first` and the order of `m_shown` together
 * tell which entry a view belongs to, so both must change together.
 */
#include "client/ui/lists/Recycler.h"
#include "engine/object/Guard.h"
#include "engine/ui/ScrollView.h"
#include <cmath>

Ref<Scenode> Recycler::ViewOf(int index) const {
    const int place = index - m_first;
    return place >= 0 && place < static_cast<int>(m_shown.size()) ? m_shown[place] : nullptr;
}

bool Recycler::IsSideways(const ScrollView& list) { return list.IsHorizontal() && !list.IsVertical(); }

void Recycler::ShowInSight(const ScrollView& list, const Lines& lines, int count, Fills fills) {
    if (count <= 0 || lines.step <= 0) return ParkAll();
    const Rect content = list.ContentArea(), view = list.Viewport().Area();
    const bool sideways = IsSideways(list);
    const float passed = sideways ? (lines.fromEnd ? content.Right() - view.Right() : view.x - content.x)
                                  : (lines.fromEnd ? view.y - content.y : content.Top() - view.Top());
    const float room = sideways ? view.width : view.height;
    // Lines that only touch the edge count as seen.
    const int last = (count - 1) / lines.perLine;
    // Limited before the cast, so that a far position fits an int. The values -1 and last + 1
    // stand for a view wholly before or behind the lines.
    const auto line = [&](float number) { return static_cast<int>(std::clamp(number, -1.0f, last + 1.0f)); };
    const int first = std::max(0, line(std::ceil((passed - lines.start - lines.size) / lines.step)));
    const int end = line(std::floor((passed + room - lines.start) / lines.step)) + 1;
    ShowRange(first * lines.perLine, std::min(end * lines.perLine, count), fills);
}

void Recycler::ShowRange(int first, int end, Fills fills) {
    const auto next = [this] { return m_first + static_cast<int>(m_shown.size()); };
    while (!m_shown.empty() && (m_first < first || m_first >= end)) {
        const Ref<Scenode> view = m_shown.front();
        m_shown.pop_front();
        ++m_first;
        Park(view);
    }
    while (!m_shown.empty() && next() > end) {
        const Ref<Scenode> view = m_shown.back();
        m_shown.pop_back();
        Park(view);
    }
    // Without a kept view the run starts afresh, and the old number would give the new views wrong
    // entries.
    if (m_shown.empty()) m_first = first;
    // Noted before views are added, to tell kept entries from new ones. Going from entries 2 to 5
    // to entries 4 to 7 keeps 4 and 5, and Fills::New fills only 6 and 7.
    const int keptFirst = m_first, keptEnd = next();
    for (; m_first > first; --m_first) m_shown.push_front(TakeView());
    while (next() < end) m_shown.push_back(TakeView());

    for (int i = first; i < end; ++i) {
        if (fills == Fills::New && i >= keptFirst && i < keptEnd) continue;
        // Filling may show the list anew.
        if (const Ref<Scenode> view = ViewOf(i)) Guard(Str("entry ", i), [&] { FillView(*view, i); });
    }
}

void Recycler::Park(Ref<Scenode> view) {
    if (!view) return;
    m_parked.push_back(view);
    // The hook runs while the view is still active; in TakeView it runs once the view is active
    // again.
    OnViewParked(*view);
    view->SetActive(false);
}

Ref<Scenode> Recycler::TakeView() {
    while (!m_parked.empty()) {
        const Ref<Scenode> view = m_parked.front();
        m_parked.pop_front();
        if (!view) continue; // somebody else has destroyed it
        view->SetActive(true);
        OnViewShown(*view);
        return view;
    }
    return MakeView();
}

// Shown views come first, in the order of their entries. `m_first` can stay, because ShowRange
// sets it when nothing is shown.
std::vector<Ref<Scenode>> Recycler::TakeViews() {
    std::vector<Ref<Scenode>> views(m_shown.begin(), m_shown.end());
    views.insert(views.end(), m_parked.begin(), m_parked.end());
    m_shown.clear();
    m_parked.clear();
    return views;
}
