#include "client/toolbox/scene/ControlPlus.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/ui/components/WIXELTool.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
class ControlPlusTest : public WindowTest {
protected:
    ControlPlusTest() {
        Scenode& eye = Scenode::Create("eye");
        eye.SetLocalPosition({0, 0, -10});
        eye.Add<Camera>().SetOrthographicSize(540);
        UIRect& canvas = UIRectPlus::GetScenodeUI("canvas");
        canvas.SetSizeDelta({1920, 1080});
        m_image = ImagePlus::GetImage(canvas.Node(), "picture");
    }

    Ref<Image> m_image;
};
}

TEST_F(ControlPlusTest, AnImageKeepsWhatItHasWhenTheNextPictureFails) {
    const Quiet quiet;
    WIXELTool::SetImageSprite(m_image, "icon_coin", true);
    EXPECT_EQ(UIRect::Get(m_image->Node()).Size(), (Vec2{128, 128}));
    WIXELTool::SetImageSprite({}, "");
    WIXELTool::SetImageSprite({}, "icon_coin");
    WIXELTool::SetImageSprite(m_image, "no_such");
    ASSERT_TRUE(m_image->Shown());
    EXPECT_EQ(m_image->Shown()->Name(), "icon_coin");
    EXPECT_FALSE(WIXELTool::LoadSprite("no_such"));

    const std::vector<std::string> lines = quiet.Lines();
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines[0], "set_icon Image name 不能为 null !");
    EXPECT_EQ(lines[1], "set_icon Image 不能为 null !");
    EXPECT_TRUE(lines[2].starts_with("SetImageSprite 加载失败，查看资源是否存在，图片格式是否正确:no_such\n"));
    EXPECT_TRUE(lines[3].starts_with("加载图片失败：no_such\n"));
}

TEST_F(ControlPlusTest, OnlyTheObjectItselfCountsAsClicked) {
    Scenode& button = ButtonPlus::GetButton("button", "go").Node();
    ButtonPlus::ChangeButton(*button.Get<Button>(), m_image->Node().Parent(), {300, 0}, {100, 50}, nullptr);
    Scenode& lid = ImagePlus::GetImage(button, "lid").Node();
    lid.SetLocalPosition({200, 0});
    int clicks = 0;
    UIEventPlus::AddOnCilck(button, [&] { ++clicks; });
    UIEventPlus::AddOnCilck(button, [&] { ++clicks; });
    UIEventPlus::AddOnCilck(button, nullptr);
    Tap({300, 0});
    EXPECT_TRUE(WIXELTool::IsHitUI());
    EXPECT_TRUE(WIXELTool::IsClickScenode(button));
    EXPECT_EQ(clicks, 2);
    UIEventPlus::ClearEvent(button);
    Tap({500, 0});
    EXPECT_TRUE(WIXELTool::IsClickScenode(lid));
    EXPECT_FALSE(WIXELTool::IsClickScenode(button));
    EXPECT_EQ(clicks, 2);
    Tap({-500, 0});
    EXPECT_FALSE(WIXELTool::IsHitUI());
}

TEST_F(ControlPlusTest, NewControlsStandAsTheirParentDoes) {
    UIRect& corner = UIRectPlus::GetScenodeUI("corner", m_image->Node().Parent());
    corner.SetPivot({0, 1});
    corner.Node().SetLocalScale({2, 2, 1});
    Button& button = ButtonPlus::GetButton("button", "go");
    ButtonPlus::ChangeButton(button, corner.Node(), {5, 0}, {100, 50}, nullptr);
    Image& image = ImagePlus::GetImage(corner.Node(), "red", Color{1, 0, 0});
    EXPECT_EQ(button.Node().LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_EQ(button.Node().LocalPosition(), (Vec3{5, 0, 0}));
    EXPECT_EQ(image.Node().LocalPosition(), Vec3());
    EXPECT_TRUE(image.Shown()) << "a colour needs something to colour";
}
