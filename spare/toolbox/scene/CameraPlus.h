#pragma once
#include "engine/scene/Camera.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace ScreenPlus {
/// The canvas that pictures are measured on.
inline constexpr Vec2 v2{1920, 1080};
}

/// Lays flat objects out in front of a camera, so that they cover as much of its view as a picture covers of the
/// canvas. `num` is the distance in front of the camera; without a camera the main one serves. Flat means like a floor:
/// 10 × 10 units along x and z.
namespace CameraPlus {
/// How much of the world the camera sees at that distance.
Vec2 GetXY(float num, Ref<Camera> camera = {});
void WorldByCanvasPosition(float num, Vec2 position, Vec2 reference, Scenode& pl, Vec2 extent, Ref<Camera> camera = {});
void WorldByCanvasLocalScale(Vec2 size, Vec2 reference, Scenode& pl, Vec2 extent);
/// Both together.
void WorldByCanvasPoint(float num, Vec2 position, Vec2 size, Scenode& pl, Vec2 reference = ScreenPlus::v2,
                        Ref<Camera> camera = {});
/// As a rectangle of the interface lies, always for the main camera.
void WorldByCanvasPoint(float num, const UIRect& image, Scenode& pl, Vec2 reference = ScreenPlus::v2);

/// The same for a set under `plMain`, which moves under the camera. What lacks a position, a size or an object is left
/// out.
void WorldByCanvas(float num, std::span<const Vec2> positions, std::span<const Vec2> sizes,
                   std::span<const Ref<Scenode>> pls, Scenode& plMain, Vec2 reference = ScreenPlus::v2,
                   Ref<Camera> camera = {});
void WorldByCanvas(float num, std::span<const Ref<Image>> images, std::span<const Ref<Scenode>> pls, Scenode& plMain,
                   Vec2 reference = ScreenPlus::v2, Ref<Camera> camera = {});
/// All images of one tree for all objects below the other, in order.
void WorldByCanvas(float num, Scenode& images, Scenode& planes, Vec2 reference = ScreenPlus::v2,
                   Ref<Camera> camera = {});

/// A new object that shows the same, at that distance in front of the main camera.
Scenode& ImageToPlane(const Image& image, float num, Vec2 reference = ScreenPlus::v2);
Scenode& TextToText3D(const Text& text, float num, Vec2 reference = ScreenPlus::v2);
}
