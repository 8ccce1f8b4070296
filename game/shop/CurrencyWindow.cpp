#include "game/shop/CurrencyWindow.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "game/player/AttributeManager.h"
#include "game/shop/RechargeWindow.h"
#include "game/shop/VitalityTimerWindow.h"
#include <algorithm>

namespace {
struct UICurrencyBG : UIBaseBG {};

struct UICurrencySection : UIBaseNilc {
    Ref<Text> num_txt;
    Ref<Button> plus_btn;
};
DESCRIBE(UICurrencySection, num_txt, plus_btn)

/// Tells what the currency is for when it is tapped.
struct UIExplainedSection : UICurrencySection {
    Ref<Image> icon_img;
    Ref<Button> tip_btn;
};
DESCRIBE_MORE(UIExplainedSection, UICurrencySection, icon_img, tip_btn)

struct UIEnergySection : UICurrencySection {
    Ref<Button> times_btn;
};
DESCRIBE_MORE(UIEnergySection, UICurrencySection, times_btn)

struct UICurrency_reminder : UIBaseNilc {
    Ref<Scenode> panel_nilc;
    Ref<Image> currency_type_img;
    Ref<Text> currency_type_name_txt, currency_description_txt, currency_channel_txt;
    Ref<Button> currency_reminder_btn;
};
DESCRIBE(UICurrency_reminder, panel_nilc, currency_type_img, currency_type_name_txt, currency_description_txt,
         currency_channel_txt, currency_reminder_btn)

struct UICurrencyRoot : UIBaseRoot {
    UICurrencySection disenchant_img, crystal_coin_img;
    UIExplainedSection coin_img, diamond_img;
    UIEnergySection energy_img;
    UICurrency_reminder currency_reminder_nilc;
};
DESCRIBE(UICurrencyRoot, disenchant_img, crystal_coin_img, coin_img, diamond_img, energy_img, currency_reminder_nilc)

enum class Reminder { None, Diamonds, Gold };

struct CurrencyModel : UIBaseModel {
    Shown<std::vector<CurrencyEnum>> sections{this};
    Shown<Reminder> reminder{this};
};

class CurrencyView : public UIBaseView<UICurrencyBG, UICurrencyRoot, CurrencyCtrl, CurrencyModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void ShowReminder();
};

bool Has(const std::vector<CurrencyEnum>& sections, CurrencyEnum currency) {
    return std::ranges::find(sections, currency) != sections.end();
}
}

class CurrencyCtrl : public ScreenCtrl<CurrencyModel, CurrencyView> {
public:
    void ChangeTop(const std::vector<CurrencyEnum>& sections) { m_model.sections = sections; }
    void Remind(Reminder reminder) { m_model.reminder = reminder; }

private:
    void OnShow() override { OnReturn(); }
    void OnReturn() override {
        if (Has(m_model.sections, CurrencyEnum::energy)) Vitality::SendPowerTipsNet(); // it counts up from now on
    }
    void OnClose() override {
        Remind(Reminder::None);
        VitalityTimerWindow::CloseWindow();
    }
};
SCREEN(CurrencyWindow)

void CurrencyWindow::OpenWindow(const std::vector<CurrencyEnum>& sections) {
    OpenFilled(&CurrencyCtrl::ChangeTop, sections);
}

void CurrencyView::OnUIInitCompleted() {
    UIEnergySection& energy = Root().energy_img;
    energy.plus_btn->AddListenerOne(Vitality::SendOpenBuyPowerDlgNet);
    energy.times_btn->AddListenerOne([&energy] { VitalityTimerWindow::OpenWindow()->SetPO(energy.GObj().Position()); });
    Root().diamond_img.plus_btn->AddListenerOne(RechargeWindow::OpenWindow);
    Root().diamond_img.tip_btn->AddListenerOne([this] { Ctrl().Remind(Reminder::Diamonds); });
    Root().coin_img.tip_btn->AddListenerOne([this] { Ctrl().Remind(Reminder::Gold); });
    Root().currency_reminder_nilc.currency_reminder_btn->AddListenerOne([this] { Ctrl().Remind(Reminder::None); });
}

void CurrencyView::OnRefresh() {
    const Vitality vitality = AttributeManager::GetVitality();
    const std::tuple<CurrencyEnum, UICurrencySection&, std::string> all[] = {
        {CurrencyEnum::disenchant, Root().disenchant_img, AttributeManager::GetHeroResolveCurrency().GetCurrencyStr()},
        {CurrencyEnum::crystal, Root().crystal_coin_img,
         AttributeManager::GetHeroSharedCrystalCurrency().GetCurrencyStr()},
        {CurrencyEnum::energy, Root().energy_img, Str(vitality.m_nowValue, '/', vitality.m_maxValue)},
        {CurrencyEnum::coin, Root().coin_img, AttributeManager::GetGoldCoin().GetCurrencyStr()},
        {CurrencyEnum::diamond, Root().diamond_img, AttributeManager::GetDiamond().GetCurrencyStr()},
    };
    for (const auto& [currency, section, amount] : all) {
        section.GObj().SetActive(Has(Model().sections, currency));
        section.num_txt->SetText(amount);
    }
    ShowReminder();
}

void CurrencyView::ShowReminder() {
    UICurrency_reminder& tip = Root().currency_reminder_nilc;
    tip.GObj().SetActive(Model().reminder != Reminder::None);
    const auto show = [&tip](const Image& icon, std::string_view name, std::string_view use, std::string_view sources) {
        tip.currency_type_img->SetPicture(icon.Picture());
        tip.currency_type_name_txt->SetText(LanguageManage::Translate(name));
        tip.currency_description_txt->SetText(LanguageManage::Translate(use));
        tip.currency_channel_txt->SetText(LanguageManage::Translate(sources));
        tip.panel_nilc->SetPosition(icon.Node().Position());
    };
    if (Model().reminder == Reminder::Gold)
        show(*Root().coin_img.icon_img, "金币", "通用货币，可用于升级卡牌等。", "使用钻石兑换\n运营活动获取");
    if (Model().reminder == Reminder::Diamonds)
        show(*Root().diamond_img.icon_img, "钻石", "稀有货币，可用于购买部分资源以及召唤卡牌等。",
             "商城购买\n礼包购买\n运营活动获取");
}
