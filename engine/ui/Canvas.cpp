/*
 * Builds canvases with a camera of their own and keeps rectangle and camera matched. Fit takes the
 * size from the camera's aspect, then sets the camera's height or angle to show just that size. It
 * runs on enabling, in each late frame and whenever a camera is set.
 */
#include "engine/ui/Canvas.h"

COMPONENT(Canvas)

Canvas& Canvas::Create(std::string name, int layer, float depth) {
    Scenode& root = Scenode::Create(std::move(name));
    root.SetLayer(layer);
    Scenode& eye = Scenode::Create("camera", root);
    Camera& camera = eye.Add<Camera>();
    camera.SetDepth(depth);
    camera.SetCullingMask(1u << layer);
    Canvas& canvas = root.Add<Canvas>();
    canvas.SetCamera(camera);
    // The root's scale turns this into 100 world units.
    eye.SetLocalPosition({0, 0, -100 * CanvasPerWorld});
    return canvas;
}

Ref<Canvas> Canvas::Above(const Scenode& node) {
    for (Ref<Scenode> above = const_cast<Scenode*>(&node); above; above = above->Parent())
        if (const Ref<Canvas> canvas = above->Get<Canvas>()) return canvas;
    return nullptr;
}

void Canvas::SetCamera(Ref<Camera> camera) {
    m_camera = std::move(camera);
    Fit();
}

Vec2 Canvas::Size() const {
    const UIRect* rect = UIRect::Of(Node());
    return rect ? rect->Size() : Vec2();
}

void Canvas::Fit() {
    const float aspect = m_camera ? m_camera->Aspect() : Reference.x / Reference.y;
    // One side keeps its reference and the other grows: an aspect of 2 gives 2160 × 1080, one of
    // 4:3 gives 1920 × 1440.
    const Vec2 size{std::max(Reference.x, Reference.y * aspect), std::max(Reference.y, Reference.x / aspect)};
    UIRect* rect = UIRect::Of(Node());
    if (!rect) rect = &Node().Add<UIRect>();
    rect->SetSize(size);
    constexpr float scale = 1 / CanvasPerWorld;
    if (Node().LocalScale().x != scale) Node().SetLocalScale({scale, scale, scale});

    if (!m_camera) return;
    const float halfHeight = size.y / 2 / CanvasPerWorld;
    if (m_camera->IsOrthographic()) {
        if (m_camera->OrthographicSize() != halfHeight) m_camera->SetOrthographicSize(halfHeight);
    } else if (const float distance = std::abs(Node().ToLocal(m_camera->Node().Position()).z); distance > 0) {
        const float degrees = Degrees(2 * std::atan2(size.y / 2, distance));
        if (m_camera->FieldOfView() != degrees) m_camera->SetFieldOfView(degrees);
    }
}
