#include "practice/company/Questions.h"
#include "message/proto/common_message_desc.pb.h"

using namespace proto;

namespace practice {
namespace {
void Answer(Player& player, const CGSelectOptionBuf& ask, Replies& replies) {
    Announce(player, OptionSelected{ask.tag(), ask.selected()}, replies);
}

const Feature s_questions{Answer};
}
}
