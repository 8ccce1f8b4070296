#include "practice/company/Questions.h"

using namespace proto;

namespace practice {
namespace {
void Answer(Player& player, const CGSelectOptionBuf& ask, Replies& replies) {
    Announce(player, OptionSelected{ask.tag(), ask.selected()}, replies);
}

const Feature s_questions{Answer};
}

void AskPlayer(ClientHitWindowType window, OptionDlgType type, int64_t number, const std::string& tag,
               Replies& replies) {
    GCShowOptionDlgBuf question;
    question.set_clienthitwindowtype(window);
    question.set_optiondlgtype(type);
    question.add_args(Str("4|", number));
    question.set_tag(tag);
    question.set_okbutton(true);
    question.set_cancelbutton(true);
    replies.Add(question);
}
}
