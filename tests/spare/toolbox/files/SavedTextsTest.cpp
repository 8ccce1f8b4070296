#include "spare/toolbox/files/SimpleJsonUtil.h"
#include "spare/toolbox/files/YamlUtils.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

namespace {
struct Message {
    std::string text;
    int channel = 3;
    std::map<std::string, std::optional<int>> counts;
    bool operator==(const Message&) const = default;
};
DESCRIBE(Message, text, channel, counts)

const Message Hello{"中\n", 5, {{"a", 1}, {"b", std::nullopt}}};
const Message HelloRead{"中\n", 5, {{"a", 1}}};
}

TEST(SavedTexts, EachFormReadsItsOwn) {
    const std::string json = SimpleJsonUtil::ToJson(Hello);
    EXPECT_EQ(SimpleJsonUtil::FromJson<Message>(json), HelloRead);
    EXPECT_EQ(YamlUtils::FromYaml<Message>(YamlUtils::ToYaml(Hello)), HelloRead);
    EXPECT_EQ(YamlUtils::Yaml2Json(YamlUtils::Json2Yaml(json)), json);
}

TEST(SavedTexts, ABrokenMemberCostsNoOther) {
    const Quiet quiet;
    EXPECT_EQ(SimpleJsonUtil::FromJson<Message>(R"({"text":"a","channel":"Mars","counts":{"a":1}})"),
              (Message{"a", 3, {{"a", 1}}}));
    EXPECT_EQ(quiet.Lines().size(), 1u);
}
