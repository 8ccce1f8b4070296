#include "game/shop/Shop2Window.h"
#include "client/messaging/NetDataManage.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "client/values/TimeText.h"
#include "engine/object/Clock.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/CurrencyWindow.h"
#include "game/shop/ShopEvents.h"
#include "game/shop/ShopInformation.h"
#include "game/shop/ShopReports.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"
#include <cmath>
#include <limits>

namespace {
struct UIShop_item_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "shop_item_nilc";
    Ref<Image> frame_img, item_art_img, diam_art_img;
    Ref<Text> item_name_txt, diam_num_txt, item_limit_txt;
    Ref<Scenode> black_img, sold_out_nilc;
    Ref<Button> shop_item_btn;
};
DESCRIBE(UIShop_item_nilc, frame_img, item_art_img, diam_art_img, item_name_txt, diam_num_txt, item_limit_txt,
         black_img, sold_out_nilc, shop_item_btn)

struct UIShop2BG : UIBaseBG {};
struct UIShop2Root : UIBaseRoot {
    Ref<Button> back_btn;
    Ref<Toggle> mystery_tgl, disenchant_tgl;
    Ref<Text> clock_txt, reset_timer_txt;
    Ref<ScrollView> item_list_scrv;
};
DESCRIBE(UIShop2Root, back_btn, mystery_tgl, disenchant_tgl, clock_txt, reset_timer_txt, item_list_scrv)

constexpr double Never = std::numeric_limits<double>::infinity(); // where the server names no time

struct Shop2Model : UIBaseModel {
    Shown<int> shopType{this};
    double refresh = 0; // when the next goods come, by the unscaled clock
};

class Shop2View : public UIBaseView<UIShop2BG, UIShop2Root, Shop2Ctrl, Shop2Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    static void Show(UIShop_item_nilc& cell, const Goods& goods);

    UIList<UIShop_item_nilc> m_items;
    std::vector<Goods> m_goods;
};
}

class Shop2Ctrl : public ScreenCtrl<Shop2Model, Shop2View> {
public:
    void ChangeShop(int shopType) {
        if (m_model.shopType != shopType) SendShopInfoNet(shopType, true);
    }
    void CloseWindow() {
        CurrencyWindow::CloseWindow();
        UIWIndowBaseExpand::Close();
        Shop2Window::CloseWindow();
    }

private:
    void OnInit() override { Listen(OP_CHANGE_SHOP_ITEM, &Shop2Ctrl::ChangeData); }
    void OnShow() override;
    void OnReturn() override { SendShopInfoNet(m_model.shopType, false); }
    void SendShopInfoNet(int shopType, bool isVisit);
    void ChangeData();
    Routine Countdown();

    bool m_isVisit = false; // the player came to this shop, and the statistics don't know it yet
};
SCREEN(Shop2Window)

void Shop2Ctrl::OnShow() {
    CurrencyWindow::OpenWindow({CurrencyEnum::disenchant, CurrencyEnum::diamond, CurrencyEnum::coin});
    SendShopInfoNet(ShopInformation::Disenchant, true);
    Window().StartRoutine(Countdown());
}

void Shop2Ctrl::SendShopInfoNet(int shopType, bool isVisit) {
    m_isVisit |= isVisit;
    m_model.shopType = shopType;
    ShopInformation::SendShopInfoNet(shopType);
}

void Shop2Ctrl::ChangeData() {
    if (std::exchange(m_isVisit, false)) ShopReports::Show(m_model.shopType);
    const auto left = static_cast<double>(NetDataManage::Get<proto::GCShopInfoBuf>()->remainrefreshtime());
    m_model.refresh = left > 0 ? Clock::UnscaledTime() + left / 1000 : Never;
}

/// Ends when the screen closes. New goods are first shown in the shop that takes star dust.
Routine Shop2Ctrl::Countdown() {
    constexpr double UntilAskedAgain = 6 * 60;
    for (;;) {
        co_await UnscaledSeconds(1);
        m_model.MakeDirty();
        if (Clock::UnscaledTime() < m_model.refresh) continue;
        m_model.refresh = Clock::UnscaledTime() + UntilAskedAgain;
        SendShopInfoNet(ShopInformation::Disenchant, false);
    }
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
    m_items.RefreshChile = [this](UIShop_item_nilc& cell, int index) { Show(cell, m_goods[index]); };
}

void Shop2View::OnRefresh() {
    (Model().shopType == ShopInformation::Mystery ? Root().mystery_tgl : Root().disenchant_tgl)->SetOn(true);
    const double left = std::ceil(std::max(Model().refresh - Clock::UnscaledTime(), 0.0));
    for (const Ref<Text>& clock : {Root().clock_txt, Root().reset_timer_txt}) clock->Node().SetActive(left < Never);
    if (left < Never) Root().reset_timer_txt->SetText(FloatPlus::TimeFormatConversion(static_cast<float>(left * 1000)));
    m_goods = ShopInformation::GetGoods(Model().shopType);
    m_items.SetChoice(Model().shopType);
    m_items.SetCount(static_cast<int>(m_goods.size()));
}

void Shop2View::Show(UIShop_item_nilc& cell, const Goods& goods) {
    cell.frame_img->SetPicture(goods.Frame());
    cell.item_art_img->SetPicture(goods.Picture());
    cell.item_name_txt->SetText(Fill(LanguageManage::Translate("{0} {1}个"), goods.Name(), goods.Row().itemnum));
    cell.diam_art_img->SetPicture(goods.Currency());
    cell.diam_num_txt->SetText(Str(goods.Row().price));
    const std::string limit = goods.LimitText();
    cell.item_limit_txt->SetText(limit);
    cell.black_img->SetActive(!goods.IsSoldOut() && !limit.empty());
    cell.sold_out_nilc->SetActive(goods.IsSoldOut());
    cell.shop_item_btn->SetInteractable(!goods.IsSoldOut() && !goods.IsLocked());
    cell.shop_item_btn->AddListenerOne([goods] { BuyItem_comfirm01Window::OpenWindow(goods); });
}
