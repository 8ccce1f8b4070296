#include "game/recruit/DrawCardManager.h"
#include "client/events/EventFactoryClass.h"
#include "game/heroes/CharacterManager.h"
#include "game/recruit/RecruitEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class DrawCardManagerTest : public ClientTest {
protected:
    DrawCardManagerTest() {
        EventFactoryClass::AddListener(OP_DRAWCARD_CHECKMONEY_RETURN, [this](int check) { m_answer = check; });
    }
    static void OfferPools(std::initializer_list<int> pools) {
        GCRecruitPoolListBuf list;
        for (const int pool : pools) list.add_recruitpoollist()->set_recruittype(pool);
        Say(list);
    }
    static void Draw(std::initializer_list<int> heroes) {
        GCRecruitInfoBuf drawn;
        drawn.mutable_recruitinfo()->set_recruittype(1);
        for (const int hero : heroes) drawn.mutable_recruitinfo()->add_recruititemlist()->set_herotempid(hero);
        Say(drawn);
    }
    static void Own(int diamonds, int places, int heroes) {
        GCPropertyChangedStringBuf player;
        (*player.mutable_properties())[ALL_BOND_ROLE_PROPERTY] = Str(diamonds);
        (*player.mutable_properties())[HERO_NUM_ROLE_PROPERTY] = Str(places);
        Say(player);
        GCHeroListBuf list;
        for (int hero = static_cast<int>(CharacterManager::GetCharacterList().size()); hero < heroes; ++hero)
            list.add_heroinfolist()->set_uuid(hero + 1);
        Say(list);
    }
    int Check(int count) {
        m_answer = -1;
        Recruiting().CheckMoney(count);
        return m_answer;
    }

    const ContentAssets m_assets{{"tables/client_draw_possibiliy.csv",
                                  "Uid,Id,E_name,C_name,Desc,card_type1,ssr_pos,ssr_list,card_type2,r_pos,r_list,"
                                  "card_type3,n_pos,n_list\n-\nint,int,string,string,string,int,int,string,int,int,"
                                  "string,int,int,string\n-\n1,1,,,,1,5,104|99|204,2,35,104|99,3,60,x\n"}};
    int m_answer = -1;
};

TEST_F(DrawCardManagerTest, EveryListOfPoolsLeadsBackToTheFirstThatWasEverOffered) {
    OfferPools({1, 6});
    GCOpenRecruitBuf other;
    other.set_recruittype(6);
    Say(other);
    EXPECT_EQ(Recruiting().PoolName(), "");
    OfferPools({6, 7});
    const GameServer server;
    Recruiting().SendOpenRecruitMsg();
    Say(GCOpenRecruitBuf()); // names no pool, so it's the one that was asked for
    EXPECT_EQ(Recruiting().PoolName(), "月下招募");
}

TEST_F(DrawCardManagerTest, UnknownHeroesAreLeftOutOfAPool) {
    OfferPools({1});
    const auto colours = Recruiting().PoolColours();
    ASSERT_EQ(colours.size(), 3u);
    EXPECT_EQ(colours[0].heroes, (std::vector{104, 204}));
    EXPECT_EQ(colours[0].probability, "機率 5%");
    EXPECT_EQ(colours[1].heroes, std::vector{104});
    EXPECT_TRUE(colours[2].heroes.empty());
}

TEST_F(DrawCardManagerTest, PlacesAreCountedBeforeDiamonds) {
    OfferPools({1});
    Own(150, 50, 45);
    EXPECT_EQ(Check(DrawCardManager::Ten), DrawCardManager::LacksPlaces);
    EXPECT_EQ(Check(DrawCardManager::One), DrawCardManager::CanDraw);
    Own(149, 50, 49);
    EXPECT_EQ(Check(DrawCardManager::One), DrawCardManager::LacksDiamonds);
    Own(5000, 0, 45);
    EXPECT_EQ(Check(DrawCardManager::Ten), DrawCardManager::CanDraw) << "not every server has a limit";
}

TEST_F(DrawCardManagerTest, ASecondTapDoesNotPayTwice) {
    GameServer server;
    OfferPools({1});
    Own(5000, 50, 0);
    EXPECT_EQ(Check(DrawCardManager::One), DrawCardManager::CanDraw);
    Recruiting().SendRecruitMsg();
    Recruiting().SendOpenRecruitMsg();
    EXPECT_EQ(Check(DrawCardManager::One), -1) << "still waits";
    Draw({104});
    EXPECT_EQ(Check(DrawCardManager::One), DrawCardManager::CanDraw);
}

TEST_F(DrawCardManagerTest, ADrawMayCostNothing) {
    const ContentAssets free{
        {"tables/draw_group.csv",
         "Uid,Id,E_name,C_name,Desc,count,penetrateid1,penetrateid2,once_type,once_id,once_value,once_token_type,"
         "once_token_id,once_token_value,n_th_type,n_th_id,n_th_value,n_token_type,n_token_id,n_token_value,"
         "recoverytime,recoverycount,rewardid\n-\nint,int,string,string,string,uint,uint,uint,uint,uint,uint,uint,uint,"
         "uint,uint,uint,uint,uint,uint,uint,uint,uint,uint\n-\n1,1,,,,10,0,0,2,0,0,3,0,0,2,0,0,3,0,0,0,0,0\n"}};
    OfferPools({1});
    Own(0, 50, 0);
    EXPECT_EQ(Check(DrawCardManager::One), DrawCardManager::CanDraw);
}

TEST_F(DrawCardManagerTest, TheBestComeFirstAndAllStarsAreLit) {
    Draw({202, 104, 302, 105});
    EXPECT_EQ(Recruiting().SortedCards(), (std::vector{105, 104, 202, 302}));
    Draw({104, 104, 104, 104, 104, 104, 104, 104, 104, 104});
    int lit = 0;
    while (const std::optional<int> stars = Recruiting().NextStars()) lit += *stars;
    EXPECT_EQ(lit, 10);
}
}
