#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManager.h"
#include "client/update/PreloadManager.h"
#include "tables/languageCN.h"
#include "tables/languageTW.h"
#include "tests/client/ClientTest.h"

namespace {
using TextsTest = ClientTest;

/// The places of a text that are to be filled, sorted.
std::string Places(std::string_view text) {
    std::vector<std::string> places;
    for (size_t at = 0; (at = text.find('{', at)) != text.npos; ++at)
        places.emplace_back(text.substr(at, text.find('}', at) + 1 - at));
    std::ranges::sort(places);
    std::string all;
    for (const std::string& place : places) all += place;
    return all;
}
}

TEST_F(TextsTest, BothLanguagesSayTheSame) {
    const auto simplified = DataBasePlus::GetDicInt<languageCNCSVData>();
    const auto traditional = DataBasePlus::GetDicInt<languageTWCSVData>();
    EXPECT_GT(simplified.size(), 0u);
    EXPECT_EQ(simplified.size(), traditional.size());
    for (const languageCNCSVData& row : simplified) {
        const languageTWCSVData* other = traditional.Find(row.Id);
        ASSERT_TRUE(other) << row.Id;
        EXPECT_FALSE(row.text.empty() || other->text.empty()) << row.Id;
        EXPECT_EQ(Places(row.text), Places(other->text)) << row.Id;
    }
}

TEST_F(TextsTest, KeyedTextsStandInEveryLanguage) {
    const Quiet quiet;
    for (const auto language : {DeviceLanguage::English, DeviceLanguage::ChineseTraditional, DeviceLanguage::Chinese}) {
        LanguageManager::SetLanguage(language);
        for (const char* key : {"default/welcome", "default/version", "default/offline", "FontData/Font/Normal"})
            EXPECT_NE(LanguageManager::GetContentByKey(key), "") << EnumName(language) << key;
    }
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}

TEST_F(TextsTest, EverythingToPreloadIsThere) {
    const Quiet quiet;
    int done = 0, all = 0;
    PreloadManager::progressCallBack.Add([&](int current, int count) { done = current, all = count; });
    PreloadManager::StartLoad();
    for (int frame = 0; frame < 100 && done < all; ++frame) Engine::Step(0.01f);
    EXPECT_GT(all, 0);
    EXPECT_EQ(done, all);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}
