/*
 * Saves values to JSON files in the Record folder and reads them back, mostly after CleanCache, so
 * that the answer comes from the file and not from memory. The tests cover conversion between
 * kinds, exact round trips, damaged files and a process killed while saving. A default given to a
 * getter stands in for a missing value, but not for a value of an unfitting kind.
 */
#include "client/files/RecordManager.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"
#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using RecordManagerTest = ClientTest;

struct Payment {
    std::string order;
    int64_t amount = 0;
    std::optional<std::string> receipt;
    bool operator==(const Payment&) const = default;
};
DESCRIBE(Payment, order, amount, receipt)
}

TEST_F(RecordManagerTest, ValuesSurviveARestart) {
    EXPECT_EQ(RecordManager::GetIntRecord("new", "a", 5), 5);
    EXPECT_FALSE(Files::Exists(m_folder / "Record")) << "reading writes nothing";

    // Holds what is easily lost on the way: a character beyond ASCII, a quote that needs escaping,
    // an amount too large for 32 bits and an optional without a value.
    const Payment payment{"中\"1", 60000000000, std::nullopt};
    RecordManager::SaveRecord("r", "volume", 0.8f);
    RecordManager::SaveRecord("r", "name", "true");
    RecordManager::SaveRecord("r", "on", true);
    RecordManager::SaveRecord("r", "at", Vec3(1, -2.5f, 3));
    RecordManager::SaveRecord("r", "tint", Color{1, 0.5f, 0, 1});
    RecordManager::SaveRecord("r", "pay", std::vector{payment, payment});
    // Overwrites the 0.8 saved above; the later value has to win after the restart.
    RecordManager::SaveRecord("r", "volume", 0.6f);
    RecordManager::CleanCache();

    EXPECT_EQ(RecordManager::GetFloatRecord("r", "volume", 1), 0.6f);
    EXPECT_EQ(RecordManager::GetBoolRecord("r", "name", false), true) << "a cell is read as the kind that is asked for";
    EXPECT_EQ(RecordManager::GetStringRecord("r", "on", ""), "True");
    EXPECT_EQ(RecordManager::GetVector3Record("r", "at", {}), Vec3(1, -2.5f, 3));
    EXPECT_EQ(RecordManager::GetColorRecord("r", "tint", {}), (Color{1, 0.5f, 0, 1}));
    EXPECT_EQ(RecordManager::GetTRecord("r", "pay", std::vector<Payment>()), (std::vector{payment, payment}));
    // The cell exists but holds a vector, so the getter throws and does not fall back to its
    // default.
    EXPECT_THROW(RecordManager::GetIntRecord("r", "at", 0), std::runtime_error);
    // GetRecord takes no default, so a missing name is an error here.
    EXPECT_THROW(RecordManager::GetData("r")->GetRecord("gone"), std::runtime_error);

    RecordManager::CleanRecord("r");
    // Cleaning a record leaves its file in place with an empty object.
    EXPECT_EQ(Files::Read(m_folder / "Record/r.json"), "{}");
    RecordManager::SaveRecord("r", "volume", 0.5f);
    // A value is stored as JSON text inside a JSON string, which is why its quotes are escaped.
    // Changing this form would make existing record files unreadable.
    EXPECT_EQ(Files::Read(m_folder / "Record/r.json"),
              R"({"volume":"{\"m_type\":3,\"m_content\":\"0.5\",\"m_enumType\":\"\"}"})");
    RecordManager::CleanAllRecord();
    EXPECT_EQ(RecordManager::GetFloatRecord("r", "volume", 1), 1);
}

TEST_F(RecordManagerTest, GivesBackWhateverItTook) {
    const auto comesBack = [](const auto& value) {
        RecordManager::SaveRecord("r", "value", value);
        RecordManager::CleanCache();
        // value is a const reference, so decay_t is needed to build a default of the plain type.
        // The comparison is exact, also for floating point.
        return RecordManager::GetTRecord("r", "value", std::decay_t<decltype(value)>()) == value;
    };
    EXPECT_TRUE(comesBack(true));
    EXPECT_TRUE(comesBack(-7));
    EXPECT_TRUE(comesBack(0.1f));
    EXPECT_TRUE(comesBack(int64_t{60000000000}));
    EXPECT_TRUE(comesBack(std::string("null, \"x\"|y")));
    // The text null must come back as text and not as an absent value.
    EXPECT_TRUE(comesBack(std::string("null")));
    EXPECT_TRUE(comesBack(std::string()));
    EXPECT_TRUE(comesBack(0.1));
    EXPECT_TRUE(comesBack(Color{0.1f, 0.2f, 0.3f, 0.4f}));
    EXPECT_TRUE(comesBack(std::vector<int>()));
    // A list with one empty text must not turn into the empty list checked above.
    EXPECT_TRUE(comesBack(std::vector<std::string>{""}));
    EXPECT_TRUE(comesBack(std::vector{Color{0.1f, 0.2f, 0.3f, 0.4f}}));
    EXPECT_TRUE(comesBack(std::vector{std::vector{1, 2}, {}}));
    EXPECT_TRUE(comesBack(FieldType::Color));
    EXPECT_TRUE(comesBack(Vec2(1, -2)));
    EXPECT_TRUE(comesBack(std::vector{3, 5}));
    EXPECT_TRUE(comesBack(std::vector{0.5f}));
    EXPECT_TRUE(comesBack(std::vector{true, false}));
    // The bar parts array elements in table cells, so inside an element it must not split the
    // text.
    EXPECT_TRUE(comesBack(std::vector<std::string>{"a|b", "", "null"}));
    EXPECT_TRUE(comesBack(std::vector{Vec3(1, 2, 3)}));
    EXPECT_TRUE(comesBack(std::map<std::string, int>{{"10", 1}}));
}

TEST_F(RecordManagerTest, DamagedFilesGiveNothingOrAnError) {
    const Quiet quiet;
    Files::Write(m_folder / "Record/cut.json", R"({"a":"{\"m_ty)");
    // The file breaks off inside a string, so it counts as holding nothing and the default is
    // returned.
    EXPECT_EQ(RecordManager::GetIntRecord("cut", "a", 3), 3);
    Files::Write(m_folder / "Record/bad.json", R"({"a":"{\"m_type\":\"Fish\"}"})");
    // Here the outer JSON is whole but the kind is unknown. The first read throws; after that the
    // record is empty and can be used again.
    EXPECT_TRUE(Failure([] { RecordManager::GetIntRecord("bad", "a", 3); }).starts_with("the record bad is damaged: "));
    EXPECT_EQ(RecordManager::GetIntRecord("bad", "a", 3), 3) << "it begins anew";
    RecordManager::SaveRecord("bad", "a", 4);
    RecordManager::CleanCache();
    EXPECT_EQ(RecordManager::GetIntRecord("bad", "a", 3), 4);
}

TEST_F(RecordManagerTest, SurvivesBeingKilledInTheMiddleOfAThousandSaves) {
    // Makes each save rewrite a long file, so that a kill has a better chance to fall in the
    // middle of one.
    const std::string ballast(20000, 'x');
    RecordManager::SaveRecord("pay", "ballast", ballast);
    for (const int saves : {1, 2, 5, 11, 23, 47, 95}) {
        int news[2];
        ASSERT_EQ(::pipe(news), 0);
        const pid_t child = ::fork();
        if (child == 0) {
            for (int i = 0; i < 1000; ++i) {
                RecordManager::SaveRecord("pay", "last", i);
                // One byte follows each finished save, so the parent can count them. The child
                // leaves by _exit, which keeps it from running the exit handlers it shares with
                // the parent's test run.
                if (::write(news[1], "s", 1) != 1) ::_exit(1);
            }
            ::_exit(0);
        }
        char told;
        // Waits for this many finished saves before killing. After 5 bytes the values 0 to 4 have
        // been saved.
        for (int i = 0; i < saves; ++i) ASSERT_EQ(::read(news[0], &told, 1), 1);
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        ::close(news[0]);
        ::close(news[1]);

        // The parent's cache dates from before the fork; without this the checks would not see
        // what the child wrote.
        RecordManager::CleanCache();
        // At least, not exactly: the child may save further before the signal arrives.
        ASSERT_GE(RecordManager::GetIntRecord("pay", "last", -1), saves - 1);
        ASSERT_EQ(RecordManager::GetStringRecord("pay", "ballast", ""), ballast);
    }
    // One more complete save, after which no leftovers of the killed children may remain beside
    // the record.
    RecordManager::SaveRecord("pay", "last", 0);
    EXPECT_EQ(Files::List(m_folder / "Record"), std::vector<std::string>{"pay.json"}) << "what was cut off is gone";
}
