#pragma once
#include "client/ui/UINilcManage.h"

class GridLayout;
class ScrollView;

/// What lists of cells have in common, whatever the cells are.
class UIListBase {
public:
    virtual ~UIListBase() = default;

    int Count() const { return m_count; }
    Ref<ScrollView> Scv() const { return m_scrollView; }
    /// Makes the content as wide as all cells side by side, or as high as all rows of them; for grids alone.
    void ChangeH();
    void ChangeW();

    std::function<void()> RefreshOver; // after each time that the cells were filled
    std::function<void()> CountChange;

protected:
    void Init(Ref<ScrollView> scrollView, std::shared_ptr<const Template> chileRes, Ref<UIRect> content);
    void ChangeNode(Ref<ScrollView> scrollView, Ref<UIRect> content);
    Scenode& MakeCell() const;
    /// Its layout when it is a grid.
    Ref<GridLayout> Grid() const;

    Ref<ScrollView> m_scrollView;
    Ref<UIRect> m_content;
    std::shared_ptr<const Template> m_chileRes;
    int m_count = 0;
};

/// A list or grid of like cells in a scroll view, one for each entry.
///
///     m_goods.Init(Root().item_list_scrv);
///     m_goods.RefreshChile = [this](UIShop_item_nilc& cell, int index) { Fill(cell, Model().goods->at(index)); };
///     m_goods.SetCount(12);
template<class T> class UIList : public UIListBase {
public:
    std::function<void(T& cell, int index)> RefreshChile;

    /// Only the first call counts. The cells come from the template that `T` names unless another is given, and stand
    /// in the view's content unless elsewhere.
    void Init(Ref<ScrollView> scrollView, Ref<UIRect> content = {}) {
        Init(std::move(scrollView), UINilcManage::GetGObjByN<T>(), std::move(content));
    }
    void Init(Ref<ScrollView> scrollView, std::shared_ptr<const Template> chileRes, Ref<UIRect> content = {}) {
        UIListBase::Init(std::move(scrollView), std::move(chileRes), std::move(content));
    }
    /// Moves the list to another view.
    void ChangeNode(Ref<ScrollView> scrollView, Ref<UIRect> content = {}) {
        UIListBase::ChangeNode(std::move(scrollView), std::move(content));
        for (T& cell : m_chiles) cell.GObj().SetParent(m_content->Node());
    }

    /// Makes or destroys cells at the end, and fills all of them.
    void SetCount(int count) {
        const int before = std::exchange(m_count, std::max(count, 0));
        while (static_cast<int>(m_chiles.size()) < m_count)
            UIBaseScenodeExpand::Init(m_chiles.emplace_back(), Ref(MakeCell()));
        while (static_cast<int>(m_chiles.size()) > m_count) {
            m_chiles.back().GObj().Destroy();
            m_chiles.pop_back();
        }
        RefreshUI();
        if (m_count != before && CountChange) CountChange();
    }
    virtual void RefreshUI() {
        for (int i = 0; RefreshChile && i < m_count; ++i) RefreshChile(m_chiles[i], i);
        if (RefreshOver) RefreshOver();
    }

    std::deque<T>& GetChileren() { return m_chiles; }
    /// Null outside of the list.
    T* GetChile(int index) { return index >= 0 && index < m_count ? &m_chiles[index] : nullptr; }
    T* LastChile() { return GetChile(m_count - 1); }

protected:
    std::deque<T> m_chiles;
};
