#include "game/heroes/HeroLevelPanels.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/heroes/HeroLevelUp.h"
#include "game/player/AttributeManager.h"
#include "game/player/CurrencyExpand.h"
#include "message/proto/hero_message_desc.pb.h"

namespace {
void ShowCost(const UICost_nilc& cost, const std::string& owned, int32_t has, int32_t needs) {
    static constexpr Color Enough{1, 0.957f, 0.863f, 1}, Short{1, 0.42f, 0.38f, 1};
    cost.num_txt->SetText(Str(owned, "/", CurrencyExpand::GetCurrencyString(needs)));
    Color color = has < needs ? Short : Enough;
    color.a = cost.num_txt->Tint().a; // it may be fading in
    cost.num_txt->SetTint(color);
}
}

void HeroLevelCosts::Show(int level, bool isBudget) const {
    const HeroLevelUp& press = HeroLevelUp::Instance();
    if (isBudget) {
        ShowCost(coin, Str(press.budgetGold), press.budgetGold, HeroLevelUp::GetNeedGold(level));
        ShowCost(exp, Str(press.budgetExp), press.budgetExp, HeroLevelUp::GetNeedExp(level));
    } else {
        const CurrencyBase gold = AttributeManager::GetGoldCoin(), experience = AttributeManager::experience();
        ShowCost(coin, gold.GetCurrencyStr(), gold.GetCurrency(), HeroLevelUp::GetNeedGold(level));
        ShowCost(exp, experience.GetCurrencyStr(), experience.GetCurrency(), HeroLevelUp::GetNeedExp(level));
    }
    const int item = HeroLevelUp::GetMyItemNum(level);
    dust.GObj().SetActive(HeroLevelUp::IsConfirm(level));
    dust.icon_img->SetPicture(IconFeatures::GetSpriteArticle(HeroLevelUp::GetItem(level)));
    ShowCost(dust, Str(item), item, HeroLevelUp::GetNeedItem(level));
}

void UIBreakthrough_panel::Show(const proto::HeroInfo& hero) const {
    const HeroValues now = HeroValues::Of(hero), &next = HeroLevelUp::Instance().preview;
    life_txt->SetText(Str("+", next.Hp - now.Hp));
    attack_txt->SetText(Str("+", next.Attack - now.Attack));
    defend_txt->SetText(Str("+", next.Defend - now.Defend));
    power_nilc.num_txt->SetText(Str(now.Power, "+"));
    power_nilc.now_txt->SetText(Str(next.Power - now.Power));
    HeroLevelCosts{coin_nilc, exp_nilc, dust_nilc}.Show(HeroLevelUp::Instance().uplevel, false);
}

/// What it brings comes first, then what it takes, then the question.
void UIBreakthrough_panel::Enter() const {
    AnimSystem::Scale({.target = panel_img, .from = Vec3{0.8f, 0.8f, 1}, .to = {1, 1, 1}, .time = 0.2f});
    float delay = 0;
    for (const Ref<Scenode>& group : {Ref(power_nilc.GObj()), gains_nilc, cost_nilc}) {
        AnimSystem::Scale({.target = group, .from = Vec3{}, .to = {1, 1, 1}, .time = 0.25f, .delay = delay});
        AnimSystem::WixelAlpha({.target = group, .from = 0, .to = 1, .time = 0.25f, .delay = delay, .isChild = true});
        delay += 0.1f;
    }
    AnimSystem::WixelMove({.target = buttons_nilc, .from = Vec3{0, -180, 0}, .to = {}, .time = 0.25f, .delay = delay});
    AnimSystem::WixelAlpha(
        {.target = buttons_nilc, .from = 0, .to = 1, .time = 0.25f, .delay = delay, .isChild = true});
    AnimSystem::StopAnim(title_bg_img);
    AnimSystem::Rotate({.target = title_bg_img, .to = {0, 0, -360}, .time = 60, .repeat = RepeatType::Loop});
}

void UILevel_up_panel::Show(const proto::HeroInfo& hero) const {
    const HeroLevelUp& raise = HeroLevelUp::Instance();
    changes_nilc.Show(raise.old, HeroValues::Of(hero), raise.oldLevel, hero.level());
    changes_nilc.SlideIn(0.2f, 0.18f);
    burst_kavro->Play("in");
}
