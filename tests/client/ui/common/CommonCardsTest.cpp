#include "client/ui/common/CommonCards.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/RewardCells.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "tests/client/assets/References.h"
#include "tests/client/ui/WindowTest.h"

namespace {
using CommonCardsTest = WindowTest;

template<class Cell> void Make(Cell& cell) {
    UIBaseScenodeExpand::Init(cell, Ref(UINilcManage::GetGObjByN<Cell>()->Create()));
}
constexpr int FiveStars = 106, OneStar = 601, PlusGrade = 407, Nobody = 0;
}

TEST_F(CommonCardsTest, ACardFillsItselfAgainAndAgain) {
    UICommon_cardEncapsulation card;
    Make(card);
    const auto shown = [&card] {
        return Str(card.star_card_scrv->Node().IsActive() ? "" : "hidden, ",
                   card.star_card_scrv->Content()->Node().ChildCount(), " stars");
    };
    card.RefreshCard(FiveStars);
    EXPECT_EQ(shown(), "5 stars");
    EXPECT_EQ(card.card_name_txt->GetText(), IconFeatures::GetHeroName(FiveStars));
    EXPECT_EQ(card.cards_img->Picture(), IconFeatures::GetSpriteHeroVerticalDrawingByHeroId(FiveStars));
    EXPECT_FALSE(card.lock_btn->Node().IsActive());
    card.RefreshCard(Nobody);
    EXPECT_EQ(shown(), "hidden, 0 stars");
    card.RefreshCard(OneStar);
    EXPECT_EQ(shown(), "1 stars");

    card.RefreshPlus(PlusGrade);
    EXPECT_TRUE(card.plus_img->Node().IsActive());
    EXPECT_NE(card.plus_img->Picture(), nullptr);
    card.RefreshPlus(OneStar);
    EXPECT_FALSE(card.plus_img->Node().IsActive());
}

TEST_F(CommonCardsTest, HoldThePicturesThatTheyShowAndNoOthers) {
    UICommon_cardEncapsulation card;
    Make(card);
    card.RefreshCard(FiveStars);
    const int shown = AllReferences();
    for (int i = 0; i < 10; ++i)
        for (const int hero : {OneStar, Nobody, FiveStars}) card.RefreshCard(hero);
    EXPECT_EQ(AllReferences(), shown);
    card.RefreshCard(Nobody);
    EXPECT_LT(AllReferences(), shown);
}

TEST_F(CommonCardsTest, AreMadeFromTheLatestTemplate) {
    const auto before = UINilcManage::GetGObjByN<UIReward_card>();
    EXPECT_EQ(UINilcManage::GetGObjByN<UIReward_card>(), before);
    Assets::Refresh();
    ResourceManager::ReleaseAll();
    EXPECT_NE(UINilcManage::GetGObjByN<UIReward_card>(), before);
}
