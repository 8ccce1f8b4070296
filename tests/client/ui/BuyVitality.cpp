/*
 * Offers a purchase for a price in a small window and answers through ServerStandIns. The view
 * wires the buttons when the interface is ready and, at each refresh, fills two texts from the
 * latest GCOpenBuyPowerDlgBuf. The yes button goes through the controller, which looks at the same
 * message in the shared model. The two purchase events also end in ServerStandIns::Say, and as
 * that keeps one string, a later answer replaces an earlier one.
 */
#include "tests/client/ui/BuyVitality.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/values/Fill.h"
#include "game/shop/ShopEvents.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/ui/ServerStandIns.h"

using proto::GCOpenBuyPowerDlgBuf;

namespace {
struct UIBuyVitalityBG : UIBaseBG {
    Ref<Button> colse_btn;
};
DESCRIBE(UIBuyVitalityBG, colse_btn)

struct UIBuyVitalityRoot : UIBaseRoot {
    Ref<Text> information_txt, information2_txt;
    Ref<Button> yes_btn, no_btn, close_btn;
};
DESCRIBE(UIBuyVitalityRoot, information_txt, information2_txt, yes_btn, no_btn, close_btn)

struct BuyVitalityModel : UIBaseModel {
    Received<GCOpenBuyPowerDlgBuf> offer{this};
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
    void OnInit() override;
    void BuyPromptOKReturn() { ServerStandIns::Say("bought"); }
    void CostFailDlgReturn() { ServerStandIns::Say("too dear"); }
};
SCREEN(BuyVitalityWindow)

void BuyVitalityCtrl::OnInit() {
    Listen(OP_CHANGE_BUY_POWER_OK, &BuyVitalityCtrl::BuyPromptOKReturn);
    Listen(OP_CHANGE_BUY_POWER_NO, &BuyVitalityCtrl::CostFailDlgReturn);
}

void BuyVitalityCtrl::BuyOnClick() {
    if (m_model.offer->leftcount() > 0)
        ServerStandIns::Say("buys");
    else
        ServerStandIns::Say("今日购买次数不足");
    // The window closes after a refusal as well, so the player has to open it again to retry.
    BuyVitalityWindow::CloseWindow();
}

void BuyVitalityView::OnUIInitCompleted() {
    for (auto& close : {BG().colse_btn, Root().no_btn, Root().close_btn})
        close->AddListenerOne([] { BuyVitalityWindow::CloseWindow(); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().BuyOnClick(); });
}

void BuyVitalityView::OnRefresh() {
    // A refresh may come before any offer has arrived. The texts then stay as they are, and the
    // dereference below relies on this return.
    if (!Model().offer) return;
    const auto& offer = *Model().offer;
    Root().information_txt->SetText(Fill(LanguageManage::GetLang(20253), offer.cost().amount(), offer.buypower()));
    Root().information2_txt->SetText(Fill("{0} left", offer.leftcount()));
}
