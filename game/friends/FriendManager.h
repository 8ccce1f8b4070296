#pragma once
#include "client/messaging/Login.h"
#include <memory>
#include <vector>

namespace proto {
class FriendInfo;
class GCFindFriendBuf;
class GCFriendApplyListBuf;
class GCFriendListBuf;
}

/// The player's friends, the players who ask to become one, and those who were found by name. All come from the server.
class FriendManager : public OfLogin<FriendManager> {
public:
    using Friends = std::vector<std::shared_ptr<proto::FriendInfo>>; // in the server's order

    static void SendGetFriendList();
    static void SendGetFriendApplyList();
    static void SendAddFriend(int64_t uuid);
    static void SendAgreeFriendApply(int64_t uuid);
    static void SendRefuseFriendApply(int64_t uuid);
    static void SendAgreeAllFriendApply();
    static void SendRefuseAllFriendApply();
    static void SendDeleteFriend(int64_t uuid);
    static void SendFindFriend(std::string content);

    const Friends& GetFriendList() const { return m_friends; }
    const Friends& GetFriendApplyList() const { return m_applications; }
    const Friends& GetFriendFindList() const { return m_found; }
    void ClearFriendFindList() { m_found.clear(); }
    bool IsFriend(int64_t uuid) const;
    int GetMaxFriendNum() const { return m_maxFriend; }
    bool IsFull() const { return m_maxFriend > 0 && static_cast<int>(m_friends.size()) >= m_maxFriend; }

    void InitFriendList(const proto::GCFriendListBuf& list);
    void InitFriendApplyList(const proto::GCFriendApplyListBuf& list);
    void InitFriendFindList(const proto::GCFindFriendBuf& list);
    void RemoveFriendById(int64_t uuid);
    void AddFriendById(int64_t uuid);
    void SetApplyInFriendFindListByID(int64_t uuid);

private:
    Friends m_friends, m_applications, m_found;
    int m_maxFriend = 0; // until the first list has come
};
inline FriendManager& Friends() { return FriendManager::Instance(); }
