#include "message/proto/common_message_desc.pb.h"
#include "message/proto/test_message_desc.pb.h"
#include "practice/Feature.h"

using namespace proto;

namespace practice {
namespace {
void Ping(Player& player, const CGPingBuf&, Replies& replies) {
    GCPingBuf answer;
    answer.set_pingtime(player.world.Now());
    replies.Add(answer);
}

void TellTime(Player& player, const CGTestStringBuf&, Replies& replies) {
    GCTestStringBuf answer;
    answer.set_teststring(Str(player.world.Now()));
    replies.Add(answer);
}

const Feature s_ping{Ping, TellTime};
}
}
