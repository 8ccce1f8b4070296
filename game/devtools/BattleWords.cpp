#include "game/devtools/BattleWords.h"
#include "message/proto/battle_message_desc.pb.h"

using namespace proto;

BattleWords::Line BattleWords::AddAttackerAndVictim(const std::string& attacker, const ReportItemInfo& reportItem) {
    Line line{{.type = TextDataType::AttackerName, .txt = attacker},
              {.txt = "对"},
              {.type = TextDataType::VictimName, .txt = reportItem.target()},
              {.txt = "释放了"}};
    if (reportItem.dodgy())
        line.push_back({.txt = ",未命中"});
    else if (const auto damage = reportItem.value().find(HP); damage != reportItem.value().end())
        line.push_back(
            {.type = TextDataType::damage, .txt = Str(reportItem.fatal() ? ",暴击" : "", ",伤害", damage->second)});
    return line;
}

std::vector<BattleWords::Line> BattleWords::Of(const BattleReportRecordInfo& battle) {
    std::vector<Line> lines;
    for (const RoundReportRecordInfo& round : battle.roundreportrecordinfos())
        for (const ActionReportRecordInfo& turn : round.actionreportrecordinfos())
            for (const RecordContentInfo& act : turn.recordcontentinfoexecuteactionreports())
                for (const ReportItemInfo& item : act.reportiteminfos())
                    lines.push_back(AddAttackerAndVictim(act.owner(), item));
    return lines;
}
