#include "client/states/MemoryManager.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/Shop2Window.h"
#include "game/shop/ShopInformation.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

using namespace proto;

namespace {
class ShopTest : public WindowTest {
protected:
    static void Hold(int gold, int diamonds) {
        GCPropertyChangedStringBuf change;
        (*change.mutable_properties())[GOLD_ROLE_PROPERTY] = Str(gold);
        (*change.mutable_properties())[ALL_BOND_ROLE_PROPERTY] = Str(diamonds);
        Say(change);
    }
    static void SayShop(const std::map<int, int>& bought, int64_t remaining) {
        GCShopInfoBuf shop;
        shop.set_remainrefreshtime(remaining);
        for (const auto& [goods, count] : bought) {
            ShopItemInfo& info = *shop.add_shopitemlist();
            info.set_shopid(goods);
            info.set_buycount(count);
        }
        Say(shop);
    }
    /// The shops that were asked for since the last question.
    std::string Asked() {
        std::string shops;
        for (const auto& ask : m_server.Heard<CGShopInfoBuf>()) shops += Str(ask.shoptype());
        return shops;
    }
    template<class T> static T& In(std::string_view window, std::string_view name) {
        return UIManager::GetUI(window)->Get<T>(name);
    }
    static std::string TextOf(std::string_view window, std::string_view name) {
        return In<Text>(window, name).GetText();
    }
    /// In the first cell of a window's list.
    static std::string FirstText(std::string_view window, std::string_view name) {
        Engine::Step(0.01f);
        return UIManager::GetUI(window)->m_uiRoot->FindDeep(name)->Get<Text>()->GetText();
    }

    GameServer m_server;
};
}

TEST_F(ShopTest, TabsAskOnceAndNewGoodsLeadToTheShopForStarDust) {
    Shop2Window::OpenWindow();
    EXPECT_EQ(Asked(), "3");
    SayShop({}, 3'723'000);
    Engine::Step(0.01f);
    EXPECT_EQ(TextOf("Shop2Window", "reset_timer_txt"), "01 : 02 : 03");
    Wait(1.1f);
    EXPECT_EQ(TextOf("Shop2Window", "reset_timer_txt"), "01 : 02 : 02");
    In<Toggle>("Shop2Window", "mystery_tgl").SetOn(true);
    In<Toggle>("Shop2Window", "mystery_tgl").SetOn(true);
    EXPECT_EQ(Asked(), "1");
    SayShop({}, 0);
    Wait(2.1f);
    EXPECT_EQ(Asked(), "") << "a shop whose goods stay asks for nothing";
    EXPECT_TRUE(In<Toggle>("Shop2Window", "mystery_tgl").IsOn());

    SayShop({}, 500);
    Wait(1.1f);
    EXPECT_EQ(Asked(), "3");
    EXPECT_TRUE(In<Toggle>("Shop2Window", "disenchant_tgl").IsOn());
    EXPECT_EQ(TextOf("Shop2Window", "reset_timer_txt"), "00 : 06 : 00");
    Shop2Window::CloseWindow();
    SayShop({}, 0);
    Wait(2.1f);
    EXPECT_EQ(Asked(), "");
}

TEST_F(ShopTest, ATabShowsItsOwnGoodsWhileItWaits) {
    Shop2Window::OpenWindow();
    SayShop({}, 1000);
    EXPECT_EQ(FirstText("Shop2Window", "item_name_txt"), "招募令 ×1");
    In<Toggle>("Shop2Window", "mystery_tgl").SetOn(true);
    EXPECT_EQ(FirstText("Shop2Window", "item_name_txt"), "桂花糕 ×1");
}

TEST_F(ShopTest, APurchaseIsShownWholeWhateverHappensBeforeItsAnswer) {
    Hold(1'000'000, 0);
    const std::vector<Goods> market = ShopInformation::GetGoods(ShopInformation::Mystery);
    const auto buyFour = [&] {
        BuyItem_comfirm01Window::OpenWindow(market[2]); // five of them, six times a day
        for (int more = 0; more < 3; ++more) In<Button>("BuyItem_comfirm01Window", "add_btn").Click();
        In<Button>("BuyItem_comfirm01Window", "buy_btn").Click();
    };
    const std::function<void()> meanwhile[] = {
        [] {},                                                   // nothing
        [&] { BuyItem_comfirm01Window::OpenWindow(market[0]); }, // the player looks at something else
        [] { MemoryManager::FreeMemory(); },
        buyFour, // as nothing seems to come of it
    };
    for (const auto& happens : meanwhile) {
        buyFour();
        happens();
        EXPECT_EQ(m_server.Heard<CGShopBuyBuf>().size(), 1u);
        GCShopBuyBuf answer;
        answer.set_shopid(market[2].Row().Id);
        Say(answer);
        EXPECT_EQ(FirstText("GetItemWindow", "item_num_txt"), "20");
        UIManager::CloseAllUI();
    }
}

TEST_F(ShopTest, LimitsAndMoneySayHowMuchCanBeBought) {
    const struct {
        const char* what;
        int price, limitType, limit;
        std::optional<int> bought;
        int most;
        bool isSoldOut;
        const char* text;
    } cases[] = {
        {"money alone", 30, 0, 0, {}, 3, false, ""},
        {"what is left", 30, 1, 5, 4, 1, false, "每日限購 (1/5)"},
        {"sold out", 30, 2, 5, 5, 1, true, "每週限購 (0/5)"},
        {"never more than 99", 1, 0, 0, {}, 99, false, ""},
        {"free", 0, 1, 5, 0, 1, false, "每日限購 (5/5)"},
        {"all that he has", 100, 0, 0, {}, 1, false, ""},
        {"too dear", 101, 0, 0, {}, 1, false, ""},
        {"a limit of 0 is none", 30, 1, 0, 1, 1, false, "每日限購 (-1/0)"},
    };
    Hold(0, 100);
    for (const auto& test : cases) {
        shop_itemsCSVData row;
        row.Id = 7;
        row.sellitemid = 3;
        row.price = test.price;
        row.limittype = test.limitType;
        row.limitcount = test.limit;
        SayShop(test.bought ? std::map<int, int>{{7, *test.bought}} : std::map<int, int>{}, 0);
        const Goods goods(&row);
        EXPECT_EQ(goods.MaxCount(), test.most) << test.what;
        EXPECT_EQ(goods.CanPay(1), test.price <= 100) << test.what;
        EXPECT_EQ(goods.IsSoldOut(), test.isSoldOut) << test.what;
        EXPECT_EQ(goods.LimitText(), test.text) << test.what;
    }
}

TEST_F(ShopTest, AnAnswerAboutOneShopSaysNothingOfAnother) {
    const std::vector<Goods> market = ShopInformation::GetGoods(ShopInformation::Mystery);
    SayShop({{market[1].Row().Id, 2}}, 0);
    SayShop({{ShopInformation::GetGoods(ShopInformation::Disenchant)[0].Row().Id, 1}}, 0);
    EXPECT_EQ(market[1].Bought(), 2);
    SayShop({{market[2].Row().Id, 1}}, 0);
    EXPECT_EQ(market[1].Bought(), std::nullopt);
}

TEST_F(ShopTest, TheServerIsAskedHowManyAreLeft) {
    const Goods goods = ShopInformation::GetGoods(ShopInformation::Mystery)[1];
    SayShop({{goods.Row().Id, 2}}, 0);
    ShopInformation::SendBuyShopInfoNet(ShopInformation::Mystery, goods.Row().Id, 1);
    Say(GCShopBuyBuf());
    EXPECT_EQ(Asked(), "1");
    SayShop({}, 0); // it names only what was bought: a new day has begun
    EXPECT_EQ(goods.Bought(), std::nullopt);
}

TEST_F(ShopTest, TheSliderAndTheButtonsChooseHowMany) {
    Hold(4500, 0);
    const std::vector<Goods> market = ShopInformation::GetGoods(ShopInformation::Mystery);
    BuyItem_comfirm01Window::OpenWindow(market[1]); // for 1500 gold, five a day
    const std::string_view popup = "BuyItem_comfirm01Window";
    Slider& slider = In<Slider>(popup, "num_slider");
    const auto count = [&] {
        Engine::Step(0.01f);
        return TextOf(popup, "control_num_txt");
    };
    EXPECT_EQ(count(), "數量 1 / 3");
    EXPECT_FLOAT_EQ(slider.Value(), 1.0f / 3);
    In<Button>(popup, "add_btn").Click();
    EXPECT_EQ(count(), "數量 2 / 3");
    EXPECT_FLOAT_EQ(slider.Value(), 1.0f / 3) << "it stays where it was put";
    slider.SetValue(0);
    EXPECT_EQ(count(), "數量 1 / 3");
    slider.SetValue(0.5f);
    EXPECT_EQ(count(), "數量 2 / 3") << "halves go to the even number";
    EXPECT_EQ(TextOf(popup, "diam_num_txt"), "3000");
    In<Button>(popup, "buy_btn").Click();
    const auto bought = m_server.Heard<CGShopBuyBuf>();
    ASSERT_EQ(bought.size(), 1u);
    EXPECT_EQ(std::tuple(bought[0].shoptype(), bought[0].shopid(), bought[0].count()), std::tuple(1, 102, 2));
}

TEST_F(ShopTest, APopupThatOpensByItsNameHasNothingToSell) {
    UIManager::OpenGameUI("BuyItem_comfirm01Window");
    const Quiet quiet;
    In<Button>("BuyItem_comfirm01Window", "add_btn").Click();
    In<Button>("BuyItem_comfirm01Window", "buy_btn").Click();
    EXPECT_EQ(quiet.Lines().size(), 2u);
}
