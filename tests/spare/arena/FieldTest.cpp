/*
 * Checks the arena's field: hexagons laid out in rings, their colours, and a map picture fitted to
 * the camera's view. The middle hexagon counts as the first ring, and one running index gives both
 * a hexagon's place and its colour. The map is fitted during an engine step, so its results are
 * read after that.
 */
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Camera.h"
#include "game/devtools/HexagonDemo.h"
#include "spare/arena/field/BattleFormation.h"
#include "tests/engine/EngineTest.h"
#include <set>

namespace {
using FieldTest = EngineTest;

TEST_F(FieldTest, HexagonsLieRingAroundRing) {
    for (const auto& [rings, count] : {std::pair(-1, 1), {0, 1}, {1, 1}, {2, 7}, {3, 19}, {4, 37}}) {
        EXPECT_EQ(HexagonDemo::GetCount(rings), count) << rings;
        EXPECT_EQ(HexagonDemo::ChangePosCount(rings).size(), static_cast<size_t>(count)) << rings;
    }
    const std::vector<Vec2> field = HexagonDemo::ChangePosCount(4);
    // Rounding lets places that differ only by float error fall together, so a double would make
    // the set smaller than the field.
    std::set<std::pair<long, long>> places;
    for (const Vec2 at : field) places.emplace(std::lround(at.x), std::lround(at.y));
    EXPECT_EQ(places.size(), field.size()) << "no two on one place";
    // Each ring starts at the top and runs clockwise: 7 is the top of the ring of twelve, 10 a
    // quarter further on the right, 13 the bottom, and 18 the last before 19 starts the next ring.
    const std::pair<size_t, Vec2> known[] = {
        {1, {0, 129.90381f}}, {2, {112.5f, 64.951904f}}, {7, {0, 259.80762f}},        {8, {112.5f, 194.85571f}},
        {10, {225, 0}},       {13, {0, -259.80762f}},    {18, {-112.5f, 194.85571f}}, {19, {0, 389.71143f}}};
    for (const auto& [index, at] : known) EXPECT_LT((field[index] - at).Length(), 0.001f) << index;
}

TEST_F(FieldTest, EachRingHasItsColour) {
    const Color white, blue{0, 0, 1}, grey{0.5f, 0.5f, 0.5f}, green{0, 1, 0}, black{0, 0, 0};
    // GetCount(n) is also the first index after n rings, so GetCount(6), which is 91, opens the
    // seventh.
    for (const auto& [index, color] : {std::pair(0, white),
                                       {1, blue},
                                       {6, blue},
                                       {7, grey},
                                       {18, grey},
                                       {19, green},
                                       {HexagonDemo::GetCount(6), black},
                                       {HexagonDemo::GetCount(99), green},
                                       {HexagonDemo::GetCount(100), white}})
        EXPECT_EQ(HexagonDemo::ColorOf(index), color) << index;
}

TEST_F(FieldTest, AMapFillsWhatTheCameraSees) {
    Camera::SetScreenSize({1080, 1920});
    Scenode& eye = Scenode::Create("eye");
    eye.SetTag("MainCamera");
    eye.SetPosition({3, 4, -10});
    eye.Add<Camera>().SetOrthographicSize(5);
    Scenode& map = Scenode::Create("map");
    map.SetPosition({0, 0, 7});
    SpriteRenderer& picture = map.Add<SpriteRenderer>();
    picture.SetPicture(std::make_shared<Sprite>());
    picture.SetSize(Vec2(4, 5));
    map.AddComponent(*ComponentClass::Find("MapSet"));
    Engine::Step(0.02f);
    // The view is 10 high and 10 * 1080 / 1920 = 5.625 wide. The 4 by 5 picture needs a scale of
    // 1.40625 for the width and 2 for the height, and the larger one is taken for all axes.
    EXPECT_EQ(map.LocalScale(), Vec3(2, 2, 2));
    EXPECT_EQ(map.Position(), Vec3(3, 4, 7));
    // Left, top, right and bottom around the camera: 3 -/+ 2.8125 and 4 +/- 5.
    EXPECT_EQ(BattleFormation::GetWorldBoundingBox(), (BattleFormation::Bounds{0.1875f, 9, 5.8125f, -1}));
}
}
