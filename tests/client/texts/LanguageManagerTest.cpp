#include "client/texts/LanguageManager.h"
#include "engine/device/Device.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
constexpr const char* Config =
    R"({"defaultLanguage":"ChineseTraditional","gameExistLanguages":[40,"ChineseTraditional",10]})";

class LanguageManagerTest : public ClientTest {
protected:
    ~LanguageManagerTest() override { Device::Facts().language = m_before; }

    const std::string m_before = std::exchange(Device::Facts().language, "Chinese");
    const Quiet m_quiet;
    MemoryAssets m_assets{
        {"texts/LanguageConfig.json", Config},
        {"texts/LangData_ChineseSimplified_ui_login.txt", "key\tvalue\r\ntitle\t{0}欢迎{1}\\n\r\nempty\t\r\n"},
        {"texts/LangData_English_ui_login.txt", "key\tvalue\ntitle\tWelcome\\n\n"}};
};
}

TEST_F(LanguageManagerTest, ChoosesWhatTheDeviceSpeaks) {
    struct Case {
        const char* device;
        const char* config;
        DeviceLanguage language;
    };
    for (const Case& c :
         {Case{"Chinese", Config, DeviceLanguage::ChineseSimplified}, Case{"French", Config, DeviceLanguage::English},
          Case{"French", R"({"defaultLanguage":41,"gameExistLanguages":[40]})", DeviceLanguage::ChineseTraditional},
          Case{"English", R"({"defaultLanguage":41,"gameExistLanguages":[10],"useSystemLanguage":false})",
               DeviceLanguage::ChineseTraditional},
          Case{"Japanese", R"({"gameExistLanguages":[10,"Japanese"]})", DeviceLanguage::Japanese},
          Case{"English", R"({"gameExistLanguages":["Dragonish"]})", DeviceLanguage::ChineseSimplified},
          Case{"English", "", DeviceLanguage::ChineseSimplified}}) {
        Engine::Reset();
        Device::Facts().language = c.device;
        m_assets.Set({{"LanguageConfig.json", c.config}});
        EXPECT_EQ(LanguageManager::CurrentLanguage(), c.language) << c.device << c.config;
    }
}

TEST_F(LanguageManagerTest, FindsTextsByKey) {
    EXPECT_EQ(LanguageManager::GetContent("ui_login", "title", {"A", std::nullopt}), "A欢迎{1}\\n");
    EXPECT_EQ(m_quiet.Lines().size(), 1u) << "the row without a text";
    EXPECT_EQ(LanguageManager::GetContentByKey("ui/bag/title"), "");
    EXPECT_EQ(m_quiet.Lines().back(), "LanguageManager => Error : no find key :ui/bag/title");
    EXPECT_FALSE(LanguageManager::ContainsFullKeyName("title"));
    LanguageManager::SetLanguage(DeviceLanguage::English);
    LanguageManager::Release();
    EXPECT_TRUE(LanguageManager::ContainsFullKeyName("ui/login/title"));
    EXPECT_EQ(LanguageManager::CurrentLanguage(), DeviceLanguage::English) << "memory went, the player's choice stays";
}
