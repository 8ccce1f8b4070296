/*
 * Turns touches on placed figures into taps and drags. `Arrange` lays one touch area over each
 * figure, and `Hear` gets their events: a tap goes to `Touched`, a drag through `Lift`, `Carry`
 * and `Drop`. Only one hero is held at a time, and every end of a drag passes through `LetGo`,
 * which frees the hero and puts the figure back on its place if it still has one.
 */
#include "game/formation/HeroDrag.h"
#include "client/ui/UIManager.h"
#include "engine/input/Pointers.h"
#include "engine/object/Component.h"
#include "engine/object/Str.h"
#include "engine/scene/Camera.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/formation/GetReadyManager.h"
#include "game/guide/GuideManager.h"

namespace {
constexpr Vec2 PlaceReach{1.4f, 0.8f}; // around a place, in units of the world

/// Takes the touches on a hero. What is a tap and what a drag, the engine says.
class HeroTouch : public Component, public PointerTarget {
public:
    std::function<void(const PointerEvent&)> Hear;

    bool Wants(PointerAct act) const override {
        return act == PointerAct::Click || act == PointerAct::BeginDrag || act == PointerAct::Drag ||
               act == PointerAct::EndDrag;
    }
    void OnPointer(const PointerEvent& event) override { Hear(event); }
};
COMPONENT(HeroTouch)

Ref<RoleBase> FigureOf(int64_t hero) { return hero ? RoleManage::Instance().GetRoleByUUID(hero) : nullptr; }
int64_t HeroAt(int place) { return Lineup().GetNodeObjs()[static_cast<size_t>(place)]; }
}

void HeroDrag::Init(Ref<Scenode> areas) {
    m_areas = areas;
    // Each handler keeps its place, not a hero, so `Hear` looks up who stands there at the time of
    // the touch.
    for (int place = 0; place < TeamPlaces; ++place)
        areas->Get(Str("place_", place)).GetOrAdd<HeroTouch>().Hear = [this, place](const PointerEvent& event) {
            Hear(place, event);
        };
}

void HeroDrag::Arrange() {
    const Ref<Camera> eye = Camera::Main();
    for (int place = 0; place < TeamPlaces; ++place) {
        Scenode& area = m_areas->Get(Str("place_", place));
        const Ref<Scenode> node = GetReadyManager::PlaceNode("Role", place);
        area.SetActive(eye && node && FigureOf(HeroAt(place)));
        if (!area.IsActiveSelf()) continue;
        // Two cameras are involved: the battlefield's gives the point on the screen, and the one
        // of the UI turns it into a point on the plane of the areas.
        const Vec2 feet = eye->WorldToScreen(node->Position()).XY();
        if (const std::optional<Vec2> at = UIManager::GetCamera().ScreenToPlane(feet, *m_areas))
            area.SetLocalPosition({*at, 0});
    }
}

void HeroDrag::Hear(int place, const PointerEvent& event) {
    // A drag under way is broken off too when the guide takes the input.
    if (GuideManager::Instance().IsCantUseInput()) return LetGo();
    if (event.act == PointerAct::Click) return Touched(HeroAt(place));
    // While a hero is held, other fingers can't lift another; their drags end at the next line.
    if (event.act == PointerAct::BeginDrag && !m_hero) Lift(place, event.pointer);
    if (!m_hero || event.pointer != m_finger) return;
    Carry(event.position - event.pressPosition);
    // The last position was carried just before, so the lit place is the one under the release.
    if (event.act == PointerAct::EndDrag) Drop();
}

void HeroDrag::Lift(int place, int finger) {
    const Ref<RoleBase> role = FigureOf(HeroAt(place));
    const Ref<Camera> eye = Camera::Main();
    if (!role || !eye) return;
    m_hero = role->Uuid;
    m_finger = finger;
    // The figure's own point is kept, not the finger's, so it doesn't jump when lifted. A figure
    // at (300, 200) whose finger has gone 40 to the right is drawn at (340, 200), wherever it was
    // pressed.
    m_liftedFrom = eye->WorldToScreen(role->Render->Node().Position()).XY();
    role->Render->StandBeforeLanes();
}

void HeroDrag::Carry(Vec2 way) {
    const Ref<RoleBase> role = FigureOf(m_hero);
    const Ref<Camera> eye = Camera::Main();
    if (!role || !eye || !Lineup().IsPlaced(m_hero)) return LetGo(); // another finger has sent the hero away
    const Vec2 feet = eye->ScreenToWorld({m_liftedFrom + way, 0}).XY();
    role->Render->Node().SetPosition({feet, 0});
    Light(PlaceUnder(feet));
}

void HeroDrag::Drop() {
    // `Carry` may have let go just before.
    if (!m_hero) return;
    // Both are read first, because `LetGo` clears the hero and the lit place.
    const int from = Lineup().PlaceOf(m_hero), to = m_lit;
    LetGo();
    if (to >= 0) Lineup().MoveRolePosition(from, to);
    Arrange();
}

void HeroDrag::Step() {
    const auto isHolding = [this](const Pointer& finger) { return finger.id == m_finger && finger.isDown; };
    if (m_hero && std::ranges::none_of(Pointers::All(), isHolding)) LetGo();
}

void HeroDrag::LetGo() {
    Light(-1);
    // A hero who was taken out meanwhile has no place and isn't put back.
    if (const int place = Lineup().PlaceOf(std::exchange(m_hero, 0)); place >= 0) Lineup().StandAt(place);
}

void HeroDrag::Light(int place) {
    if (place == m_lit) return;
    // The old place goes dark and the new one lights up: from 2 to 4, the loop turns 2 off and 4
    // on. A -1 on either side is skipped.
    for (const int one : {std::exchange(m_lit, place), place})
        if (const Ref<Scenode> node = one < 0 ? nullptr : GetReadyManager::PlaceNode("Role", one))
            node->Get("Canvas/RolePointLight").SetActive(one == place);
}

int HeroDrag::PlaceUnder(Vec2 feet) const {
    for (int place = 0; place < TeamPlaces; ++place) {
        const Vec2 way = GetReadyManager::PlaceNode("Role", place)->Position().XY() - feet;
        if (std::abs(way.x) < PlaceReach.x && std::abs(way.y) < PlaceReach.y) return place;
    }
    return -1;
}
