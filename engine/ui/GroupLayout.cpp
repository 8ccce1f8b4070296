/*
 * Arranges a node's active children in a grid or a line. Both measure the block of children
 * without margins, let Start find its upper left corner, and hand each child to Place in
 * coordinates that run right and down. The grid gives every child the cell's size, while the line
 * keeps each child's own. PreferredSize adds the margins to the same block, so measuring and
 * placing agree.
 */
#include "engine/ui/Layout.h"

COMPONENT(GridLayout)
COMPONENT(LineLayout)

void ReadValue(const Value& from, Margins& to) {
    if (from.IsList()) {
        const auto sides = ReadAs<std::array<float, 4>>(from);
        to = {sides[0], sides[1], sides[2], sides[3]};
    } else {
        const auto all = ReadAs<float>(from);
        to = {all, all, all, all};
    }
}

void GroupLayout::SetAlign(Align align) {
    m_align = align;
    Request();
}

// Inactive children and those without a rectangle take up no place.
std::vector<UIRect*> GroupLayout::Children() const {
    std::vector<UIRect*> children;
    children.reserve(Node().ChildCount());
    for (const auto& child : Node().Children())
        if (UIRect* rect = UIRect::Of(*child); rect && child->IsActiveSelf()) children.push_back(rect);
    return children;
}

// The anchored position is that of the pivot and counts upwards, hence the minus: corner {10, 20},
// size {100, 50} and a pivot in the middle give {60, -45}.
void GroupLayout::Place(UIRect& child, Vec2 corner, Vec2 size) {
    child.SetAnchors({0, 1}, {0, 1});
    child.SetSizeDelta(size);
    const Vec2 pivot = child.Pivot();
    child.SetAnchoredPosition({corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)});
}

Vec2 GroupLayout::Start(Vec2 block) const {
    // Spare room is negative for a block that is too large; a centred one then sticks out equally
    // on both sides. PartsOf counts from below and margins from the top, so y is turned round.
    const Vec2 spare = Area().Size() - m_margins.Sum() - block, part = PartsOf(m_align);
    return {m_margins.left + spare.x * part.x, m_margins.top + spare.y * (1 - part.y)};
}

void GridLayout::SetCellSize(Vec2 size) {
    m_cell = size;
    Request();
}

void GridLayout::SetRows(int rows) {
    m_rows = rows;
    Request();
}

std::pair<int, int> GridLayout::CountSides(int count) const {
    // A fixed number of rows goes before columns: 7 children in 3 rows need 3 columns.
    if (m_rows > 0) return {(count + m_rows - 1) / m_rows, std::min(count, m_rows)};
    int columns = m_columns;
    if (columns <= 0) { // a little more, because widths are sums of fractions
        // The last cell needs no gap behind it, so one gap is added to the room: 320 with cells of
        // 100 and gaps of 10 holds 3 columns.
        const float room = Area().Size().x - m_margins.Sum().x + m_spacing.x + 0.01f, step = m_cell.x + m_spacing.x;
        columns = step > 0 ? std::max(1, static_cast<int>(room / step)) : 1;
    }
    return {std::min(count, columns), (count + columns - 1) / columns};
}

Vec2 GridLayout::BlockSize(int count) const {
    // Otherwise the subtraction below would make an empty block negative.
    if (count == 0) return {};
    const auto [columns, rows] = CountSides(count);
    const Vec2 number{static_cast<float>(columns), static_cast<float>(rows)};
    return (m_cell + m_spacing) * number - m_spacing;
}

// Needs a count only, so a size can be had for children that don't exist.
Vec2 GridLayout::SizeFor(int count) const { return m_margins.Sum() + BlockSize(count); }
Vec2 GridLayout::PreferredSize() const { return SizeFor(static_cast<int>(Children().size())); }

GridLayout::Shape GridLayout::ShapeOf(int count) const {
    const auto [columns, rows] = CountSides(count);
    return {columns, rows, m_rows > 0, Start(BlockSize(count)), m_cell + m_spacing};
}

void GridLayout::Arrange() {
    const std::vector<UIRect*> children = Children();
    const Shape shape = ShapeOf(static_cast<int>(children.size()));
    int index = 0;
    for (UIRect* child : children) Place(*child, shape.CornerOf(index++), m_cell);
}

Vec2 LineLayout::PreferredSize() const {
    Vec2 size;
    bool first = true;
    for (const UIRect* child : Children()) {
        // The gap goes before each child but the first: 50 and 30 with a gap of 10 make 90.
        const Vec2 one = child->Size(), gap = std::exchange(first, false) ? Vec2() : m_spacing;
        size = m_vertical ? Vec2{std::max(size.x, one.x), size.y + gap.y + one.y}
                          : Vec2{size.x + gap.x + one.x, std::max(size.y, one.y)};
    }
    return size + m_margins.Sum();
}

void LineLayout::Arrange() {
    const Vec2 block = PreferredSize() - m_margins.Sum(), part = PartsOf(m_align);
    Vec2 at = Start(block);
    for (UIRect* child : Children()) {
        // Read before Place, which changes the anchors.
        const Vec2 size = child->Size();
        if (m_vertical) {
            // Across the line each child is aligned by itself: 60 wide in a block of 100 and
            // centred, it starts 20 further in.
            Place(*child, {at.x + (block.x - size.x) * part.x, at.y}, size);
            at.y += size.y + m_spacing.y;
        } else {
            Place(*child, {at.x, at.y + (block.y - size.y) * (1 - part.y)}, size);
            at.x += size.x + m_spacing.x;
        }
    }
}
