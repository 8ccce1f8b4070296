#pragma once
#include "client/ui/lists/Recycler.h"
#include "engine/ui/Layout.h"

class Template;

/// A list or grid of any length in a scroll view, whose cells go round: one that leaves on one side comes in again on
/// the other. The grid of the content says how cells lie. They are copies of the content's first child, or of the
/// template that `cell` names.
///
///     goods_scrv:
///       goods_cont: { anchors: [0, 1, 1, 1], pivot: [0.5, 1], grid: { cell: [138, 138] } }
///       with: { CircularList: { cell: Goods_nilc } }
///
///     list.Init([this](Scenode& cell, int number) { Fill(cell, m_goods.at(number - 1)); });
///     list.ShowList(400);
class CircularList : public Component, private Recycler {
public:
    /// Numbers count from 1. Cells are used again and keep what was added to them, so `Fill` must not add the same
    /// twice.
    using Fill = std::function<void(Scenode& cell, int number)>;

    void Init(Fill fill) { m_fill = std::move(fill); }
    /// For a list that makes its cells from a template that code chooses.
    void SetCell(std::shared_ptr<const Template> cell) { m_cell = std::move(cell); }

    /// Shows so many entries, from where the view stands. All cells in sight are filled in their order. An entry that
    /// stays in sight keeps its cell, so that a click on it may show the list anew.
    void ShowList(int count);
    /// Fills the cells in sight anew.
    void Refresh() { Show(Fills::All); }

    int Count() const { return m_count; }
    /// None when the entry is out of sight.
    Ref<Scenode> GetCell(int number) const { return ViewOf(number - 1); }

private:
    SETTINGS(CircularList, m_cell)
    ScrollView& View() const;
    Scenode& Content() const;
    GridLayout& Grid() const;
    void TakeOver();
    void Show(Fills fills);
    void OnCreate() override;
    Scenode& MakeView() override;
    void FillView(Scenode& view, int index) override;

    std::shared_ptr<const Template> m_cell;
    Ref<Scenode> m_pattern; // that cells are copied from when there is no template
    Fill m_fill;
    int m_count = 0;
    GridLayout::Shape m_shape;
};

/// A list that remembers whether it was clicked.
class UILimitList : public CircularList {
public:
    bool IsClicked = false;
};
