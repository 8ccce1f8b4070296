#include "engine/device/Files.h"
#include "spare/tables/CSVTable.h"
#include "spare/tables/HashUtil.h"
#include "tests/engine/Failure.h"
#include "tests/engine/Scratch.h"
#include <gtest/gtest.h>

TEST(TableBundle, LinesAreCutWithRegardToQuotes) {
    struct Case {
        std::string_view line;
        std::vector<std::string> cells;
    };
    for (const Case& c : {Case{"a,b", {"a", "b"}},
                          {"a,,", {"a", "", ""}},
                          {R"(1,"x,y",2)", {"1", R"("x,y")", "2"}},
                          {R"(1,"x")", {"1", R"("x")"}},
                          {R"(1,"x,2)", {"1"}}, // whoever opens quotes must close them
                          {"", {}}})
        EXPECT_EQ(CSVTableImporter::GetRecord(c.line), c.cells) << c.line;
}

TEST(TableBundle, SavesAFolderAndHandsOutItsTables) {
    const Scratch folder;
    Files::Write(folder / "in/deep/Hero.CSV", "#a comment\r\nid, Name ,name\r\n\r\n1,\"x,y\",z\r\n2\r\n1,again,\r\n");
    Files::Write(folder / "in/item.csv", "编号\nid,a\n7,b");
    Files::Write(folder / "in/notes.txt", "no table");
    Files::Write(folder / "out/bundle", std::string(10000, 'x')); // an older, longer one
    CSVTableImporter::Save(folder / "in", folder / "out/bundle");
    EXPECT_EQ(Files::Read(folder / "out/bundle.sha1.txt"), HashUtil::ComputeSHA1(folder / "out/bundle"));

    ASSERT_TRUE(CSVTableBundle::Initialize(folder / "out/bundle"));
    EXPECT_EQ(CSVTableBundle::GetAllTableNames(), (std::vector<std::string>{"deep/Hero", "item"}));
    CSVTable& heroes = *CSVTableBundle::Load("deep/Hero");
    EXPECT_EQ(heroes[1].Get("NAME"), "x,y"); // the first column, and the first row, of that name
    EXPECT_EQ(heroes[2][2], "");
    EXPECT_FALSE(heroes.IsExistKey(3));
    EXPECT_EQ(Failure([&] { heroes[3]; }), "CSV key is error: ID = 3, table = deep/Hero");
    EXPECT_EQ(Failure([&] { heroes[1][3]; }), "CSV field is error: index = 3, table = deep/Hero");
    EXPECT_EQ(Failure([&] { heroes[1].Get("Age"); }), "CSV field is error: field = age, table = deep/Hero");

    // What cannot be loaded leaves the tables that are there.
    EXPECT_FALSE(CSVTableBundle::Initialize(folder / "nowhere"));
    Files::Write(folder / "cut", Files::Read(folder / "out/bundle")->substr(0, 40));
    EXPECT_THROW(CSVTableBundle::Initialize(folder / "cut"), std::exception);
    EXPECT_THROW(CSVTableBundle::Initialize({CSVTable(), CSVTable()}), std::exception);
    EXPECT_EQ(CSVTableBundle::Load("item"), &*CSVTableBundle::Load("item"));
    EXPECT_EQ(CSVTableBundle::Load("none"), nullptr);
}

TEST(TableBundle, BadFilesNameTheTable) {
    const Scratch folder;
    Files::Write(folder / "a.csv", "id,b\nx,1");
    EXPECT_EQ(Failure([&] { CSVTableImporter::BuildOneCSVTable(folder / "a.csv"); }),
              "Invalid key in CSVTable:a, content:x");
    Files::Write(folder / "a.csv", "id,b\n1,2,3");
    EXPECT_EQ(Failure([&] { CSVTableImporter::BuildOneCSVTable(folder / "a.csv"); }),
              "row 1 of the table a has more cells than columns");
    EXPECT_FALSE(CSVTableImporter::BuildOneCSVTable(folder / "a.txt"));
    Files::Write(folder / "a.csv", "# only a comment\n");
    EXPECT_FALSE(CSVTableImporter::BuildOneCSVTable(folder / "a.csv"));
}

TEST(TableBundle, Digests) {
    const Scratch folder;
    Files::Write(folder / "x", "123456789");
    EXPECT_EQ(HashUtil::ComputeSHA1(folder / "x"), "f7c3bc1d808e04732adf679965ccc34ca7ae3441");
    EXPECT_EQ(HashUtil::ComputeMD5(folder / "x"), "25f9e794323b453885f5181f1b624d0b");
    EXPECT_EQ(HashUtil::ComputeCRC32(folder / "x"), "cbf43926");
    EXPECT_EQ(HashUtil::ComputeSHA1(folder / "y"), "");
}
