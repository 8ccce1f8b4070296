#include "practice/campaign/Guide.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/campaign/Campaign.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
#include "tables/guide_condition.h"

using namespace proto;

namespace practice {
namespace {
/// At such a key step the client holds its own request back and tells only that the guide has ended.
struct KeyStep {
    int opens = 0;      // a mission
    int recruits = 0;   // a hero
    std::string raises; // "param": the hero and the level that come with the report
};
DESCRIBE(KeyStep, opens, recruits, raises)

/// Runs what is due at the end of a guide. If it is refused, it is undone and the player is told why, but the guide
/// ends all the same.
void Try(Player& player, const std::function<void(Replies&)>& due, Replies& replies) {
    World::Snapshot before(player.world);
    Replies answers(player);
    try {
        due(answers);
    } catch (const Refused& refused) {
        replies.Add(*refused.why);
        return;
    }
    before.Keep();
    replies.Add(std::move(answers));
}

/// Answers a request that the client would have sent.
void AnswerFor(Player& player, const google::protobuf::Message& request, Replies& replies) {
    Try(
        player, [&](Replies& answers) { (*Feature::FindAnswer(MessageIdOf(request)))(player, request, answers); },
        replies);
}

void Raise(Player& player, const std::string& heroAndLevel, Replies& replies) {
    const auto parts = StringPlus::SplitDelimiter(':', heroAndLevel);
    if (parts.size() != 2) return;
    CGHeroLeveUpBuf ask;
    ask.set_uuid(StringPlus::TByString<int64_t>(parts[0]));
    ask.set_uplevel(StringPlus::TByString<int>(parts[1]));
    AnswerFor(player, ask, replies);
}

void DoWhatWasHeldBack(Player& player, const GuideStepInfo& step, Replies& replies) {
    const auto& all = Data<std::map<int, KeyStep>>("places", "guides");
    const auto key = all.find(step.guideid());
    if (key == all.end()) return;
    if (key->second.opens) {
        CGOpenMissionBuf ask;
        const bool isWon = player.Of<Campaign>().won.contains(key->second.opens); // on another device
        ask.set_missionid(isWon ? 0 : key->second.opens);                         // 0: the next one
        ask.set_missionfighttype(NormalMode);
        AnswerFor(player, ask, replies);
    }
    if (key->second.recruits)
        Try(
            player, [&](Replies& answers) { RecruitThese(player, 1, {key->second.recruits}, answers); }, replies);
    if (!key->second.raises.empty()) Raise(player, step.param(), replies);
}

void Hear(Player& player, const CGGuideStepBuf& ask, Replies& replies) {
    const GuideStepInfo& step = ask.info();
    if (!DataBasePlus::GetDicInt<guide_conditionCSVData>().Find(step.guideid())) throw Refused();
    // Some guides report their end twice, and so does a client that lost the link before the answer came.
    if (player.Of<Guides>().states[step.guideid()] != END) {
        if (step.state() == END) DoWhatWasHeldBack(player, step, replies);
        player.Of<Guides>().states[step.guideid()] = step.state();
    }
    GCGuideStepBuf answer;
    *answer.mutable_info() = step;
    replies.Add(answer);
}

void ShowGuides(Player& player, GCGuideStepInitBuf& guides) {
    guides.set_isreconnect(player.isReturning);
    guides.set_noname(!player.Of<Profile>().isNamed);
    for (const auto& [guide, state] : player.Of<Guides>().states) {
        GuideStepInfo& info = *guides.add_info();
        info.set_guideid(guide);
        info.set_state(static_cast<GuideState>(state));
    }
}

void ShowProgress(Player& player, GCGuideMissionInfoBuf& progress) {
    for (const auto& [mission, times] : player.Of<Campaign>().won)
        if (IsNormal(mission)) progress.set_missionid(mission);
}

void AfterVictory(Player& player, const MissionWon&, Replies& replies) {
    GCGuideMissionInfoBuf progress;
    ShowProgress(player, progress);
    replies.Add(progress);
}

const Feature s_guide{Hear, ShowGuides, ShowProgress, AfterVictory};
}

void EndGuides(Player& player) {
    for (const guide_conditionCSVData& guide : DataBasePlus::GetDicInt<guide_conditionCSVData>())
        player.Of<Guides>().states[guide.Id] = END;
}
}
