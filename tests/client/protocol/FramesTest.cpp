#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"

namespace {
std::string Frame(std::initializer_list<int> bytes) { return std::string(bytes.begin(), bytes.end()); }
}

TEST(Frames, WritesEnvelopesWithTheirLength) {
    EXPECT_EQ(WriteFrame(0, ""), Frame({0, 0, 0, 0}));
    EXPECT_EQ(WriteFrame(1503, ""), Frame({0, 0, 0, 3, 0x08, 0xDF, 0x0B}));
    proto::CGEnterSceneBuf enter;
    enter.set_timestamp(1);
    EXPECT_EQ(WriteFrame(enter), Frame({0, 0, 0, 7, 0x08, 0xED, 0x07, 0x5A, 2, 0x08, 1}));
    EXPECT_EQ(WriteFrame(1005, std::string(294, 'x')).substr(0, 4), Frame({0, 0, 1, 0x2C}));
}

/// Otherwise the player who owns so many could never log in again.
TEST(Frames, HaveRoomForTheLongestListOfHeroes) {
    constexpr int Most = 5000;
    proto::GCHeroListBuf one;
    proto::HeroInfo& hero = *one.add_heroinfolist();
    hero.set_uuid(INT64_MAX);
    hero.set_templateid(100'000);
    hero.set_level(100);
    const auto& properties = *proto::RoleProperty_descriptor();
    for (int i = 0; i < properties.value_count(); ++i)
        (*hero.mutable_properties())[properties.value(i)->number()] = "123456";
    std::string all; // lists behind each other are read as one
    for (int i = 0; i < Most; ++i) all += one.SerializeAsString();

    FrameCutter cutter;
    cutter.Add(WriteFrame(MessageIdOf(one), all));
    std::string_view envelope;
    ASSERT_TRUE(cutter.Next(envelope));
    const auto read = ParseMessage<proto::GCHeroListBuf>(all);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->heroinfolist_size(), Most);
}
