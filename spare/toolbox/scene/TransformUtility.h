#pragma once
#include "engine/scene/Camera.h"

/// Changes between world, screen and rectangles through two cameras: the scene's, and the first of the interface.
namespace TransformUtility {
enum class CameraType { OP_CAMERA_DEFAULT = 1, OP_CAMERA_PERSPECTIVE = 2 };
Ref<Camera> ScenceCamera();
Ref<Camera> WIXELCamera();
/// Stays with both cameras as they are now, for as long as they live.
void OnInit();
/// Stays with the camera of the interface, whatever the type.
void SetUICamera(CameraType camType);

/// Without a camera, the scene's.
Vec2 WorldToScreenPoint(Vec3 worldPoint, Ref<Camera> cam = {});
/// Where the line of sight through a point of the screen meets the plane of a rectangle: in the world, or in the
/// rectangle's own space. None when it runs alongside. Without a camera, that of the interface.
std::optional<Vec3> ScreenPointToWorldPointInRectangle(const Scenode& rect, Vec2 screenPoint, Ref<Camera> cam = {});
std::optional<Vec2> ScreenPointToLocalPointInRectangle(const Scenode& rect, Vec2 screenPoint, Ref<Camera> cam = {});
}
