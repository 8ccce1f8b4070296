#include "engine/input/Keys.h"
#include "game/main/InterfaceJump.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Heroes.h"
#include "tests/game/badges/DottedEntries.h"
#include "tests/tour/Tour.h"

TOUR(ANewPlayerChoosesAName) {
    i.Press("MainLoginWindow/start_btn");
    i.CantPress("NameWindow/close_btn", "hidden");
    i.CantPress("Main01Window/MailEntry_btn_15", "covered by NameWindow");
    i.Type("NameWindow/name_inputf", "月");
    i.Press("NameWindow/confirm_btn");
    i.Press("UIPromptPopWindow/confirm_one_btn"); // too short
    i.Press("NameWindow/dice_btn");
    i.Wait(0.5f);
    i.Shoot("name");
    const std::string name = i.Read("NameWindow/name_inputf");
    i.Press("NameWindow/confirm_btn");
    i.See("Main01Window/player_name_txt", name);
    i.Shoot("main");
}

TOUR(APlayerThinksBetterOfAnotherName) {
    i.Enter();
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Press("Main01Window/rename_btn");
    i.Shoot("rename");
    i.Press("NameWindow/close_btn");
    i.See("Main01Window/player_name_txt", name);
    i.Press("Main01Window/rename_btn");
    i.Type("NameWindow/name_inputf", "青燈行者");
    Keys::Push({KeyInput::Down, "Return"});
    i.See("Main01Window/player_name_txt", "青燈行者");
}

TOUR(DotsStandWhereSomethingWaitsForThisPlayer) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 1302}); // one more of the wood
        me.Of<practice::Bag>().items[2001] = 30;                                      // a whole hero in pieces
    });
    EXPECT_EQ(DottedEntries(), "LevelEntry BagEntry QuestEntry MailEntry StarEntry ");
    i.See("main02Window/StarEntry_btn_4/RedDot");
    i.Press("main02Window/DrawEntry_btn_14");
    i.Press("DrawCardWindow/draw_one_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("DrawCardWindow/back_btn");
    i.See("main02Window/CardEntry_btn_3/RedDot");

    i.EnterElsewhere();
    i.Prepare({}, 2); // somebody else plays on this device
    i.Press("MainLoginWindow/start_btn");
    i.See("main02Window");
    EXPECT_EQ(DottedEntries(), "QuestEntry MailEntry ") << "a quest for being here, and a welcome";
}

TOUR(EveryWayInLeadsSomewhereAndBack) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10110); });
    constexpr std::pair<const char*, const char*> Ways[] = {
        {"Main01Window/MailEntry_btn_15", "MailWindow"},
        {"Main01Window/friends_btn_19", "FriendWindow"},
        {"Main01Window/question_btn_35", "QuestionnaireWindow"},
        {"Main01Window/chat_btn_20", "ChatWindow"},
        {"Main01Window/shop_btn_7", "Shop2Window"},
        {"main02Window/DrawEntry_btn_14", "DrawCardWindow"},
        {"main02Window/TowerEntry_btn_13", "TowerWindow"},
        {"main02Window/CardEntry_btn_3", "CardListWindow"},
        {"main02Window/StarEntry_btn_4", "CardDevelopWindow"},
        {"main02Window/BagEntry_btn_6", "BagWindow"},
        {"main02Window/QuestEntry_btn_5", "TaskWindow"},
        {"main02Window/LevelEntry_btn_2", "WorldMap2Window"},
    };
    for (const auto& [button, window] : Ways) {
        i.Press(button);
        i.See(window);
        InterfaceJump::Leave(window);
        i.CantSee(window);
        i.See("CurrencyWindow/coin_img");
    }
}

TOUR(LockedWaysSayWhatTheyWaitFor) {
    i.Enter();
    i.Press("main02Window/TowerEntry_btn_13");
    i.See("UIPromptCenterWindow/prompt_txt", "通關第一章第8關後開放。樓梯還沒睡醒。");
    i.Shoot("locked");
    i.See("main02Window");
}

TOUR(StaminaCountsUp) {
    i.Enter([](practice::Player& me) { me.Of<practice::Profile>().currency[practice::Stamina] = 10; });
    i.See("CurrencyWindow/energy_img", "10/100");
    i.network.world.Pass(6 * 60 * 1000);
    i.See("CurrencyWindow/energy_img", "11/100");
}

TOUR(ANameOfOnesOwnIsReplacedByNoLateOffer) {
    i.Enter();
    i.Press("Main01Window/rename_btn");
    i.See("NameWindow");
    i.Wait(0.5f);
    i.network.server.trouble.late = 100;
    i.Press("NameWindow/dice_btn");
    i.Step();
    i.network.server.trouble = {};
    i.Type("NameWindow/name_inputf", "青燈行者");
    i.Wait(6);
    i.See("NameWindow/name_inputf", "青燈行者");
    i.Press("NameWindow/dice_btn");
    i.Wait(0.5f);
    EXPECT_NE(i.Read("NameWindow/name_inputf"), "青燈行者");
}
