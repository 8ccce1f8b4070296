#pragma once
#include "engine/ui/Align.h"
#include "engine/ui/UIRect.h"

/// Arranges its object or the children before the next frame is drawn, whenever something has changed that it goes by.
class Layout : public Component {
public:
    void Request();
    /// Arranges everything from an object down at once, for code that needs to know sizes and places in the same frame.
    static void RunNow(Scenode& node);

protected:
    virtual void Arrange() = 0;
    void OnEnable() override { Request(); }
    void OnResize() override { Request(); }
    void OnChildrenChange() override { Request(); }
    /// Throws when the object has no rectangle.
    UIRect& Area() const { return UIRect::Get(Node()); }

private:
    void Run();
    static void RunWaiting();
    static const bool s_joined;
    bool m_waiting = false, m_running = false;
};

/// Room that stays free at the sides.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    Vec2 Sum() const { return {left + right, top + bottom}; }
};
void ReadValue(const Value& from, Margins& to); // one number, or [left, top, right, bottom]

/// Sets the children of its object into some order. Those that are switched off take no room.
class GroupLayout : public Layout {
public:
    const Margins& Around() const { return m_margins; }
    Vec2 Spacing() const { return m_spacing; }
    void SetAlign(Align align);
    /// The size at which everything has room, given the object's present width.
    virtual Vec2 PreferredSize() const = 0;

    /// Puts a child's rectangle so far from the upper left corner.
    static void Place(UIRect& child, Vec2 corner, Vec2 size);

protected:
    SETTINGS(GroupLayout, m_margins, m_spacing, m_align)
    std::vector<UIRect*> Children() const;
    /// The upper left corner of a block of that size inside the margins.
    Vec2 Start(Vec2 block) const;

    Margins m_margins;
    Vec2 m_spacing;
    Align m_align = Align::UpperLeft;
};

/// Rows and columns of cells, all of one size.
class GridLayout : public GroupLayout {
public:
    /// How so many cells lie: from the upper left corner of the first one, row by row or column by column.
    struct Shape {
        int columns = 0, rows = 0;
        bool byColumn = false;
        Vec2 start, step;
        bool operator==(const Shape&) const = default;
        Vec2 CornerOf(int index) const {
            const int column = byColumn ? index / rows : index % columns,
                      row = byColumn ? index % rows : index / columns;
            return start + step * Vec2{static_cast<float>(column), static_cast<float>(row)};
        }
    };

    Vec2 CellSize() const { return m_cell; }
    void SetCellSize(Vec2 size);
    /// So many cells below each other, filled column by column; 0 fills row by row.
    void SetRows(int rows);
    Vec2 PreferredSize() const override;
    // For lists that have more entries than cells.
    Shape ShapeOf(int count) const;
    Vec2 SizeFor(int count) const;

private:
    SETTINGS_MORE(GridLayout, GroupLayout, m_cell, m_columns, m_rows)
    void Arrange() override;
    /// How many cells lie side by side and below each other.
    std::pair<int, int> CountSides(int count) const;
    Vec2 BlockSize(int count) const;

    Vec2 m_cell{100, 100};
    int m_columns = 0; // side by side; 0 means as many as fit
    int m_rows = 0;
};

/// One row, or one column, of children that keep their own sizes.
class LineLayout : public GroupLayout {
public:
    Vec2 PreferredSize() const override;

private:
    SETTINGS_MORE(LineLayout, GroupLayout, m_vertical)
    void Arrange() override;
    bool m_vertical = false;
};

/// Makes its object as large as what it shows: the children that a layout on it arranges, what it scrolls, or its
/// picture or text.
class SizeFitter : public Layout {
public:
    /// What an object shows has changed; its fitter, if it has one, follows.
    static void Tell(const Scenode& node);

private:
    SETTINGS(SizeFitter, m_width, m_height, m_most)
    void Arrange() override;
    bool m_width = true, m_height = true;
    Vec2 m_most{Box::Far, Box::Far}; // it grows no further
};

/// Keeps its object's proportions.
class AspectFitter : public Layout {
public:
    enum class Mode : uint8_t {
        WidthRules,  // the height follows
        HeightRules, // the width follows
        Inside,      // as large as fits into the parent
        Around       // as small as covers the parent
    };
    /// Width by height.
    void SetRatio(float ratio);

private:
    SETTINGS(AspectFitter, m_mode, m_ratio)
    void Arrange() override;
    Mode m_mode = Mode::Inside;
    float m_ratio = 1;
};
DESCRIBE_ENUM(AspectFitter::Mode, WidthRules, HeightRules, Inside, Around)

/// Fills its parent, the canvas, except where notches and round corners hide the screen.
class SafeArea : public Layout {
private:
    void OnEnable() override;
    void OnDisable() override;
    void Arrange() override;
};
