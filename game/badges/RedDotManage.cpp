#include "game/badges/RedDotManage.h"
#include "client/files/RecordManager.h"
#include "client/messaging/ServerMessages.h"
#include "engine/device/Web.h"
#include "game/badges/BadgeEvents.h"
#include "game/campaign/MissionRedDots.h"
#include "game/player/AttributeManager.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include <algorithm>

using namespace proto;

namespace {
constexpr struct {
    MainInterfaceRPEntry entry;
    RedPointType type;
} Causes[] = {
    {MainInterfaceRPEntry::LevelEntry, MISSION_REWARD_BOX},
    {MainInterfaceRPEntry::CardEntry, NEW_HREO},
    {MainInterfaceRPEntry::QuestEntry, QUEST},
    {MainInterfaceRPEntry::QuestEntry, ACTIVITY},
    {MainInterfaceRPEntry::StarEntry, HERO_LEVELUP},
    {MainInterfaceRPEntry::MailEntry, MAIL},
    {MainInterfaceRPEntry::BagEntry, BAG},
};
constexpr std::string_view NoText = "null";

/// Players choose their names, and the record's is that of a file.
std::string RecordName() { return Str(UrlEncode(AttributeManager::Name()), AttributeManager::UUID()); }
std::string KeyOf(RedPointType type) { return EnumName(RedPointType_descriptor(), type); }

const ServerMessages s_messages{[] {
    On<GCRedPointListBuf>([](const GCRedPointListBuf& list) {
        RedDotManage::Instance().ReceiveList(list);
        EventFactoryClass::Broadcast(OP_GET_RED_POINT);
    });
    On<GCRedPointUpdateBuf>([](const GCRedPointUpdateBuf& update) {
        RedDotManage::Instance().ReceiveUpdate(update);
        EventFactoryClass::Broadcast(OP_GET_RED_POINT_UPDATE);
    });
}};
}

bool RedDotManage::CheckRedPointStatus(MainInterfaceRPEntry entry) {
    return std::ranges::any_of(
        Causes, [&](const auto& cause) { return cause.entry == entry && Instance().m_due.contains(cause.type); });
}

void RedDotManage::Set(RedPointType type, bool isDue) {
    if (isDue)
        Instance().m_due.insert(type);
    else
        Instance().m_due.erase(type);
}

void RedDotManage::ReceiveList(const GCRedPointListBuf& list) {
    m_due.clear();
    std::string missions, chests; // of which the list may say nothing, as for another player
    for (const RedPointInfo& info : list.redpointinfolist()) switch (info.type()) {
        case NEW_MISSION: missions = info.param(); break;
        case MISSION_REWARD_BOX: chests = info.param(); break;
        default: m_due.insert(info.type());
        }
    MissionRedDots::Instance().InitNewLevelRedDot(missions);
    MissionRedDots::Instance().InitStageRewardRedDot(chests);
}

void RedDotManage::ReceiveUpdate(const GCRedPointUpdateBuf& update) {
    for (const RedPointInfo& info : update.redpointinfolist()) {
        if (info.type() == NEW_MISSION) MissionRedDots::Instance().NetRefreshNewLevelRedDot(info.param());
        m_due.insert(info.type());
    }
}

std::string RedDotManage::GetRedDotIOData(RedPointType type) {
    std::string text = RecordManager::GetStringRecord(RecordName(), KeyOf(type), "");
    return text == NoText ? "" : text;
}
void RedDotManage::SaveRedDotIO(RedPointType type, std::string_view txt) {
    RecordManager::SaveRecord(RecordName(), KeyOf(type), txt);
}
void RedDotManage::ClearRedDotIO(RedPointType type) { SaveRedDotIO(type, NoText); }
