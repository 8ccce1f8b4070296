#include "client/protocol/Frames.h"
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
