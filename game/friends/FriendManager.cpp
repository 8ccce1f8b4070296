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
FriendManager::Friends ById(const google::protobuf::RepeatedPtrField<FriendInfo>& list) {
    FriendManager::Friends friends;
    for (const FriendInfo& info : list) friends[info.roleinfo().roleuuid()] = std::make_shared<FriendInfo>(info);
    return friends;
}

FriendManager& Friends() { return FriendManager::Instance(); }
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

void FriendManager::InitFriendList(const GCFriendListBuf& list) {
    m_friends = ById(list.friendlist());
    m_maxFriend = list.maxfriendnum();
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::InitFriendApplyList(const GCFriendApplyListBuf& list) {
    m_applications = ById(list.friendlist());
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDAPPLY);
}
void FriendManager::InitFriendFindList(const GCFindFriendBuf& list) {
    m_found = ById(list.friendlist());
    if (m_found.empty()) CommonUtil::ShowTip("无搜索结果");
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDFIND);
}
void FriendManager::RemoveFriendById(int64_t uuid) {
    m_friends.erase(uuid);
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::AddFriendById(int64_t uuid) {
    const auto asked = m_applications.find(uuid);
    if (asked == m_applications.end()) return SendGetFriendList(); // that list has come anew, without the new friend
    m_friends[uuid] = asked->second;
    EventFactoryClass::Broadcast(OP_UPDATE_FRIEND);
}
void FriendManager::SetApplyInFriendFindListByID(int64_t uuid) {
    if (const auto found = m_found.find(uuid); found != m_found.end()) found->second->set_isapply(true);
    EventFactoryClass::Broadcast(OP_UPDATE_FRIENDFIND);
}
