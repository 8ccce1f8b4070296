#include "client/texts/UITextStyleManager.h"
#include "engine/text/Text.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
class UITextStyleManagerTest : public WindowTest {
protected:
    UITextStyleManagerTest()
        : WindowTest({{"texts/UITextStyleConfig.json",
                       R"({"sum": {"English": {"fontName": "ArtCrit_font", "fontSize": 30, "fontStyle": "Bold",
                           "bestFit": true, "minSize": 10, "maxSize": 40, "alignment": "LowerRight", "richText": false,
                           "horizontalOverflow": "Overflow", "verticalOverflow": "Truncate", "lineSpacing": 1.5},
                       "Chinese": {"fontName": "no such font", "fontSize": 12, "alignment": "UpperCenter"}}})"}}) {}

    Text& m_text = Scenode::Create("text").Add<Text>();
};
}

TEST_F(UITextStyleManagerTest, StylesDependOnTheLanguage) {
    UITextStyleManager::SetText(m_text, "sum", DeviceLanguage::ChineseTraditional);
    EXPECT_EQ(m_text.Style(), TextStyle()) << "it has no such variant";

    UITextStyleManager::SetText(m_text, "sum", DeviceLanguage::English);
    const TextStyleData data = UITextStyleManager::GetTextStyleDataFromText(m_text);
    EXPECT_EQ(WriteJson(ToValue(data)),
              WriteJson(ToValue(*UITextStyleManager::GetTextStyleData("sum", DeviceLanguage::English))));

    const Quiet quiet;
    UITextStyleManager::SetText(m_text, "sum", DeviceLanguage::Chinese);
    EXPECT_EQ(m_text.Style().font->Name(), "ArtCrit_font");
    EXPECT_EQ(m_text.Style().size, 12);
    EXPECT_EQ(m_text.Style().align, Align::UpperCenter);
    EXPECT_EQ(UITextStyleManager::GetTextStyleData("product", DeviceLanguage::English), nullptr);
    EXPECT_EQ(UITextStyleManager::GetTextStyleData("sum", DeviceLanguage::Unknown), nullptr);
    EXPECT_EQ(quiet.Lines(), (std::vector<std::string>{"dont find font :no such font", "no TextStyleData name：product",
                                                       "no TextStyleData language：Unknown"}));
}

TEST_F(UITextStyleManagerTest, ATextFollowsTheLanguageWithItsStyle) {
    const ComponentClass& kind = *ComponentClass::Find("UITextStyleComponent");
    kind.read(m_text.Node().AddComponent(kind), "styleName", "sum");
    LanguageManager::SetLanguage(DeviceLanguage::English);
    Engine::Step(0.01f);
    EXPECT_EQ(m_text.Style().size, 30);
    m_text.SetFontSize(1);
    LanguageManager::SetLanguage(DeviceLanguage::ChineseSimplified); // for which there is no variant
    EXPECT_EQ(m_text.Style().size, 1);
    LanguageManager::SetLanguage(DeviceLanguage::English);
    EXPECT_EQ(m_text.Style().size, 30);
}
