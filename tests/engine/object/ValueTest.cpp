#include "engine/object/Value.h"
#include "tests/engine/Cost.h"
#include <gtest/gtest.h>

namespace {
enum class Mood { Calm, Cross };
DESCRIBE_ENUM(Mood, Calm, Cross)

struct Hero {
    int id = 0;
    std::string name;
    float speed = 0;
    Mood mood = Mood::Calm;
    std::vector<int> skills;
    std::map<std::string, bool> flags;
    std::optional<double> rage;
    bool operator==(const Hero&) const = default;
};
DESCRIBE(Hero, id, name, speed, mood, skills, flags, rage)
}

TEST(Value, DescribedTypesSurviveJson) {
    const Hero hero{7, "月见 \"x\"", 0.8f, Mood::Cross, {3, 1}, {{"b", true}, {"a", false}}, std::nullopt};
    const std::string text = WriteJson(ToValue(hero));
    EXPECT_EQ(
        text,
        R"({"id":7,"name":"月见 \"x\"","speed":0.8,"mood":"Cross","skills":[3,1],"flags":{"a":false,"b":true},"rage":null})");
    Hero read;
    Read(ParseJson(text), read);
    EXPECT_EQ(read, hero);
}

TEST(Value, APartWithoutAValueKeepsItsDefaultHoweverItIsWritten) {
    for (const char* nothing : {"null", R"("")", "[]", "{}"}) {
        Hero hero{.id = 3, .speed = 2, .mood = Mood::Cross};
        Read(ParseJson(ReplaceAll(R"({"id":?,"name":?,"speed":?,"mood":?,"skills":?,"flags":?})", "?", nothing)), hero);
        EXPECT_EQ(hero, (Hero{.id = 3, .speed = 2, .mood = Mood::Cross})) << nothing;
        std::vector<Hero> heroes;
        Read(ParseJson(Str("[", nothing, R"(,{"id":"5","flags":{"b":"1","a":"0","c":)", nothing, "}}]")), heroes);
        EXPECT_EQ(heroes, (std::vector<Hero>{{}, {.id = 5, .flags = {{"a", false}, {"b", true}, {"c", false}}}}));
    }
}

TEST(Value, ErrorsSayWhereAndWhatWasExpected) {
    struct Case {
        const char *text, *error;
    };
    for (const Case& c : {Case{"id: 3\nspeed: fast", "hero.yaml:2: expected a number, found \"fast\""},
                          Case{"mood: Happy", "hero.yaml:1: expected one of Calm, Cross, found \"Happy\""},
                          Case{"id: 5000000000", "hero.yaml:1: expected a smaller number, found 5000000000"}}) {
        Hero hero;
        try {
            Read(ParseYaml(c.text, "hero.yaml"), hero);
            ADD_FAILURE() << c.text;
        } catch (const ValueError& error) {
            EXPECT_STREQ(error.what(), c.error);
        }
    }
    EXPECT_THROW(ParseYaml("a: 1\na: 2", "twice.yaml"), ValueError);
    EXPECT_THROW(ParseJson("{"), ValueError);
}

TEST(Value, NumbersAreWrittenInPlainDigits) {
    EXPECT_EQ(Str(100000.0f, ' ', 0.1f, ' ', 2e-7, ' ', 5e6), "100000 0.1 0.0000002 5000000");
    for (const double extreme : {-DBL_MAX, -DBL_MIN, DBL_TRUE_MIN})
        EXPECT_EQ(ParseNumber<double>(Str(extreme)), extreme);
}

TEST(Value, OfMembersWithOneNameTheLastCountsWhereTheFirstStood) {
    EXPECT_EQ(WriteJson(ParseJson(R"({"a":{"b":1,"b":[2]},"c":3,"a":4,"d":{"e":5,"e":6}})")),
              R"({"a":4,"c":3,"d":{"e":6}})");
}

TEST(Value, TextsFromOutsideCostWhatTheyAreLong) {
    const auto members = [](size_t count, const char* member) {
        std::string text;
        for (size_t i = 0; i < count; ++i) text += Str(i > 0 ? "," : "", "\"name", i, "\"", member);
        return Str("{", text, "}");
    };
    EXPECT_LT(Growth([&](size_t count) { ParseJson(members(count, ":0")); }, 1000), 24);
    EXPECT_LT(Growth([&](size_t count) { ParseYaml(members(count, ": 0"), "names.yaml"); }, 500), 24);
    EXPECT_THROW(ParseJson(std::string(1000000, '[')), ValueError);
    EXPECT_THROW(ParseJson(members(300'000, ":0")), ValueError);
    EXPECT_THROW(ParseYaml("&a [*a, *a]", "endless.yaml"), ValueError);
}
