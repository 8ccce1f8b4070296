#include "game/notices/QuestionnaireManager.h"
#include "client/messaging/ServerMessages.h"
#include "game/notices/NoticeEvents.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/question_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
struct State : OfLogin<State> {
    bool hasReward = false; // which the player hasn't got yet
};

const ServerMessages s_messages{[] {
    On<GCQuestionAddressBuf>([](const GCQuestionAddressBuf& questionnaire) {
        const bool isGot = questionnaire.rewardstatus() == REWARD_GETED;
        const bool isNew = std::exchange(State::Instance().hasReward, !isGot) && isGot;
        if (!isGot) return;
        EventFactoryClass::Broadcast(OP_QUESTIONNAIRE_GETEWARD, questionnaire);
        EventFactoryClass::Broadcast(OP_QUESTION_UPDAT);
        if (isNew) GetItemWindow::OpenWindow(questionnaire.rewardinfo());
    });
}};
}

bool QuestionnaireManager::GetRewardGeted() {
    const auto questionnaire = NetDataManage::Get<GCQuestionAddressBuf>();
    return !questionnaire || questionnaire->rewardstatus() == REWARD_GETED || questionnaire->address().empty();
}
