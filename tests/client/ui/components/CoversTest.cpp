#include "client/ui/components/Covers.h"
#include "engine/render/Display.h"
#include "engine/render/null/NullRenderer.h"
#include "tests/client/ui/CanvasTest.h"

namespace {
using CoversTest = CanvasTest;
}

TEST_F(CoversTest, CoversLeaveTheirTargetFree) {
    Display::Use(std::make_unique<NullRenderer>());
    HollowOutMask& cover = Add({0, 0}, {400, 400}).Add<HollowOutMask>();
    Scenode& target = Add({150, 0}, {200, 100}); // reaches beyond the cover
    const auto painted = [] {
        Engine::Step(0);
        float surface = 0; // in canvas units
        for (const Pass& pass : Display::Passes())
            for (size_t i = 0; i + 2 < pass.list.indices.size(); i += 3) {
                const auto at = [&](size_t corner) {
                    const Vertex& v = pass.list.vertices[pass.list.indices[i + corner]];
                    return Vec2{v.x / v.w * 960, v.y / v.w * 540};
                };
                const Vec2 a = at(1) - at(0), b = at(2) - at(0);
                surface += std::abs(a.x * b.y - a.y * b.x) / 2;
            }
        return std::round(surface);
    };
    EXPECT_EQ(painted(), 400 * 400);
    cover.SetTarget(*UIRect::Of(target));
    EXPECT_EQ(painted(), 400 * 400 - 150 * 100);
    target.SetLocalPosition({0, 0});
    EXPECT_EQ(painted(), 400 * 400 - 200 * 100) << "the hole goes along";
    target.Destroy();
    EXPECT_EQ(painted(), 400 * 400);
    Display::Use(nullptr);
}
