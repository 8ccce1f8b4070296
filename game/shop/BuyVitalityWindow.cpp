#include "game/shop/BuyVitalityWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/platform/phone/BuryManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/values/Fill.h"
#include "game/MainGameManager.h"
#include "game/player/AttributeManager.h"
#include "game/player/Currencies.h"
#include "game/rewards/GetItemWindow.h"
#include "game/shop/RechargeWindow.h"
#include "game/shop/ShopEvents.h"
#include "message/proto/human_message_desc.pb.h"

using namespace proto;

namespace {
/// The answers show by themselves, whichever screen asked and whatever is open by now. Only an offer that comes during
/// a fight or a story is too late.
const ServerMessages s_messages{[] {
    On<GCOpenBuyPowerDlgBuf>([](const GCOpenBuyPowerDlgBuf&) {
        EventFactoryClass::Broadcast(OP_CHANGE_GET_BUY_POWER_UI);
        if (MainGameManager::HasTimeForNews()) BuyVitalityWindow::OpenWindow();
    });
    On<GCBuyPowerBuf>([](const GCBuyPowerBuf& bought) {
        BuryManager::Send("game_event", "energy_buy", {{"action", "buy"}, {"type", "pop"}});
        GetItemWindow::OpenWindow(bought);
        EventFactoryClass::Broadcast(OP_CHANGE_BUY_POWER_OK);
    });
    On<GCCostFailDlgBuf>([](const GCCostFailDlgBuf& refusal) {
        BuyVitalityWindow::CloseWindow();
        const int currency = refusal.cost().currency();
        if (currency == 0 || currency == Currencies::Diamonds)
            UIPromptPopWindow::Ask("钻石不足，是否前往购买钻石", RechargeWindow::OpenWindow);
        else
            CommonUtil::ShowMessageBox(Fill("{0}不足", IconFeatures::GetNameCurrency(currency)));
        EventFactoryClass::Broadcast(OP_CHANGE_BUY_POWER_NO);
    });
}};

struct UIBuyVitalityBG : UIBaseBG {
    Ref<Button> colse_btn;
};
DESCRIBE(UIBuyVitalityBG, colse_btn)

struct UIBuyVitalityRoot : UIBaseRoot {
    Ref<Text> information_txt, information2_txt, vitality_num_txt, diamond_num_txt, diamond_now_txt;
    Ref<Button> yes_btn, no_btn, close_btn;
};
DESCRIBE(UIBuyVitalityRoot, information_txt, information2_txt, vitality_num_txt, diamond_num_txt, diamond_now_txt,
         yes_btn, no_btn, close_btn)

struct BuyVitalityModel : UIBaseModel {
    Received<GCOpenBuyPowerDlgBuf> offer;
};

class BuyVitalityView : public UIBaseView<UIBuyVitalityBG, UIBuyVitalityRoot, BuyVitalityCtrl, BuyVitalityModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class BuyVitalityCtrl : public ScreenCtrl<BuyVitalityModel, BuyVitalityView> {
public:
    void BuyOnClick();

private:
    void OnReturn() override { Vitality::SendOpenBuyPowerDlgNet(); }
};
SCREEN(BuyVitalityWindow)

void BuyVitalityCtrl::BuyOnClick() {
    BuyVitalityWindow::CloseWindow();
    if (m_model.offer->leftcount() > 0)
        Vitality::SendBuyPowerNet();
    else
        UIPromptPopWindow::Ask("今日购买次数不足");
}

void BuyVitalityView::OnUIInitCompleted() {
    for (auto& close : {BG().colse_btn, Root().no_btn, Root().close_btn})
        close->AddListenerOne([] { BuyVitalityWindow::CloseWindow(); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().BuyOnClick(); });
}

void BuyVitalityView::OnRefresh() {
    if (!Model().offer) return;
    const GCOpenBuyPowerDlgBuf& offer = *Model().offer;
    const int64_t price = offer.cost().amount();
    Root().information_txt->SetText(Fill(LanguageManage::GetLang(20253), price, offer.buypower()));
    Root().information2_txt->SetText(Fill(LanguageManage::GetLang(20254), offer.leftcount()));
    Root().vitality_num_txt->SetText(Fill("{0} ", offer.buypower()));
    Root().diamond_num_txt->SetText(Fill("/ {0}", price));

    const CurrencyBase diamonds = AttributeManager::GetDiamond();
    Root().diamond_now_txt->SetText(Fill("{0} ", diamonds.GetCurrencyStr()));
    Root().diamond_now_txt->SetTint(diamonds.GetCurrency() < price ? Color(1, 0, 0, 1)
                                                                   : Root().diamond_num_txt->Tint());
    Root().yes_btn->Node().Get<Image>()->SetGrey(offer.leftcount() == 0);
}
