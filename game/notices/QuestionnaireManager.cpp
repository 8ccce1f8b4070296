#include "game/notices/QuestionnaireManager.h"
#include "client/messaging/ServerMessages.h"
#include "game/notices/NoticeEvents.h"
#include "message/proto/question_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCQuestionAddressBuf>([](const GCQuestionAddressBuf& questionnaire) {
        if (questionnaire.rewardstatus() == REWARD_GETED)
            EventFactoryClass::Broadcast(OP_QUESTIONNAIRE_GETEWARD, questionnaire);
    });
}};
}

bool QuestionnaireManager::GetRewardGeted() {
    const auto questionnaire = NetDataManage::Get<GCQuestionAddressBuf>();
    return !questionnaire || questionnaire->rewardstatus() == REWARD_GETED || questionnaire->address().empty();
}
