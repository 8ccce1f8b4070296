/*
 * Turns three corners of the main camera's viewport into world edges, such as {-8, 5, 8, -5}.
 */
#include "spare/arena/field/BattleFormation.h"
#include "engine/scene/Camera.h"

BattleFormation::Bounds BattleFormation::GetWorldBoundingBox() {
    const Ref<Camera> camera = Camera::Main();
    const Vec3 lowest = camera->ViewportToWorld({0, 0, 0});
    return {lowest.x, camera->ViewportToWorld({0, 1, 0}).y, camera->ViewportToWorld({1, 0, 0}).x, lowest.y};
}
