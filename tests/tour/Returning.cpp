#include "game/bag/BagManager.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/chat/ChatManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/quests/TaskInfomation.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Player.h"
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
    EXPECT_EQ(LevelChapterInformation::Instance().GetMissionId(), 0) << "nobody has chosen a mission yet";
    EXPECT_EQ(ChatManager::Instance().GetWorldMessageList().size(), 5u);
}

TOUR(AQuestLeadsIntoTheTower) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow");
    TaskInfomation::Instance().Jump(13); // as the button of such a quest does
    i.CantSee("TaskWindow");
    i.See("TowerWindow/layer_nilc[0]");
    i.Press("TowerWindow/Button_Back");
    i.See("main02Window");
}
