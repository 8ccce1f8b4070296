#include "client/values/SimpleJsonUtils.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

namespace {
enum class Mood { Calm, Wild };
DESCRIBE_ENUM(Mood, Calm, Wild)
struct Cat {
    int age = 3;
    std::string name = "cat";
    Mood mood = Mood::Wild;
    std::vector<int> lives = {9};
    std::map<int, bool> days;
};
DESCRIBE(Cat, age, name, mood, lives, days)

/// The record as it is written again, or "none".
std::string Again(const char* text) {
    const std::optional<Cat> cat = SimpleJsonUtils::FromJson<Cat>(text);
    return cat ? SimpleJsonUtils::ToJson(*cat) : "none";
}
}

TEST(SimpleJsonUtils, ValuesFitTheirTypesOrFailTheText) {
    const Quiet quiet;
    const std::pair<const char*, const char*> texts[] = {
        {R"({"other": 1})", R"({"age":3,"name":"cat","mood":"Wild","lives":[9],"days":{}})"},
        {R"({"age": "12", "name": 7, "mood": "Calm", "lives": [1, null, 2.5, 3.5], "days": {"1": 5}})",
         R"({"age":12,"name":"7","mood":"Calm","lives":[1,2,4],"days":{"1":true}})"},
        {R"({"age": null, "name": null, "mood": null, "lives": 1, "days": []})",
         R"({"age":0,"name":"","mood":"Calm","lives":[],"days":{}})"},
        {R"({"age": "old"})", "none"},
        {R"({"age": 3000000000})", "none"},
        {R"({"mood": 1})", "none"},
        {R"({"mood": "wild"})", "none"},
        {R"({"name": []})", "none"},
        {R"({"days": {"1": true, "01": true}})", "none"},
        {"[]", "none"},
        {"null", "none"},
        {"{", "none"},
    };
    for (const auto& [text, again] : texts) EXPECT_EQ(Again(text), again) << text;
}
