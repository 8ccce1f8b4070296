#include "practice/campaign/Campaign.h"
#include "client/tables/StringPlus.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "message/proto/tower_message_desc.pb.h"
#include "practice/campaign/Fight.h"
#include "practice/campaign/Tower.h"
#include "tests/practice/PracticeTest.h"
#include <gtest/gtest.h>

using namespace practice;
using namespace proto;

namespace {
class CampaignTest : public PracticeTest {
protected:
    template<class Ask> Ask AskFor(int mission, int mode = NormalMode) {
        Ask ask;
        ask.set_missionid(mission);
        ask.set_missionfighttype(mode);
        return ask;
    }
    /// Sends so many heroes of a level into the next fights.
    void SendHeroes(std::vector<int> rows, int level) {
        auto& all = player.Of<Heroes>().all;
        all.clear();
        CGFormationInfoBuf formation;
        formation.set_formationtype(1);
        for (const int row : rows) {
            all.push_back({.uuid = player.NewUuid(), .row = row, .level = level});
            formation.add_formationidlist(all.back().uuid);
        }
        EXPECT_TRUE(Ask(player, formation).Find<GCFormationInfoBuf>());
    }
    BattleReportRecordInfo Duel(int heroLevel, int enemyLevel) {
        std::vector<Fighter> heroes, enemies;
        for (int place = 0; place < 3; ++place) {
            heroes.push_back(
                HeroInFight({.uuid = place + 1, .row = std::array{502, 602, 1002}[place], .level = heroLevel}, place));
            enemies.push_back(EnemyInFight(9001 + place, enemyLevel, place));
        }
        return Fight(world, heroes, enemies);
    }
    std::shared_ptr<const GCOpenMissionStageBuf> Stage(int id, int mode = NormalMode) {
        CGOpenMissionStageBuf ask;
        ask.set_missionstageid(id);
        ask.set_missionfighttype(mode);
        return Ask(player, ask).Find<GCOpenMissionStageBuf>();
    }
};

template<class Call> void EachItem(const BattleReportRecordInfo& report, Call call) {
    for (const auto& round : report.roundreportrecordinfos())
        for (const auto& turn : round.actionreportrecordinfos())
            for (const auto* phase :
                 {&turn.recordcontentinfostartactionreports(), &turn.recordcontentinfoexecuteactionreports(),
                  &turn.recordcontentinfoendactionreports()})
                for (const auto& story : *phase)
                    for (const auto& item : story.reportiteminfos()) call(item);
}
}

TEST_F(CampaignTest, AFightGoesByTheNumbers) {
    const auto wins = [this](int heroLevel, int enemyLevel) {
        int won = 0;
        for (int i = 0; i < 50; ++i) won += Duel(heroLevel, enemyLevel).battleresult() == ATTACKER;
        return won;
    };
    EXPECT_GT(wins(5, 5), 25);
    EXPECT_EQ(wins(5, 15), 0);
    EXPECT_EQ(wins(15, 5), 50);
}

TEST_F(CampaignTest, WhatIsToldAddsUpToTheResult) {
    for (int i = 0; i < 20; ++i) {
        const BattleReportRecordInfo report = Duel(5, 6);
        std::map<std::string, int64_t> life, most;
        for (const auto* side : {&report.fightunitinfoinitialattackers(), &report.fightunitinfoinitialdefenders()})
            for (const FightUnitInfo& unit : *side) most[unit.id()] = life[unit.id()] = unit.hp();
        EachItem(report, [&](const ReportItemInfo& item) {
            EXPECT_GT(life[item.target()], 0) << "nobody strikes the dead";
            if (const auto change = item.value().find(HP); change != item.value().end())
                life[item.target()] =
                    std::min(most[item.target()], life[item.target()] + int64_t{std::stoll(change->second)});
        });
        const auto isDown = [&](char side) {
            return std::ranges::all_of(life,
                                       [side](const auto& unit) { return unit.first[0] != side || unit.second <= 0; });
        };
        EXPECT_EQ(isDown('d'), report.battleresult() == ATTACKER);
        EXPECT_EQ(isDown('a') || report.roundreportrecordinfos_size() == 15, report.battleresult() == DEFENDER);
    }
}

TEST_F(CampaignTest, TheFirstChapterIsPlayedThrough) {
    EXPECT_FALSE(Ask(player, AskFor<CGOpenMissionBuf>(10103)).Find<GCOpenMissionBuf>()) << "still locked";
    for (int mission = 10101; mission <= 10110; ++mission) {
        SendHeroes({502, 602, 1002, 202, 302}, mission - 10099);
        player.Of<Profile>().currency[Stamina] = 100;
        player.Of<Profile>().level = std::max(player.Of<Profile>().level, 8);
        const Replies opened = Ask(player, AskFor<CGOpenMissionBuf>(0));
        if (const auto story = opened.Find<GCOpenMissionStoryBuf>()) {
            EXPECT_EQ(story->missionid(), mission);
            continue;
        }
        ASSERT_TRUE(opened.Find<GCOpenMissionBuf>()) << mission;
        EXPECT_EQ(opened.Find<GCOpenMissionBuf>()->missionid(), mission);
        EXPECT_GT(opened.Find<GCOpenMissionBuf>()->enemyinfolist_size(), 0) << mission;
        const auto fought = Ask(player, AskFor<CGStartMissionBuf>(mission)).Find<GCMissionBattleReportBuf>();
        ASSERT_TRUE(fought) << mission;
        EXPECT_EQ(fought->battlereportrecordinfo().battleresult(), ATTACKER) << mission;
        EXPECT_GT(fought->rewardinfo().currencyrewardlist_size(), 0) << mission;
    }
    EXPECT_FALSE(Ask(player, AskFor<CGStartMissionBuf>(10102)).Find<GCMissionBattleReportBuf>()) << "won once only";

    const auto stage = Stage(10001);
    EXPECT_EQ(stage->passmissioncount(), stage->missiontotalcount());
    CGDrawMissionStageRewardBuf chest;
    chest.set_missionstageid(10001);
    chest.set_missionfighttype(NormalMode);
    EXPECT_TRUE(Ask(player, chest).Find<GCDrawMissionStageRewardBuf>());
    EXPECT_FALSE(Ask(player, chest).Find<GCDrawMissionStageRewardBuf>()) << "opened once";
    EXPECT_EQ(Stage(10001)->missionstagerewardinfolist(0).rewardstatus(), REWARD_GETED);
}

TEST_F(CampaignTest, WhateverAReportCanTellHappensInTheFirstChapter) {
    std::set<std::string> told;
    for (const int mission : {10102, 10103, 10105, 10106, 10108, 10109}) {
        SendHeroes({502, 602, 1002, 202, 302}, mission - 10101);
        for (int i = 0; i < 10; ++i)
            EachItem(Fight(world, HeroesInFormation(player, 1), EnemiesOf("levels", mission)),
                     [&](const ReportItemInfo& item) {
                         if (item.fatal()) told.insert("critical");
                         if (item.dodgy()) told.insert("miss");
                         if (item.immune()) told.insert("immune");
                         if (!item.interveneid().empty()) told.insert("guarded");
                         if (item.has_buffinfo()) told.insert(Str("buff ", int{item.buffinfo().buffstatus()}));
                         for (const auto& [key, value] : item.value())
                             told.insert(Str(key, value[0] == '-' ? "-" : "+"));
                     });
    }
    const std::set<std::string> all{"critical", "miss",   "immune", "guarded", "buff 1", "buff 2", "buff 3",
                                    "buff 4",   "buff 5", "0-",     "0+",      "1-",     "1+",     "2-"};
    EXPECT_EQ(told, all);
}

TEST_F(CampaignTest, TheFirstVictoryBringsWhatItsChapterPromised) {
    player.Of<Profile>().level = 30;
    for (int won = 10101; won <= 10110; ++won) player.Of<Campaign>().won[won] = 1;
    SendHeroes({106, 1204, 405}, 30);
    const auto promised = [this](int index) {
        return Stage(20001, HardMode)->missioninfolist(index).rewardinfo().SerializeAsString();
    };
    const auto win = [this] {
        const auto report = Ask(player, AskFor<CGStartMissionBuf>(20101, HardMode)).Find<GCMissionBattleReportBuf>();
        return report->rewardinfo().SerializeAsString();
    };
    const std::string first = promised(0);
    EXPECT_EQ(win(), first);
    EXPECT_LT(promised(0).size(), first.size()) << "a bonus comes once";
    EXPECT_EQ(win(), promised(0));

    player.Of<Campaign>().won[20102] = 1;
    const std::string afterTheStory = promised(2);
    EXPECT_FALSE(afterTheStory.empty());
    const auto story = Ask(player, AskFor<CGOpenMissionBuf>(20103, HardMode)).Find<GCOpenMissionStoryBuf>();
    EXPECT_EQ(story->rewardinfo().SerializeAsString(), afterTheStory);
}

TEST_F(CampaignTest, SweepsCountAgainstTheDay) {
    player.Of<Profile>().level = 20;
    player.Of<Profile>().currency[Stamina] = 1000;
    player.Of<Campaign>().won[20101] = 1;
    const auto sweep = [this](int times) {
        auto ask = AskFor<CGCleanMissionBuf>(20101, HardMode);
        ask.set_num(times);
        return Ask(player, ask).Find<GCCleanMissionBuf>();
    };
    ASSERT_TRUE(sweep(8));
    EXPECT_EQ(player.Has(Stamina), 1000 - 80);
    EXPECT_FALSE(sweep(3));
    const auto swept = sweep(2);
    ASSERT_EQ(swept->rewardlist_size(), 2);
    EXPECT_EQ(swept->rewardinfo().currencyrewardlist(0).amount(),
              2 * swept->rewardlist(0).currencyrewardlist(0).amount());
    world.Pass(world.UntilTomorrow());
    EXPECT_TRUE(sweep(10));
}

TEST_F(CampaignTest, AStageOfTheTowerPaysOnce) {
    CGDrawTowerRewardBuf reward;
    reward.set_boxtype(STAGE_REWARD);
    reward.set_stagerewardid(1);
    EXPECT_FALSE(Ask(player, reward).Find<GCDrawTowerRewardBuf>()) << "nobody has been there";
    player.Of<Tower>().highest = 12;
    EXPECT_TRUE(Ask(player, reward).Find<GCDrawTowerRewardBuf>());
    EXPECT_FALSE(Ask(player, reward).Find<GCDrawTowerRewardBuf>());
}
