#pragma once
#include "engine/object/Scenode.h"
#include <deque>

class ScrollView;

/// The core of long lists: only the entries in sight have a view. A view whose entry leaves is parked, and shows one
/// that comes in; a new one is made only when none is parked.
class Recycler {
public:
    virtual ~Recycler() = default;
    /// None for an entry out of sight.
    Ref<Scenode> ViewOf(int index) const;

protected:
    /// How entries follow each other along the way that their list scrolls, seen from the beginning of its content.
    struct Lines {
        float start = 0, size = 0, step = 0;
        int perLine = 1;
        bool fromEnd = false; // the content begins at the right, or at the bottom
    };

    virtual Scenode& MakeView() = 0;
    /// Puts the view on the entry's place, and what the entry is into it. A failure is logged and leaves the rest of
    /// the list alone.
    virtual void FillView(Scenode& view, int index) = 0;
    virtual void OnViewShown(Scenode&) {}
    virtual void OnViewParked(Scenode&) {}

    /// Whether a list scrolls sideways. One that goes both ways counts as one that goes down.
    static bool IsSideways(const ScrollView& list);
    /// Which views are filled, always in the order of their entries.
    enum class Fills { New, All };
    /// Gives views to the entries that touch what is in sight, and parks those of all others.
    void ShowInSight(const ScrollView& list, const Lines& lines, int count, Fills fills = Fills::New);
    void ParkAll() { ShowRange(0, 0, Fills::New); }
    /// In the order of their entries.
    const std::deque<Ref<Scenode>>& Shown() const { return m_shown; }
    /// Lets go of all views, shown and parked.
    std::vector<Ref<Scenode>> TakeViews();

private:
    void ShowRange(int first, int end, Fills fills);
    void Park(Ref<Scenode> view);
    Ref<Scenode> TakeView();

    int m_first = 0; // the entry of the first view in sight
    std::deque<Ref<Scenode>> m_shown, m_parked;
};
