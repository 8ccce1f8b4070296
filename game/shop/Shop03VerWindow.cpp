#include "game/shop/Shop03VerWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/ShopEvents.h"
#include "game/shop/ShopInformation.h"
#include "tables/shop_items.h"

namespace {
struct UIShop_item : UIBaseNilc {
    static constexpr std::string_view NamePath = "shop_item";
    Ref<Image> item_art_img, price_dia_art_img;
    Ref<Text> item_num_txt, price_num_txt, limit_num_txt;
    Ref<Scenode> limit_bg_img, sold_out_img;
    Ref<Button> item_btn;
};
DESCRIBE(UIShop_item, item_art_img, price_dia_art_img, item_num_txt, price_num_txt, limit_num_txt, limit_bg_img,
         sold_out_img, item_btn)

struct UIShopBG : UIBaseBG {};
struct UIShopRoot : UIBaseRoot {
    Ref<Button> back_btn;
    Ref<Text> coin_num_txt, diam_num_txt;
    Ref<ScrollView> shop_item_scrv;
};
DESCRIBE(UIShopRoot, back_btn, coin_num_txt, diam_num_txt, shop_item_scrv)

struct ShopModel : UIBaseModel {};

class ShopView : public UIBaseView<UIShopBG, UIShopRoot, ShopCtrl, ShopModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UIShop_item> m_items;
    std::vector<Goods> m_goods;
};
}

class ShopCtrl : public ScreenCtrl<ShopModel, ShopView> {
    void OnShow() override {
        RefreshOn(OP_CHANGE_DIAMOND, OP_CHANGE_GOLDCOIN, OP_CHANGE_SHOP_ITEM);
        ShopInformation::SendShopInfoNet(ShopInformation::Mystery);
    }
    void OnClose() override { UIWIndowBaseExpand::Close(); }
};
SCREEN(Shop03VerWindow)

void ShopView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([] { Shop03VerWindow::CloseWindow(); });
    m_items.Init(Root().shop_item_scrv);
    m_items.RefreshChile = [this](UIShop_item& cell, int index) {
        const Goods& goods = m_goods[index];
        const std::string limit = goods.LimitText();
        cell.item_art_img->SetPicture(goods.Picture());
        cell.item_num_txt->SetText(Str(goods.Row().itemnum));
        cell.price_dia_art_img->SetPicture(goods.Currency());
        cell.price_num_txt->SetText(Str(goods.Row().price));
        cell.limit_bg_img->SetActive(!limit.empty());
        cell.limit_num_txt->SetText(limit);
        cell.sold_out_img->SetActive(goods.IsSoldOut());
        cell.item_btn->SetInteractable(!goods.IsSoldOut());
        cell.item_btn->AddListenerOne([goods] { BuyItem_comfirm01Window::OpenWindow(goods); });
    };
}

void ShopView::OnRefresh() {
    Root().coin_num_txt->SetText(AttributeManager::GetGoldCoin().GetCurrencyStr());
    Root().diam_num_txt->SetText(AttributeManager::GetDiamond().GetCurrencyStr());
    m_goods = ShopInformation::GetGoods(ShopInformation::Mystery);
    m_items.SetCount(static_cast<int>(m_goods.size()));
}
