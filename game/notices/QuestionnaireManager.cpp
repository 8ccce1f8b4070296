#include "game/notices/QuestionnaireManager.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "game/notices/NoticeEvents.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/question_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCQuestionAddressBuf>([](const GCQuestionAddressBuf& questionnaire) {
        if (questionnaire.rewardstatus() != REWARD_GETED) return;
        EventFactoryClass::Broadcast(OP_QUESTIONNAIRE_GETEWARD, questionnaire);
        EventFactoryClass::Broadcast(OP_QUESTION_UPDAT);
        if (Requests::Answered<CGQuestionButtonBuf>()) GetItemWindow::OpenWindow(questionnaire.rewardinfo());
    });
}};
}

bool QuestionnaireManager::GetRewardGeted() {
    const auto questionnaire = NetDataManage::Get<GCQuestionAddressBuf>();
    return !questionnaire || questionnaire->rewardstatus() == REWARD_GETED || questionnaire->address().empty();
}
