#include "client/tables/DataBasePlus.h"
#include "tables/attr_fight.h"
#include "tables/cardchip.h"
#include "tables/dia_session.h"
#include "tables/languageCN.h"
#include "tests/engine/Failure.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

namespace {
const std::string Header = "names\ncomments\ntypes\n-\n";

/// A card chip for each id, named by its place in the file: a, b, c …
std::string Chips(const std::vector<int>& ids) {
    std::string text = Header;
    for (size_t i = 0; i < ids.size(); ++i) text += Str("1,", ids[i], ",", char('a' + i), ",,,", i, ",\n");
    return text;
}

template<class List> std::string Names(const List& rows) {
    std::string names;
    for (const cardchipCSVData& row : rows) names += row.E_name;
    return names;
}
}

TEST(LookUps, OrderIsThatOfTheExchangeSort) {
    struct Case {
        std::vector<int> ids;
        std::string all, firsts, groups;
    };
    for (const Case& c : {Case{{}, "", "", "-1: "},
                          {{3, 1, 2}, "bca", "bca", "1:b 2:c 3:a "},
                          {{3, 1, 2, 1}, "bdca", "bca", "1:bd 2:c 3:a "},
                          {{2, 2, 1}, "cba", "cb", "1:c 2:ba "},
                          {{1, 1, 2, 2}, "abcd", "ac", "1:ab 2:cd "},
                          {{5, 3, 5, 3, 5, 1}, "fdbaec", "fda", "1:f 3:db 5:aec "},
                          {{-1, -1}, "ab", "a", "-1:ab "},
                          {{4, -1, -5, -1}, "cbda", "cba", "-5:c 4:bda "}}) {
        const MemoryAssets assets{{"cardchip.csv", Chips(c.ids)}};
        EXPECT_EQ(Names(DataBasePlus::GetDataBaseAll<cardchipCSVData>()), c.all);
        EXPECT_EQ(Names(DataBasePlus::GetDicInt<cardchipCSVData>("")), c.firsts);
        std::string groups;
        for (const auto& [id, rows] : DataBasePlus::GetDicListInt<cardchipCSVData>(""))
            groups += Str(id, ":", Names(rows), " ");
        EXPECT_EQ(groups, c.groups);
    }
}

TEST(LookUps, FindRowsByIdAndByName) {
    const MemoryAssets assets(
        {{"cardchip.csv", Chips({7, -2, 30})}, {"languageCN.csv", Header + "1,5,x,,,yes\n1,6,x,,,no\n1,7,y,,,yes\n"}});
    const auto chips = DataBasePlus::GetDicData<cardchipCSVData>("");
    EXPECT_EQ(chips.At(7).E_name, "a");
    EXPECT_EQ(chips.Find(-2)->E_name, "b");
    EXPECT_EQ(chips.Find(8), nullptr);
    EXPECT_EQ(Failure([&] { chips.At(8); }), "the table \"cardchip\" has no row 8");
    EXPECT_EQ(Failure([&] { DataBasePlus::GetDataBaseAll<cardchipCSVData>()[3]; }),
              "the table \"cardchip\" has no row at 3, only 3 rows");

    // This table's texts are its names.
    const auto texts = DataBasePlus::GetDicStr<languageCNCSVData>("");
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts.at("yes")->Id, 5);
    EXPECT_EQ(DataBasePlus::GetDicListStr<languageCNCSVData>("").at("yes")[1]->Id, 7);
}

TEST(LookUps, OnlyLinesThatCountAreRows) {
    // Any line end will do. A header line that begins with a comma is none, so the next line takes its place.
    const MemoryAssets assets{{"cardchip.csv", "names\r\n,,,\r\ncomments\r\rtypes\n-\r\n1,3,,,,4,x,more,cells\n\n"
                                               ",2,no uid\r\n 1 , 2 ,e,c, d ,5, y \r"}};
    const auto chips = DataBasePlus::GetDataBaseAll<cardchipCSVData>();
    ASSERT_EQ(chips.size(), 2u);
    EXPECT_EQ(chips[0].Uid, 1);
    EXPECT_EQ(chips[0].Id, 2);
    EXPECT_EQ(chips[0].Desc, " d ");
    EXPECT_EQ(chips[0].requirecount, 5u);
    EXPECT_EQ(chips[0].heroid, " y ");
    EXPECT_EQ(chips[1].heroid, "x");
}

TEST(LookUps, ABadLineNamesTableLineAndColumn) {
    const MemoryAssets assets(
        {{"cardchip.csv", Header + "1,1,,,,2,x\n\n1,2,,,,3\n"}, {"attr_fight.csv", Header + "1,2,,\n"}});
    for (int i = 0; i < 2; ++i) // it stays bad
        EXPECT_EQ(Failure([] { DataBasePlus::GetDicInt<cardchipCSVData>(""); }),
                  "table \"cardchip\", line 7: there is no cell for column 6, \"heroid\"");
    EXPECT_EQ(Failure([] { DataBasePlus::GetDicInt<attr_fightCSVData>(""); }),
              "table \"attr_fight\", line 5: there is no cell for column 4, \"Desc\"");
}

TEST(LookUps, AMissingTableIsEmptyAfterAWarning) {
    const MemoryAssets assets;
    const Quiet quiet;
    EXPECT_TRUE(DataBasePlus::GetDicInt<cardchipCSVData>("").empty());
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"文件:\"cardchip\"不存在"});
}

TEST(LookUps, ATableIsSharedUntilAssetsChangeAndItsRowsStay) {
    MemoryAssets assets{{"cardchip.csv", Chips({1})}};
    const cardchipCSVData& row = DataBasePlus::GetDicInt<cardchipCSVData>("").At(1);
    const auto& group = DataBasePlus::GetDicListInt<cardchipCSVData>("").at(1);
    const auto before = DataBasePlus::GetDicInt<cardchipCSVData>("");
    EXPECT_EQ(before.Find(1), DataBasePlus::GetDicData<cardchipCSVData>("").Find(1));

    assets.Set({{"cardchip.csv", Chips({2, 3})}});
    const auto after = DataBasePlus::GetDicInt<cardchipCSVData>("");
    EXPECT_EQ(after.Find(1), nullptr);
    EXPECT_EQ(after.size(), 2u);
    EXPECT_EQ(before.At(1).E_name, "a");
    EXPECT_EQ(row.E_name + group[0].E_name, "aa");
}

TEST(LookUps, SectionsOfStoriesHaveNoHeader) {
    const MemoryAssets assets{{"dia_session12.csv", "1,1,,,,1,2,12,1,,\n,\n1,2,,,,2,0,12,1,stay&go,3&\n"}};
    const Quiet quiet;
    const auto sessions = DataBasePlus::GetSection<dia_sessionCSVData>(12);
    ASSERT_EQ(sessions.size(), 2u);
    EXPECT_EQ(sessions[0].next_index, 2);
    EXPECT_EQ(sessions[1].Options, (std::vector<std::string>{"stay", "go"}));
    EXPECT_EQ(sessions[1].nexts, (std::vector<int32_t>{3, 0}));
    EXPECT_TRUE(DataBasePlus::GetSection<dia_sessionCSVData>(13).empty());
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"文件:\"dia_session13\"不存在"});
}
