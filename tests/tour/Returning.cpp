#include "client/ui/UIManager.h"
#include "game/bag/BagManager.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/chat/ChatManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/main/InterfaceJump.h"
#include "game/quests/TaskInfomation.h"
#include "message/proto/friend_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/company/Chat.h"
#include "practice/company/Islanders.h"
#include "practice/company/Mail.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Gift.h"
#include "tests/tour/Tour.h"

TOUR(WhatComesDuringABreakIsThereAfterwards) {
    i.Enter();
    const size_t heroes = CharacterManager::GetCharacterList().size();
    const int stones = BagManager::GetItemNum(1003);
    i.network.isReachable = false;
    i.network.Break();
    i.See("ReconnectWindow");
    practice::Happen(i.Me(), [&](practice::Replies& replies) { // whose words are lost
        practice::Give(i.Me(), {.item = {{1003, 7}}, .hero = {104}}, replies);
    });
    i.network.isReachable = true;
    i.CantSee("ReconnectWindow");
    i.Wait(1);
    EXPECT_EQ(BagManager::GetItemNum(1003), stones + 7);
    EXPECT_EQ(CharacterManager::GetCharacterList().size(), heroes + 1);
    EXPECT_EQ(ChatManager::Instance().GetWorldMessageList().size(), 5u) << "nothing is said twice";
}

TOUR(AnotherPlayerOnThisDeviceBeginsAnew) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_2_btn/click_btn");
    i.See("GameLevel2Window");
    EXPECT_TRUE(LevelChapterInformation::GetHardIsOpen());
    i.EnterElsewhere();
    i.Prepare({}, 2);
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
    i.Wait(1);
    EXPECT_FALSE(LevelChapterInformation::GetHardIsOpen());
    EXPECT_EQ(Campaign().GetMissionId(), 0) << "nobody has chosen a mission yet";
    EXPECT_EQ(ChatManager::Instance().GetWorldMessageList().size(), 5u);
    EXPECT_FALSE(UIManager::GetHideUI("GameLevel2Window")) << "it knows what the other one has chosen";
}

TOUR(LettersOpenThoughAStoryWasAskedForBeforeTheLogin) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10103); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window/play_btn");
    i.network.server.trouble.never = 100;
    i.Press("GameLevel2Window/play_btn");
    i.network.server.trouble = {};
    i.EnterElsewhere();
    i.Press("MainLoginWindow/start_btn");
    i.Press("Main01Window/MailEntry_btn_15");
    i.See("MailWindow");
}

namespace {
/// As the button of such a quest does.
void FollowQuest(Visitor& i, int window) {
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow");
    TaskInfomation::Instance().Jump(window);
}
}

TOUR(QuestsLeadWhereTheMainScreenDoes) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    for (const auto& [id, window, back] : {std::tuple(20, "ChatWindow", "ChatWindow/close_btn"),
                                           {13, "TowerWindow/layer_nilc[0]", "TowerWindow/Button_Back"}}) {
        FollowQuest(i, id);
        i.CantSee("TaskWindow");
        i.See(window);
        i.Press(back);
        i.See("main02Window");
    }
}

TOUR(AQuestDoesntLeadThroughALockedDoor) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10105); });
    for (const auto& [window, reason] : {std::pair(13, "通關第一章第8關後開放。樓梯還沒睡醒。"),
                                         {4, "通關第一章第6關後開放。工坊還在等硝石賠屋頂。"}}) {
        FollowQuest(i, window);
        i.See("UIPromptCenterWindow/prompt_txt", reason);
        i.Press("TaskWindow/Button_Back");
        i.See("main02Window");
    }
}

TOUR(AQuestWhoseMissionIsRefusedLeavesItsScreenOpen) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10102); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/back_btn");
    i.Press("WorldMap2Window/back_btn");
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow");
    i.network.server.trouble.refused = 100;
    TaskInfomation::Instance().Jump(InterfaceJump::NextMission);
    i.Step();
    i.network.server.trouble = {};
    i.Wait(4);
    i.See("TaskWindow");
    TaskInfomation::Instance().Jump(InterfaceJump::NextMission);
    i.See("GetReadyWindow/level_txt", "1-3 煙囪上的目擊者");
    i.CantSee("TaskWindow");
}

TOUR(OpenScreensShowWhatHasComeOfABreak) {
    const auto breakFor = [&](const std::function<void(practice::Replies&)>& what) {
        i.network.isReachable = false;
        i.network.Break();
        i.See("ReconnectWindow");
        practice::Happen(i.Me(), what); // whose words are lost
        i.network.isReachable = true;
        i.CantSee("ReconnectWindow");
    };
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        me.Of<practice::Bag>().items = {{1001, 4}};
    });

    i.Press("Main01Window/MailEntry_btn_15");
    i.Press("MailWindow/Mail_nilc[0]/click_btn");
    const std::string letter = i.Read("MailWindow/mail_detail_title_txt");
    const std::string count = i.Read("MailWindow/mail_num_txt");
    breakFor([&](practice::Replies& replies) { practice::SendMail(i.Me(), 2, {"3"}, {}, replies); });
    i.See("MailWindow/Mail_nilc[2]");
    EXPECT_NE(i.Read("MailWindow/mail_num_txt"), count);
    i.See("MailWindow/mail_detail_title_txt", letter);
    i.Press("MailWindow/close_btn");

    i.Press("Main01Window/friends_btn_19");
    i.See("FriendWindow/none_friend_txt");
    breakFor([&](practice::Replies&) {
        proto::CGAddFriendBuf ask;
        ask.set_friendroleuuid(practice::FirstIslander + 1);
        practice::Ask(i.Me(), ask);
    });
    i.See("FriendWindow/Friend_nilc[0]");
    i.Press("FriendWindow/close_btn");

    i.Press("main02Window/QuestEntry_btn_5");
    i.Press("TaskWindow/daily_tgl");
    i.See("TaskWindow/Task_nilc[0]/get_item_btn");
    i.CantSee("TaskWindow/Task_nilc[1]/get_item_btn");
    breakFor([&](practice::Replies& replies) { practice::Announce(i.Me(), practice::Spoke{}, replies); });
    i.See("TaskWindow/Task_nilc[1]/get_item_btn");
    i.Press("TaskWindow/Button_Back");

    i.Press("main02Window/BagEntry_btn_6");
    i.See("BagWindow/ItemInfoName", "朱砂晶");
    i.Press("BagWindow/Button_Sell");
    breakFor([&](practice::Replies& replies) {
        practice::TakeItem(i.Me(), 1001, 4, replies);
        practice::AddItem(i.Me(), 1007, 5, replies);
    });
    i.CantSee("UseItemWindow"); // there is nothing left to sell
    i.See("BagWindow/ItemInfoName", "燈油");
    i.See("BagWindow/ItemInfoNum", ": 5");
    i.See("BagWindow/Bag_item_nilc[0]/Number", "5");
}
