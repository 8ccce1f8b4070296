#include "client/ui/UIManager.h"
#include "engine/ui/Button.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
void Sweep(int times) {
    GCCleanMissionBuf answer;
    for (int i = 0; i < times; ++i) answer.add_rewardlist();
    for (const int currency : {1, 2}) {
        CurrencyInfo& sum = *answer.mutable_rewardinfo()->add_currencyrewardlist();
        sum.set_currency(currency);
        sum.set_amount(times);
    }
    Say(answer);
}

class SweepResultTest : public ClientTest {
protected:
    /// The rows that show after so many more tenths of a second.
    static int RowsAfter(int tenths) {
        for (int i = 0; i < tenths; ++i) Engine::Step(0.1f);
        return UIManager::GetUI("level_farming_resultWindow")->Node().FindDeep("list_cont")->ChildCount();
    }

    const ContentAssets m_assets;
};

TEST_F(SweepResultTest, RowsComeOneByOneAndASecondResultBeginsAnew) {
    Sweep(3);
    EXPECT_EQ(RowsAfter(1), 0);
    EXPECT_EQ(RowsAfter(2), 1);
    EXPECT_EQ(RowsAfter(2), 2);
    Sweep(1);
    EXPECT_EQ(RowsAfter(1), 0);
    EXPECT_EQ(RowsAfter(2), 1);
    EXPECT_EQ(RowsAfter(20), 2) << "one sweep and the sum";
}

TEST_F(SweepResultTest, HeroesWhomSweepsBringAreSeenBehindIt) {
    const auto close = [] {
        RowsAfter(1);
        UIManager::GetUI("level_farming_resultWindow")->Node().FindDeep("return_btn")->Get<Button>()->Click();
        return UIManager::GetUI("ShowCardWindow") != nullptr;
    };
    Sweep(1);
    EXPECT_FALSE(close());
    GCCleanMissionBuf answer;
    answer.mutable_rewardinfo()->add_herorewardlist(104);
    Say(answer);
    EXPECT_TRUE(close());
}
}
