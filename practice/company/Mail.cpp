#include "practice/company/Mail.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/campaign/Campaign.h"
#include "practice/company/Islanders.h"
#include "practice/company/Marks.h"
#include "practice/company/Questions.h"

using namespace proto;

namespace practice {
namespace {
enum Refusal { LetterIsGone = 41001, NothingToDelete, GiftsAreTaken }; // rows of the table sys_lang_sheet

struct Letter {
    int64_t uuid = 0, writtenAt = 0;
    int row = 0;
    std::vector<std::string> values; // for the places of its text
    Gift gift;
    bool isRead = false, isTaken = false;
};
DESCRIBE(Letter, uuid, writtenAt, row, values, gift, isRead, isTaken)
struct Letters {
    std::vector<Letter> all;
    std::vector<int64_t> thanks; // islanders who have written as new friends: they do so once
};
DESCRIBE(Letters, all, thanks)

struct Occasions { // when letters come
    std::vector<int> newPlayer, everyMorning;
    int bagFull, towerReward, newFriend;
    std::map<int, int> afterLevel; // by mission
    int rewardsFrom;               // a letter's gift is that of this number and its own
};
DESCRIBE(Occasions, newPlayer, everyMorning, bagFull, towerReward, newFriend, afterLevel, rewardsFrom)
const Occasions& When() { return Data<Occasions>("places", "mails"); }

constexpr int64_t KeptFor = int64_t{30} * 24 * 3'600'000;
constexpr const char* DeleteTag = "delete mails";

bool HasGift(const Letter& letter) {
    return !letter.gift.currency.empty() || !letter.gift.item.empty() || !letter.gift.hero.empty();
}
bool Waits(const Letter& letter) { return HasGift(letter) && !letter.isTaken; }

MailInfo Show(const Letter& letter) {
    MailInfo info;
    info.set_uuid(Str(letter.uuid));
    info.set_mailid(letter.row);
    for (const std::string& value : letter.values) {
        info.add_titileargs("4|" + value);
        info.add_contentargs("4|" + value);
    }
    info.set_createtime(letter.writtenAt);
    info.set_deletetime(letter.writtenAt + KeptFor);
    info.set_mailtype(MAIL_TYPE_SYSTEM);
    info.set_mailstatus(letter.isRead ? MAIL_READED : MAIL_UNREAD);
    info.set_hasattachment(HasGift(letter));
    info.set_candrawattach(Waits(letter));
    *info.mutable_rewardinfo() = practice::Show(letter.gift);
    return info;
}
void Tell(const std::vector<Letter*>& letters, Replies& replies) {
    GCMailUpdateBuf update;
    for (const Letter* letter : letters) *update.add_maillist() = Show(*letter);
    replies.Add(update);
}
Letter& Find(Player& player, const std::string& uuid) {
    for (Letter& letter : player.Of<Letters>().all)
        if (Str(letter.uuid) == uuid) return letter;
    throw Refused(LetterIsGone);
}

void List(Player& player, const CGMailListBuf&, Replies& replies) {
    GCMailListBuf answer;
    for (const Letter& letter : player.Of<Letters>().all) *answer.add_mailinfolist() = Show(letter);
    replies.Add(answer);
}

void Read(Player& player, const CGReadMailBuf& ask, Replies& replies) {
    Letter& letter = Find(player, ask.uuid());
    letter.isRead = true;
    Tell({&letter}, replies);
}

void TakeGifts(Player& player, const std::vector<Letter*>& letters, Replies& replies) {
    if (letters.empty()) throw Refused(GiftsAreTaken);
    GCDrawMailAttachBuf answer;
    Gift sum;
    for (Letter* letter : letters) {
        letter->isRead = letter->isTaken = true;
        sum += letter->gift;
    }
    *answer.mutable_rewardinfo() = Give(player, sum, replies);
    replies.Add(answer);
    Tell(letters, replies);
}
void Take(Player& player, const CGDrawMailAttachBuf& ask, Replies& replies) {
    Letter& letter = Find(player, ask.uuid());
    TakeGifts(player, Waits(letter) ? std::vector{&letter} : std::vector<Letter*>(), replies);
}
void TakeAll(Player& player, const CGDrawAllMailAttachBuf&, Replies& replies) {
    std::vector<Letter*> waiting;
    for (Letter& letter : player.Of<Letters>().all)
        if (Waits(letter)) waiting.push_back(&letter);
    TakeGifts(player, waiting, replies);
}

bool CanGo(const Letter& letter) { return letter.isRead && !Waits(letter); }

void AskToDelete(Player& player, const CGDeleteAllMailWithoutAttachBuf&, Replies& replies) {
    const auto count = std::ranges::count_if(player.Of<Letters>().all, CanGo);
    if (count == 0) throw Refused(NothingToDelete);
    AskPlayer(OP_MAIL_HINT, OPTION_DLG_TYPE_DELETE_ALL_MAILS, count, DeleteTag, replies);
}
template<class Which> void Remove(Player& player, Which which, Replies& replies) {
    GCDeleteMailBuf gone;
    for (const Letter& letter : player.Of<Letters>().all)
        if (which(letter)) gone.add_uuids(Str(letter.uuid));
    std::erase_if(player.Of<Letters>().all, which);
    if (player.isOnline && gone.uuids_size()) replies.Add(gone);
}
void Delete(Player& player, const OptionSelected& choice, Replies& replies) {
    if (choice.tag == DeleteTag && choice.isYes) Remove(player, CanGo, replies);
}

void Write(Player& player, int row, Replies& replies) {
    SendMail(player, row, {player.Of<Profile>().name}, Reward(When().rewardsFrom + row), replies);
}
void Welcome(Player& player, const NewPlayer&, Replies& replies) {
    for (const int row : When().newPlayer) Write(player, row, replies);
}
void BringMorningPost(Player& player, const NewDay&, Replies& replies) {
    const int64_t oldest = player.world.Now() - KeptFor;
    Remove(
        player, [oldest](const Letter& letter) { return letter.writtenAt < oldest; }, replies);
    for (const int row : When().everyMorning) Write(player, row, replies);
}
void AfterVictory(Player& player, const MissionWon& won, Replies& replies) {
    if (const auto row = When().afterLevel.find(won.mission); won.isFirst && row != When().afterLevel.end())
        Write(player, row->second, replies);
}
void AfterFriendship(Player& player, const Befriended& friendship, Replies& replies) {
    auto& thanks = player.Of<Letters>().thanks;
    if (std::ranges::count(thanks, friendship.uuid) > 0) return;
    thanks.push_back(friendship.uuid);
    const int row = When().newFriend;
    SendMail(player, row, {ShowRole(player.world, friendship.uuid).name()}, Reward(When().rewardsFrom + row), replies);
}

void MarkUnread(Player& player, const FindMarks& marks, Replies&) {
    if (std::ranges::count(player.Of<Letters>().all, false, &Letter::isRead)) marks.Add(MAIL);
}

const Feature s_mail{
    List,      Read, Take, TakeAll, AskToDelete, Delete, Welcome, BringMorningPost, AfterVictory, AfterFriendship,
    MarkUnread};
}

void SendMail(Player& player, int row, const std::vector<std::string>& values, const Gift& gift, Replies& replies) {
    Letter& letter = player.Of<Letters>().all.emplace_back(
        Letter{.uuid = player.NewUuid(), .writtenAt = player.world.Now(), .row = row, .values = values, .gift = gift});
    if (player.isOnline) Tell({&letter}, replies);
}
}
