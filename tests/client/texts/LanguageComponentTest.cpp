#include "client/texts/LanguageComponent.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

using LanguageComponentTest = ClientTest;

TEST_F(LanguageComponentTest, TextsFollowTheLanguage) {
    const Quiet quiet;
    const MemoryAssets assets{
        {"texts/LanguageConfig.json",
         R"({"defaultLanguage":"ChineseSimplified","gameExistLanguages":[40,10],"useSystemLanguage":false})"},
        {"texts/LangData_ChineseSimplified_ui_login.txt", "key\tvalue\ntitle\t欢迎\n"},
        {"texts/LangData_English_ui_login.txt", "key\tvalue\ntitle\tWelcome\n"}};
    Scenode& label = Scenode::Create("label");
    Text& text = label.Add<Text>();
    label.Add<LanguageComponent>().languageKey = "ui/login/title";
    Engine::Step(0.01f);
    EXPECT_EQ(text.GetText(), "欢迎");
    LanguageManager::SetLanguage(DeviceLanguage::English);
    EXPECT_EQ(text.GetText(), "Welcome");
}
