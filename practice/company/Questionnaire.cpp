#include "message/proto/question_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/company/Mail.h"

using namespace proto;

namespace practice {
namespace {
struct QuestionnaireRules {
    std::string page;
    int reward, mail;
};
DESCRIBE(QuestionnaireRules, page, reward, mail)
const QuestionnaireRules& Rules() { return Data<QuestionnaireRules>("places", "questionnaire"); }

constexpr int RewardIsTaken = 41012; // a row of the table sys_lang_sheet

struct Answers {
    int status = REWARD_LOCKED;
};
DESCRIBE(Answers, status)

void Show(Player& player, GCQuestionAddressBuf& offer) {
    offer.set_address(Str(player.world.webAddress, "/", Rules().page));
    *offer.mutable_rewardinfo() = practice::Show(Reward(Rules().reward));
    offer.set_rewardstatus(static_cast<RewardStatus>(player.Of<Answers>().status));
}

/// The answers on the page are not read: opening it counts as answering.
void Press(Player& player, const CGQuestionButtonBuf& ask, Replies& replies) {
    int& status = player.Of<Answers>().status;
    if (ask.buttontype() == LEVEL_FOR && status == REWARD_LOCKED) {
        status = REWARD_GETABLE;
    } else if (ask.buttontype() == REWARD && status == REWARD_GETABLE) {
        status = REWARD_GETED;
        SendMail(player, Rules().mail, {player.Of<Profile>().name}, Reward(Rules().reward), replies);
    } else {
        throw Refused(RewardIsTaken);
    }
    GCQuestionAddressBuf offer;
    Show(player, offer);
    replies.Add(offer);
}

const Feature s_questionnaire{Show, Press};
}
}
