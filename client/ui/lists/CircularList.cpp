/*
 * Shows a long list with just enough cells to fill the view. ShowList takes the layout over from
 * the content's own components, and Show then sizes the content and lets Recycler choose the
 * entries in sight. Recycler calls back into MakeView for a new cell and FillView to place and
 * fill one. Scrolling runs Show again, but fills only the entries that have come in.
 */
#include "client/ui/lists/CircularList.h"
#include "client/texts/LanguageManage.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"

COMPONENT(CircularList)
COMPONENT(UILimitList)

void CircularList::OnCreate() {
    View().Moved.AddFor(Ref<const Tracked>(this), [this](Vec2) {
        // Before the first ShowList nothing is prepared for placing cells, so moves are ignored
        // while the count is 0.
        if (m_count > 0) Show(Fills::New);
    });
}

ScrollView& CircularList::View() const {
    if (const Ref<ScrollView> view = Node().Get<ScrollView>()) return *view;
    throw std::runtime_error(Str(Node().Name(), " has no scroll view"));
}

Scenode& CircularList::Content() const { return View().Content()->Node(); }
GridLayout& CircularList::Grid() const { return *Content().Get<GridLayout>(); }

/// Switches off the layouts of the content. From now on this list places the cells, as those layouts would if every
/// entry had one.
void CircularList::TakeOver() {
    Scenode& content = Content();
    // The first child becomes the pattern once and stays switched off; later calls reuse it. This
    // comes before the grid, whose cell size may be taken from it.
    if (!m_cell && !m_pattern) {
        if (content.ChildCount() == 0) throw std::runtime_error(Str(Node().Name(), " has no cell to copy"));
        m_pattern = content.Child(0);
        m_pattern->SetActive(false);
    }
    if (!content.Get<GridLayout>())
        content.Add<GridLayout>().SetCellSize(UIRect::Get(m_cell ? m_cell->Tree() : *m_pattern).Size());
    GridLayout& grid = Grid();
    grid.SetEnabled(false);
    if (const Ref<SizeFitter> fitter = content.Get<SizeFitter>()) fitter->SetEnabled(false);
    if (IsSideways(View()) && !grid.ShapeOf(1).byColumn) {
        // One spacing is added because n cells have only n - 1 gaps. With height 300, no padding,
        // cells of 90 and spacing 10, 310 / 100 gives 3 rows.
        const float room = UIRect::Get(content).Size().y - grid.Around().Sum().y + grid.Spacing().y;
        grid.SetRows(std::max(1, static_cast<int>(room / (grid.CellSize().y + grid.Spacing().y))));
    }
}

void CircularList::ShowList(int count) {
    TakeOver();
    m_count = std::max(count, 0);
    Show(Fills::All);
}

void CircularList::Show(Fills fills) {
    ScrollView& view = View();
    const GridLayout& grid = Grid();
    const bool sideways = IsSideways(view);

    UIRect& content = UIRect::Get(Content());
    const Vec2 size = content.Size(), needed = grid.SizeFor(m_count);
    const Vec2 length = sideways ? Vec2{needed.x, size.y} : Vec2{size.x, needed.y};
    if (length != size) {
        content.SetSize(length);
        const Vec2 position = view.Position();
        // A shorter content can leave the view beyond its end, so the position is brought back
        // between 0 and 1.
        view.SetPosition({std::clamp(position.x, 0.0f, 1.0f), std::clamp(position.y, 0.0f, 1.0f)});
    }
    const GridLayout::Shape shape = grid.ShapeOf(std::max(m_count, 1));
    // The new shape is stored before any cell is filled, because FillView reads its corners from
    // it.
    if (shape != std::exchange(m_shape, shape)) fills = Fills::All; // they lie elsewhere

    ShowInSight(view,
                {.start = sideways ? shape.start.x : shape.start.y,
                 .size = sideways ? grid.CellSize().x : grid.CellSize().y,
                 .step = sideways ? shape.step.x : shape.step.y,
                 .perLine = sideways ? shape.rows : shape.columns},
                m_count, fills);
}

Scenode& CircularList::MakeView() {
    Scenode& cell = m_cell ? m_cell->Create(Content()) : m_pattern->Clone(Content());
    // A copy of the pattern starts switched off, as the pattern is.
    cell.SetActive(true);
    LanguageManage::Instance().ChangeLanguage(cell);
    return cell;
}

void CircularList::FillView(Scenode& view, int index) {
    GroupLayout::Place(UIRect::Get(view), m_shape.CornerOf(index), Grid().CellSize());
    if (m_fill) m_fill(view, index + 1);
}
