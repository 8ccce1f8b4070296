#pragma once
#include "engine/object/Ref.h"
#include <algorithm>
#include <memory>
#include <vector>

/// A list whose entries may come and go while it is walked, by the very code that the walk calls. An entry taken out is
/// skipped at once, handles to it test as none, and it stays in memory until its own call has returned.
template<class T> class LiveList {
public:
    /// Whether a walk also reaches what is added during it. What such newcomers add in their turn always waits for the
    /// next walk, so that every walk ends.
    enum class Newcomers { Wait, JoinIn };

    T& Add(T value) {
        m_entries.push_back(std::make_shared<Entry>(Entry{std::move(value)}));
        ++m_count;
        return m_entries.back()->value;
    }

    template<class Call> void Each(Call&& call, Newcomers newcomers = Newcomers::Wait) {
        Walk walk(*this);
        const size_t end = m_entries.size();
        for (size_t i = 0; i < end; ++i) walk.Visit(i, call);
        if (newcomers == Newcomers::Wait) return;
        for (size_t i = end, last = m_entries.size(); i < last; ++i) walk.Visit(i, call);
    }

    /// The newest first, as some callers promise.
    template<class Call> void EachBackwards(Call&& call) {
        Walk walk(*this);
        for (size_t i = m_entries.size(); i-- > 0;) walk.Visit(i, call);
    }

    template<class Test> size_t RemoveIf(Test&& test) {
        const Walk walk(*this);
        size_t removed = 0;
        for (size_t i = 0; i < m_entries.size(); ++i) {
            if (m_entries[i]->removed || !test(m_entries[i]->value)) continue;
            TakeOut(*m_entries[i]);
            ++removed;
        }
        return removed;
    }

    /// Takes out this very entry; false when it is in the list no longer.
    bool Remove(const T& entry) {
        // Mostly it is the one that a walk has just called: then there is nothing to look for.
        for (const Walk* walk = m_walk; walk; walk = walk->outer)
            if (walk->present && &walk->present->value == &entry)
                return !walk->present->removed && (TakeOut(*walk->present), true);
        return RemoveIf([&](const T& other) { return &other == &entry; }) > 0;
    }

    /// Puts the entries in order, equal ones as they came. While the list is walked its order stays.
    template<class Less> void Sort(Less&& less) {
        if (!m_walk)
            std::ranges::stable_sort(m_entries, [&](const auto& a, const auto& b) { return less(a->value, b->value); });
    }

    template<class Test> T* Find(Test&& test) {
        for (const std::shared_ptr<Entry>& entry : m_entries)
            if (!entry->removed && test(entry->value)) return &entry->value;
        return nullptr;
    }

    void Clear() {
        RemoveIf([](const T&) { return true; });
    }
    size_t Size() const { return m_count; }
    bool Empty() const { return m_count == 0; }

private:
    struct Entry {
        T value;
        bool removed = false;
    };

    struct Walk {
        explicit Walk(LiveList& list) : list(list), outer(std::exchange(list.m_walk, this)) {}
        ~Walk() {
            list.m_walk = outer;
            if (outer || !list.m_holes) return;
            std::erase_if(list.m_entries, [](const std::shared_ptr<Entry>& entry) { return entry->removed; });
            list.m_holes = false;
        }
        template<class Call> void Visit(size_t index, Call& call) {
            present = list.m_entries[index];
            if (!present->removed) call(present->value);
        }
        LiveList& list;
        Walk* const outer;
        std::shared_ptr<Entry> present;
    };

    void TakeOut(Entry& entry) {
        entry.removed = true;
        if constexpr (std::is_base_of_v<Tracked, T>) entry.value.MarkEnding();
        --m_count;
        m_holes = true;
    }

    std::vector<std::shared_ptr<Entry>> m_entries;
    size_t m_count = 0;
    Walk* m_walk = nullptr; // the innermost
    bool m_holes = false;
};
