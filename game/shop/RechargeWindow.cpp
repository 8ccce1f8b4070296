#include "game/shop/RechargeWindow.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "game/main/InterfaceJump.h"
#include "game/player/AttributeManager.h"
#include "game/player/Currencies.h"
#include "game/rewards/GetItemWindow.h"
#include "game/shop/ShopEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tables/charge.h"

using namespace proto;

namespace {
/// How old the player is, and what was paid this month.
void AskWhatIsAllowed() {
    if (ApplicationManager::AgeToken().empty()) return; // nobody knows how old the player is
    CGRechargeInfoBuf ask;
    ask.set_token(ApplicationManager::AgeToken());
    NetworkManager::Send(ask);
}

/// The last payment, until the server has said what came of it. That may take minutes, because the player pays in a
/// store. If he pays again before, he is asked whether he means it.
struct Payment : OfLogin<Payment> {
    std::optional<int64_t> before; // while it is open: what was paid in this month without it
};

/// Whatever screen is open by now.
void ShowDiamonds(const GCRechargeBuf& recharge) {
    Payment::Instance() = {};
    RewardInfo reward;
    CurrencyInfo& diamonds = *reward.add_currencyrewardlist();
    diamonds.set_currency(Currencies::Diamonds);
    diamonds.set_amount(recharge.count());
    GetItemWindow::OpenWindow(reward);
    AskWhatIsAllowed();
    EventFactoryClass::Broadcast(OP_GC_RECHARGE);
}

const ServerMessages s_messages{[] {
    On<GCRechargeInfoBuf>([](const GCRechargeInfoBuf& month) {
        const std::optional<int64_t>& before = Payment::Instance().before;
        if (before && month.count() > *before) Payment::Instance() = {};
    });
    On<GCRechargeBuf>(ShowDiamonds);
    On<GCSystemMessageBuf>([](const GCSystemMessageBuf& words) {
        constexpr int TooMuchForAMinor = 20004; // the protocol has no name for it
        const auto isAmong = [text = int{words.content()}](int first, int last) {
            return first <= text && text <= last;
        };
        if (isAmong(SHOW_IOS_CHARGE_FAIL_LANG_TYPE, TooMuchForAMinor) ||
            isAmong(LOCAL_CHARGE_SIGN_AUTH_FAIL_LANG_TYPE, LOCAL_CHARGE_BALANCE_ERR_LANG_TYPE))
            Payment::Instance() = {};
    });
}};

const bool s_way = InterfaceJump::AddWay("RechargeWindow", &RechargeWindow::OpenWindow);

constexpr Color Gold(0.94f, 0.76f, 0.42f, 1);

/// What minors may pay, at once and in a month, and what tells them so.
struct AgeBand {
    int below;
    int64_t once, aMonth;
    int onceText, monthText;
};
constexpr AgeBand AgeBands[] = {{8, 0, 0, 20265, 20265}, {16, 50, 200, 20266, 20267}, {18, 100, 400, 20268, 20269}};

/// The text that says why not; 0 when nothing is in the way.
int Objection(const GCRechargeInfoBuf* player, int price) {
    constexpr int UnknownAge = 20264;
    if (!player) return UnknownAge;
    for (const auto& [below, once, aMonth, onceText, monthText] : AgeBands) {
        if (player->age() >= below) continue;
        if (price > once) return onceText;
        return player->count() > aMonth - price ? monthText : 0;
    }
    return 0;
}

struct UIShop_item_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "shop_item_nilc";
    Ref<Image> item_art_img;
    Ref<Text> item_name_txt, diam_num_txt;
    Ref<Scenode> frame_img, diam_art_img, black_img, sold_out_nilc;
    Ref<Button> shop_item_btn;
};
DESCRIBE(UIShop_item_nilc, item_art_img, item_name_txt, diam_num_txt, frame_img, diam_art_img, black_img, sold_out_nilc,
         shop_item_btn)

struct UIRechargeBG : UIBaseBG {};
struct UIRechargeRoot : UIBaseRoot {
    Ref<Button> back_btn;
    Ref<ScrollView> item_list_scrv;
    Ref<Scenode> loading_s_btn, point_1_img, point_2_img;
};
DESCRIBE(UIRechargeRoot, back_btn, item_list_scrv, loading_s_btn, point_1_img, point_2_img)

struct RechargeModel : UIBaseModel {
    TableRows<chargeCSVData> charges = DataBasePlus::GetList<chargeCSVData>();
    Shown<bool> isLoading{this}; // a recharge waits for its answer
};

class RechargeView : public UIBaseView<UIRechargeBG, UIRechargeRoot, RechargeCtrl, RechargeModel> {
public:
    void PointRunSpin() {
        for (const auto& [hand, seconds] : {std::pair(Root().point_1_img, 6.f), {Root().point_2_img, 3.f}})
            AnimSystem::Rotate(
                {.target = hand, .from = Vec3(), .to = {0, 0, -360}, .time = seconds, .repeat = RepeatType::Loop});
    }
    void PointStopSpin() {
        AnimSystem::StopAnim(Root().point_1_img);
        AnimSystem::StopAnim(Root().point_2_img);
    }

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void RefreshChile(UIShop_item_nilc& cell, const chargeCSVData& offer) const;

    UIList<UIShop_item_nilc> m_items;
};
}

class RechargeCtrl : public ScreenCtrl<RechargeModel, RechargeView> {
public:
    void ItemOnClick(const chargeCSVData& offer);

private:
    static void Pay(int diamonds);
    void OnShow() override { AskWhatIsAllowed(); }
    void OnReturn() override { AskWhatIsAllowed(); }
    /// The clock runs until the server has answered, also when the window was closed meanwhile.
    void OnRefresh() override { ShowLoading(Requests::IsDue<CGRechargeBuf>()); }
    void OnClose() override { ShowLoading(false); }
    void ShowLoading(bool isLoading);
};
SCREEN(RechargeWindow)

void RechargeWindow::OpenWindow() {
    if (AttributeManager::Recharge_flag())
        ScreenWindow::OpenWindow();
    else
        CommonUtil::ShowMessageBox(LanguageManage::GetLang(15903));
}

void RechargeCtrl::ShowLoading(bool isLoading) {
    if (m_model.isLoading == isLoading) return;
    m_model.isLoading = isLoading;
    isLoading ? m_view.PointRunSpin() : m_view.PointStopSpin();
}

void RechargeCtrl::ItemOnClick(const chargeCSVData& offer) {
    if (Requests::IsDue<CGRechargeBuf>()) return; // a second finger was faster than the clock
    if (const int text = Objection(NetDataManage::Get<GCRechargeInfoBuf>().get(), offer.charge_num))
        return CommonUtil::ShowMessageBox(LanguageManage::GetLang(text));
    constexpr int PayAgain = 15905;
    const auto pay = [diamonds = offer.award_num] { Pay(diamonds); };
    Payment::Instance().before ? UIPromptPopWindow::Ask(LanguageManage::GetLang(PayAgain), pay) : pay();
}

void RechargeCtrl::Pay(int diamonds) {
    Payment::Instance().before = NetDataManage::Get<GCRechargeInfoBuf>()->count();
    CGRechargeBuf ask;
    ask.set_count(diamonds);
    NetworkManager::Send(ask);
}

void RechargeView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([] { RechargeWindow::CloseWindow(); });
    m_items.Init(Root().item_list_scrv);
    m_items.RefreshChile = [this](UIShop_item_nilc& cell, int index) { RefreshChile(cell, Model().charges[index]); };
}

void RechargeView::OnRefresh() {
    m_items.SetCount(static_cast<int>(Model().charges.size()));
    Root().loading_s_btn->SetActive(Model().isLoading);
}

void RechargeView::RefreshChile(UIShop_item_nilc& cell, const chargeCSVData& offer) const {
    for (const Ref<Scenode>& unused : {cell.frame_img, cell.diam_art_img, cell.black_img, cell.sold_out_nilc})
        unused->SetActive(false);
    cell.item_name_txt->SetText(LanguageManage::GetLang(13002) + Str(offer.award_num));
    cell.item_name_txt->SetTint(Gold);
    cell.item_art_img->SetPicture(TexturePackerHelper::GetSprite(offer.pic_path));
    UIRect::Get(cell.item_art_img->Node()).SetSizeDelta({200, 200});
    UIRect::Get(cell.item_art_img->Node()).SetAnchoredPosition({0, 18});
    cell.diam_num_txt->SetText(Str("¥", offer.charge_num));
    UIRect::Get(cell.diam_num_txt->Node()).SetAnchoredPosition({});
    cell.shop_item_btn->AddListenerOne([this, &offer] { Ctrl().ItemOnClick(offer); });
}
