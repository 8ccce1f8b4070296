#include "game/badges/RedDotManage.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/files/RecordManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/toolbox/scene/ControlPlus.h"
#include "client/toolbox/scene/ResLoadManage.h"
#include "game/badges/BadgeEvents.h"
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
constexpr std::string_view BadgeName = "RedDot";
constexpr int DotPicture = 30011, NewPicture = 30103; // rows of client_atlas

void Draw(Image& badge, RedDotType type, UIRectPlus::Edge edge) {
    constexpr float Size = 24;
    badge.SetPicture(TexturePackerHelper::GetSprite(type == RedDotType::New ? NewPicture : DotPicture));
    UIRect& place = UIRect::Get(badge.Node());
    UIRectPlus::SetAnchorPoint(place, edge, Size);
    place.SetSize({Size, Size});
}

bool IsPlayerKnown() { return AttributeManager::UUID() != 0 || !AttributeManager::Name().empty(); }
/// The types that a message from the server lights. The bag knows its dot by itself.
template<class Message> std::set<RedPointType> Named(const Message& message) {
    std::set<RedPointType> types;
    for (const RedPointInfo& info : message.redpointinfolist())
        if (info.type() != BAG && (info.type() != MAIL || info.redpointstatus() == RED_POINT_STATUS_OPEN))
            types.insert(info.type());
    return types;
}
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
    std::set<RedPointType>& due = Instance().m_due;
    if (isDue == due.contains(type)) return;
    if (isDue)
        due.insert(type);
    else
        due.erase(type);
    EventFactoryClass::Broadcast(OP_GET_RED_POINT_UPDATE);
}

// The server's list only turns the dot for letters on. `MailManager`, which counts them, turns it off.

void RedDotManage::ReceiveList(const GCRedPointListBuf& list) {
    std::erase_if(m_due, [](RedPointType type) { return type != MAIL; });
    m_listed = Named(list);
    m_listed.erase(MISSION_REWARD_BOX); // the campaign finds them out itself
    if (m_listed.erase(MAIL)) m_due.insert(MAIL);
    if (NetDataManage::Get<GCRedPointUpdateBuf>()) m_due.merge(m_listed);
}

void RedDotManage::ReceiveUpdate(const GCRedPointUpdateBuf& update) {
    m_due.merge(std::exchange(m_listed, {}));
    m_due.merge(Named(update));
}

void RedDotManage::AddRedDot(RedDotType type, UIRect& rect, UIRectPlus::Edge edge) {
    if (const Ref<Scenode> badge = rect.Node().Find(BadgeName)) return badge->SetActive(true);
    Image& badge = ImagePlus::GetImage(rect.Node(), std::string(BadgeName));
    Draw(badge, type, edge);
    ResLoadManageAssist::Add<Image>(FirstCategory::RedDot, Str(BadgeName, Instance().m_drawn++), badge);
}
void RedDotManage::ChangeRedDot(RedDotType type, UIRect& rect, UIRectPlus::Edge edge) {
    if (const Ref<Scenode> badge = rect.Node().Find(BadgeName))
        Draw(*badge->Get<Image>(), type, edge);
    else
        AddRedDot(type, rect, edge);
}
void RedDotManage::RemoveRedDot(const UIRect& rect) {
    if (const Ref<Scenode> badge = rect.Node().Find(BadgeName)) badge->SetActive(false);
}

const std::string& RedDotManage::Record() {
    std::string name = Str(ReplaceAll(AttributeManager::Name(), "/", "%2F"), AttributeManager::UUID());
    std::string& last = Instance().m_record;
    if (!last.empty() && last != name) RecordManager::DeleteRecord(last); // features save all anew: OP_PLAYER_KNOWN
    return last = std::move(name);
}
std::string RedDotManage::GetRedDotIOData(RedPointType type) {
    if (!IsPlayerKnown()) return "";
    std::string text = RecordManager::GetStringRecord(Record(), KeyOf(type), "");
    return text == NoText ? "" : text;
}
void RedDotManage::SaveRedDotIO(RedPointType type, std::string_view txt) {
    if (IsPlayerKnown()) RecordManager::SaveRecord(Record(), KeyOf(type), txt);
}
void RedDotManage::ClearRedDotIO(RedPointType type) { SaveRedDotIO(type, NoText); }
