#include "client/scripts/ScriptRecords.h"
#include "client/tables/TableType.h"
#include "engine/device/Files.h"
#include "message/proto/hero_message_desc.pb.h"
#include "spare/tables/DataBaseEditing.h"
#include "tables/SevenDaysCheckins.h"
#include "tables/cardchip.h"
#include "tables/dia_session.h"
#include "tests/engine/Scratch.h"
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

namespace {
cardchipCSVData Chip(int uid, int id, std::string hero) {
    cardchipCSVData chip;
    chip.Uid = uid;
    chip.Id = id;
    chip.heroid = std::move(hero);
    return chip;
}

/// No file grows beyond that many bytes, as on a disk that is full.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) : m_signal(::signal(SIGXFSZ, SIG_IGN)) {
        ::getrlimit(RLIMIT_FSIZE, &m_before);
        const rlimit limit{bytes, m_before.rlim_max};
        ::setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        ::setrlimit(RLIMIT_FSIZE, &m_before);
        ::signal(SIGXFSZ, m_signal);
    }

private:
    rlimit m_before;
    sighandler_t m_signal;
};

const std::string ChipHeader = "Uid,Id,E_name,C_name,Desc,requirecount,heroid\r\n-,-,-,-,-,-,-\r\n"
                               "int,int,string,string,string,uint,string\r\n-";
}

TEST(TableFiles, EveryTableReadsBackWhatWasSaved) {
    const Scratch folder;
    const std::map<std::string_view, std::string> cells = {
        {"int", "-7"},          {"uint", "4000000000"},    {"long", "9000000000000000001"},
        {"float", "0.1"},       {"bool", "True"},          {"string", "花 & ~"},
        {"Vec2", "0~-1.5"},     {"Vec3", "0.29~100~2.17"}, {"List~int", "&5&"},
        {"List~string", "a&&b"}};
    for (const TableType* type : AllTables()) {
        std::vector<std::string_view> line;
        const std::vector<DataBasePlus::Cells> header = type->HeaderLines();
        for (const std::string& word : header[2]) line.push_back(cells.at(word));
        const std::unique_ptr<CSVDataBase> row = type->make();
        row->Set(line);
        const CSVDataBase* rows[] = {row.get()};
        DataBasePlus::detail::Save(*type, rows, folder / "tables", "", DirectoryType::Assets);

        const ParsedTable& read = DataBasePlus::detail::Read(*type, folder / "tables", "", {});
        ASSERT_EQ(read.all.size(), 1u) << type->name;
        EXPECT_EQ(read.all[0]->Get(), std::vector<std::string>(line.begin(), line.end())) << type->name;
    }
}

TEST(TableFiles, SavingKeepsTheHeaderAndABackup) {
    const Scratch folder;
    Files::Write(folder / "cardchip.csv", "a\n,\nb\nc\nd\n1,5,,,,0,old,more\n");
    DataBasePlus::SaveListData<cardchipCSVData>({Chip(0, 2, "x"), Chip(3, 1, "y")}, folder / "");
    EXPECT_EQ(Files::Read(folder / "cardchip.csv"), "a\r\nb\r\nc\r\nd\r\n0,2,,,,,x\r\n3,1,,,,,y");
    EXPECT_EQ(Files::Read(folder / "BackUp/cardchipBackUp.csv"), "a\r\nb\r\nc\r\nd\r\n1,5,,,,0,old,more");
    EXPECT_EQ(DataBasePlus::GetBackUpCSV(folder / "", "cardchipBackUp", DirectoryType::Assets).size(), 5u);

    // Only numbers above 0 are keys of saved rows. A new table gets its header lines.
    DataBasePlus::SaveData<cardchipCSVData>({{0, Chip(1, 1, "no")}, {4, Chip(1, 4, "yes")}}, folder / "", "new");
    EXPECT_EQ(Files::Read(folder / "new.csv"), ChipHeader + "\r\n1,4,,,,,yes");
    EXPECT_FALSE(Files::Exists(folder / "BackUp/newBackUp.csv"));
    Files::Write(folder / "short.csv", "my names\r\n");
    DataBasePlus::SaveDicListData<cardchipCSVData>({{-1, {Chip(1, 1, "no")}}, {1, {Chip(2, 1, "a"), Chip(3, 1, "b")}}},
                                                   folder / "", "short");
    EXPECT_EQ(Files::Read(folder / "short.csv"),
              "my names" + ChipHeader.substr(ChipHeader.find('\r')) + "\r\n2,1,,,,,a\r\n3,1,,,,,b");
}

TEST(TableFiles, WhatCannotBeSavedLeavesTheTable) {
    const Scratch folder;
    const auto save = [&](const std::string& hero) {
        DataBasePlus::SaveListData<cardchipCSVData>({Chip(1, 1, "fine"), Chip(2, 2, hero)}, folder / "");
    };
    save("old");
    const std::optional<std::string> before = Files::Read(folder / "cardchip.csv");
    for (const char* text : {"a,b", "a\nb", "a\rb"}) EXPECT_THROW(save(text), std::exception);
    dia_sessionCSVData session;
    session.Options = {"stay & fight"};
    EXPECT_THROW(DataBasePlus::SaveListData<dia_sessionCSVData>({session}, folder / ""), std::exception);
    EXPECT_EQ(Files::List(folder / ""), std::vector<std::string>{"cardchip.csv"});

    const FullDisk disk(1000);
    EXPECT_THROW(save(std::string(2000, 'x')), std::exception);
    EXPECT_EQ(Files::Read(folder / "cardchip.csv"), before);
}

TEST(TableFiles, CopiesHoldWhatAFileWouldKeep) {
    SevenDaysCheckinsCSVData day;
    day.Effect = {0};
    day.item1 = 5;
    const SevenDaysCheckinsCSVData copy = DataBasePlus::Clone(day);
    EXPECT_TRUE(copy.Effect.empty());
    EXPECT_EQ(copy.item1, 5);
}

TEST(TableFiles, NextFreeNumbers) {
    EXPECT_EQ(DataBasePlus::GetNullIndexByKey<cardchipCSVData>({{1, Chip(1, 1, "")}, {2, Chip(1, 2, "")}}), 3);
    EXPECT_EQ(DataBasePlus::GetNullIndexByKey<cardchipCSVData>({{0, {Chip(1, 0, ""), Chip(1, 1, "")}}, {3, {}}}), 2);
    std::vector<dia_sessionCSVData> sessions(3);
    EXPECT_EQ(DataBasePlus::GetNullIndexByKey(std::vector<dia_sessionCSVData>()), 1);
    for (int i = 0; i < 3; ++i) sessions[i].index = std::array{5, 8, 6}[i];
    EXPECT_EQ(DataBasePlus::GetNullIndexByKey(sessions), 7);
}

TEST(TableFiles, RowsOfListsAreFoundByTheirOwnId) {
    std::map<int32_t, std::vector<cardchipCSVData>> lists = {{7, {Chip(1, 3, "c"), Chip(2, 1, "a")}},
                                                             {8, {Chip(3, 2, "b")}}};
    EXPECT_EQ(DataBasePlus::GetValueById(lists, 7, 1)->heroid, "a");
    EXPECT_EQ(DataBasePlus::GetValueById(lists, 8, 1), nullptr);
    EXPECT_THROW(DataBasePlus::GetValueById(lists, 9, 1), std::exception);

    std::string heroes;
    for (const auto& [id, row] : DataBasePlus::SortDictionaryT(lists)) heroes += row.heroid;
    EXPECT_EQ(heroes, "abc");
    lists[8].push_back(Chip(4, 3, "d"));
    EXPECT_THROW(DataBasePlus::SortDictionaryT(lists), std::exception);
}

namespace {
struct Pair {
    int64_t left = 0;
    std::string right;
};
void ReadRecord(const StringPlusData& record, Pair& pair) {
    pair = {StringPlus::TByString<int64_t>(record.GetValue("left")), record.GetValue("right")};
}
}

TEST(ScriptRecords, BecomeListsAndDictionaries) {
    StringPlusData first, second;
    first.SetData("left", "long", "1");
    first.SetData("right", "string", "a");
    first.SetData("left", "int", "9000000000000000001");
    second.SetData("right", "string", "b");
    EXPECT_EQ(first.GetType("left"), "int");
    EXPECT_EQ(first.GetValue("middle"), "");

    const std::vector<StringPlusData> records = {first, second};
    EXPECT_EQ(DataBasePlus::GetList<int64_t>(records), (std::vector<int64_t>{9000000000000000001, 0, 0}));
    EXPECT_EQ((DataBasePlus::GetDic<std::string, std::string>(records)),
              (std::map<std::string, std::string>{{"left", "9000000000000000001"}, {"right", "b"}}));
    const std::vector<Pair> pairs = DataBasePlus::GetList<Pair>(records);
    ASSERT_EQ(pairs.size(), 2u);
    EXPECT_EQ(pairs[0].left, 9000000000000000001);
    EXPECT_EQ(pairs[1].right, "b");
}

TEST(ScriptRecords, NameTheHeroesOfAQualityUp) {
    StringPlusData record;
    record.SetData("resUuids", "List~long", "9000000000000000001&2");
    record.SetData("uuid", "long", "7");
    const std::vector<proto::HeroQualityUpInfo> infos = DataBasePlus::GetList<proto::HeroQualityUpInfo>({record});
    ASSERT_EQ(infos.size(), 1u);
    EXPECT_EQ(infos[0].uuid(), 7);
    EXPECT_EQ(std::vector<int64_t>(infos[0].resuuids().begin(), infos[0].resuuids().end()),
              (std::vector<int64_t>{9000000000000000001, 2}));
}
