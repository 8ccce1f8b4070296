#include "spare/toolbox/scene/ExpandMethod.h"

TEST(ExpandMethodTest, DirectionsTurnOnTheGround) {
    using namespace ExpandMethod;
    EXPECT_EQ(ToSaveString(Vec3{1, -0.5f, 2}), "1|-0.5|2");
    EXPECT_EQ(ToSaveString(std::vector<std::string>{"a", "b"}), "a|b");
    EXPECT_EQ(ToSaveString(std::vector<int>{}), "");
    const auto near = [](Vec3 a, Vec3 b) { return (a - b).Length() < 1e-5f; };
    EXPECT_TRUE(near(Vector3RotateInXZ({1, 5, 0}, 90), {0, 5, 1}));
    EXPECT_TRUE(near(PostionRotateInXZ({3, 5, 1}, {2, 0, 1}, 90), {2, 5, 0}));
    EXPECT_NEAR(GetRotationAngle({1, 0, 0}, {0, 0, 1}), 270, 1e-3f);
    EXPECT_NEAR(GetRotationAngle({0, 0, 1}, {1, 0, 0}), 90, 1e-3f);
    EXPECT_EQ(GetRotationAngle({1, 0, 0}, {1, 0, 0}), 0);
}
