#include "game/shop/Shop03VerWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "game/player/AttributeManager.h"
#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/ShopInformation.h"
#include "tables/shop_items.h"

namespace {
struct UIShop_item : UIBaseNilc {
    static constexpr std::string_view NamePath = "shop_item";
    Ref<Image> frame_img, item_art_img, price_dia_art_img;
    Ref<Text> item_num_txt, price_num_txt, price_old_num_txt, limit_num_txt;
    Ref<Scenode> limit_bg_img, price, sold_out_img;
    Ref<Button> item_btn;
};
DESCRIBE(UIShop_item, frame_img, item_art_img, price_dia_art_img, item_num_txt, price_num_txt, price_old_num_txt,
         limit_num_txt, limit_bg_img, price, sold_out_img, item_btn)

struct UIShopBG : UIBaseBG {};
struct UIShopRoot : UIBaseRoot {
    Ref<Button> back_btn;
    Ref<Text> coin_num_txt, diam_num_txt;
    Ref<ScrollView> shop_item_scrv;
};
DESCRIBE(UIShopRoot, back_btn, coin_num_txt, diam_num_txt, shop_item_scrv)

/// Here whatever the server counts has a limit, also one of 0.
bool IsSoldOut(const Goods& goods) { return goods.Row().itemtype != 0 && goods.Bought() && goods.Left() <= 0; }

class ShopView : public UIBaseView<UIShopBG, UIShopRoot, ShopCtrl, UIBaseModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UIShop_item> m_items;
    std::vector<Goods> m_goods;
};
}

class ShopCtrl : public ScreenCtrl<UIBaseModel, ShopView> {
    void OnShow() override { OnReturn(); }
    void OnReturn() override { ShopInformation::SendShopInfoNet(ShopInformation::Mystery); }
    void OnClose() override { UIWIndowBaseExpand::Close(); }
};
SCREEN(Shop03VerWindow)

void ShopView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([] { Shop03VerWindow::CloseWindow(); });
    m_items.Init(Root().shop_item_scrv);
    m_items.RefreshChile = [this](UIShop_item& cell, int index) {
        const Goods& goods = m_goods[index];
        const std::string limit = goods.LimitText();
        cell.frame_img->SetPicture(goods.Frame());
        cell.item_art_img->SetPicture(goods.Picture());
        cell.item_num_txt->SetText(Str(goods.Row().itemnum));
        cell.price_dia_art_img->SetPicture(goods.Currency());
        cell.price_num_txt->SetText(Str(goods.Row().price));
        cell.price_old_num_txt->SetText(Str(goods.Row().originalprice));
        cell.limit_bg_img->SetActive(!limit.empty());
        cell.limit_num_txt->SetText(limit);
        cell.price->SetActive(!IsSoldOut(goods));
        cell.sold_out_img->SetActive(IsSoldOut(goods));
        cell.item_btn->SetInteractable(!IsSoldOut(goods) && !goods.IsLocked());
        cell.item_btn->AddListenerOne([goods] { BuyItem_comfirm01Window::OpenWindow(goods); });
    };
}

void ShopView::OnRefresh() {
    Root().coin_num_txt->SetText(AttributeManager::GetGoldCoin().GetCurrencyStr());
    Root().diam_num_txt->SetText(AttributeManager::GetDiamond().GetCurrencyStr());
    m_goods = ShopInformation::GetGoods(ShopInformation::Mystery);
    m_items.SetCount(static_cast<int>(m_goods.size()));
}

namespace {
struct UIBuyItem_comfirm02BG : UIBaseBG {
    Ref<Button> black_bg_btn;
};
DESCRIBE(UIBuyItem_comfirm02BG, black_bg_btn)
struct UIBuyItem_comfirm02Root : UIBaseRoot {
    Ref<Image> frame_img, item_art_img, diam_art_img;
    Ref<Text> item_num_txt, diam_num_txt;
    Ref<Button> buy_btn;
};
DESCRIBE(UIBuyItem_comfirm02Root, frame_img, item_art_img, diam_art_img, item_num_txt, diam_num_txt, buy_btn)

struct BuyItem_comfirm02Model : UIBaseModel {
    std::optional<Goods> goods;
};

class BuyItem_comfirm02View
    : public UIBaseView<UIBuyItem_comfirm02BG, UIBuyItem_comfirm02Root, BuyItem_comfirm02Ctrl, BuyItem_comfirm02Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class BuyItem_comfirm02Ctrl : public ScreenCtrl<BuyItem_comfirm02Model, BuyItem_comfirm02View> {
public:
    void SetGoods(const Goods& goods) { m_model.goods = goods; }
    void BuyItem() {
        BuyItem_comfirm02Window::CloseWindow();
        if (!m_model.goods) return;
        const shop_itemsCSVData& row = m_model.goods->Row();
        ShopInformation::SendBuyShopInfoNet(row.shoptype, row.Id, 1); // for the price that stands there
    }
};
SCREEN(BuyItem_comfirm02Window)

void BuyItem_comfirm02Window::OpenWindow(const Goods& goods) { OpenFilled(&BuyItem_comfirm02Ctrl::SetGoods, goods); }

void BuyItem_comfirm02View::OnUIInitCompleted() {
    BG().black_bg_btn->AddListenerOne([] { BuyItem_comfirm02Window::CloseWindow(); });
    Root().buy_btn->AddListenerOne([this] { Ctrl().BuyItem(); });
}

void BuyItem_comfirm02View::OnRefresh() {
    if (!Model().goods) return;
    const Goods& goods = *Model().goods;
    Root().frame_img->SetPicture(goods.Frame());
    Root().item_art_img->SetPicture(goods.Picture());
    Root().item_num_txt->SetText(Str(goods.Row().itemnum));
    Root().diam_art_img->SetPicture(goods.Currency());
    Root().diam_num_txt->SetText(Str(goods.Row().price));
    Root().diam_num_txt->SetTint(goods.CanPay(1) ? Color(1, 1, 1, 1) : Color(1, 0, 0, 1));
}
