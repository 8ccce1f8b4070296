#include "message/proto/guide_message_desc.pb.h"
#include "practice/Campaign.h"

using namespace proto;

namespace practice {
namespace {
void ShowGuides(Player& player, GCGuideStepInitBuf& guides) { guides.set_noname(!player.Of<Profile>().isNamed); }

void ShowProgress(Player& player, GCGuideMissionInfoBuf& progress) {
    const auto& won = player.Of<Campaign>().won;
    if (!won.empty()) progress.set_missionid(won.rbegin()->first);
}

const Feature s_guide{ShowGuides, ShowProgress};
}
}
