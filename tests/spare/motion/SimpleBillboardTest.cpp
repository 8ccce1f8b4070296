/*
 * Checks that a sign in front of the camera stands parallel to the screen and doesn't turn towards
 * the camera's position.
 */
#include "spare/motion/SimpleBillboard.h"
#include "tests/client/ClientTest.h"

using SimpleBillboardTest = ClientTest;

TEST_F(SimpleBillboardTest, BillboardFacesTheScreen) {
    Scenode& camera = Scenode::Create("Main Camera");
    camera.SetPosition({0, 0, -10});
    Scenode& sign = Scenode::Create("sign");
    sign.SetPosition({5, 0, 0});
    sign.Add<SimpleBillboard>();
    Engine::Step(0.1f);
    EXPECT_NEAR(sign.Forward().z, -1, 1e-5f) << "straight, though it stands aside";
    camera.SetPosition({0, 0, 10});
    Engine::Step(0.1f);
    // The camera is now on the other side without being turned, and the sign looks at its
    // position: (-5, 0, 10) / 11.18 gives x = -0.447.
    EXPECT_NEAR(sign.Forward().x, -0.447f, 1e-3f);
}
