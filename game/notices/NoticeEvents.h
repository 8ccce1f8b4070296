#pragma once
#include "client/events/EventCode.h"

namespace proto {
class GCQuestionAddressBuf;
}

// Events about announcements and questionnaires.
inline constexpr EventCode<proto::GCQuestionAddressBuf> OP_QUESTIONNAIRE_GETEWARD{2304};
inline constexpr EventCode<> OP_ANNOUNCEMENT_HIDEEFFECT{2305}, OP_ANNOUNCEMENT_SHOWEFFECT{2306},
    OP_QUESTION_UPDAT{4225};
