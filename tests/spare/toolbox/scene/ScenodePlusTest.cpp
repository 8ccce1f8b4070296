#include "spare/toolbox/scene/ScenodePlus.h"
#include "client/toolbox/scene/UIRectPlus.h"
#include "client/ui/components/ScenodeLuaHelper.h"
#include "client/ui/components/TransformPlus.h"
#include "spare/toolbox/scene/PositionPlus.h"
#include "spare/toolbox/scene/ScenodeTool.h"
#include "spare/toolbox/scene/TransformUtility.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class ScenodePlusTest : public WindowTest {
protected:
    ScenodePlusTest() : WindowTest({{"windows/UIWindowLuaHelper.yaml", "window:"}}) {}
};
}

TEST_F(ScenodePlusTest, FindsWindowsWhetherOpenOrClosed) {
    const auto get = [] { return ScenodePlus::GetUI<UIWindowLuaHelper>(); };
    EXPECT_EQ(get(), nullptr);
    const auto first = UIManager::OpenUIWindow<UIWindowLuaHelper>(),
               second = UIManager::OpenUIWindow<UIWindowLuaHelper>();
    UIManager::CloseUIWindow(first);
    EXPECT_EQ(get(), second);
    second->Node().Destroy();
    EXPECT_EQ(get(), first);
}

TEST_F(ScenodePlusTest, RectanglesDockToEdgesAndCorners) {
    using UIRectPlus::Edge;
    UIRect& parent = UIRectPlus::GetScenodeUI("parent");
    parent.SetSizeDelta({200, 100});
    UIRect& rect = UIRectPlus::GetScenodeUI("rect", parent.Node());
    const struct {
        Edge edge;
        float size;
        Rect place; // in the parent, from its middle
    } cases[] = {{Edge::Left, 30, {-100, -50, 30, 100}},
                 {Edge::RightAndTop, 20, {80, 30, 20, 20}},
                 {Edge::LeftAndBottom, 20, {-100, -50, 20, 20}},
                 {Edge::All, 0, {-100, -50, 200, 100}}};
    for (const auto& [edge, size, place] : cases) {
        rect.Fill();
        UIRectPlus::SetAnchorPoint(rect, edge, size);
        const Vec2 corner = rect.LocalPosition().XY() - rect.Size() * rect.Pivot();
        EXPECT_EQ((Rect{corner.x, corner.y, rect.Size().x, rect.Size().y}), place) << static_cast<int>(edge);
    }
}

TEST_F(ScenodePlusTest, ObjectsChangePlaces) {
    Scenode &above = Scenode::Create("above"), &one = Scenode::Create("one", above), &two = Scenode::Create("two");
    above.SetPosition({10, 0, 0});
    above.SetActive(false);
    TransformPlus::SetActiveT(Ref(one));
    EXPECT_TRUE(TransformPlus::IsHide(Ref(one)));
    two.SetPosition({1, 2, 3});
    TransformPlus::Exchange(one, two);
    EXPECT_EQ(one.Position(), (Vec3{1, 2, 3}));
    EXPECT_EQ(two.Position(), (Vec3{10, 0, 0}));
    ScenodeTool::ResetTransform(one, false);
    EXPECT_EQ(one.Position(), Vec3());
    ScenodeTool::SetParentAndReset(two, above);
    EXPECT_EQ(two.Position(), (Vec3{10, 0, 0}));
}

TEST_F(ScenodePlusTest, PointsLeadFromTheWorldToTheScreenAndBack) {
    Camera::SetScreenSize({1280, 720});
    const Ref<Camera> first = UIManager::GetCamera();
    EXPECT_EQ(TransformUtility::ScenceCamera(), first) << "until a battle brings its own";
    Scenode& eye = Scenode::Create("eye");
    eye.SetTag("MainCamera");
    eye.SetPosition({0, 0, -10});
    eye.Add<Camera>();
    Scenode& thing = Scenode::Create("thing");
    thing.SetPosition({5, 0, 2});
    EXPECT_EQ(PositionPlus::ScreenByWorld(thing), (Vec3{1000, 360, 12}));
    EXPECT_EQ(PositionPlus::WorldByScreen({1000, 360}, thing), (Vec3{5, 0, 2}));

    EXPECT_EQ(TransformUtility::WorldToScreenPoint({5, 0, 2}), (Vec2{1000, 360}));
    Scenode& layer = *UIManager::OpenUIWindow("UIWindowLuaHelper")->Node().Parent();
    EXPECT_EQ(TransformUtility::ScreenPointToLocalPointInRectangle(layer, {1000, 360}), (Vec2{540, 0}));
    Scenode& mark = UIRectPlus::GetScenodeUI("mark", layer).Node();
    LayerLuaHelper::SetScreenPos(mark, thing, 0, 30);
    EXPECT_EQ(mark.LocalPosition().XY(), (Vec2{540, 30})) << "over the thing, whatever the screen's pixels";
}
