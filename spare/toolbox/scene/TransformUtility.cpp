/*
 * Converts points between world, screen and rectangles, with a fallback camera when the caller
 * names none. The two chosen cameras live in one shared `Cameras` record, which `OnInit` and
 * `SetUICamera` fill.
 */
#include "spare/toolbox/scene/TransformUtility.h"
#include "client/ui/UIManager.h"
#include "engine/object/Service.h"

namespace {
struct Cameras {
    Ref<Camera> scene, ui;
};
}

// An empty choice, before `OnInit` or after the camera is gone, falls back to whatever camera is
// the main one now.
Ref<Camera> TransformUtility::ScenceCamera() {
    const Ref<Camera>& chosen = Service<Cameras>().scene;
    return chosen ? chosen : Camera::Main();
}
Ref<Camera> TransformUtility::WIXELCamera() {
    const Ref<Camera>& chosen = Service<Cameras>().ui;
    return chosen ? chosen : Ref<Camera>(UIManager::GetCamera());
}

void TransformUtility::OnInit() {
    Service<Cameras>().scene = Camera::Main();
    SetUICamera(CameraType::OP_CAMERA_DEFAULT);
}
void TransformUtility::SetUICamera(CameraType) { Service<Cameras>().ui = UIManager::GetCamera(); }

Vec2 TransformUtility::WorldToScreenPoint(Vec3 worldPoint, Ref<Camera> cam) {
    return (cam ? cam : ScenceCamera())->WorldToScreen(worldPoint).XY();
}

std::optional<Vec3> TransformUtility::ScreenPointToWorldPointInRectangle(const Scenode& rect, Vec2 screenPoint,
                                                                         Ref<Camera> cam) {
    // An empty `cam` is passed on as it is, so the fallback to the interface's camera is made in
    // one place. The point found is in the rectangle's own space and still has to be taken into
    // the world.
    const std::optional<Vec2> point = ScreenPointToLocalPointInRectangle(rect, screenPoint, std::move(cam));
    return point ? std::optional(rect.ToWorld() * Vec3(*point)) : std::nullopt;
}

std::optional<Vec2> TransformUtility::ScreenPointToLocalPointInRectangle(const Scenode& rect, Vec2 screenPoint,
                                                                         Ref<Camera> cam) {
    return (cam ? cam : WIXELCamera())->ScreenToPlane(screenPoint, rect);
}
