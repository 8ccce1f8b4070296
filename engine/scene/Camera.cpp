/*
 * Keeps the list of awake cameras and converts points between world, viewport, screen and the
 * plane of an object. The way to the screen goes through `Projection`, which is a lens times
 * `View`; the way back is worked out in `ViewportToWorld` from the height seen at a distance. In
 * both directions z is the distance along the camera's axis, so one undoes the other.
 */
#include "engine/scene/Camera.h"
#include "engine/device/Screen.h"
#include "engine/render/Texture.h"

COMPONENT(Camera)

namespace {
// Plain pointers in the order of enabling: `OnDisable` has to take out what `OnEnable` put in, or
// `All` would touch a dead camera.
std::vector<Camera*> s_awake;
}

void Camera::OnEnable() {
    s_awake.push_back(this);
    Screen::Changed().Add(*this, &Camera::Touch);
}
void Camera::OnDisable() {
    std::erase(s_awake, this);
    Screen::Changed().Remove(*this, &Camera::Touch);
}

Vec2 Camera::ScreenSize() {
    return {static_cast<float>(Screen::Facts().width), static_cast<float>(Screen::Facts().height)};
}

void Camera::SetScreenSize(Vec2 pixels) {
    ScreenFacts facts = Screen::Facts();
    facts.width = static_cast<int>(pixels.x);
    facts.height = static_cast<int>(pixels.y);
    Screen::SetFacts(facts);
}

std::vector<Ref<Camera>> Camera::All() {
    std::vector<Ref<Camera>> cameras(s_awake.begin(), s_awake.end());
    // Stable, so that cameras of equal depth keep the order in which they were enabled.
    std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->m_depth; });
    return cameras;
}

Ref<Camera> Camera::Main() {
    // `All` is sorted, so among several tagged cameras the one with the lowest depth wins.
    for (const Ref<Camera>& camera : All())
        if (camera->Node().Tag() == "MainCamera") return camera;
    return nullptr;
}

// Every change of these shows.
#define CAMERA_SETTER(name, type, member) \
    void Camera::Set##name(type value) { \
        member = std::move(value); \
        Touch(); \
    }
CAMERA_SETTER(Orthographic, bool, m_orthographic)
CAMERA_SETTER(OrthographicSize, float, m_orthographicSize)
CAMERA_SETTER(FieldOfView, float, m_fieldOfView)
CAMERA_SETTER(Depth, float, m_depth)
CAMERA_SETTER(CullingMask, uint32_t, m_cullingMask)
CAMERA_SETTER(ClearColor, std::optional<Color>, m_clearColor)
CAMERA_SETTER(Target, std::shared_ptr<RenderTexture>, m_target)

void Camera::SetClip(float near, float far) {
    m_near = near;
    m_far = far;
    Touch();
}

Vec2 Camera::PixelSize() const { return m_target ? m_target->Size() : ScreenSize(); }

float Camera::Aspect() const {
    const Vec2 size = PixelSize();
    // A height of 0 would otherwise divide by zero.
    return size.y > 0 ? size.x / size.y : 1;
}

Affine Camera::View() const {
    // The inverse of the object's place: moved back by its position, then turned back. Its scale
    // is left out and doesn't change the view.
    const Quat turn = Node().Rotation().Inverse();
    return Affine::Place(turn * -Node().Position(), turn, {1, 1, 1});
}

Matrix Camera::Projection() const {
    const float range = m_far - m_near;
    Matrix lens;
    if (m_orthographic) {
        // With size 5 and aspect 2, x = 10 lands on 1. Depth runs from -1 at `m_near` to 1 at
        // `m_far`.
        lens.m[0] = 1 / (m_orthographicSize * Aspect());
        lens.m[5] = 1 / m_orthographicSize;
        lens.m[10] = 2 / range;
        lens.m[14] = -(m_far + m_near) / range;
    } else {
        const float zoom = 1 / std::tan(Radians(m_fieldOfView) / 2);
        lens.m[0] = zoom / Aspect();
        lens.m[5] = zoom;
        lens.m[10] = (m_far + m_near) / range;
        // Puts the distance into w, by which x and y are later divided, so far things get smaller.
        // At `m_near`, z / w comes to -1.
        lens.m[11] = 1;
        lens.m[14] = -2 * m_far * m_near / range;
        lens.m[15] = 0;
    }
    return lens * Matrix(View());
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
    const Matrix::Point p = Projection() * world;
    // A point level with the camera has no place on the screen; a tiny w avoids dividing by zero.
    const float w = p.w == 0 ? 1e-6f : p.w;
    return {(p.x / w + 1) / 2, (p.y / w + 1) / 2, (View() * world).z};
}

Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
    float halfHeight = m_orthographicSize;
    // A perspective camera sees more with distance: at 60 degrees and z = 10, half the height is
    // tan(30°) * 10 = 5.77.
    if (!m_orthographic) halfHeight = std::tan(Radians(m_fieldOfView) / 2) * viewport.z;
    const Vec3 seen{(viewport.x * 2 - 1) * halfHeight * Aspect(), (viewport.y * 2 - 1) * halfHeight, viewport.z};
    return Node().Position() + Node().Rotation() * seen;
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
    const Vec2 size = PixelSize();
    return WorldToViewport(world) * Vec3{size.x, size.y, 1};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
    const Vec2 size = PixelSize();
    return ViewportToWorld({screen.x / size.x, screen.y / size.y, screen.z});
}

std::optional<Vec2> Camera::ScreenToPlane(Vec2 screen, const Scenode& plane) const {
    // Two points on the line of sight serve both kinds of camera, as orthographic lines don't meet
    // in the camera.
    const Vec3 from = ScreenToWorld({screen.x, screen.y, m_near}), to = ScreenToWorld({screen.x, screen.y, m_far});
    const Affine place = plane.ToWorld();
    const Vec3 normal = plane.Rotation() * Vec3{0, 0, 1}, way = to - from;
    const float slope = Vec3::Dot(normal, way);
    // `normal` has length 1, so comparing with the length of `way` makes this a test of the angle
    // alone.
    if (std::abs(slope) < 1e-6f * way.Length()) return std::nullopt;
    // The share of `way` up to the plane: from z = -9.7 to 990 it is 9.7 / 999.7 for a plane at z
    // = 0. It isn't limited to 0 to 1, so planes outside the clip range are met too.
    const float part = Vec3::Dot(normal, place.origin - from) / slope;
    return plane.ToLocal(from + way * part).XY();
}
