#include "practice/campaign/Guide.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "message/proto/guide_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/heroes/Heroes.h"
#include "tables/guide_step.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"
#include <set>

namespace {
/// Knows nothing, and presses the first of these things that a finger can reach. What a guide covers, he can't.
class Beginner {
public:
    explicit Beginner(Visitor& i) : m_i(i) {}

    /// Plays until somebody new has been recruited. A mishap comes at once or a second after he has pressed something
    /// for the first time.
    void Play(const std::function<void()>& mishap = {}) {
        std::set<std::string> known;
        for (int idle = 0, presses = 0; !HasRecruited();) {
            const std::string thing = FirstInReach();
            if (thing.empty()) {
                if (++idle > Patience) Fail("he can't go on");
                m_i.Step();
                continue;
            }
            idle = 0;
            if (++presses > 200) Fail("he goes round in circles");
            TakeNote(!mishap);
            m_i.Press(m_last = thing);
            const bool isDue = mishap && known.insert(thing).second;
            m_i.Wait(isDue && known.size() % 2 == 0 ? 0 : 1);
            if (isDue) mishap();
        }
    }
    std::string lessons; // the steps that he was led through

private:
    static constexpr int Patience = 20 * 30; // frames

    [[noreturn]] void Fail(std::string_view why) {
        m_i.Shoot("failed/beginner");
        throw std::runtime_error(Str(why, " after ", m_last, " (build/tour/failed/beginner.png)"));
    }
    void TakeNote(bool withPicture) {
        const auto step = GuideManager::Instance().Step();
        if (!step || lessons.ends_with(Str(step->Id, " "))) return;
        lessons += Str(step->Id, " ");
        if (withPicture) m_i.Shoot(Str("guide_", step->Id));
    }
    bool HasWon(int mission) {
        const auto all = m_i.network.world.Everybody();
        return !all.empty() && all[0]->Of<practice::Campaign>().won.contains(mission);
    }
    bool HasRecruited() {
        const auto all = m_i.network.world.Everybody();
        return !all.empty() && all[0]->Of<practice::Heroes>().all.size() > 3;
    }

    std::string FirstInReach() {
        const auto canPress = [](std::string_view thing) { return Obstacle(thing).empty(); };
        if (HasWon(10104)) // there is somebody to recruit, on the main screen
            for (const char* back : {"GameLevel2Window/back_btn", "WorldMap2Window/back_btn"})
                if (canPress(back)) return back;
        if (FindControl("GetReadyWindow").node)
            for (const int place : {0, 1, 2}) {
                const std::string card = Str("GetReadyWindow/getready_card_nilc[", place, "]/click_btn");
                if (!FindControl(Str("GetReadyWindow/place_", place)).node) return canPress(card) ? card : "";
            }
        const auto thing = std::ranges::find_if(Things, canPress);
        return thing == std::end(Things) ? "" : *thing;
    }
    static constexpr const char* Things[] = {
        "UIPromptPopWindow/confirm_btn",  "PlayerLvUpWindow/black_rawimg",
        "GetItemWindow/shut_down_btn",    "FunctionOpenWindow/confirm_one_btn",
        "FunctionOpenWindow/cancel_btn",  "NameWindow/confirm_btn",
        "PlotWindow/story_tiaoguo_btn",   "GetReadyWindow/ready_btn",
        "WarWindow/Button_skip",          "War_winWindow/return_btn",
        "War_winWindow/return2_btn",      "DrawCardWindow/draw_one_btn",
        "GameLevel2Window/play_btn",      "WorldMap2Window/chapter_1_btn/click_btn",
        "CharacterDetailWindow/back_btn", "CharacterDetailWindow/upgrade_btn",
        "CardListWindow/back_btn",        "CardListWindow/common_card_nilc[0]/click_btn",
        "main02Window/LevelEntry_btn_2",  "main02Window/DrawEntry_btn_14",
        "main02Window/CardEntry_btn_3",   "MainLoginWindow/start_btn",
    };

    Visitor& m_i;
    std::string m_last;
};

/// Whom the cat wants in the first battle: his card in the formation's list, and what it says of him.
constexpr struct {
    int card;
    const char* words;
} Fighters[] = {
    {0, "先請一豆。他習慣站前面，他的火也是。"},
    {2, "再請茶婆。茶她自己會帶。"},
    {1, "鷺也去。什麼時候上場的？別問，沒有人知道。"},
};
}

TOUR(ANewPlayerIsLedIntoTheFirstStoryAndTheFirstBattle) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    i.See("GuideUIWindow/dialog_txt", "我是貓。教學歸我管。請點這裡，海就在後面。");
    i.CantPress("main02Window/BagEntry_btn_6", "covered by GuideUIWindow");
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow");
    i.CantSee("GuideUIWindow");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Press("GetItemWindow/shut_down_btn");

    // The first battle.
    i.See("GuideUIWindow/dialog_txt", "這一關有人擋路。請派人去談談。");
    i.Press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow");
    for (const auto& [card, words] : Fighters) {
        i.See("GuideUIWindow/dialog_txt", words);
        i.Press(Str("GetReadyWindow/getready_card_nilc[", card, "]/click_btn"));
    }
    i.See("GuideUIWindow/dialog_txt", "人到齊了。剩下的交給他們，你負責緊張。");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.CantSee("GuideUIWindow");
    i.Press("WarWindow/Button_skip"); // the fight that the client didn't ask for
    i.See("War_winWindow");
}

TOUR(TheCatPaysForTheFirstRecruit) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10104);
        EndOnlyGuides(me, {1, 2});
        me.Of<practice::Profile>().level = 3;
    });
    i.See("GuideUIWindow/dialog_txt", "有人想加入。先別高興，他會放煙火。");
    i.Shoot("guide_recruit");
    i.Press("main02Window/DrawEntry_btn_14");
    i.See("GuideUIWindow/dialog_txt", "點一下。這次由望月塔付帳，就這一次。");
    const int64_t before = i.Me().Has(practice::Diamonds);
    i.Press("DrawCardWindow/draw_one_btn");
    i.See("ShowCardWindow");
    i.CantSee("GuideUIWindow");
    EXPECT_EQ(i.Me().Has(practice::Diamonds), before);
}

TOUR(WhoIsTooTiredForTheFirstBattleMayLeave) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10101);
        EndOnlyGuides(me, {1});
        me.Of<practice::Profile>().currency[practice::Stamina] = 0;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.CantPress("GameLevel2Window/back_btn", "covered by GuideUIWindow");
    i.Press("GameLevel2Window/play_btn");
    i.Press("BuyVitalityWindow/no_btn");
    i.Press("GameLevel2Window/back_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("main02Window");
}

TOUR(ABeginnerIsLedToTheFirstStoryTheFirstBattleAndTheFirstRecruit) {
    Beginner beginner(i);
    beginner.Play();
    EXPECT_EQ(beginner.lessons, "101 102 103 201 202 203 205 301 302 ")
        << "whom he has placed already, nobody explains";
}

TOUR(ABeginnerGoesOnWheneverTheGameIsKilled) {
    Beginner(i).Play([this] { i.Restart(); });
}
TOUR(ABeginnerGoesOnWheneverTheLinkBreaks) {
    Beginner(i).Play([this] { i.network.Break(); });
}

TOUR(WhoPutsACardBackIsStillAskedForIt) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 1302});
        EndOnlyGuides(me, {1, 2, 3, 13, 20});
    });
    i.Press("main02Window/StarEntry_btn_4");
    i.See("GuideUIWindow/dialog_txt", "先選要留下的那一位。");
    const auto choose = [&](int card) { i.Press(Str("CardDevelopWindow/develop_card_nilc[", card, "]/click_btn")); };
    for (int time = 0; time < 3; ++time) choose(0);
    i.See("GuideUIWindow/dialog_txt", "再選第一位要道別的。不急。");
    for (const int card : {1, 2}) choose(card);
    i.Shoot("guide_1505");
    i.Press("CardUpgradeWindow/upgrade_btn");
    i.See("GuideUIWindow/dialog_txt", "貓先把眼睛閉上。");
    i.Shoot("guide_1506");
    i.Press("CardUpgradeWindow/yes_btn");
    i.See("CardUpgradeWindow/success_panel");
    i.CantSee("GuideUIWindow");
}

TOUR(NobodyOfTheTeamServesInTheLesson) {
    std::vector<int64_t> team;
    i.Enter([&](practice::Player& me) {
        WinMissions(me, 10110);
        auto& all = me.Of<practice::Heroes>().all;
        for (practice::Hero& hero : all) {
            hero.level = 8;
            team.push_back(hero.uuid);
        }
        for (int spare = 0; spare < 2; ++spare) all.push_back({.uuid = me.NewUuid(), .row = 1402});
        me.Of<practice::Formations>().places[practice::MissionFormation] = team;
        EndOnlyGuides(me, {1, 2, 3, 13, 20});
    });
    i.Press("main02Window/StarEntry_btn_4");
    for (const int card : {0, 1, 2}) i.Press(Str("CardDevelopWindow/develop_card_nilc[", card, "]/click_btn"));
    i.Press("CardUpgradeWindow/upgrade_btn");
    i.Press("CardUpgradeWindow/yes_btn");
    i.See("CardUpgradeWindow/success_panel");
    for (const int64_t hero : team) EXPECT_NO_THROW(practice::FindHero(i.Me(), hero));
}

TOUR(WhoHasNobodyToSpareIsNotTaughtToGiveUp) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        auto& all = me.Of<practice::Heroes>().all;
        all.push_back({.uuid = me.NewUuid(), .row = 1402});
        for (const practice::Hero& hero : all)
            me.Of<practice::Formations>().places[practice::MissionFormation].push_back(hero.uuid);
        EndOnlyGuides(me, {1, 2, 3, 13, 20});
    });
    i.Wait(1);
    i.CantSee("GuideUIWindow");
}

TOUR(WhoFightsWithoutTheOthersIsTaughtNoMore) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10101);
        EndOnlyGuides(me, {1});
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("GuideUIWindow/dialog_txt", Fighters[0].words);
    i.Press("GetReadyWindow/getready_card_nilc[1]/click_btn");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.CantSee("GuideUIWindow"); // while it is there, nobody can be taken out of a formation
}

TOUR(WhatAnotherDeviceHasWonIsNotOpenedAgain) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        EndOnlyGuides(me, {1});
        me.Of<practice::Guides>().states[2] = proto::START;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GuideUIWindow/dialog_txt", "這一關有人擋路。請派人去談談。");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow");
}

TOUR(APressWhoseAnswerIsLostLocksNobodyIn) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10104);
        EndOnlyGuides(me, {1, 2});
        me.Of<practice::Profile>().level = 3;
    });
    i.Press("main02Window/DrawEntry_btn_14");
    i.See("GuideUIWindow/dialog_txt", "點一下。這次由望月塔付帳，就這一次。");
    i.network.server.trouble.never = 100;
    i.Press("DrawCardWindow/draw_one_btn");
    i.Wait(4);
    i.network.server.trouble = {};
    i.CantPress("DrawCardWindow/back_btn", "covered by GuideUIWindow");
    i.Press("DrawCardWindow/draw_one_btn"); // changes nothing
    i.Wait(17);
    i.Press("GetItemWindow/shut_down_btn"); // who came all the same
    i.Press("DrawCardWindow/back_btn");
    i.See("main02Window");
}

TOUR(ALessonWhoseLastAnswerIsLostIsOverAllTheSame) {
    i.Expect("has no answer");
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 1302});
        EndOnlyGuides(me, {1, 2, 3, 13, 20});
    });
    i.Press("main02Window/StarEntry_btn_4");
    for (const int card : {0, 1, 2}) i.Press(Str("CardDevelopWindow/develop_card_nilc[", card, "]/click_btn"));
    i.Press("CardUpgradeWindow/upgrade_btn");
    i.network.server.trouble.never = 100;
    i.Press("CardUpgradeWindow/yes_btn");
    i.Wait(2);
    i.network.server.trouble = {};
    i.Wait(20);
    i.CantSee("GuideUIWindow");
    i.Press("CardDevelopWindow/back_btn");
    i.See("main02Window");
    EXPECT_TRUE(CharacterManager::IsHaveCardByTemplateID(603));
}

TOUR(ALessonEndsWithItsPlayer) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10104);
        EndOnlyGuides(me, {1, 2});
    });
    i.See("GuideUIWindow/dialog_txt", "有人想加入。先別高興，他會放煙火。");
    i.EnterElsewhere();
    i.Prepare([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); }, 2);
    i.Press("MainLoginWindow/start_btn");
    i.See("GuideUIWindow/dialog_txt", "我是貓。教學歸我管。請點這裡，海就在後面。");
}

TOUR(WhereAPressLeadsNowhereTheCatLetsGo) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("GuideUIWindow/dialog_txt", "這是第一章。後面還有第二章，所以叫第一章。");
    i.network.server.trouble.never = 100;
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.CantPress("WorldMap2Window/back_btn", "covered by GuideUIWindow");
    i.Wait(6);
    i.network.server.trouble = {};
    i.Press("WorldMap2Window/back_btn");
    i.Press("main02Window/BagEntry_btn_6");
    i.See("BagWindow");
}

namespace {
/// A mishap comes after the first press of each lesson.
void TakeLaterLessons(Visitor& i, const std::function<void()>& mishap) {
    static const std::map<int, const char*> Things{
        {1301, "main02Window/CardEntry_btn_3"},
        {1302, "CardListWindow/common_card_nilc[0]/click_btn"},
        {1303, "CharacterDetailWindow/upgrade_btn"},
        {1501, "main02Window/StarEntry_btn_4"},
        {1502, "CardDevelopWindow/develop_card_nilc[0]/click_btn"},
        {1503, "CardDevelopWindow/develop_card_nilc[1]/click_btn"},
        {1504, "CardDevelopWindow/develop_card_nilc[2]/click_btn"},
        {1505, "CardUpgradeWindow/upgrade_btn"},
        {1506, "CardUpgradeWindow/yes_btn"},
        {2001, "main02Window/QuestEntry_btn_5"},
    };
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 1302});
        EndOnlyGuides(me, {1, 2, 3});
        me.Of<practice::Profile>().level = 8;
    });
    std::set<int> known;
    for (int presses = 0; known.size() < Things.size() && presses < 60; ++presses) {
        i.Wait(1);
        const auto step = GuideManager::Instance().Step();
        if (!step) { // the next one begins on the main screen
            for (const char* way : {"MainLoginWindow/start_btn", "TaskWindow/Button_Back",
                                    "CharacterDetailWindow/back_btn", "CardListWindow/back_btn"})
                if (Obstacle(way).empty()) i.Press(way);
            continue;
        }
        i.Press(Things.at(step->Id));
        if (!known.insert(step->Id).second) continue;
        i.Wait(1);
        mishap();
    }
    for (const auto& [guide, state] : i.Me().Of<practice::Guides>().states)
        EXPECT_EQ(state, proto::END) << "guide " << guide;
}
}

TOUR(LaterLessonsGoOnWheneverTheGameIsKilled) {
    TakeLaterLessons(i, [this] { i.Restart(); });
}
TOUR(LaterLessonsGoOnWheneverTheLinkBreaks) {
    TakeLaterLessons(i, [this] { i.network.Break(); });
}

TOUR(InTheLessonAPressIsOneLevelHoweverLong) {
    for (const float seconds : {0.1f, 5.f}) {
        i.Restart();
        i.Enter([](practice::Player& me) {
            WinMissions(me, 10103);
            EndOnlyGuides(me, {1, 2, 3, 15, 20});
            me.Of<practice::Heroes>().all[0].level = 1;
            me.Of<practice::Profile>().currency[practice::Gold] = 5000;
            me.Of<practice::Profile>().currency[practice::HeroExperience] = 980;
        });
        i.See("GuideUIWindow/dialog_txt", "一豆想變強。他的火附議。");
        i.Press("main02Window/CardEntry_btn_3");
        i.See("GuideUIWindow/dialog_txt", "最前面這位就是。他站得很直，因為火在看。");
        i.Press("CardListWindow/common_card_nilc[0]/click_btn");
        i.See("GuideUIWindow/dialog_txt", "按一下升一級。以後按著也行，他不會喊停。");
        i.Hold("CharacterDetailWindow/upgrade_btn", seconds);
        i.See("UIPromptCenterWindow/prompt_txt", "又強了一點。");
        i.Wait(0.5f);
        EXPECT_EQ(i.Read("CharacterDetailWindow/level_txt"), " / 2");
        EXPECT_EQ(practice::FindHero(i.Me(), CharacterManager::Instance().ChooseUUID).level, 2);
        i.CantSee("GuideUIWindow");
    }
}

TOUR(TheLessonOnLevelsWaitsForGold) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        EndOnlyGuides(me, {1, 2, 3, 15, 20});
        for (practice::Hero& hero : me.Of<practice::Heroes>().all) hero.level = 7;
        me.Of<practice::Profile>().currency[practice::Gold] = 400; // all else was spent on them, and one more costs 427
    });
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Back");
    i.CantSee("GuideUIWindow");
    i.Me().Of<practice::Profile>().currency[practice::Gold] = 700;
    i.Restart();
    i.Press("MainLoginWindow/start_btn");
    i.See("GuideUIWindow");
}
