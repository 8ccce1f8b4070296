#include "spare/toolbox/scene/CameraPlus.h"
#include "engine/render/SpriteRenderer.h"
#include "tests/client/ClientTest.h"

namespace {
class CameraPlusTest : public ClientTest {
protected:
    CameraPlusTest() {
        Camera::SetScreenSize({1600, 900});
        m_camera.Node().SetTag("MainCamera");
        m_camera.Node().SetPosition({1, 2, 3});
        m_camera.SetOrthographic(false);
        m_camera.SetFieldOfView(60);
    }
    Camera& m_camera = Scenode::Create("camera").Add<Camera>();
};
}

TEST_F(CameraPlusTest, CoversAsMuchOfTheViewAsOfTheCanvas) {
    const Vec2 extent = CameraPlus::GetXY(10);
    EXPECT_NEAR(extent.x, 20.528f, 1e-3f);
    EXPECT_NEAR(extent.y, 11.547f, 1e-3f);

    Scenode& plane = Scenode::Create("plane");
    CameraPlus::WorldByCanvasPoint(10, {960, 0}, {192, 108}, plane);
    EXPECT_NEAR(plane.LocalPosition().x, 1 + extent.x / 2, 1e-4f);
    EXPECT_EQ(plane.LocalPosition().z, 13);
    EXPECT_NEAR(plane.LocalScale().x, extent.x / 100, 1e-5f);
    EXPECT_NEAR(plane.LocalScale().z, extent.y / 100, 1e-5f);
    CameraPlus::WorldByCanvasPoint(10, {960, 5}, {192, 108}, plane, {0, 0});
    EXPECT_EQ(plane.LocalPosition(), Vec3(1, 2, 13));
}

TEST_F(CameraPlusTest, PutsPicturesIntoTheWorld) {
    Scenode &canvas = Scenode::Create("canvas"), &planes = Scenode::Create("planes");
    for (const float x : {0, 960}) {
        Scenode& node = Scenode::Create("image", canvas);
        node.Add<UIRect>().SetSize({1920, 1080});
        node.Add<Image>();
        node.SetLocalPosition({x, 0});
    }
    for (int i = 0; i < 3; ++i) Scenode::Create("plane", planes);
    CameraPlus::WorldByCanvas(10, canvas, planes);
    EXPECT_NEAR(m_camera.WorldToViewport(planes.Child(1).Position()).x, 1, 1e-5f);
    EXPECT_EQ(planes.Child(2).LocalScale(), Vec3(1, 1, 1)) << "has no picture";

    const Scenode& plane = CameraPlus::ImageToPlane(*canvas.Child(0).Get<Image>(), 10);
    const Scenode& picture = plane.Child(0);
    const Vec3 corner = m_camera.WorldToViewport(picture.ToWorld() * Vec3(5, 5));
    EXPECT_NEAR(corner.x, 1, 1e-5f) << "upright, and as large as the view";
    EXPECT_NEAR(corner.y, 1, 1e-5f);
}
