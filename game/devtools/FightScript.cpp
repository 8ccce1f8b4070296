#include "game/devtools/FightScript.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "message/proto/mission_message_desc.pb.h"
#include <sstream>

using namespace proto;

namespace {
void Put(Ref<RoleBase> role, std::string_view side, int place) {
    if (!role) return;
    role->PosIndex = place;
    role->Render->Node().SetParent(Scenode::FindActive(Str(side, place)), false);
    role->Render->StandInLane(role->Lane());
}

FightUnitInfo& Describe(FightUnitInfo& unit, const std::string& id, int place, int life) {
    unit.set_id(id);
    unit.set_positionindex(static_cast<PositionIndex>(place));
    unit.set_hp(life);
    unit.set_hpmax(life);
    return unit;
}

void PlaceTeams(const FightScript& script, BattleReportRecordInfo& report) {
    for (int place = 0; place < static_cast<int>(script.heroes.size()); ++place) {
        HeroInfo hero;
        hero.set_templateid(script.heroes[static_cast<size_t>(place)]);
        hero.set_uuid(place + 1);
        if (hero.templateid() == 0) continue;
        Put(RoleManage::Instance().AddRole(hero), "Role", place);
        Describe(*report.add_fightunitinfoinitialattackers(), Str('H', place), place, script.life)
            .set_uuid(hero.uuid());
    }
    for (int place = 0; place < static_cast<int>(script.enemies.size()); ++place) {
        EnemyInfo enemy;
        enemy.set_templateid(script.enemies[static_cast<size_t>(place)]);
        enemy.set_positionindex(static_cast<PositionIndex>(place));
        if (enemy.templateid() == 0) continue;
        Put(RoleManage::Instance().AddRole(RoleManage::CreateID(), enemy), "Enemy", place);
        Describe(*report.add_fightunitinfoinitialdefenders(), Str('E', place), place, script.life);
    }
}

void Read(const std::string& turn, ActionReportRecordInfo& action) {
    std::istringstream words(turn);
    std::string owner, target, what;
    int skill = 0;
    words >> owner >> skill;
    RecordContentInfo* lasting = nullptr;
    RecordContentInfo& record = *action.add_recordcontentinfoexecuteactionreports();
    record.set_owner(owner);
    while (words >> target >> what) {
        const bool lasts = what[0] == 't';
        if (lasts && !lasting) {
            lasting = action.add_recordcontentinfostartactionreports();
            lasting->set_owner(owner);
        }
        ReportItemInfo& item = *(lasts ? *lasting : record).add_reportiteminfos();
        item.set_owner(owner);
        item.set_target(target);
        if (!lasts) item.set_skillid(skill);
        const auto number = [&](size_t from) { return ParseNumber<int>(what.substr(from)).value_or(0); };
        if (what == "miss") {
            item.set_dodgy(true);
        } else if (what[0] == 'b' || what[0] == 'x') {
            item.mutable_buffinfo()->set_buffid(number(1));
            item.mutable_buffinfo()->set_buffstatus(what[0] == 'b' ? ADD : REMOVE);
        } else if (lasts) {
            const size_t colon = what.find(':');
            item.mutable_buffinfo()->set_buffid(ParseNumber<int>(what.substr(1, colon - 1)).value_or(0));
            item.mutable_buffinfo()->set_buffstatus(ING);
            (*item.mutable_value())[HP] = what.substr(colon + 1);
        } else if (what[0] == 'a') {
            (*item.mutable_value())[ANGER] = what.substr(1);
        } else {
            item.set_fatal(what.back() == '!');
            (*item.mutable_value())[HP] = what.substr(0, what.size() - (what.back() == '!'));
        }
    }
}
}

GCMissionBattleReportBuf FightScript::Fight(int result) const {
    GCMissionBattleReportBuf message;
    BattleReportRecordInfo& report = *message.mutable_battlereportrecordinfo();
    report.set_battleresult(static_cast<BattleResult>(result));
    PlaceTeams(*this, report);
    RoundReportRecordInfo& round = *report.add_roundreportrecordinfos();
    for (const std::string& turn : turns) Read(turn, *round.add_actionreportrecordinfos());
    return message;
}
