#include "practice/Habits.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include <set>

using namespace proto;

namespace practice {
namespace {
/// What no client needs, by message: the protocol leaves its value open, or the request has it.
const std::map<std::string_view, std::set<std::string_view>> Unneeded{
    {"CommonItemInfo", {"bagId", "itemType", "orderId", "rarity", "singlePrice", "uuid"}},
    {"FriendInfo", {"isOnLine", "lastLogoutTime"}},
    {"GCAddFriendBuf", {"friendRoleUUID"}},
    {"GCAgreeAllFriendApplyBuf", {"friendRoleUUIDList"}},
    {"GCAgreeFriendApplyBuf", {"friendRoleUUID"}},
    {"GCBagUpdateBuf", {"bagId"}},
    {"GCChangeNameBuf", {"name"}},
    {"GCCleanMissionBuf", {"missionFightType", "missionId"}},
    {"GCDeleteFriendBuf", {"friendRoleUUID"}},
    {"GCDrawDailyQuestRewardBoxBuf", {"drawIndex", "rewardStatus"}},
    {"GCDrawMissionStageRewardBuf", {"drawIndex", "missionFightType", "missionStageId", "rewardStatus"}},
    {"GCEnterMissionStageMapBuf", {"missionFightType"}},
    {"GCFinishDailyQuestBuf", {"questId"}},
    {"GCFinishQuestBuf", {"questId"}},
    {"GCGuideStepInitBuf", {"isReconnect"}},
    {"GCMissionBattleReportBuf", {"missionFightType", "missionId"}},
    {"GCOpenMissionBuf", {"missionFightType", "missionId"}},
    {"GCOpenMissionStageBuf", {"missionFightType", "missionStageId", "nextStageId", "previousStageId"}},
    {"GCOpenMissionStoryBuf", {"missionFightType", "missionId"}},
    {"GCOpenRecruitBuf", {"recruitType"}},
    {"GCRechargeBuf", {"count"}},
    {"GCRefuseFriendApplyBuf", {"friendRoleUUID"}},
    {"GCRemoveItemBuf", {"bagId", "uuid"}},
    {"GCShopBuyBuf", {"shopId"}},
    {"MailInfo", {"deleteTime", "mailType", "updateTime"}},
    {"MissionInfo", {"missionIndex", "requireLevel"}},
    {"MissionStageRewardInfo", {"rewardInfo"}},
    {"QuestInfo", {"questType"}},
    {"RecruitPoolInfo", {"status"}},
    {"RedPointInfo", {"redPointNum"}},
    {"SimpleItemInfo", {"itemRarity", "orderId"}},
};

void Shorten(google::protobuf::Message& message) {
    const google::protobuf::Reflection& members = *message.GetReflection();
    const auto unneeded = Unneeded.find(message.GetDescriptor()->name());
    std::vector<const google::protobuf::FieldDescriptor*> present;
    members.ListFields(message, &present);
    for (const google::protobuf::FieldDescriptor* member : present) {
        if (unneeded != Unneeded.end() && unneeded->second.contains(member->name()))
            members.ClearField(&message, member);
        else if (member->is_map() || member->cpp_type() != member->CPPTYPE_MESSAGE)
            continue;
        else if (!member->is_repeated())
            Shorten(*members.MutableMessage(&message, member));
        else
            for (auto& each : *members.MutableRepeatedPtrField<google::protobuf::Message>(&message, member))
                Shorten(each);
    }
}

/// Names the first mission, chapter and mode in each answer of the campaign. Clients know them by their requests.
void Rename(google::protobuf::Message& message) {
    const google::protobuf::Descriptor& kind = *message.GetDescriptor();
    if (kind.file() != GCOpenMissionBuf::descriptor()->file()) return;
    for (const char* name : {"missionFightType", "missionId", "missionStageId", "nextStageId"})
        if (const auto* member = kind.FindFieldByName(name)) message.GetReflection()->SetInt32(&message, member, 1);
}

std::shared_ptr<const GCBagUpdateBuf> WholeBag(Player& player) {
    Replies bag(player);
    Feature::Scene().find(GC_BAG_UPDATE)->second(player, bag);
    return bag.Find<GCBagUpdateBuf>();
}
}

Replies Habits::Scene(Replies scene) const {
    if (tellsSceneBackwards) std::ranges::reverse(scene.All());
    return scene;
}

Replies Habits::Answer(const Replies::Message& request, Replies replies) const {
    const MessageKind* const kind = FindMessageKind(MessageIdOf(request));
    const auto isAnswer = [&](const Replies::Reply& reply) {
        return std::ranges::count(kind->answers, MessageIdOf(*reply.message)) > 0;
    };
    if (answersFirst) std::ranges::stable_partition(replies.All(), isAnswer);
    if (answersLast) std::ranges::stable_partition(replies.All(), std::not_fn(isAnswer));
    return replies;
}

std::shared_ptr<const Replies::Message> Habits::Message(Player& to,
                                                        std::shared_ptr<const Replies::Message> message) const {
    const int id = MessageIdOf(*message);
    if (tellsWholeBag && (id == GC_ITEM_UPDATE || id == GC_REMOVE_ITEM)) message = WholeBag(to);
    if (!isBrief && !namesAnything) return message;
    std::shared_ptr<Replies::Message> changed(message->New());
    changed->CopyFrom(*message);
    if (isBrief) Shorten(*changed);
    if (namesAnything) Rename(*changed);
    return changed;
}
}
