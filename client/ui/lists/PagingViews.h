#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/object/Component.h"

class ScrollView;
class Toggle;

/// Base of the components that turn the pages of the scroll view on their object. A page is a position of the view,
/// from 0 for the first to 1 for the last one.
class PagingView : public Component, public PointerTarget {
public:
    bool Wants(PointerAct act) const override {
        return act == PointerAct::BeginDrag || act == PointerAct::Drag || act == PointerAct::EndDrag;
    }
    void OnPointer(const PointerEvent& event) override;

protected:
    /// So many pages at even distances.
    static std::vector<float> EvenPages(int count);
    /// Of the page next to where the view stands. A later one must be nearer than those before, and than `first`.
    int Nearest(std::span<const float> pages, int first = 0) const;

    Ref<ScrollView> View() const;
    std::span<const std::unique_ptr<Scenode>> Children() const; // of the content
    float Position() const;
    /// Also under a finger, which then drags on from there.
    void SetPosition(float position);
    void MoveTowards(float target, float step);
    /// Beyond one end the view goes on from the other; returns whether it did.
    bool Wrap();

    virtual void OnDrag() {}
    virtual void OnDragEnd() = 0;
    void OnDisable() override { m_isDrag = false; }

    bool m_isDrag = false;
    bool m_isVertical = false;
};

/// Glides to the nearest page when the finger lets go. Pages are the active children of the content, and past the last
/// one comes the first.
class ScrollV2 : public PagingView {
private:
    SETTINGS(ScrollV2, m_pages, m_smooting, m_delay)
    void OnStart() override;
    void OnFrame() override;
    void OnDragEnd() override {
        if (!m_pages.empty()) m_targethorizontal = m_pages[Nearest(m_pages)];
    }

    std::vector<float> m_pages{0, 0.333f, 0.6666f, 1};
    float m_smooting = 8, m_delay = 0.1f;
    float m_targethorizontal = 0;
    double m_startime = 0;
};

/// Turns by itself, three seconds a page, round and round: the content's last child looks like its first one. Toggles
/// below "toggle_group", an object beside the view, show which page it is.
class ScrollV3 : public PagingView {
private:
    SETTINGS(ScrollV3, m_num, m_targetIndex, m_speed)
    void OnEnable() override { StartRoutine(Turn()); }
    void OnStart() override;
    void OnFrame() override;
    void OnDrag() override;
    void OnDragEnd() override;
    Routine Turn();
    void LightToggle();

    int m_num = 3; // toggles that stay
    int m_targetIndex = 1;
    float m_speed = 1; // of the whole way, a second
    std::vector<float> m_pages;
    std::vector<Ref<Toggle>> m_toggles;
    bool m_release = true; // nobody has turned a page by hand since the last one was reached
};

/// Turns by itself, two seconds a page, through a fixed list of pages, and jumps back to the first.
class NewScroll : public PagingView {
private:
    SETTINGS(NewScroll, m_page, m_smooting, m_startIndex)
    void OnEnable() override { StartRoutine(Turn()); }
    void OnFrame() override;
    void OnDragEnd() override;
    Routine Turn();

    std::vector<float> m_page{0, 0.34f, 0.67f, 1};
    float m_smooting = 0.00001f; // of the whole way, a second
    int m_startIndex = 0;
    std::optional<float> m_targethorizontal; // none before it has begun
    bool m_begin = true;
};

/// Turns by itself every two seconds, to the side or down. Pages are the children of the content.
class PageScrollView : public PagingView {
public:
    enum class ScrolType { HorizontalType, VerticalType };
    void ScrollTo(int page);

private:
    SETTINGS(PageScrollView, m_scroltype, m_movetime, m_isAutoScrol, m_AutoTime)
    void OnStart() override;
    void OnFrame() override;
    void OnDragEnd() override;

    ScrolType m_scroltype = ScrolType::HorizontalType;
    float m_movetime = 0.3f; // of a move, a second
    bool m_isAutoScrol = true;
    float m_AutoTime = 2;
    std::vector<float> m_pages;
    int m_currentindex = 0;
    bool m_ismoving = false;
    float m_timer = 0, m_startmovepos = 0, m_autotimer = 0;
};
DESCRIBE_ENUM(PageScrollView::ScrolType, HorizontalType, VerticalType)
