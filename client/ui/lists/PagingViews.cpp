/*
 * Four ways to turn the pages of a scroll view, on a common base. The base turns pointer events
 * into a drag flag and the calls OnDrag and OnDragEnd, and offers the steps for finding,
 * approaching and wrapping positions. The components choose a target page when a drag ends and
 * move towards it frame by frame. ScrollV3 and NewScroll turn pages from a routine, PageScrollView
 * from a timer, and ScrollV2 only settles after drags.
 */
#include "client/ui/lists/PagingViews.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

COMPONENT(ScrollV2)
COMPONENT(ScrollV3)
COMPONENT(NewScroll)
COMPONENT(PageScrollView)

namespace {
constexpr float Near = 0.002f; // enough to be there
}

void PagingView::OnPointer(const PointerEvent& event) {
    if (!View()) return;
    if (event.act == PointerAct::BeginDrag) {
        m_isDrag = true;
    } else if (event.act == PointerAct::Drag) {
        // Wants lets three acts through, so whatever is neither a beginning nor a drag is the end.
        OnDrag();
    } else {
        m_isDrag = false;
        View()->StopMoving(); // from here on this component moves it
        OnDragEnd();
    }
}

// Four pages give 0, 1/3, 2/3 and 1. A single page is 0, which avoids dividing by zero, and a
// count of 0 gives an empty list.
std::vector<float> PagingView::EvenPages(int count) {
    std::vector<float> pages;
    for (int i = 0; i < count; ++i)
        pages.push_back(count == 1 ? 0 : static_cast<float>(i) / static_cast<float>(count - 1));
    return pages;
}

// `first` must be a valid index, so callers rule out an empty list. On a tie the earlier choice
// stays: at 0.25 between pages 0 and 0.5, `first` decides.
int PagingView::Nearest(std::span<const float> pages, int first) const {
    const auto distance = [&](int page) { return std::abs(pages[page] - Position()); };
    int nearest = first;
    for (int i = 0; i < static_cast<int>(pages.size()); ++i)
        if (distance(i) < distance(nearest)) nearest = i;
    return nearest;
}

Ref<ScrollView> PagingView::View() const { return Node().Get<ScrollView>(); }

std::span<const std::unique_ptr<Scenode>> PagingView::Children() const {
    if (const Ref<ScrollView> view = View(); view && view->Content()) return view->Content()->Node().Children();
    return {};
}

float PagingView::Position() const { return m_isVertical ? View()->Position().y : View()->Position().x; }

void PagingView::SetPosition(float position) {
    Vec2 both = View()->Position();
    (m_isVertical ? both.y : both.x) = position;
    View()->SetPosition(both);
}

void PagingView::MoveTowards(float target, float step) {
    const float way = target - Position();
    // The last step lands exactly on the target instead of passing it: from 0.5 to 1 in steps of
    // 0.3 the view stops at 0.8 and then at 1.
    SetPosition(std::abs(way) <= step ? target : Position() + std::copysign(step, way));
}

bool PagingView::Wrap() {
    constexpr float Slack = 0.0001f; // places are sums of fractions
    const float position = Position();
    if (position >= -Slack && position <= 1 + Slack) return false;
    // The excess is dropped, not carried over: 1.2 becomes 0, and -0.1 becomes 1.
    SetPosition(position > 1 ? 0 : 1);
    return true;
}

void ScrollV2::OnStart() { m_startime = Clock::Time(); }

void ScrollV2::OnFrame() {
    if (!View() || Clock::Time() - m_startime < m_delay) return;
    const auto count = std::ranges::count_if(Children(), &Scenode::IsActiveSelf);
    // Children can be switched on and off at run time. A new number of active ones spaces the
    // pages anew, and OnDragEnd then picks a target among them.
    if (count != std::ssize(m_pages)) {
        if (count > 0) m_pages = EvenPages(static_cast<int>(count));
        OnDragEnd();
    }
    if (!m_isDrag && !m_pages.empty()) {
        // A share of the way that is left, so the glide slows down near its target. At 0.02
        // seconds a frame and a speed of 8 it is 0.16; the limit of 1 keeps a slow frame from
        // overshooting.
        const float position = Position(), part = std::min(Clock::Delta() * m_smooting, 1.0f);
        SetPosition(position + (m_targethorizontal - position) * part);
    }
    Wrap();
}

void ScrollV3::OnStart() {
    if (!View()) return;
    m_pages = EvenPages(static_cast<int>(Children().size()));
    if (const Ref<Scenode> parent = Node().Parent())
        if (const Ref<Scenode> group = parent->FindDeep("toggle_group")) m_toggles = group->GetInChildren<Toggle>(true);
    for (int i = std::max(m_num, 0); i < std::ssize(m_toggles); ++i) m_toggles[i]->Node().SetActive(false);
    m_targetIndex = std::clamp(m_targetIndex, 0, std::max(static_cast<int>(m_pages.size()) - 1, 0));
}

// Runs as long as the component's routine does, and holds still during a drag and until OnFrame
// has brought the view to the page chosen by hand.
Routine ScrollV3::Turn() {
    for (;;) {
        co_await EndOfFrame();
        if (m_pages.size() < 2 || m_isDrag || !m_release) continue;
        MoveTowards(m_pages[m_targetIndex], Clock::Delta() * m_speed);
        if (Position() < m_pages[m_targetIndex] - Near) continue;
        LightToggle();
        co_await Seconds(3);
        if (m_isDrag || !m_release) continue; // the player has turned the page meanwhile
        if (++m_targetIndex == std::ssize(m_pages)) {
            // The last page looks like page 0, so the view jumps to 0 unseen and heads for page 1.
            // With four pages the targets go 1, 2, 3, 1.
            m_targetIndex = 1;
            SetPosition(0);
        }
    }
}

void ScrollV3::OnFrame() {
    // Past this line there are at least two pages and a valid target, since only OnDragEnd clears
    // `m_release`, after checking the number of pages.
    if (m_release || m_isDrag) return;
    MoveTowards(m_pages[m_targetIndex], Clock::Delta() * m_speed);
    if (std::abs(Position() - m_pages[m_targetIndex]) > Near) return;
    LightToggle();
    m_release = true;
}

void ScrollV3::LightToggle() {
    // The last page repeats the first and shares its toggle: of four pages, index 3 lights toggle
    // 0.
    const int toggle = m_targetIndex + 1 == std::ssize(m_pages) ? 0 : m_targetIndex;
    if (toggle < std::ssize(m_toggles) && m_toggles[toggle]) m_toggles[toggle]->SetOn(true);
}

void ScrollV3::OnDrag() {
    if (Wrap()) Log::Info(11111111);
}

void ScrollV3::OnDragEnd() {
    if (m_pages.size() < 2) return;
    m_targetIndex = Nearest(m_pages);
    m_release = false;
}

void NewScroll::OnFrame() {
    if (View() && m_targethorizontal && !m_isDrag && m_begin)
        MoveTowards(*m_targethorizontal, Clock::Delta() * m_smooting);
}

Routine NewScroll::Turn() {
    co_await NextFrame();
    if (!View() || m_startIndex < 0 || m_startIndex >= std::ssize(m_page)) co_return;
    m_targethorizontal = m_page[m_startIndex];
    m_begin = true;
    for (;; co_await NextFrame()) {
        if (m_isDrag || Position() < *m_targethorizontal - 0.01f) continue;
        if (++m_startIndex == std::ssize(m_page)) {
            SetPosition(0);
            m_startIndex = 0;
            // The target is still the last page during the wait below. Clearing the flag keeps
            // OnFrame from pulling the view back there.
            m_begin = false;
        }
        co_await Seconds(2);
        m_begin = true;
        m_targethorizontal = m_page[m_startIndex];
    }
}

void NewScroll::OnDragEnd() {
    if (m_page.empty()) return;
    m_targethorizontal = m_page[Nearest(m_page, m_page.size() > 1 ? 1 : 0)];
    Log::Info("目前的目标是：", *m_targethorizontal);
    Log::Info("当前的位置是：", Position());
}

void PageScrollView::OnStart() {
    if (!View()) return Log::Error("不存在组件ScrollRect");
    m_isVertical = m_scroltype == ScrolType::VerticalType;
    m_pages = EvenPages(static_cast<int>(Children().size()));
    // Three children get the positions 1, 0.5 and 0.
    if (m_isVertical) std::ranges::reverse(m_pages); // the first one is at the top
    Log::Info(m_pages.size());
    if (m_pages.size() == 1) Log::Error("只有一页 不用滚动");
}

void PageScrollView::OnFrame() {
    // This also covers an object without a scroll view, for which OnStart leaves the pages empty.
    if (m_pages.size() < 2) return;
    if (m_ismoving) {
        m_timer += Clock::Delta() * m_movetime;
        // The timer runs from 0 to 1 over the move, and its limit makes the last frame land on the
        // page itself.
        SetPosition(m_startmovepos + (m_pages[m_currentindex] - m_startmovepos) * std::min(m_timer, 1.0f));
        m_ismoving = m_timer < 1;
    }
    if (m_isDrag || !m_isAutoScrol) return;
    m_autotimer += Clock::Delta();
    if (m_autotimer <= m_AutoTime) return;
    m_autotimer = 0;
    ScrollTo((m_currentindex + 1) % static_cast<int>(m_pages.size()));
}

void PageScrollView::ScrollTo(int page) {
    if (page < 0 || page >= std::ssize(m_pages)) throw std::runtime_error(Str("there is no page ", page));
    m_ismoving = true;
    m_currentindex = page;
    m_timer = 0;
    // Taken anew on each call, so a move that interrupts another goes on from where the view
    // stands.
    m_startmovepos = Position();
}

void PageScrollView::OnDragEnd() {
    if (m_pages.size() < 2) return;
    ScrollTo(Nearest(m_pages));
    // The page chosen by hand gets the full waiting time before the next automatic turn.
    m_autotimer = 0;
}
