#include "game/shop/Shop2Window.h"
#include "client/messaging/NetDataManage.h"
#include "client/time/Timer.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/CurrencyWindow.h"
#include "game/shop/ShopEvents.h"
#include "game/shop/ShopInformation.h"
#include "game/shop/ShopReports.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"

namespace {
struct UIShop_item_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "shop_item_nilc";
    Ref<Image> item_art_img, diam_art_img;
    Ref<Text> item_name_txt, item_num_txt, diam_num_txt, item_limit_txt;
    Ref<Scenode> black_img, sold_out_nilc;
    Ref<Button> shop_item_btn;
};
DESCRIBE(UIShop_item_nilc, item_art_img, diam_art_img, item_name_txt, item_num_txt, diam_num_txt, item_limit_txt,
         black_img, sold_out_nilc, shop_item_btn)

struct UIShop2BG : UIBaseBG {};
struct UIShop2Root : UIBaseRoot {
    Ref<Button> back_btn;
    Ref<Toggle> mystery_tgl, disenchant_tgl;
    Ref<Text> reset_timer_txt;
    Ref<ScrollView> item_list_scrv;
};
DESCRIBE(UIShop2Root, back_btn, mystery_tgl, disenchant_tgl, reset_timer_txt, item_list_scrv)

struct Shop2Model : UIBaseModel {
    Shown<int> shopType{this, ShopInformation::Mystery};
    std::vector<Goods> goods;
};

class Shop2View : public UIBaseView<UIShop2BG, UIShop2Root, Shop2Ctrl, Shop2Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    static void Show(UIShop_item_nilc& cell, const Goods& goods);

    UIList<UIShop_item_nilc> m_items;
};
}

class Shop2Ctrl : public ScreenCtrl<Shop2Model, Shop2View> {
public:
    void ChangeShop(int shopType) {
        if (m_model.shopType == shopType) return;
        m_model.shopType = shopType;
        ShopReports::Show(shopType);
        ShopInformation::SendShopInfoNet(shopType);
    }
    void CloseWindow() {
        CurrencyWindow::CloseWindow();
        UIWIndowBaseExpand::Close();
        Shop2Window::CloseWindow();
    }
    Ref<TimerEvent> Countdown() const { return m_countdown; }

private:
    void OnInit() override { Listen(OP_CHANGE_SHOP_ITEM, &Shop2Ctrl::ChangeData); }
    void OnShow() override {
        CurrencyWindow::OpenWindow({CurrencyEnum::disenchant, CurrencyEnum::diamond, CurrencyEnum::coin});
        ShopInformation::SendShopInfoNet(m_model.shopType);
    }
    void OnClose() override {
        if (m_countdown) Timer::DestroyTimer(m_countdown);
    }
    void ChangeData();

    Ref<TimerEvent> m_countdown; // to the next goods
};
SCREEN(Shop2Window)

void Shop2Ctrl::ChangeData() {
    m_model.goods = ShopInformation::GetGoods(m_model.shopType);
    m_model.MakeDirty();
    const int64_t left = NetDataManage::Get<proto::GCShopInfoBuf>()->remainrefreshtime();
    if (m_countdown) Timer::DestroyTimer(m_countdown);
    if (!m_model.isOpen || left <= 0) return;
    m_countdown = Timer::DelayCallBack(UnscaledSeconds(static_cast<float>(left / 1000)),
                                       {this, [this] { ShopInformation::SendShopInfoNet(m_model.shopType); }});
}

void Shop2View::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().CloseWindow(); });
    const auto leadTo = [this](Toggle& tab, int shopType) {
        tab.Changed.Add([this, shopType](bool isOn) {
            if (isOn) Ctrl().ChangeShop(shopType);
        });
    };
    leadTo(*Root().mystery_tgl, ShopInformation::Mystery);
    leadTo(*Root().disenchant_tgl, ShopInformation::Disenchant);
    m_items.Init(Root().item_list_scrv);
    m_items.RefreshChile = [this](UIShop_item_nilc& cell, int index) { Show(cell, Model().goods[index]); };
}

void Shop2View::OnRefresh() {
    if (Ctrl().Countdown()) Ctrl().Countdown()->text = Root().reset_timer_txt;
    m_items.SetCount(static_cast<int>(Model().goods.size()));
}

void Shop2View::Show(UIShop_item_nilc& cell, const Goods& goods) {
    cell.item_art_img->SetPicture(goods.Picture());
    cell.item_name_txt->SetText(goods.Name());
    cell.item_num_txt->SetText(Str("×", goods.Row().itemnum));
    cell.diam_art_img->SetPicture(goods.Currency());
    cell.diam_num_txt->SetText(goods.Row().price == 0 ? "免费" : Str(goods.Row().price));
    const std::string limit = goods.LimitText();
    cell.item_limit_txt->SetText(limit);
    cell.black_img->SetActive(!goods.IsSoldOut() && !limit.empty());
    cell.sold_out_nilc->SetActive(goods.IsSoldOut());
    cell.shop_item_btn->SetInteractable(!goods.IsSoldOut());
    cell.shop_item_btn->AddListenerOne([goods] { BuyItem_comfirm01Window::OpenWindow(goods); });
}
