#include "spare/toolbox/scene/UIImagePlua.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/toolbox/scene/ControlPlus.h"
#include "client/ui/components/WIXELTool.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
class UIImagePluaTest : public WindowTest {
protected:
    UIImagePluaTest() {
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

TEST_F(UIImagePluaTest, PicturesComeByName) {
    const auto shown = [&] { return m_image->Picture() ? m_image->Picture()->Name() : ""; };
    const struct {
        std::string name;
        bool isNull;
        std::string shown;
    } cases[] = {{"icon_coin", false, "icon_coin"},
                 {"", false, "icon_coin"},
                 {"", true, ""},
                 {"icon_mail", false, "icon_mail"},
                 {"no_such", false, ""}};
    const Quiet quiet;
    for (const auto& [name, isNull, expected] : cases) {
        UIImagePlua::SetSpriteByName(m_image, name, isNull);
        EXPECT_EQ(shown(), expected) << name;
    }

    // A drawing gives the image its size; by path the size stays. What is missing changes nothing.
    const UIRect& rect = UIRect::Get(m_image->Node());
    const std::shared_ptr<Texture> veil = ResourceManager::Load<Texture>("veil");
    UIImagePlua::SetTexture2DByPath(m_image, ResourcesConfigManager::GetLoadPath("veil"));
    EXPECT_EQ(m_image->Picture()->texture, veil);
    EXPECT_EQ(rect.Size(), (Vec2{100, 100}));
    UIImagePlua::SetTexture2DByName(m_image, "veil");
    EXPECT_EQ(rect.Size(), veil->Size());
    UIImagePlua::SetTexture2DByName(m_image, "icon_coin"); // it lies in a sheet
    EXPECT_EQ(rect.Size(), (Vec2{128, 128}));
    EXPECT_EQ(shown(), "icon_coin");
    UIImagePlua::SetTexture2DByName(m_image, "no_such");
    EXPECT_EQ(shown(), "icon_coin");
    UIImagePlua::SetSpriteByName({}, "icon_coin");
}
