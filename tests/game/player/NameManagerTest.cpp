#include "game/player/NameManager.h"
#include "client/texts/LanguageManage.h"
#include "tests/client/ContentAssets.h"
#include <gtest/gtest.h>

TEST(NameManagerTest, PlayersReadWhatIsWrongWithTheirName) {
    const ContentAssets assets;
    constexpr int Empty = 20212, Short = 20231, Signs = 20230, Fine = 0;
    constexpr std::pair<const char*, int> Cases[] = {
        {"", Empty},    {"abc", Short},   {"abcd", Fine},    {"青灯", Fine},      {"青a", Short},  {"a-b-", Fine},
        {"ab?", Signs}, {"ab cd", Signs}, {"青灯！", Signs}, {"abcd\xFF", Signs}, {"龼龼", Signs}, {"龻龻", Fine},
    };
    for (const auto& [name, text] : Cases)
        EXPECT_EQ(NameManager::CheckName(name), text ? LanguageManage::GetLang(text) : "") << name;
}
