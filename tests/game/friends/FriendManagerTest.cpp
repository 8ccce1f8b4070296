#include "game/friends/FriendManager.h"
#include "message/proto/friend_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;
using FriendManagerTest = WindowTest;

TEST_F(FriendManagerTest, PlayersStandAsTheServerHasOrderedThem) {
    const auto tell = []<class List>(List list, std::initializer_list<int> players) {
        for (const int uuid : players) list.add_friendlist()->mutable_roleinfo()->set_roleuuid(uuid);
        Say(list);
    };
    tell(GCFriendListBuf(), {9, 3, 5, 3});
    tell(GCFriendApplyListBuf(), {2, 1});
    GCAgreeFriendApplyBuf agreed;
    agreed.set_friendroleuuid(1);
    Say(agreed);
    GCDeleteFriendBuf gone;
    gone.set_friendroleuuid(3);
    Say(gone);
    std::string friends;
    for (const auto& player : Friends().GetFriendList()) friends += Str(player->roleinfo().roleuuid());
    EXPECT_EQ(friends, "951");
}
