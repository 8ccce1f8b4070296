/*
 * Feeds small tab-separated tables to DataTable and checks what comes out by three routes. The
 * first reads cells by type from the parsed table and writes the table back. The second goes
 * through DataGenerateManager, which loads a text asset, fills row objects and shares them until
 * memory is freed. The third downloads a table over a replaced network and hands its rows to a
 * callback. Further tests pin the wording of parse errors and the cost of hostile sizes.
 */
#include "client/data/DataGenerate.h"
#include "client/data/DataTableExtend.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Cost.h"
#include "tests/engine/Failure.h"
#include "tests/engine/MemoryAssets.h"

namespace {
enum class Season { Spring, Autumn };
DESCRIBE_ENUM(Season, Spring, Autumn)

struct LanternGenerate : DataGenerateBase {
    // Each member matches the column of its name without the m_ prefix, so m_count takes its value
    // from the column count.
    int32_t m_count = 0;
    Season m_season = Season::Spring;
    std::string m_text;
    Vec2 m_at;
    std::vector<float> m_sizes;
};
DESCRIBE(LanternGenerate, m_count, m_season, m_text, m_at, m_sizes)

const std::string Lanterns = "key\tcount\tseason\ttext\tat\tsizes\tgrid\r\n"
                             "type\tInt\tEnum|Season\tString&Prefab\tVector2\tFloatArray\tIntArray[,]\r\n"
                             "default\t7\t\tnull\r\n"
                             "note\thow many\r\n"
                             "moon\t\tAutumn\t\t1,2\t0.5|1\t1,2|3\r\n"
                             "sun\t3\tSpring\t\"a\tb\"\t0,0\t\t\tmore\r\n";

using DataTableTest = ClientTest;
}

TEST_F(DataTableTest, ReadsTypedCells) {
    const std::shared_ptr<DataTable> table = DataTable::Analysis(Lanterns);
    table->m_tableName = "Lantern";
    const SingleData& moon = *table->GetLineFromKey("moon");
    // The count cell of moon is empty, so the 7 of the default line is what comes back.
    EXPECT_EQ(moon.Get<int32_t>("count"), 7) << "the column's default";
    EXPECT_EQ(moon.Get<Season>("season"), Season::Autumn);
    // The cell of moon is empty here too and the default is null, which reads as empty text and
    // not as the word.
    EXPECT_EQ(moon.Get<std::string>("text"), "");
    // Bars part the rows and commas the numbers, so 1,2|3 becomes two rows of unequal length.
    EXPECT_EQ(WriteJson(moon.GetArray("grid")), "[[1,2],[3]]");
    // The tab inside the quotes does not end the cell, and the quotes stay part of the value. The
    // last cell of sun lies past the seven named columns and does no harm.
    EXPECT_EQ(table->GetLineFromKey("sun")->Get<std::string>("text"), "\"a\tb\"");
    // The default line ends after its fourth cell, so sizes has neither a value nor a default, and
    // reading it throws.
    EXPECT_EQ(Failure([&] { table->GetLineFromKey("sun")->Get<std::vector<float>>("sizes"); }),
              "SingleData GetFloatArray Error TableName is :->Lantern<- key :->sizes<-  singleDataName : ->sun<- \n"
              "Don't Exist Value or DefaultValue by ->sizes<- TableName is : ->Lantern<- singleDataName : ->sun<-");
    EXPECT_EQ(Failure([&] { moon.Get<int32_t>("at"); }),
              "SingleData GetInt Error TableName is :->Lantern<- key : ->at<-  singleDataName : ->moon"
              "<- content: ->1,2<- \n\"1,2\" is no whole number");

    const std::string written = DataTable::Serialize(*table);
    // Compares with the first written form and not with Lanterns, since what has to hold is that
    // writing, parsing and writing again changes nothing.
    EXPECT_EQ(DataTable::Serialize(*DataTable::Analysis(written)), written);
    EXPECT_NE(written.find("IntArray[,]"), written.npos);
    std::string unixLines = Lanterns;
    std::erase(unixLines, '\r');
    EXPECT_EQ(DataTable::Serialize(*DataTable::Analysis(unixLines)), written);
}

TEST_F(DataTableTest, BrokenTablesSayWhere) {
    // Lines and columns count from zero, so the line below the header is 1. A repeated or empty
    // key is reported at column 2, one past the last cell of these tables.
    for (const auto& [text, failure] : std::initializer_list<std::pair<const char*, const char*>>{
             {"key\ta\r\ntype\tFish\r\n", "解析类型 行:1 列：1 key:->type<- PropertyName：->a<-\n"
                                          "AnalysisFieldType Exception: Fish\nthere is no such kind"},
             {"key\ta\r\nx\t1\r\ny\r\n",
              "解析正文 行:2 列：1 key:->y<- PropertyName：->a<-\nthe line has only 1 cells"},
             {"key\ta\r\nx\t1\r\nx\t1", "解析正文 行:2 列：2 key:->x<- PropertyName：->a<-\nthere are two rows x"},
             {"key\ta\r\n\t1", "解析正文 行:1 列：2 key:-><- PropertyName：->a<-\n"
                               "Add SingleData fail! The dataTable dont have MainKey!"}})
        EXPECT_EQ(Failure([&] { DataTable::Analysis(text); }), Str("DataTable Analysis Error: 错误位置：", failure));
}

TEST_F(DataTableTest, TablesFromServersCostWhatTheyAreLong) {
    // The text grows with count, but columns times lines grows with its square. Filling up the
    // short note lines to full width would show as such a square.
    const auto read = [](size_t count) {
        std::string text = "key";
        for (size_t i = 0; i < count; ++i) text += Str("\tcolumn", i);
        for (size_t i = 0; i < count; ++i) text += "\nnote";
        DataTable::Analysis(text);
    };
    EXPECT_LT(Growth(read, 100), 24);

    // About 105,000 characters of text, but 1000 rows with an empty cell would each take the
    // default of 100,000.
    std::string text = "key\ta\ndefault\t" + std::string(100'000, 'x');
    for (int i = 0; i < 1000; ++i) text += Str("\n", i, "\t");
    EXPECT_THROW(DataTable::Analysis(text), std::runtime_error) << "its rows would take a hundred megabytes";
}

TEST_F(DataTableTest, RowClassesReadThemselves) {
    // This table has no type line; the members of LanternGenerate decide how the cells are read.
    const MemoryAssets assets{{"Lantern.txt", "key\tcount\tseason\ttext\tat\tsizes\nsun\t3\tAutumn\tnull\t1,2\t1|2\n"
                                              "moon\t1\tSpring\tm\t0,0\t1\n"}};
    using Manager = DataGenerateManager<LanternGenerate>;
    const Manager::Row sun = Manager::GetData("sun");
    EXPECT_EQ(sun->m_key, "sun");
    EXPECT_EQ(sun->m_season, Season::Autumn);
    EXPECT_EQ(sun->m_at, Vec2(1, 2));
    EXPECT_EQ(sun->m_sizes, (std::vector<float>{1, 2}));
    // Compares the handles, not the contents: asking twice gives the same row object.
    EXPECT_EQ(Manager::GetData("sun"), sun);
    EXPECT_EQ(Failure([] { Manager::GetData("star"); }), "LanternGenerate LoadData Exception Not Fond key ->star<-");

    // Freeing memory makes the manager forget its rows, so the next GetData builds a new object
    // while sun keeps the old one alive.
    GlobalEvent::DispatchEvent(MemoryEvent::FreeHeapMemory);
    EXPECT_NE(Manager::GetData("sun"), sun);
    EXPECT_EQ(sun->m_count, 3) << "who holds a row keeps it";
    const std::vector<Manager::Row> all = Manager::GetAllDataList();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[1]->m_text, "m");
    // Unlike repeated GetData calls, two calls for the whole list give different row objects.
    EXPECT_NE(all[0], Manager::GetAllDataList()[0]);
}

TEST_F(DataTableTest, RowsComeFromServers) {
    const Quiet quiet;
    Web::ReplaceNetwork([](const WebAsk& ask) -> std::string {
        if (ask.address == "down") throw std::runtime_error("no way");
        // The count of moon is no number, so reading stops there and the row of sun before it is
        // still delivered.
        return "key\tcount\tseason\ttext\tat\tsizes\nsun\t3\tAutumn\tnull\t1,2\t1\nmoon\tmany\t\t\t\t\n";
    });
    std::string told;
    const auto tell = [&](const std::optional<std::vector<LanternGenerate>>& rows,
                          const std::optional<std::string>& error) {
        // The rows may be read only when there is no error.
        told += error ? *error : Str("rows: ", rows->size());
    };
    DataTableExtend::DownLoadTableConfig<LanternGenerate>("", tell);
    // An empty address is answered at once, before any frame has run.
    EXPECT_EQ(std::exchange(told, ""), "url is null");
    DataTableExtend::DownLoadTableConfig<LanternGenerate>("down", tell);
    DataTableExtend::DownLoadTableConfig<LanternGenerate>("up", tell);
    Engine::Step(0.1f);
    Engine::Step(0.1f);
    EXPECT_EQ(told, "no wayrows: 1") << "up to the broken row";
    // Takes the lambda out again, so that it does not answer for later tests.
    Web::ReplaceNetwork(nullptr);
}
