#include "message/proto/friend_message_desc.pb.h"
#include "practice/company/Islanders.h"

using namespace proto;

namespace practice {
namespace {
/// Rows of the table sys_lang_sheet.
enum Refusal { ItIsYou = 41005, AlreadyFriends, AlreadyAsked, FriendsAreFull, OthersFriendsAreFull, NotOnTheList };

constexpr size_t MostFriends = 30;

struct Friends {
    std::vector<int64_t> all;
    std::vector<int64_t> wishes;    // players who ask to become friends
    std::vector<int64_t> asked;     // players whom this one has asked
    int64_t firstWishAt = 0;        // when an islander asks, soon after the first login
    std::map<int64_t, int64_t> yes; // when islanders agree
};
DESCRIBE(Friends, all, wishes, asked, firstWishAt, yes)

bool Has(const std::vector<int64_t>& list, int64_t uuid) { return std::ranges::count(list, uuid) > 0; }
bool HasRoom(Player& player) { return player.Of<Friends>().all.size() < MostFriends; }
bool IsIslander(int64_t uuid) { return std::ranges::count(Islanders(), uuid, &Islander::uuid) > 0; }

FriendInfo Show(Player& player, int64_t uuid) {
    FriendInfo info;
    *info.mutable_roleinfo() = ShowRole(player.world, uuid);
    Player* other = player.world.Find(uuid);
    info.set_isonline(IsIslander(uuid) ? uuid % 2 == 0 : other && other->isOnline);
    info.set_lastlogouttime(player.world.Now() - 3'600'000);
    info.set_isapply(Has(player.Of<Friends>().asked, uuid));
    return info;
}

void List(Player& player, const CGFriendListBuf&, Replies& replies) {
    GCFriendListBuf answer;
    for (const int64_t uuid : player.Of<Friends>().all) *answer.add_friendlist() = Show(player, uuid);
    answer.set_maxfriendnum(MostFriends);
    replies.Add(answer);
}
void ListWishes(Player& player, const CGFriendApplyListBuf&, Replies& replies) {
    GCFriendApplyListBuf answer;
    for (const int64_t uuid : player.Of<Friends>().wishes) *answer.add_friendlist() = Show(player, uuid);
    replies.Add(player, answer);
}
/// Somebody wants to be the player's friend.
void Wish(Player& player, int64_t somebody, Replies& replies) {
    if (Has(player.Of<Friends>().wishes, somebody)) return;
    player.Of<Friends>().wishes.push_back(somebody);
    ListWishes(player, {}, replies);
}

void Find(Player& player, const CGFindFriendBuf& ask, Replies& replies) {
    GCFindFriendBuf answer;
    const auto offer = [&](int64_t uuid, const std::string& name) {
        if (uuid == player.uuid || Has(player.Of<Friends>().all, uuid)) return;
        if (ask.content().empty() || name.find(ask.content()) != std::string::npos)
            *answer.add_friendlist() = Show(player, uuid);
    };
    for (const Islander& islander : Islanders()) offer(islander.uuid, islander.name);
    for (Player* other : player.world.Everybody()) offer(other->uuid, other->Of<Profile>().name);
    replies.Add(answer);
}

void AskSomebody(Player& player, const CGAddFriendBuf& ask, Replies& replies) {
    const int64_t uuid = ask.friendroleuuid();
    Friends& friends = player.Of<Friends>();
    ShowRole(player.world, uuid); // refuses an unknown number
    if (uuid == player.uuid) throw Refused(ItIsYou);
    if (Has(friends.all, uuid)) throw Refused(AlreadyFriends);
    if (Has(friends.asked, uuid)) throw Refused(AlreadyAsked);
    if (!HasRoom(player)) throw Refused(FriendsAreFull);
    friends.asked.push_back(uuid);
    if (IsIslander(uuid))
        friends.yes[uuid] = player.world.Now() + 5'000;
    else
        Wish(*player.world.Find(uuid), player.uuid, replies);
    GCAddFriendBuf answer;
    answer.set_friendroleuuid(uuid);
    replies.Add(answer);
}

void Join(Player& player, int64_t uuid) {
    Friends& friends = player.Of<Friends>();
    std::erase(friends.wishes, uuid);
    std::erase(friends.asked, uuid);
    if (!Has(friends.all, uuid)) friends.all.push_back(uuid);
}
/// Why the two can't become friends; 0 when they can.
int Obstacle(Player& player, int64_t uuid) {
    if (!Has(player.Of<Friends>().wishes, uuid)) return NotOnTheList;
    if (!HasRoom(player)) return FriendsAreFull;
    Player* other = player.world.Find(uuid);
    return other && !HasRoom(*other) ? OthersFriendsAreFull : 0;
}
void Befriend(Player& player, int64_t uuid, Replies& replies) {
    Join(player, uuid);
    if (Player* other = player.world.Find(uuid)) Join(*other, player.uuid);
    if (IsIslander(uuid)) Announce(player, Befriended{uuid}, replies);
}

void Agree(Player& player, const CGAgreeFriendApplyBuf& ask, Replies& replies) {
    if (const int why = Obstacle(player, ask.friendroleuuid())) throw Refused(why);
    Befriend(player, ask.friendroleuuid(), replies);
    GCAgreeFriendApplyBuf answer;
    answer.set_friendroleuuid(ask.friendroleuuid());
    replies.Add(answer);
}
/// Accepts as many as there is room for; the others go on waiting.
void AgreeAll(Player& player, const CGAgreeAllFriendApplyBuf&, Replies& replies) {
    GCAgreeAllFriendApplyBuf answer;
    int why = 0;
    for (const int64_t uuid : std::vector(player.Of<Friends>().wishes)) {
        if (const int obstacle = Obstacle(player, uuid)) {
            why = obstacle;
            continue;
        }
        Befriend(player, uuid, replies);
        answer.add_friendroleuuidlist(uuid);
    }
    if (why && answer.friendroleuuidlist().empty()) throw Refused(why);
    replies.Add(answer);
}
void Refuse(Player& player, const CGRefuseFriendApplyBuf& ask, Replies& replies) {
    if (std::erase(player.Of<Friends>().wishes, ask.friendroleuuid()) == 0) throw Refused(NotOnTheList);
    if (Player* other = player.world.Find(ask.friendroleuuid())) std::erase(other->Of<Friends>().asked, player.uuid);
    GCRefuseFriendApplyBuf answer;
    answer.set_friendroleuuid(ask.friendroleuuid());
    replies.Add(answer);
}
void RefuseAll(Player& player, const CGRefuseAllFriendApplyBuf&, Replies& replies) {
    for (const int64_t uuid : std::exchange(player.Of<Friends>().wishes, {}))
        if (Player* other = player.world.Find(uuid)) std::erase(other->Of<Friends>().asked, player.uuid);
    replies.Add(GCRefuseAllFriendApplyBuf());
}

void Part(Player& player, const CGDeleteFriendBuf& ask, Replies& replies) {
    if (std::erase(player.Of<Friends>().all, ask.friendroleuuid()) == 0) throw Refused(NotOnTheList);
    if (Player* other = player.world.Find(ask.friendroleuuid())) std::erase(other->Of<Friends>().all, player.uuid);
    GCDeleteFriendBuf answer;
    answer.set_friendroleuuid(ask.friendroleuuid());
    replies.Add(answer);
}

/// Islanders accept after a moment, and one of them asks the player.
void LetIslandersAct(Player& player, const TimePassed&, Replies& replies) {
    Friends& friends = player.Of<Friends>();
    const int64_t now = player.world.Now();
    for (const auto& [uuid, when] : std::map(friends.yes)) {
        if (when > now) continue;
        friends.yes.erase(uuid);
        std::erase(friends.asked, uuid);
        if (!HasRoom(player)) continue; // the list may be full by now
        Join(player, uuid);
        Announce(player, Befriended{uuid}, replies);
        if (player.isOnline) List(player, {}, replies);
    }
    if (!player.isOnline || friends.firstWishAt < 0) return;
    if (friends.firstWishAt == 0) friends.firstWishAt = now + 30'000;
    if (friends.firstWishAt > now) return;
    friends.firstWishAt = -1;
    const int64_t islander = Islanders().front().uuid;
    if (!Has(friends.all, islander)) Wish(player, islander, replies);
}

const Feature s_friends{List, ListWishes, Find, AskSomebody, Agree, AgreeAll, Refuse, RefuseAll, Part, LetIslandersAct};
}
}
