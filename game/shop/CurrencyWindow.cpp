#include "game/shop/CurrencyWindow.h"
#include "client/ui/Screen.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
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

struct UIEnergySection : UICurrencySection {
    Ref<Button> times_btn;
};
DESCRIBE_MORE(UIEnergySection, UICurrencySection, times_btn)

struct UICurrencyRoot : UIBaseRoot {
    UICurrencySection disenchant_img, crystal_coin_img, coin_img, diamond_img;
    UIEnergySection energy_img;
};
DESCRIBE(UICurrencyRoot, disenchant_img, crystal_coin_img, coin_img, diamond_img, energy_img)

struct CurrencyModel : UIBaseModel {
    Shown<std::vector<CurrencyEnum>> sections{this};
};

class CurrencyView : public UIBaseView<UICurrencyBG, UICurrencyRoot, CurrencyCtrl, CurrencyModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};

bool Has(const std::vector<CurrencyEnum>& sections, CurrencyEnum currency) {
    return std::ranges::find(sections, currency) != sections.end();
}
}

class CurrencyCtrl : public ScreenCtrl<CurrencyModel, CurrencyView> {
public:
    void ChangeTop(const std::vector<CurrencyEnum>& sections) { m_model.sections = sections; }

private:
    void OnInit() override { RefreshOn(OP_CHANGE_GOLDCOIN, OP_CHANGE_DIAMOND, OP_CHANGE_VITALITY); }
    void OnShow() override {
        if (Has(m_model.sections, CurrencyEnum::energy)) Vitality::SendPowerTipsNet(); // it counts up from now on
    }
    void OnClose() override { VitalityTimerWindow::CloseWindow(); }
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
}
