#include "spare/toolbox/scene/CameraPlus.h"
#include "engine/render/SpriteRenderer.h"

namespace {
constexpr float PlaneSize = 10;

Camera& Given(const Ref<Camera>& camera) { return camera ? *camera : *Camera::Main(); }

/// The part of the view that a part of the canvas covers.
float Share(float canvas, float reference, float extent) { return reference == 0 ? 0 : canvas / reference * extent; }
Vec2 Share(Vec2 canvas, Vec2 reference, Vec2 extent) {
    return {Share(canvas.x, reference.x, extent.x), Share(canvas.y, reference.y, extent.y)};
}
}

Vec2 CameraPlus::GetXY(float num, Ref<Camera> camera) {
    const Camera& main = Given(camera);
    const double half = Radians(main.FieldOfView() / 2);
    const auto height =
        main.IsOrthographic() ? 2 * main.OrthographicSize() : static_cast<float>(2 * num * std::tan(half));
    return {height * main.Aspect(), height};
}

void CameraPlus::WorldByCanvasPosition(float num, Vec2 position, Vec2 reference, Scenode& pl, Vec2 extent,
                                       Ref<Camera> camera) {
    pl.SetLocalPosition(Given(camera).Node().Position() + Vec3(Share(position, reference, extent), num));
}

void CameraPlus::WorldByCanvasLocalScale(Vec2 size, Vec2 reference, Scenode& pl, Vec2 extent) {
    const Vec2 scale = Share(size, reference, extent) * (1 / PlaneSize);
    pl.SetLocalScale({scale.x, pl.LocalScale().y, scale.y});
}

void CameraPlus::WorldByCanvasPoint(float num, Vec2 position, Vec2 size, Scenode& pl, Vec2 reference,
                                    Ref<Camera> camera) {
    const Vec2 extent = GetXY(num, camera);
    WorldByCanvasPosition(num, position, reference, pl, extent, camera);
    WorldByCanvasLocalScale(size, reference, pl, extent);
}

void CameraPlus::WorldByCanvasPoint(float num, const UIRect& image, Scenode& pl, Vec2 reference) {
    WorldByCanvasPoint(num, image.LocalPosition().XY(), image.Size(), pl, reference);
}

void CameraPlus::WorldByCanvas(float num, std::span<const Vec2> positions, std::span<const Vec2> sizes,
                               std::span<const Ref<Scenode>> pls, Scenode& plMain, Vec2 reference, Ref<Camera> camera) {
    Camera& main = Given(camera);
    plMain.SetParent(main.Node());
    plMain.SetLocalPosition(-main.Node().Position());
    for (size_t i = 0; i < std::min({positions.size(), sizes.size(), pls.size()}); ++i)
        WorldByCanvasPoint(num, positions[i], sizes[i], *pls[i], reference, main);
}

void CameraPlus::WorldByCanvas(float num, std::span<const Ref<Image>> images, std::span<const Ref<Scenode>> pls,
                               Scenode& plMain, Vec2 reference, Ref<Camera> camera) {
    std::vector<Vec2> positions, sizes;
    for (const Ref<Image>& image : images) {
        positions.push_back(image->Node().LocalPosition().XY());
        sizes.push_back(image->Area().Size());
    }
    WorldByCanvas(num, positions, sizes, pls, plMain, reference, camera);
}

void CameraPlus::WorldByCanvas(float num, Scenode& images, Scenode& planes, Vec2 reference, Ref<Camera> camera) {
    std::vector<Ref<Scenode>> pls;
    planes.EachBelow([&](Scenode& node) {
        if (&node != &planes) pls.emplace_back(node);
    });
    WorldByCanvas(num, images.GetInChildren<Image>(true), pls, planes, reference, camera);
}

Scenode& CameraPlus::ImageToPlane(const Image& image, float num, Vec2 reference) {
    // A floor that is turned up to face the camera; its picture lies on it the right way round.
    constexpr float half = 0.70710678f;
    constexpr Quat up{0, half, -half, 0};
    Scenode& plane = Scenode::Create(image.Node().Name());
    Scenode& picture = Scenode::Create("picture", plane);
    picture.SetLocalRotation(up);
    SpriteRenderer& renderer = picture.Add<SpriteRenderer>();
    renderer.SetPicture(image.Shown());
    renderer.SetSize(Vec2{PlaneSize, PlaneSize});
    WorldByCanvasPoint(num, image.Node().LocalPosition().XY(), image.Area().Size(), plane, reference);
    plane.SetRotation(Camera::Main()->Node().Rotation() * up);
    return plane;
}

Scenode& CameraPlus::TextToText3D(const Text& text, float num, Vec2 reference) {
    Scenode& node = Scenode::Create(text.Node().Name());
    node.Add<UIRect>().SetSize(text.Area().Size());
    Text& copy = node.Add<Text>();
    copy.SetText(text.GetText());
    copy.SetStyle(text.Style());
    copy.SetTint(text.Tint());
    const Vec2 extent = GetXY(num);
    WorldByCanvasPosition(num, text.Node().LocalPosition().XY(), reference, node, extent);
    const Vec2 unit = Share({1, 1}, reference, extent);
    node.SetLocalScale({unit.x, unit.y, 1});
    return node;
}
