#include "game/heroes/CharacterManager.h"
#include "practice/Player.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Heroes.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(OneHeroAndTenHeroesAreRecruited) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::Diamonds] = 1600;
    });
    const size_t before = i.Me().Of<practice::Heroes>().all.size();
    i.Press("main02Window/DrawEntry_btn_14");
    i.See("DrawCardWindow/pool_txt", "月下招募");
    i.Wait(0.5f);
    i.Shoot("recruit");
    i.Press("DrawCardWindow/check_infor_btn");
    i.Wait(0.3f);
    i.Shoot("recruit_pool");
    i.Press("DrawCardWindow/infor_close_btn");

    i.Press("DrawCardWindow/draw_ten_btn");
    i.See("ShowCardWindow/hint_txt");
    for (int shake = 0; shake < 4; ++shake) {
        i.Press("ShowCardWindow/shake_btn");
        i.Wait(0.5f);
        if (shake == 1) i.Shoot("recruit_bottle");
    }
    i.Shoot("recruit_film");
    const auto placeOfFirst = [] { return PlaceOf(*FindControl("ShowCardWindow/common_card_nilc[0]").node); };
    i.See("ShowCardWindow/common_card_nilc[0]");
    const Vec2 place = placeOfFirst();
    i.Wait(4);
    EXPECT_EQ(placeOfFirst(), place) << "later ones mustn't move it";
    i.Shoot("recruit_ten");
    i.Press("ShowCardWindow/draw_again_btn"); // too dear
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("DrawCardWindow/draw_one_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Wait(1);
    i.Shoot("recruit_one");
    i.Press("ShowCardWindow/confirm_btn");
    EXPECT_EQ(i.Me().Of<practice::Heroes>().all.size(), before + 11);

    i.Press("DrawCardWindow/chest_btn"); // too early
    i.CantSee("GetItemWindow");
    i.Press("DrawCardWindow/back_btn");
    i.See("main02Window");
}

TOUR(WhoComesByATokenIsSeen) {
    i.Enter([](practice::Player& me) { me.Of<practice::Bag>().items = {{1014, 2}}; });
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Use");
    i.See("ShowCardWindow/hint_txt");
    i.Shoot("token_bottle");
    i.Press("ShowCardWindow/skip_btn");
    i.Wait(3);
    i.Drag("ShowCardWindow/common_card_nilc[6]", {0, 0.4f}); // there are twenty
    i.Wait(1);
    i.Shoot("token_heroes");
    i.CantSee("ShowCardWindow/draw_again_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("BagWindow/Button_Back");
    i.See("main02Window");
}

TOUR(AHandThatSlidesShakesTheBottle) {
    i.Enter([](practice::Player& me) { me.Of<practice::Bag>().items = {{1004, 1}}; });
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Use");
    i.See("ShowCardWindow/hint_txt", "按住瓶子搖一搖");
    for (const float way : {0.2f, -0.2f}) {
        i.Drag("ShowCardWindow/shake_btn", {way, 0});
        i.Wait(0.5f);
    }
    i.See("ShowCardWindow/confirm_btn");
}

TOUR(HeroesPaidForInATunnelAreThere) {
    i.Expect("has no answer");
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::Diamonds] = 1350;
    });
    const size_t before = CharacterManager::GetCharacterList().size();
    i.Press("main02Window/DrawEntry_btn_14");
    i.Wait(1);
    i.network.server.trouble.never = 100;
    i.Press("DrawCardWindow/draw_ten_btn");
    i.Wait(2);
    i.network.server.trouble = {};
    i.Wait(21);
    i.See("GetItemWindow/RewardCard_nilc[6]");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("DrawCardWindow/back_btn");
    i.See("main02Window");
    EXPECT_EQ(CharacterManager::GetCharacterList().size(), before + 10);
    EXPECT_TRUE(CharacterManager::HasNewCards());
}

TOUR(ManyDrawsFillTheChest) {
    static constexpr int Tens = 4;
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::Diamonds] = Tens * 1350;
    });
    i.Press("main02Window/DrawEntry_btn_14");
    i.Press("DrawCardWindow/draw_ten_btn");
    for (int ten = 1; ten < Tens; ++ten) {
        i.Press("ShowCardWindow/skip_btn");
        i.Press("ShowCardWindow/draw_again_btn");
    }
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.See("DrawCardWindow/schedule_txt", "40 / 40");
    i.Shoot("recruit_chest");
    i.Press("DrawCardWindow/chest_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("DrawCardWindow/schedule_txt", "0 / 40");
}

TOUR(HeroesWhoComeLateStandBeforeAllElse) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::Diamonds] = 1350;
    });
    i.Press("main02Window/DrawEntry_btn_14");
    i.See("DrawCardWindow/pool_txt", "月下招募");
    i.network.server.trouble.late = 100;
    i.Press("DrawCardWindow/draw_one_btn");
    i.Press("DrawCardWindow/back_btn");
    i.network.server.trouble = {};
    i.CantPress("main02Window/DrawEntry_btn_14", "covered by ShowCardWindow");
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("main02Window/DrawEntry_btn_14");
    i.Press("DrawCardWindow/draw_one_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.See("DrawCardWindow");
}
