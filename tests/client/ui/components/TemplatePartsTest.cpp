#include "engine/render/SortingGroup.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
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
                      {"samples/Talk.yaml",
                       "{ ASCII: { kind: input, with: { CheckChatMsgLengthScript: } },"
                       "GB: { kind: input, with: { CheckChatMsgLengthScript: { SplitType: GB } } },"
                       "Unicode: { kind: input, with: { CheckChatMsgLengthScript: { SplitType: Unicode } } } }"},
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

TEST_F(TemplatePartsTest, TemplatesSayWhichCharactersCountTwice) {
    Scenode& talk = ResourceManager::loadScenode("Talk")->Create();
    Engine::Step(0);
    const auto room = [&](const char* field, const std::string& character) {
        std::string text;
        for (int i = 0; i < 60; ++i) text += character;
        InputField& input = *talk.Get(field).Get<InputField>();
        input.SetText(text);
        return input.GetText().size() / character.size();
    };
    for (const auto& [character, ascii, gb, unicode] :
         {std::tuple("a", 50, 50, 50), {"?", 25, 50, 50}, {"é", 25, 25, 50}, {"燈", 25, 25, 25}}) {
        EXPECT_EQ(room("ASCII", character), ascii) << character;
        EXPECT_EQ(room("GB", character), gb) << character;
        EXPECT_EQ(room("Unicode", character), unicode) << character;
    }
}
