#include "client/tables/DataBasePlus.h"
#include "message/proto/chat_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/friend_message_desc.pb.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/quest_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/company/Islanders.h"
#include "practice/company/Mail.h"
#include "practice/heroes/Heroes.h"
#include "tables/sys_lang_sheet.h"
#include "tests/practice/PracticeTest.h"
#include <gtest/gtest.h>

using namespace practice;
using namespace proto;

namespace {
class CompanyTest : public PracticeTest {
protected:
    Replies After(int seconds) {
        world.Pass(seconds * int64_t{1000});
        return LetTimePass(player);
    }
    std::set<int> Marks() {
        std::set<int> marks;
        const auto list = EnterScene(player).Find<GCRedPointListBuf>();
        for (const RedPointInfo& info : list->redpointinfolist()) marks.insert(info.type());
        return marks;
    }
};
}

TEST_F(CompanyTest, SomebodyAnswersWhoeverSpeaks) {
    CGChatMsgBuf hello;
    hello.set_content("帶燈了嗎");
    EXPECT_EQ(Ask(player, hello).Find<GCChatMsgBuf>()->fromroleuuid(), Str(player.uuid));
    EXPECT_FALSE(After(1).Find<GCChatMsgBuf>());
    const auto answer = After(2).Find<GCChatMsgBuf>();
    ASSERT_TRUE(answer);
    EXPECT_GE(std::stoll(answer->fromroleuuid()), FirstIslander);
    EXPECT_EQ(answer->content(), "帶了帶了");
}

TEST_F(CompanyTest, FriendsAreAskedAgreeAndPart) {
    CGFindFriendBuf find;
    find.set_content(Islanders()[1].name);
    ASSERT_EQ(Ask(player, find).Find<GCFindFriendBuf>()->friendlist_size(), 1);
    CGAddFriendBuf add;
    add.set_friendroleuuid(Islanders()[1].uuid);
    EXPECT_TRUE(Ask(player, add).Find<GCAddFriendBuf>());
    EXPECT_FALSE(Ask(player, add).Find<GCAddFriendBuf>()) << "asked once";
    const Replies agreed = After(10);
    EXPECT_EQ(agreed.Find<GCFriendListBuf>()->friendlist_size(), 1);
    const auto letter = agreed.Find<GCMailUpdateBuf>();
    ASSERT_TRUE(letter) << "new friends write";
    EXPECT_EQ(letter->maillist(0).titileargs(0), "4|" + Islanders()[1].name);

    After(60); // somebody comes by himself
    EXPECT_TRUE(Ask(player, CGAgreeAllFriendApplyBuf()).Find<GCAgreeAllFriendApplyBuf>());
    CGDeleteFriendBuf part;
    part.set_friendroleuuid(Islanders()[1].uuid);
    EXPECT_TRUE(Ask(player, part).Find<GCDeleteFriendBuf>());
    EXPECT_EQ(Ask(player, CGFriendListBuf()).Find<GCFriendListBuf>()->friendlist_size(), 1);
    Ask(player, add);
    EXPECT_FALSE(After(10).Find<GCMailUpdateBuf>()) << "who comes back brings nothing more";
    Ask(player, part);

    Player& other = world.Enter("guest 2");
    add.set_friendroleuuid(other.uuid);
    Ask(player, add);
    CGRefuseFriendApplyBuf refuse;
    refuse.set_friendroleuuid(player.uuid);
    EXPECT_TRUE(Ask(other, refuse).Find<GCRefuseFriendApplyBuf>());
    EXPECT_TRUE(Ask(player, add).Find<GCAddFriendBuf>()) << "whoever was refused may ask again";
    CGAgreeFriendApplyBuf agree;
    agree.set_friendroleuuid(player.uuid);
    EXPECT_TRUE(Ask(other, agree).Find<GCAgreeFriendApplyBuf>());
    EXPECT_EQ(Ask(player, CGFriendListBuf()).Find<GCFriendListBuf>()->friendlist_size(), 2);

    add.set_friendroleuuid(player.uuid);
    int friends = 2;
    for (int guest = 3; friends < 40; ++guest, ++friends) {
        Player& another = world.Enter(Str("guest ", guest));
        Ask(another, add);
        agree.set_friendroleuuid(another.uuid);
        if (!Ask(player, agree).Find<GCAgreeFriendApplyBuf>()) break;
    }
    EXPECT_EQ(friends, 30) << "no more than that";
}

TEST_F(CompanyTest, WhoFindsNoRoomAmongFriendsGoesOnWaiting) {
    const auto wish = [](Player& from, int64_t to) {
        CGAddFriendBuf ask;
        ask.set_friendroleuuid(to);
        Ask(from, ask);
    };
    const auto agree = [](Player& to) {
        const auto answer = Ask(to, CGAgreeAllFriendApplyBuf()).Find<GCAgreeAllFriendApplyBuf>();
        return answer ? answer->friendroleuuidlist_size() : -1;
    };
    Player& popular = world.Enter("guest 2");
    wish(popular, player.uuid);
    wish(player, FirstIslander); // who agrees too late
    for (int guest = 3; guest < 3 + 31; ++guest)
        for (Player* one : {&popular, &player}) wish(world.Enter(Str("guest ", guest)), one->uuid);
    EXPECT_EQ(agree(popular), 30);
    EXPECT_EQ(agree(player), 30);
    After(10);
    EXPECT_EQ(Ask(player, CGFriendListBuf()).Find<GCFriendListBuf>()->friendlist_size(), 30);
    EXPECT_EQ(agree(player), -1) << "refused in words";

    CGDeleteFriendBuf part;
    part.set_friendroleuuid(world.Enter("guest 3").uuid);
    Ask(player, part);
    EXPECT_EQ(agree(player), 1) << "the other has no room himself";
}

TEST_F(CompanyTest, WhoeverIsRefusedReadsWhy) {
    const auto why = [this](const google::protobuf::Message& request) -> std::string {
        const auto refusal = Ask(player, request).Find<GCSystemMessageBuf>();
        if (!refusal) return "";
        const std::string text = DataBasePlus::GetDicInt<sys_lang_sheetCSVData>().At(refusal->content()).E_name;
        return refusal->args().empty() ? text : Str(text, ' ', refusal->args(0));
    };
    const auto name = [&](const char* name) {
        CGChangeNameBuf ask;
        ask.set_name(name);
        return why(ask);
    };
    EXPECT_EQ(name("青a"), "input_short 4|2");
    EXPECT_EQ(name("青燈青燈青燈青燈青"), "input_long 4|8");
    EXPECT_EQ(name("<size=500>"), "input_sign");
    EXPECT_EQ(name("青燈 行者"), "input_sign");
    EXPECT_EQ(name("青燈-7"), "");
    const auto add = [&](int64_t somebody) {
        CGAddFriendBuf ask;
        ask.set_friendroleuuid(somebody);
        return why(ask);
    };
    EXPECT_EQ(add(12345), "nobody");
    EXPECT_EQ(add(player.uuid), "friend_self");
    EXPECT_EQ(add(FirstIslander), "");
    EXPECT_EQ(add(FirstIslander), "friend_asked");
    After(10);
    EXPECT_EQ(add(FirstIslander), "friend_already");
    EXPECT_EQ(why(CGDeleteFriendBuf()), "friend_gone");
    EXPECT_EQ(why(CGReadMailBuf()), "letter_gone");
    EXPECT_EQ(why(CGDeleteAllMailWithoutAttachBuf()), "letters_needed");
    EXPECT_EQ(why(CGFinishQuestBuf()), "quest_open");
    EXPECT_EQ(why(CGChatMsgBuf()), "input_empty");
}

TEST_F(CompanyTest, LettersKeepTheirGiftsUntilTaken) {
    const auto list = Ask(player, CGMailListBuf()).Find<GCMailListBuf>();
    ASSERT_GE(list->mailinfolist_size(), 2) << "a welcome and the morning's post";
    EXPECT_TRUE(Marks().contains(MAIL));
    EXPECT_FALSE(Ask(player, CGDeleteAllMailWithoutAttachBuf()).Find<GCShowOptionDlgBuf>()) << "nothing may go yet";
    EXPECT_TRUE(Ask(player, CGDrawAllMailAttachBuf()).Find<GCDrawMailAttachBuf>());
    EXPECT_FALSE(Ask(player, CGDrawAllMailAttachBuf()).Find<GCDrawMailAttachBuf>());
    for (const MailInfo& mail : list->mailinfolist()) {
        CGReadMailBuf read;
        read.set_uuid(mail.uuid());
        Ask(player, read);
    }
    EXPECT_FALSE(Marks().contains(MAIL));
    CGSelectOptionBuf yes;
    yes.set_tag(Ask(player, CGDeleteAllMailWithoutAttachBuf()).Find<GCShowOptionDlgBuf>()->tag());
    yes.set_selected(true);
    EXPECT_EQ(Ask(player, yes).Find<GCDeleteMailBuf>()->uuids_size(), list->mailinfolist_size());
}

TEST_F(CompanyTest, ManyGiftsAreOneSumAndOldLettersGo) {
    Ask(player, CGDrawAllMailAttachBuf());
    Happen(player, [&](Replies& replies) {
        for (const int gold : {100, 250}) SendMail(player, 2, {}, {.currency = {{Gold, gold}}}, replies);
    });
    const auto gifts = Ask(player, CGDrawAllMailAttachBuf()).Find<GCDrawMailAttachBuf>()->rewardinfo();
    ASSERT_EQ(gifts.currencyrewardlist_size(), 1);
    EXPECT_EQ(gifts.currencyrewardlist(0).amount(), 350);

    const int letters = Ask(player, CGMailListBuf()).Find<GCMailListBuf>()->mailinfolist_size();
    const auto gone = After(31 * 24 * 3600).Find<GCDeleteMailBuf>();
    ASSERT_TRUE(gone) << "who is there sees them go";
    EXPECT_EQ(gone->uuids_size(), letters);
}

TEST_F(CompanyTest, AMarkIsNamedOnlyWhileSomethingWaits) {
    EXPECT_EQ(Marks(), (std::set<int>{ACTIVITY, MAIL})) << "the morning's quest and post";
    for (const int mission : {10101, 10102, 10103}) player.Of<Campaign>().won[mission] = 1;
    EXPECT_EQ(Marks(), (std::set<int>{MISSION_REWARD_BOX, QUEST, ACTIVITY, MAIL}));

    for (int quest = 1; quest <= 300; ++quest) {
        CGFinishQuestBuf main;
        main.set_questid(quest);
        Ask(player, main);
        CGFinishDailyQuestBuf daily;
        daily.set_questid(quest);
        Ask(player, daily);
    }
    EXPECT_EQ(Marks(), (std::set<int>{MISSION_REWARD_BOX, MAIL}));
    CGDrawMissionStageRewardBuf chest;
    chest.set_missionfighttype(NormalMode);
    chest.set_missionstageid(10001);
    Ask(player, chest);
    EXPECT_EQ(Marks(), (std::set<int>{MAIL}));
    const auto mails = Ask(player, CGMailListBuf()).Find<GCMailListBuf>();
    for (const MailInfo& mail : mails->mailinfolist()) {
        CGReadMailBuf read;
        read.set_uuid(mail.uuid());
        Ask(player, read);
    }
    Ask(player, CGDrawAllMailAttachBuf());
    EXPECT_EQ(Marks(), std::set<int>());
}

TEST_F(CompanyTest, QuestsAreDoneOnceAndDailyOnesComeBack) {
    const auto daily = Ask(player, CGDailyQuestListBuf()).Find<GCDailyQuestListBuf>();
    EXPECT_EQ(daily->questinfolist(0).queststatus(), CAN_FINISH_QUEST_STATUS) << "the player is here";
    EXPECT_TRUE(Marks().contains(ACTIVITY));
    CGFinishDailyQuestBuf finish;
    finish.set_questid(201);
    EXPECT_EQ(Ask(player, finish).Find<GCFinishDailyQuestBuf>()->activityvalue(), 10);
    EXPECT_FALSE(Ask(player, finish).Find<GCFinishDailyQuestBuf>());
    CGDrawDailyQuestRewardBoxBuf box;
    EXPECT_FALSE(Ask(player, box).Find<GCDrawDailyQuestRewardBoxBuf>()) << "twenty are needed";
    CGChatMsgBuf hello;
    hello.set_content("帶燈了嗎");
    Ask(player, hello);
    finish.set_questid(208);
    Ask(player, finish);
    EXPECT_TRUE(Ask(player, box).Find<GCDrawDailyQuestRewardBoxBuf>());
    EXPECT_FALSE(Ask(player, box).Find<GCDrawDailyQuestRewardBoxBuf>()) << "once a day";
    finish.set_questid(201);
    world.Pass(world.UntilTomorrow());
    LetTimePass(player);
    const auto next = Ask(player, CGDailyQuestListBuf()).Find<GCDailyQuestListBuf>();
    EXPECT_EQ(next->activityvalue(), 0);
    EXPECT_EQ(next->rewardboxinfolist(0).rewardstatus(), REWARD_LOCKED);
    EXPECT_TRUE(Ask(player, finish).Find<GCFinishDailyQuestBuf>());

    CGFinishQuestBuf story;
    story.set_questid(1);
    EXPECT_FALSE(Ask(player, story).Find<GCFinishQuestBuf>());
    CGOpenMissionBuf first;
    first.set_missionid(10101);
    Ask(player, first);
    const Replies done = Ask(player, story);
    ASSERT_TRUE(done.Find<GCFinishQuestBuf>());
    EXPECT_EQ(done.Find<GCQuestUpdateBuf>()->questinfo().questid(), 2) << "the next one";
}

TEST_F(CompanyTest, AKeyStepDoesWhatTheClientHeldBack) {
    const auto tell = [this](int guide, GuideState state, const std::string& param = "") {
        CGGuideStepBuf step;
        step.mutable_info()->set_guideid(guide);
        step.mutable_info()->set_state(state);
        step.mutable_info()->set_param(param);
        return Ask(player, step);
    };
    player.Of<Campaign>().won[10101] = 1;
    EXPECT_TRUE(tell(2, START).Find<GCGuideStepBuf>());
    EXPECT_EQ(tell(2, END).Find<GCOpenMissionBuf>()->missionid(), 10102);
    const Replies again = tell(2, END);
    EXPECT_TRUE(again.Find<GCGuideStepBuf>()) << "the first answer may have been lost";
    EXPECT_FALSE(again.Find<GCOpenMissionBuf>()) << "it is done once";
    const Hero hero = player.Of<Heroes>().all.front();
    EXPECT_EQ(tell(13, END, Str(hero.uuid, ":2")).Find<GCHeroLeveUpBuf>()->heroinfo().level(), 2);
    EXPECT_EQ(FindHero(player, hero.uuid).level, 2);
    EXPECT_TRUE(tell(15, END, "77,78,79").Find<GCGuideStepBuf>()) << "a guide ends also where nothing can be done";
}
