#include "engine/render/SortingGroup.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Png.h"

namespace {
/// Components that only templates name.
class TemplatePartsTest : public WindowTest {
protected:
    TemplatePartsTest()
        : WindowTest({{"samples/Notice.yaml", "{ title_txt: { with: { UITextStyleComponent: { styleName: title } } },"
                                              "icon_img: { with: { ImageLoadComponent: { iconName: dot } } },"
                                              "wide_img: { sprite: wide, size: [80, 80], with: {"
                                              "  AspectFitter: { mode: WidthRules }, AspectRatioFitterHelper: ,"
                                              "  SortingGroup: { order: 1 }, LayerSort: { order: 3 } } } }"},
                      {"art/dot.png", Png(1, 1)},
                      {"art/wide.png", Png(2, 1)}}) {}
};
}

TEST_F(TemplatePartsTest, TemplatesSayHowTheirPartsLook) {
    Scenode& notice = ResourceManager::loadScenode("Notice")->Create();
    Engine::Step(0);
    EXPECT_EQ(notice.Get("title_txt").Get<Text>()->Style().fontStyle, FontStyle::Bold);
    EXPECT_TRUE(notice.Get("icon_img").Get<Image>()->Shown());
    EXPECT_EQ(UIRect::Get(notice.Get("wide_img")).Size(), (Vec2{80, 40}));
    EXPECT_EQ(notice.Get("wide_img").Get<SortingGroup>()->Order(), 3);
}
