#pragma once
#include "engine/object/Scenode.h"

/// Where objects are, in the world and on the screen of the main camera. Without a main camera what asks for it throws.
namespace PositionPlus {
/// The object's place in the world, turned and scaled as the object is.
Vec3 LocalByWorld(const Scenode& transform);
/// Its local place, taken as a point in its own space.
Vec3 WorldByLocal(const Scenode& transform);
/// What lies under a point of the screen, as far away as the target.
Vec3 WorldByScreen(Vec2 mousepos, const Scenode& targetTransform);
Vec3 ScreenByWorld(const Scenode& tf);
/// The object's place taken as a part of the view, in pixels.
Vec3 WorldByViewport(const Scenode& tf);
Vec3 ViewportByWorld(const Scenode& tf);
}
