#include "client/texts/LanguageManage.h"
#include "client/events/EventFactoryClass.h"
#include "engine/text/Text.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
class LanguageManageTest : public ClientTest {
protected:
    const MemoryAssets m_assets{{"tables/languageTW.csv", "-\n-\n-\n-\n1,1,,,,購買#n{0}\n1,2,,,,是\n1,3,,,,是\n"},
                                {"tables/languageCN.csv", "-\n-\n-\n-\n1,1,,,,购买#n{0}\n"}};
};
}

TEST_F(LanguageManageTest, GivesTextsOfTheCurrentLanguage) {
    EXPECT_EQ(LanguageManage::GetLang(1), "購買\n{0}");
    EXPECT_EQ(LanguageManage::GetLang("2"), "是");
    EXPECT_EQ(LanguageManage::GetLang("月見"), "月見");
    EXPECT_EQ(LanguageManage::GetLang(9), "");
    EXPECT_EQ(LanguageManage::Instance().GetLanguageId("是"), 3);
    EXPECT_EQ(LanguageManage::Instance().GetLanguageId("否"), 0);
    EXPECT_EQ(LanguageManage::Translate("购买\n{0}"), "購買\n{0}");
    EXPECT_EQ(LanguageManage::Translate("拥有"), "拥有") << "no table has it";

    int changes = 0;
    EventFactoryClass::AddListener(OP_LANGUAGE_CHANGE, [&] { ++changes; });
    LanguageManage::Instance().SetLangType(LanguageType::CN);
    LanguageManage::Instance().SetLangType(LanguageType::CN);
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(LanguageManage::GetLang(1), "购买\n{0}");
    EXPECT_EQ(LanguageManage::Translate("购买\n{0}"), "购买\n{0}");
}

TEST_F(LanguageManageTest, TranslatesAWindow) {
    Scenode& window = Scenode::Create("window");
    Text& title = window.Add<Text>();
    Text& hidden = Scenode::Create("hidden", window).Add<Text>();
    hidden.Node().SetActive(false);
    title.SetText("購買 #2");
    hidden.SetText("#2#3");
    LanguageManage::Instance().ChangeLanguage(window);
    EXPECT_EQ(title.GetText(), "購買 #2");
    EXPECT_EQ(hidden.GetText(), "是");
    EXPECT_EQ(LanguageManage::Instance().GetUIText("#海"), "#海") << "as players write";
}
