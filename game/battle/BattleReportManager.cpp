#include "game/battle/BattleReportManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/NetDataManage.h"
#include "engine/object/Guard.h"
#include "game/battle/BattleEvents.h"
#include "game/battle/BattleTables.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/guide/GuideManager.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/skill_show.h"
#include "tables/skillconfig.h"

using namespace proto;

namespace {
using Records = google::protobuf::RepeatedPtrField<RecordContentInfo>;

std::vector<int64_t> Changes(const ReportItemInfo& item, ValueKey key) {
    const auto found = item.value().find(key);
    if (found == item.value().end()) return {};
    if (const auto number = ParseNumber<int64_t>(found->second)) return {*number};
    Log::Warning("a battle reports a change that is no number: ", found->second);
    return {};
}

MultiAttackReportItem Read(const ReportItemInfo& item) {
    return {.Defender = BattleRoleInfoMgr::Instance().GetRoleByFightID(item.target()),
            .Skillid = item.skillid(),
            .IsCritica = item.fatal(),
            .IsMissed = item.dodgy(),
            .Hp = Changes(item, HP),
            .Anger = Changes(item, ANGER),
            .buffId = item.buffinfo().buffid(),
            .buffStatus = static_cast<::BuffStatus>(item.buffinfo().buffstatus())};
}

template<class Row> const Row* Find(const TableById<Row>& table, int id, std::string_view what) {
    const Row* row = table.Find(id);
    if (!row) Log::Error("no ", what, " has the id ", id);
    return row;
}

void FindShows(MultiAttackSkillContent& stage) {
    if (stage.SkillId < 1) return;
    const BattleDataManager& tables = BattleDataManager::Tables();
    stage.SkillConfig = Find(tables.Skill, stage.SkillId, "skill");
    if (!stage.SkillConfig) return;
    const auto find = [&](int show) { return show == -1 ? nullptr : Find(tables.SkillShow, show, "show of a skill"); };
    stage.StartSkillShow = find(stage.SkillConfig->start_skill_show);
    stage.ExecuteSkillShow = find(stage.SkillConfig->execute_skill_show);
}

MultiAttackSkillContent ReadStage(const Records& records) {
    MultiAttackSkillContent stage;
    const std::string& owner = records[0].owner();
    stage.Atker = BattleRoleInfoMgr::Instance().GetRoleByFightID(owner);
    if (!stage.Atker) Log::Warning("nobody fights under the name ", owner);

    // Buffs come first, up to the first item without one. The last item that names a skill says which it is.
    bool lasts = true;
    std::set<const ReportItemInfo*> lasting;
    for (const RecordContentInfo& record : records)
        for (const ReportItemInfo& item : record.reportiteminfos()) {
            MultiAttackReportItem read = Read(item);
            lasts = lasts && read.buffStatus != ::BuffStatus::NoBuff;
            if (lasts && read.Defender) {
                if (read.buffStatus == ::BuffStatus::Ing) lasting.insert(&item);
                stage.LastingList.push_back(std::move(read));
            }
            if (item.skillid() <= 0) continue;
            stage.SkillId = item.skillid();
            break;
        }

    for (const RecordContentInfo& record : records)
        for (const ReportItemInfo& item : record.reportiteminfos()) {
            MultiAttackReportItem read = Read(item);
            if (!read.Defender) {
                Log::Warning("nobody fights under the name ", item.target());
                continue;
            }
            if (std::ranges::find(stage.Defer, read.Defender) == stage.Defer.end())
                stage.Defer.push_back(read.Defender);
            if (lasting.contains(&item)) read.Hp.clear(); // its life is in `LastingList`
            const bool isHit = item.skillid() != 0 && item.skillid() == stage.SkillId && item.owner() == owner;
            (isHit ? stage.SkillReportList : stage.NoskillReportList).push_back(std::move(read));
        }
    FindShows(stage);
    return stage;
}
}

bool BattleReportManager::RecvReport() {
    stages.clear();
    BattleRet = ::BattleResult::Tie;
    const auto report = NetDataManage::Get<GCMissionBattleReportBuf>();
    if (!report) {
        Log::Error("BattleInfo数据出错，请查看接收数据是否有误");
        return false;
    }
    if (!Guard("reading a battle", [&] { ProcessRoundData(report->battlereportrecordinfo()); })) return false;
    GuideManager::Instance().CheckMainTiggerState(GuideManager::ScreenChanged);
    EventFactoryClass::Broadcast(OP_BATTLE_NEW_START);
    return true;
}

void BattleReportManager::ProcessRoundData(const BattleReportRecordInfo& report) {
    BattleRet = static_cast<::BattleResult>(report.battleresult());
    BattleRoleInfoMgr::Instance().InitUnits(report);
    for (const RoundReportRecordInfo& round : report.roundreportrecordinfos())
        for (const ActionReportRecordInfo& action : round.actionreportrecordinfos())
            for (const Records* records :
                 {&action.recordcontentinfostartactionreports(), &action.recordcontentinfotargetactionreports(),
                  &action.recordcontentinfoexecuteactionreports(), &action.recordcontentinfodefenceactionreports(),
                  &action.recordcontentinfoendactionreports()})
                if (!records->empty()) stages.push_back(ReadStage(*records));
}
