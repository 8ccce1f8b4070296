#pragma once
#include "client/ui/lists/UINilcManage.h"
#include "engine/object/Guard.h"

class CircularList;
class GridLayout;
class ScrollView;

/// What lists of cells have in common, whatever the cells are.
class UIListBase {
public:
    UIListBase() = default;
    UIListBase(const UIListBase&) = delete; // its cells are filled through it
    virtual ~UIListBase();

    int Count() const { return m_count; }
    Ref<ScrollView> Scv() const { return m_scrollView; }
    /// For long lists: from now on only the entries in sight have a cell, and cells go round. Before the first entries.
    void SetUnlimitedList();
    bool IsUnlimitedList() const { return static_cast<bool>(m_recycled); }
    /// What the entries are chosen by, such as a tab or a camp. With another choice the list begins at its start.
    void SetChoice(int choice);
    /// Makes the content as wide as all cells side by side, or as high as all rows of them; for grids alone.
    void ChangeH();
    void ChangeW();

    std::function<void()> RefreshOver; // after each time that the cells were filled
    std::function<void()> CountChange;

protected:
    void Init(Ref<ScrollView> scrollView, std::shared_ptr<const Template> chileRes, Ref<UIRect> content);
    void ChangeNode(Ref<ScrollView> scrollView, Ref<UIRect> content);
    Scenode& MakeCell() const;
    /// Destroys the cell, and the tweens that still move it.
    static void Discard(Scenode& cell);
    /// A click may empty the list in which it was made: the controls of a cell last as long as its object.
    static void KeepWith(Scenode& cell, std::shared_ptr<void> controls);
    virtual void RefreshCell(Scenode& cell, int index) = 0;
    // Of a list without limits: shows it anew, and finds the cell that an entry has now.
    void ShowEntries();
    Ref<Scenode> CellOf(int index) const;
    /// Its layout when it is a grid.
    Ref<GridLayout> Grid() const;

    Ref<ScrollView> m_scrollView;
    Ref<UIRect> m_content;
    std::shared_ptr<const Template> m_chileRes;
    Ref<CircularList> m_recycled;
    int m_count = 0;

private:
    int m_choice = 0;
};

/// A list or grid of like cells in a scroll view, one for each entry. One that can't be filled costs the others
/// nothing.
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
        for (const auto& cell : m_chiles) cell->GObj().SetParent(m_content->Node());
    }

    /// Makes or destroys cells at the end, and fills all of them. Throws when all lists together have too many.
    void SetCount(int count) {
        count = std::max(count, 0);
        while (!IsUnlimitedList() && static_cast<int>(m_chiles.size()) < count) Bind(MakeCell());
        const int before = std::exchange(m_count, count);
        while (!IsUnlimitedList() && static_cast<int>(m_chiles.size()) > m_count) {
            Discard(m_chiles.back()->GObj());
            m_chiles.pop_back();
        }
        RefreshUI();
        if (m_count != before && CountChange) CountChange();
    }
    virtual void RefreshUI() {
        if (IsUnlimitedList())
            ShowEntries();
        else
            for (int i = 0; RefreshChile && i < m_count; ++i) Guard("cell", [&] { RefreshChile(*m_chiles[i], i); });
        if (RefreshOver) RefreshOver();
    }

    const std::vector<std::shared_ptr<T>>& GetChileren() const { return m_chiles; }
    /// Null outside of the list, and for an entry out of sight in a list without limits.
    T* GetChile(int index) {
        if (index < 0 || index >= m_count) return nullptr;
        if (!IsUnlimitedList()) return m_chiles[index].get();
        const Ref<Scenode> cell = CellOf(index);
        return cell ? &Bound(*cell) : nullptr;
    }
    T* LastChile() { return GetChile(m_count - 1); }

protected:
    std::vector<std::shared_ptr<T>> m_chiles;

private:
    T& Bind(Scenode& cell) {
        const auto controls = std::make_shared<T>();
        KeepWith(cell, controls);
        m_chiles.push_back(controls);
        UIBaseScenodeExpand::Init(*controls, Ref(cell));
        return *controls;
    }
    T& Bound(Scenode& cell) {
        for (const auto& known : m_chiles)
            if (known->com && &known->GObj() == &cell) return *known; // others may have destroyed its cell
        return Bind(cell);
    }
    void RefreshCell(Scenode& cell, int index) override {
        T& bound = Bound(cell);
        if (RefreshChile) RefreshChile(bound, index);
    }
};
