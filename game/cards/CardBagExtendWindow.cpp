#include "game/cards/CardBagExtendWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/Screen.h"
#include "game/player/AttributeManager.h"
#include "message/proto/human_message_desc.pb.h"

using proto::GCOpenBuyHeroCapacityNumDlgBuf;

namespace {
const ServerMessages s_messages{[] { On<GCOpenBuyHeroCapacityNumDlgBuf>(); }};

struct UICardBagExtendBG : UIBaseBG {
    Ref<Button> bg_btn;
};
DESCRIBE(UICardBagExtendBG, bg_btn)
struct UICardBagExtendRoot : UIBaseRoot {
    Ref<Button> yes_btn, no_btn;
    Ref<Text> information_num_txt, diamond_num_txt, diamond_now_txt;
};
DESCRIBE(UICardBagExtendRoot, yes_btn, no_btn, information_num_txt, diamond_num_txt, diamond_now_txt)

struct CardBagExtendModel : UIBaseModel {
    Received<GCOpenBuyHeroCapacityNumDlgBuf> offer;
};

class CardBagExtendView
    : public UIBaseView<UICardBagExtendBG, UICardBagExtendRoot, CardBagExtendCtrl, CardBagExtendModel> {
    void OnUIInitCompleted() override {
        for (const auto& close : {BG().bg_btn, Root().yes_btn, Root().no_btn})
            close->AddListenerOne([] { CardBagExtendWindow::CloseWindow(); });
    }
    void OnRefresh() override {
        if (!Model().offer) return;
        const int64_t price = Model().offer->cost().amount();
        Root().information_num_txt->SetText(Str(price));
        Root().diamond_num_txt->SetText(AttributeManager::GetDiamond().GetCurrencyStr());
        Root().diamond_now_txt->SetText(Str("/ ", price));
    }
};
}

class CardBagExtendCtrl : public ScreenCtrl<CardBagExtendModel, CardBagExtendView> {};
SCREEN(CardBagExtendWindow)
