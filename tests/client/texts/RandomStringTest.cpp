#include "client/texts/RandomString.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include <set>

namespace {
using RandomStringTest = ClientTest;
}

TEST_F(RandomStringTest, NamesAreMadeOfWords) {
    const Quiet quiet;
    const MemoryAssets assets{{"first.txt", "青,白"}, {"last.txt", "灯"}};
    RandomString& names = Scenode::Create("names").Add<RandomString>();
    EXPECT_EQ(names.GetRandomResult({"first"}), std::nullopt);
    names.Init({"first", "last"}, ",");
    std::set<std::string> made;
    for (int i = 0; i < 100; ++i)
        made.insert(names.GetRandomResult({"first", "last", "none"}, {"-", "NoValue"}).value());
    EXPECT_EQ(made, (std::set<std::string>{"青-灯", "白-灯"}));
    EXPECT_THROW(names.Init({"last", "last"}, ","), std::runtime_error);
}
