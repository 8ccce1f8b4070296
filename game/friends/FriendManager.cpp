#include "game/friends/FriendManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/ui/common/CommonUtil.h"
#include "game/friends/FriendEvents.h"
#include "message/proto/friend_message_desc.pb.h"

using namespace proto;

namespace {
template<class Ask> void SendFor(int64_t uuid) {
    Ask ask;
    ask.set_friendroleuuid(uuid);
    NetworkManager::Send(ask);
}
int64_t NumberOf(const std::shared_ptr<FriendInfo>& player) { return player->roleinfo().roleuuid(); }
/// Whoever is there already keeps his place.
void Put(FriendManager::Friends& list, const std::shared_ptr<FriendInfo>& player) {
    const auto known = std::ranges::find(list, NumberOf(player), NumberOf);
    if (known == list.end())
        list.push_back(player);
    else
        *known = player;
}
FriendManager::Friends Read(const google::protobuf::RepeatedPtrField<FriendInfo>& list) {
    FriendManager::Friends friends;
    for (const FriendInfo& info : list) Put(friends, std::make_shared<FriendInfo>(info));
    return friends;
}

const ServerMessages s_messages{[] {
    On<GCFriendListBuf>(&FriendManager::InitFriendList);
    On<GCFriendApplyListBuf>(&FriendManager::InitFriendApplyList);
    On<GCFindFriendBuf>(&FriendManager::InitFriendFindList);
    On<GCDeleteFriendBuf>([](const GCDeleteFriendBuf& gone) { Friends().RemoveFriendById(gone.friendroleuuid()); });
    On<GCAddFriendBuf>(
        [](const GCAddFriendBuf& asked) { Friends().SetApplyInFriendFindListByID(asked.friendroleuuid()); });
    On<GCAgreeFriendApplyBuf>([](const GCAgreeFriendApplyBuf& agreed) {
        Friends().AddFriendById(agreed.friendroleuuid());
        FriendManager::SendGetFriendApplyList();
    });
    On<GCRefuseFriendApplyBuf>([](const auto&) { FriendManager::SendGetFriendApplyList(); });
    On<GCRefuseAllFriendApplyBuf>([](const auto&) { FriendManager::SendGetFriendApplyList(); });
    On<GCAgreeAllFriendApplyBuf>([](const auto&) {
        FriendManager::SendGetFriendApplyList();
        FriendManager::SendGetFriendList();
    });
}};
}

void FriendManager::SendGetFriendList() { NetworkManager::Send(CGFriendListBuf()); }
void FriendManager::SendGetFriendApplyList() { NetworkManager::Send(CGFriendApplyListBuf()); }
void FriendManager::SendAddFriend(int64_t uuid) { SendFor<CGAddFriendBuf>(uuid); }
void FriendManager::SendAgreeFriendApply(int64_t uuid) { SendFor<CGAgreeFriendApplyBuf>(uuid); }
void FriendManager::SendRefuseFriendApply(int64_t uuid) { SendFor<CGRefuseFriendApplyBuf>(uuid); }
void FriendManager::SendAgreeAllFriendApply() { NetworkManager::Send(CGAgreeAllFriendApplyBuf()); }
void FriendManager::SendRefuseAllFriendApply() { NetworkManager::Send(CGRefuseAllFriendApplyBuf()); }
void FriendManager::SendDeleteFriend(int64_t uuid) { SendFor<CGDeleteFriendBuf>(uuid); }
void FriendManager::SendFindFriend(std::string content) {
    CGFindFriendBuf ask;
    ask.set_content(std::move(content));
    NetworkManager::Send(ask);
}

bool FriendManager::IsFriend(int64_t uuid) const { return std::ranges::count(m_friends, uuid, NumberOf) > 0; }

void FriendManager::InitFriendList(const GCFriendListBuf& list) {
    m_friends = Read(list.friendlist());
    m_maxFriend = list.maxfriendnum();
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::InitFriendApplyList(const GCFriendApplyListBuf& list) {
    m_applications = Read(list.friendlist());
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDAPPLY);
}
void FriendManager::InitFriendFindList(const GCFindFriendBuf& list) {
    m_found = Read(list.friendlist());
    if (m_found.empty()) CommonUtil::ShowTip("无搜索结果");
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDFIND);
}
void FriendManager::RemoveFriendById(int64_t uuid) {
    std::erase_if(m_friends, [uuid](const auto& player) { return NumberOf(player) == uuid; });
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::AddFriendById(int64_t uuid) {
    const auto asked = std::ranges::find(m_applications, uuid, NumberOf);
    if (asked == m_applications.end()) return SendGetFriendList(); // that list has come anew, without the new friend
    Put(m_friends, *asked);
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::SetApplyInFriendFindListByID(int64_t uuid) {
    const auto found = std::ranges::find(m_found, uuid, NumberOf);
    if (found != m_found.end()) (*found)->set_isapply(true);
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDFIND);
}
