#include "client/values/JsonUtils.h"
#include "client/values/Serializer.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

namespace {
enum class Channel { World = 3, Guild = 5 };
DESCRIBE_ENUM(Channel, World, Guild)

struct Message {
    std::string text;
    Channel channel = Channel::World;
    std::optional<int> reply;
    std::map<std::string, std::optional<int>> counts;
    bool operator==(const Message&) const = default;
};
DESCRIBE(Message, text, channel, reply, counts)

const Message Hello{"中\n", Channel::Guild, std::nullopt, {{"a", 1}, {"b", std::nullopt}}};
const Message HelloRead{"中\n", Channel::Guild, std::nullopt, {{"a", 1}}};
}

TEST(Json, EveryDialectReadsItsOwnTexts) {
    const std::string general = JsonUtils::ToJson(Hello);
    EXPECT_EQ(general, R"({"text":"中\n","channel":"Guild","counts":{"a":1}})");
    EXPECT_EQ(JsonUtils::FromJson<Message>(general), HelloRead);

    const std::string strict = Serializer::Serialize(Hello);
    EXPECT_EQ(strict, R"({"text":"\u4e2d\n","channel":5,"reply":undefined,"counts":{"a":1,"b":undefined}})");
    EXPECT_EQ(Deserializer::Deserialize<Message>(strict), HelloRead);
    EXPECT_EQ(Deserializer::Deserialize<Message>(general), HelloRead);
}

TEST(Json, ReadsWhatOthersWrite) {
    EXPECT_EQ(JsonUtils::FromJson<Message>(R"({"text":null,"channel":5,"counts":[{"Key":"a","Value":1}],"more":[]})"),
              (Message{"", Channel::Guild, std::nullopt, {{"a", 1}}}));
    EXPECT_EQ(Deserializer::Deserialize<Message>(R"({"text":"a nil \" undefined","reply":nil,"counts":{"a":1e2}})"),
              (Message{"a nil \" undefined", Channel::World, std::nullopt, {{"a", 100}}}));
}

TEST(Json, BrokenTextsGiveNone) {
    const Quiet quiet;
    EXPECT_EQ(JsonUtils::FromJson<Message>("{"), std::nullopt);
    EXPECT_EQ(JsonUtils::FromJson<Message>(R"({"text":"a","channel":"Mars"})"), std::nullopt);
    EXPECT_EQ(quiet.Lines().size(), 2u);
    EXPECT_TRUE(quiet.Lines()[0].starts_with("json:{\n"));
    EXPECT_EQ(JsonUtils::FromJson<Value>(std::string(100000, '[')), std::nullopt);
    EXPECT_EQ(JsonUtils::FromJson<Value>(std::string(100000, '[') + std::string(100000, ']')), std::nullopt);
}
