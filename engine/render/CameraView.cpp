#include "engine/render/CameraView.h"
#include "engine/render/Opacity.h"

namespace {
/// The room that the camera sees, in the world.
Box VisibleBox(const Camera& camera) {
    Box visible;
    for (const float z : {camera.Near(), camera.Far()})
        for (const float x : {0.0f, 1.0f})
            for (const float y : {0.0f, 1.0f}) {
                const Vec3 corner = camera.ViewportToWorld({x, y, z});
                visible.Add({corner, corner});
            }
    return visible;
}

/// A box around the parent in the child's space; none when the child has no width or height.
std::optional<Box> Inside(const Scenode& child, const Box& room) {
    const Vec3 scale = child.LocalScale(), at = child.LocalPosition();
    if (scale.x == 0 || scale.y == 0) return std::nullopt;
    Box inner{room.min - at, room.max - at};
    if (const Quat turn = child.LocalRotation(); turn != Quat())
        inner = Affine::Place({}, turn.Inverse(), {1, 1, 1}) * inner;
    const auto shrink = [](float& min, float& max, float scale) {
        constexpr float anywhere = 1e18f; // leaves room to calculate with
        if (scale == 0) {
            min = -anywhere;
            max = anywhere;
        } else {
            min /= scale;
            max /= scale;
            if (scale < 0) std::swap(min, max);
        }
    };
    shrink(inner.min.x, inner.max.x, scale.x);
    shrink(inner.min.y, inner.max.y, scale.y);
    shrink(inner.min.z, inner.max.z, scale.z);
    return inner;
}

void Narrow(Box& view, const Box& to) {
    view.min = {std::max(view.min.x, to.min.x), std::max(view.min.y, to.min.y), view.min.z};
    view.max = {std::min(view.max.x, to.max.x), std::min(view.max.y, to.max.y), view.max.z};
}
}

CameraView::CameraView(const Camera& camera, Batcher& batcher, OffscreenLayers& layers)
    : m_camera(camera), m_batcher(batcher), m_painter(batcher, camera.Projection(), camera.PixelSize(), &layers) {}

void CameraView::Paint() {
    const Masks none;
    const Box visible = VisibleBox(m_camera);
    m_batcher.SetPlace(m_place);
    Scenode::EachRootIn(visible, [&](Scenode& root) {
        if (const std::optional<Box> view = Inside(root, visible)) Visit(root, root.ToParent(), *view, 0, none);
    });
    m_batcher.Settle();
}

void CameraView::Visit(Scenode& node, const Affine& place, const Box& view, int layer, const Masks& masks) {
    // An object on layer 0 counts to its parent's layer.
    const uint32_t below = node.LayersBelow();
    if (!((below & 1 ? below | 1u << layer : below) & m_camera.CullingMask())) return;
    if (node.Layer() != 0) layer = node.Layer();

    const SortingGroup* group = nullptr;
    const float opacity = m_painter.Opacity();
    for (const auto& component : node.Components()) {
        if (&component->Class() == &ComponentClass::Of<SortingGroup>() && component->IsAwake())
            group = static_cast<const SortingGroup*>(component.get());
        else if (&component->Class() == &ComponentClass::Of<Opacity>() && component->IsAwake())
            m_painter.SetOpacity(opacity * static_cast<const Opacity&>(*component).Amount());
    }
    if (group) {
        const DrawingPlace around = std::exchange(m_place, m_place.Inside(*group, ++m_groupsMet));
        m_batcher.SetPlace(m_place);
        VisitInside(node, place, view, layer, masks);
        m_place = around.After(++m_groupsMet);
        m_batcher.SetPlace(m_place);
    } else {
        VisitInside(node, place, view, layer, masks);
    }
    m_painter.SetOpacity(opacity);
}

void CameraView::VisitInside(Scenode& node, const Affine& place, Box view, int layer, const Masks& masks) {
    const bool shows = m_camera.CullingMask() >> layer & 1;
    const Masks* hiding = &masks;
    std::optional<Masks> own;
    for (size_t i = 0; i < node.Components().size(); ++i) {
        Component& component = *node.Components()[i];
        if (!component.IsAwake()) continue;
        const auto fail = [&](std::string_view why) { // `Guard` would build this text before every painting
            Log::Write(LogLevel::Exception, component.Class().name, ".Paint on ", node.Name(), ": ", why);
        };
        try {
            m_painter.SetPlace(place);
            m_painter.SetMasks(masks);
            if (shows) component.Paint(m_painter);
            if (!component.ClipsChildren()) continue;
            m_painter.SetMasks(*hiding);
            own = m_painter.Behind(component);
            hiding = &*own;
            Narrow(view, component.Bounds());
        } catch (const std::exception& failure) {
            fail(failure.what());
        } catch (...) {
            fail("unknown failure");
        }
    }
    node.EachChildIn(view, [&](Scenode& child) {
        if (const std::optional<Box> inner = Inside(child, view))
            Visit(child, place * child.ToParent(), *inner, layer, *hiding);
    });
}
