#include "game/campaign/LevelChapterInformation.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/Fill.h"
#include "client/values/MathPlus.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/MissionRedDots.h"
#include "game/player/MainFuncLockManager.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/missions_hard_level.h"
#include "tables/missions_hard_map.h"
#include "tables/missions_normal_level.h"
#include "tables/missions_normal_map.h"

using namespace proto;

namespace {
/// The mission that the answered order was about. At a key step of the tutorial there is none: then it is the chosen
/// one.
template<class Order> int OrderedMission() {
    const auto order = Requests::Answered<Order>();
    return order ? order->missionid() : Campaign().GetMissionId();
}

// These change the stored chapter by what the player does in it.

/// Reports the sweeps, and counts them among those of the day.
void CountSweeps(const GCCleanMissionBuf& answer) {
    const int swept = OrderedMission<CGCleanMissionBuf>();
    BuryManager::Send("game_event", "pve_endSweep", {{"id", Str(swept)}, {"time", Str(answer.rewardlist_size())}});
    const auto stage = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!stage) return;
    GCOpenMissionStageBuf changed = *stage;
    for (MissionInfo& mission : *changed.mutable_missioninfolist())
        if (mission.missionid() == swept) mission.set_count(IntPlus::Add(mission.count(), answer.rewardlist_size()));
    NetDataManage::Add(std::move(changed));
}
void EmptyChest() {
    const auto order = Requests::Answered<CGDrawMissionStageRewardBuf>();
    if (!order) return;
    MissionRedDots::Instance().RemoveStageRewardRodDot(order->missionfighttype(), order->missionstageid());
    const auto stage = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!stage || order->missionstageid() != Campaign().MissionStageId || !Campaign().IsPresent(*stage) ||
        order->drawindex() >= stage->missionstagerewardinfolist_size())
        return;
    GCOpenMissionStageBuf changed = *stage;
    changed.mutable_missionstagerewardinfolist(order->drawindex())->set_rewardstatus(REWARD_GETED);
    NetDataManage::Add(std::move(changed));
}

/// False for an answer about a chapter or mode that the player has left meanwhile: the next one is on its way.
template<class Answer> bool IsPresent(const Answer& answer) { return Campaign().IsPresent(answer); }

const ServerMessages s_messages{[] {
    On<GCEnterMissionStageMapBuf>(
        [] {
            EventFactoryClass::Broadcast(OP_MISSION_STAGE_MAP);
            EventFactoryClass::Broadcast(OP_GC_ENTER_MISSION_STAGE_MAP);
        },
        &IsPresent);
    On<GCOpenMissionStageBuf>(
        [](const GCOpenMissionStageBuf& stage) {
            MissionRedDots::Instance().ReceiveStage(stage);
            EventFactoryClass::Broadcast(OP_OPEN_MISSION_STAGE);
            EventFactoryClass::Broadcast(OP_GC_OPEN_MISSION_STAGE);
        },
        &IsPresent);
    On<GCDrawMissionStageRewardBuf>([] {
        EmptyChest();
        EventFactoryClass::Broadcast(OP_MISSION_TREASURE_REWARD_OK);
    });
    On<GCCleanMissionBuf>([](const GCCleanMissionBuf& answer) {
        CountSweeps(answer);
        EventFactoryClass::Broadcast(OP_CHANGE_FARMING);
    });
}};

template<class Request> Request AskFor(LevelType type) {
    Request request;
    request.set_timestamp(1);
    request.set_missionfighttype(static_cast<int>(type == LevelType::OP_OPERATING ? type : LevelType::OP_ORDINARY));
    return request;
}

template<class Row> const Row* RowOf(int id) { return DataBasePlus::GetDicInt<Row>().Find(id); }

/// Runs `use` on the row that the present mode has for a key, or gives nothing.
template<class Normal, class Hard, class Use> auto InMode(LevelType type, int key, Use use) {
    if (type == LevelType::OP_OPERATING) {
        const auto row = RowOf<Hard>(key);
        return row ? use(*row) : decltype(use(*row)){};
    }
    const auto row = RowOf<Normal>(key);
    return row ? use(*row) : decltype(use(*row)){};
}
template<class Use> auto OfLevel(LevelType type, int key, Use use) {
    return InMode<missions_normal_levelCSVData, missions_hard_levelCSVData>(type, key, use);
}
template<class Use> auto OfMap(LevelType type, int key, Use use) {
    return InMode<missions_normal_mapCSVData, missions_hard_mapCSVData>(type, key, use);
}
}

bool LevelChapterInformation::GetHardIsOpen() { return MainFuncLockManager::IsOpen(201); }

int LevelChapterInformation::CountChapters() const {
    return static_cast<int>(IsHard() ? DataBasePlus::GetDicInt<missions_hard_mapCSVData>().size()
                                     : DataBasePlus::GetDicInt<missions_normal_mapCSVData>().size());
}

bool LevelChapterInformation::IsPresent(const GCOpenMissionStageBuf& chapter) const {
    const auto& missions = chapter.missioninfolist();
    return missions.empty() || !MissionStageId || GetStageOf(missions[0].missionid()) == MissionStageId;
}
bool LevelChapterInformation::IsPresent(const GCEnterMissionStageMapBuf& map) const {
    const auto& chapters = map.missionstageinfolist();
    return chapters.empty() || OfMap(type, chapters[0].missionstageid(), [](const auto&) { return true; });
}

void LevelChapterInformation::Play() {
    if (const auto order = Requests::Answered<CGOpenMissionBuf>())
        type = static_cast<LevelType>(order->missionfighttype());
    played = OrderedMission<CGOpenMissionBuf>();
    if (const int stage = GetStageOf(played)) MissionStageId = stage;
}

void LevelChapterInformation::SendEnterMissionStageMapNet() const {
    NetworkManager::Send(AskFor<CGEnterMissionStageMapBuf>(type));
}
void LevelChapterInformation::SendOpenMissionNet(int stageId) {
    MissionStageId = stageId;
    auto request = AskFor<CGOpenMissionStageBuf>(type);
    request.set_missionstageid(stageId);
    NetworkManager::Send(request);
}
void LevelChapterInformation::SendOpenMission() const {
    auto request = AskFor<CGOpenMissionBuf>(type);
    request.set_missionid(GetMissionId());
    NetworkManager::Send(request);
}
void LevelChapterInformation::SendDrawMissionStageRewardNet(int chest) const {
    auto request = AskFor<CGDrawMissionStageRewardBuf>(type);
    request.set_missionstageid(MissionStageId);
    request.set_drawindex(chest);
    NetworkManager::Send(request);
}
void LevelChapterInformation::SendCleanMission(int num) const {
    auto request = AskFor<CGCleanMissionBuf>(type);
    request.set_missionid(GetMissionId());
    request.set_num(num);
    NetworkManager::Send(request);
}

std::shared_ptr<const MissionInfo> LevelChapterInformation::GetMissionData() const {
    const auto stage = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!stage || !IsPresent(*stage) || nowIndex < 0 || nowIndex >= stage->missioninfolist_size()) return nullptr;
    return {stage, &stage->missioninfolist(nowIndex)};
}
int LevelChapterInformation::GetMissionId() const {
    const auto mission = GetMissionData();
    return mission ? mission->missionid() : 0;
}
MissionContent LevelChapterInformation::GetContent(int missionId) const {
    return OfLevel(type, missionId, [](const auto& row) {
        const bool isFight = row.enemyarmytemplateid != 0;
        return MissionContent{isFight, isFight ? 0 : static_cast<int>(row.storyid), row.mapresID};
    });
}
int LevelChapterInformation::GetFarmingNum() const {
    const auto mission = GetMissionData();
    return mission ? std::max(mission->count(), 0) : 0;
}
int LevelChapterInformation::NextIndex() {
    const int next = nowIndex + 1;
    const auto stage = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (stage && next < stage->missioninfolist_size() &&
        stage->missioninfolist(next).missionstatus() == MISSION_STATUS_LOCKED)
        nowIndex = next;
    return next;
}

const missions_normal_levelCSVData* LevelChapterInformation::GetNormalLevel(int missionId) const {
    return IsHard() ? nullptr : RowOf<missions_normal_levelCSVData>(missionId);
}
const missions_hard_levelCSVData* LevelChapterInformation::GetHardLevel(int missionId) const {
    return IsHard() ? RowOf<missions_hard_levelCSVData>(missionId) : nullptr;
}
int LevelChapterInformation::GetStageOf(int missionId) const {
    return OfLevel(type, missionId, [](const auto& row) { return static_cast<int>(row.stageid); });
}
int LevelChapterInformation::GetNextStage() const {
    return OfMap(type, MissionStageId, [](const auto& row) { return static_cast<int>(row.nextmissionstageid); });
}
int LevelChapterInformation::GetRequiredLevel(int missionId) const {
    return OfLevel(type, missionId, [](const auto& row) { return static_cast<int>(row.requirelevel); });
}

std::string LevelChapterInformation::GetChapterName(int stageId) const {
    return OfMap(type, stageId, [](const auto& row) { return LanguageManage::GetLang(row.language_id); });
}
std::shared_ptr<Sprite> LevelChapterInformation::GetChapterIcon(int stageId) const {
    return OfMap(type, stageId, [](const auto& row) { return TexturePackerHelper::GetSprite(row.chaptericon); });
}
std::shared_ptr<Sprite> LevelChapterInformation::GetChapterBackground() const {
    return OfMap(type, MissionStageId, [](const auto& row) { return IconFeatures::GetSprite(row.background); });
}
std::string LevelChapterInformation::GetChapterNoText(int stageId) const {
    return OfMap(type, stageId, [](const auto& row) { return row.C_name; });
}
std::string LevelChapterInformation::GetChapterDesc() const {
    return OfMap(type, MissionStageId, [](const auto& row) { return row.Desc; });
}
std::string LevelChapterInformation::GetMissionName(int missionId) const {
    return OfLevel(type, missionId, [&](const auto& row) {
        std::string name = LanguageManage::GetLang(row.namelangiId);
        if (!IsHard()) name = ReplaceAll(name, "#d", Str(row.index));
        return Str(name, " ", LanguageManage::GetLang(row.desclangid));
    });
}
std::string LevelChapterInformation::GetUpName() const {
    return OfLevel(type, GetMissionId(), [](const auto& row) { return LanguageManage::GetLang(row.namelangiId); });
}
std::string LevelChapterInformation::GetDownName() const {
    return OfLevel(type, GetMissionId(), [](const auto& row) { return LanguageManage::GetLang(row.desclangid); });
}
