#include "game/formation/HeroDrag.h"
#include "client/ui/UIManager.h"
#include "client/ui/components/EventTriggerListener.h"
#include "engine/input/Pointers.h"
#include "engine/object/Str.h"
#include "engine/scene/Camera.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/formation/GetReadyManager.h"
#include "game/guide/GuideManager.h"

namespace {
constexpr float StillPixels = 0.2f;    // a finger that moves further drags
constexpr Vec2 PlaceReach{1.4f, 0.8f}; // around a place, in units of the world

Ref<RoleBase> HeroAt(int place) {
    return RoleManage::Instance().GetRoleByUUID(GetReadyManager::Instance().GetNodeObjs()[static_cast<size_t>(place)]);
}
}

void HeroDrag::Init(Ref<Scenode> areas) {
    m_areas = areas;
    for (int place = 0; place < TeamPlaces; ++place)
        EventTriggerListener::Get(areas->Get(Str("place_", place))).onDown = [this, place](Scenode&) { Press(place); };
}

void HeroDrag::Arrange() {
    const Ref<Camera> eye = Camera::Main();
    for (int place = 0; place < TeamPlaces; ++place) {
        Scenode& area = m_areas->Get(Str("place_", place));
        const Ref<Scenode> node = GetReadyManager::PlaceNode("Role", place);
        area.SetActive(eye && node && HeroAt(place));
        if (!area.IsActiveSelf()) continue;
        const Vec2 feet = eye->WorldToScreen(node->Position()).XY();
        if (const std::optional<Vec2> at = UIManager::GetCamera().ScreenToPlane(feet, *m_areas))
            area.SetLocalPosition({*at, 0});
    }
}

void HeroDrag::Press(int place) {
    const Ref<RoleBase> role = HeroAt(place);
    const Ref<Camera> eye = Camera::Main();
    if (!role || !eye || GuideManager::Instance().IsCantUseInput()) return;
    m_figure = role->Render->Node();
    m_from = place;
    m_isDrag = false;
    m_figureAt = eye->WorldToScreen(m_figure->Position()).XY();
    role->Render->StandBeforeLanes();
}

void HeroDrag::Step() {
    const Ref<Camera> eye = Camera::Main();
    if (!m_figure || !eye) return;
    const Pointer& finger = Pointers::Primary();
    const Vec2 moved = finger.position - finger.pressPosition;
    m_isDrag |= moved.Length() > StillPixels;
    const Vec2 feet = eye->ScreenToWorld({m_figureAt + moved, 0}).XY();
    m_figure->SetPosition({feet, 0});
    const int target = m_isDrag ? PlaceUnder(feet) : -1;
    Light(target);
    if (finger.isDown) return;

    const int from = m_from;
    LetGo();
    if (!m_isDrag)
        Touched(from);
    else if (target >= 0)
        GetReadyManager::Instance().MoveRolePosition(from, target);
    Arrange();
}

void HeroDrag::LetGo() {
    Light(-1);
    if (std::exchange(m_figure, nullptr)) GetReadyManager::Instance().StandAt(m_from);
}

void HeroDrag::Light(int place) {
    if (place == m_lit) return;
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
