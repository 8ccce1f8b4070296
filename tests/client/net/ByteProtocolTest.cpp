#include "client/net/bytes/ByteProtocolService.h"
#include "tests/engine/Failure.h"
#include "tests/engine/Quiet.h"

namespace {
const std::string Schema = R"(
message m_Move_s
{
    required string who
    required int32 far
    repeated string names
    repeated Step steps
}
message m_Move_c
{
    required int8 small
    required int16 low
    required double exact
    required Step step
    repeated bool flags
}
message m_Ping_s
{
}
message Step
{
    required bool left
    required int16 length
}
message Step
{
    required string again
}
)";
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

struct ByteProtocolTest : testing::Test {
    const Quiet quiet;
    const std::shared_ptr<const ByteProtocol> protocol = std::make_shared<ByteProtocol>(Schema, "1405,Move\n7,Ping\n");
};
}

TEST_F(ByteProtocolTest, WritesFieldsInTheirOrder) {
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"protocol 有重复的Key! :Step"});
    EXPECT_EQ(protocol->Write("Ping", {}), Bytes("00 03 00 00 07"));
    EXPECT_EQ(protocol->Write("Move", Value::Map{}), Bytes("00 07 0e 05 7d 00 00 00 00")); // texts are never left out
    const Value::Map step{{"left", true}, {"length", "-2"}};
    EXPECT_EQ(
        protocol->Write(
            "Move",
            Value::Map{{"who", "A"}, {"far", 258}, {"names", Value::List{"b", "cd"}}, {"steps", Value::List{step}}}),
        Bytes("00 24 0e 05 7d 00 01 41 00 00 01 02 "    // A, 258
              "00 02 00 00 00 03 00 01 62 00 02 63 64 " // count, bytes of the texts alone, texts
              "00 01 00 00 00 07 00 00 00 03 01 ff fe"));
    EXPECT_EQ(Failure([&] { protocol->Write("Walk", {}); }),
              "ProtocolService GetSendByte Excepiton messageType is ->Walk<-\nProtocolInfo NOT Exist ->m_Walk_s<-");
}

TEST_F(ByteProtocolTest, ReadsWhatComesInAnyPieces) {
    const std::string message = Bytes("00 1a 0e 05 7d ff ff fe bf 64 7a e1 47 ae 14 7b 00 00 00 00 "
                                      "00 02 00 00 00 02 00 07");
    const std::string broken = Bytes("00 04 0e 05 7d ff"), unknown = Bytes("00 03 00 00 01"), tiny = Bytes("00 00");
    const std::string stream = message + broken + unknown + tiny + message;
    for (size_t split = 0; split < stream.size(); ++split) {
        ByteProtocolService codec(protocol);
        NetworkNews news;
        codec.SpiltMessage(stream.substr(0, split), news);
        codec.SpiltMessage(stream.substr(split), news);
        ASSERT_EQ(news.messages.size(), 2u) << split;
        EXPECT_EQ(news.messages[1].m_MessageType, "Move");
        EXPECT_EQ(WriteJson(news.messages[1].m_data),
                  R"({"small":255,"low":-2,"exact":-0.003,"step":{},"flags":[false,true]})");
    }
    EXPECT_EQ(Failure([&] { protocol->Read(broken); }),
              "AnalysisData Excepiton Data is ->Move<-\nFieldName:->low<-\nFieldType:->TYPE_int16<-\n"
              "RepeatType:->RT_equired<-\nCustomType:->Move<-\nthe message ends too early");
}
