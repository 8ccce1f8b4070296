#include "engine/scene/Camera.h"
#include "tests/engine/EngineTest.h"

using CameraTest = EngineTest;

TEST_F(CameraTest, MapsBetweenScreenAndWorld) {
    Camera::SetScreenSize({1920, 1080});
    Camera& camera = Scenode::Create("camera").Add<Camera>();
    camera.Node().SetPosition({3, 2, -10});
    const auto near = [](Vec3 a, Vec3 b) { return (a - b).Length() < 1e-2f; };

    // Half of the height is five units, so a unit is 108 pixels.
    EXPECT_TRUE(near(camera.WorldToScreen({4, 3, 0}), {960 + 108, 540 + 108, 10}));
    EXPECT_TRUE(near(camera.ScreenToWorld({960 + 108, 540 + 108, 10}), {4, 3, 0}));

    camera.SetOrthographic(false);
    camera.SetFieldOfView(90);
    camera.Node().SetEuler({0, 90, 0}); // looks along x: what lies at -z is on the right
    EXPECT_TRUE(near(camera.WorldToViewport({13, 7, -15}), {0.5f + 0.25f / camera.Aspect(), 0.75f, 10}));
    for (const Vec3 point : {Vec3{13, 7, -15}, Vec3{5, 2, -10}, Vec3{100, -30, 20}})
        EXPECT_TRUE(near(camera.ScreenToWorld(camera.WorldToScreen(point)), point)) << point.x;

    Scenode& wall = Scenode::Create("wall");
    wall.SetPosition({13, 0, 0});
    wall.SetEuler({0, 90, 0});
    const std::optional<Vec2> hit = camera.ScreenToPlane(camera.WorldToScreen({13, 7, -15}).XY(), wall);
    ASSERT_TRUE(hit);
    EXPECT_TRUE(near(*hit, Vec2{15, 7}));
    wall.SetEuler({0, 0, 0});
    EXPECT_FALSE(camera.ScreenToPlane({960, 540}, wall));
}
