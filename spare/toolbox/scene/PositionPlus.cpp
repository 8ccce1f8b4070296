/*
 * Converts an object's position between its own space, the world, the screen and the viewport. The
 * screen conversions look up the main camera anew on each call, so they follow a change of camera.
 */
#include "spare/toolbox/scene/PositionPlus.h"
#include "engine/scene/Camera.h"

Vec3 PositionPlus::LocalByWorld(const Scenode& transform) { return transform.ToWorld().Vector(transform.Position()); }
Vec3 PositionPlus::WorldByLocal(const Scenode& transform) { return transform.ToWorld() * transform.LocalPosition(); }

Vec3 PositionPlus::WorldByScreen(Vec2 mousepos, const Scenode& targetTransform) {
    const Ref<Camera> camera = Camera::Main();
    const Vec3 way = targetTransform.Position() - camera->Node().Position();
    // Depth is measured along the camera's forward axis, not straight to the target: 3 aside and 4
    // ahead gives 4, not 5.
    return camera->ScreenToWorld({mousepos, std::abs(Vec3::Dot(camera->Node().Forward(), way))});
}

Vec3 PositionPlus::ScreenByWorld(const Scenode& tf) { return Camera::Main()->WorldToScreen(tf.Position()); }
// With 1920 × 1080 pixels, a position of (0.5, 0.5, 2) gives (960, 540, 2).
Vec3 PositionPlus::WorldByViewport(const Scenode& tf) {
    const Vec3 part = tf.Position();
    const Vec2 pixels = Camera::Main()->PixelSize();
    return {part.x * pixels.x, part.y * pixels.y, part.z};
}
Vec3 PositionPlus::ViewportByWorld(const Scenode& tf) { return Camera::Main()->WorldToViewport(tf.Position()); }
