#pragma once
#include "engine/object/Scenode.h"
#include <functional>

/// The finger that moves heroes about the battlefield: one that is touched leaves, one that is dragged takes another
/// place.
class HeroDrag {
public:
    /// What to do with the hero at a touched place.
    std::function<void(int place)> Touched;

    /// `areas` has a child "place_0" … for each place; they take the touches.
    void Init(Ref<Scenode> areas);
    /// Lays the areas over the figures; where nobody stands there is nothing to touch.
    void Arrange();
    /// Once a frame.
    void Step();
    /// Puts whoever is held back.
    void LetGo();

private:
    void Press(int place);
    void Light(int place);
    int PlaceUnder(Vec2 feet) const;

    Ref<Scenode> m_areas;
    Ref<Scenode> m_figure; // while it is held
    int m_from = 0;        // where it stood
    int m_lit = -1;
    bool m_isDrag = false;
    Vec2 m_figureAt; // on the screen, before it was lifted
};
