#pragma once
#include "engine/object/Scenode.h"
#include <functional>

struct PointerEvent;

/// The finger that moves heroes about the battlefield: one that is touched leaves, one that is dragged takes another
/// place. A hero who is held belongs to that finger, whatever others do meanwhile.
class HeroDrag {
public:
    /// What to do with a touched hero.
    std::function<void(int64_t uuid)> Touched;

    /// `areas` has a child "place_0" … for each place; they take the touches.
    void Init(Ref<Scenode> areas);
    /// Lays the areas over the figures; where nobody stands there is nothing to touch.
    void Arrange();
    /// Once a frame: a finger may lift where its hero doesn't hear of it.
    void Step();
    /// Puts whoever is held back.
    void LetGo();

private:
    void Hear(int place, const PointerEvent& event);
    void Lift(int place, int finger);
    void Carry(Vec2 way);
    void Drop();
    void Light(int place);
    int PlaceUnder(Vec2 feet) const;

    Ref<Scenode> m_areas;
    int64_t m_hero = 0; // who is held; 0 for nobody
    int m_finger = 0;
    int m_lit = -1;    // the place where the hero would stand now
    Vec2 m_liftedFrom; // on the screen
};
