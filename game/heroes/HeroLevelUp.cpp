#include "game/heroes/HeroLevelUp.h"
#include "client/events/EventFactoryClass.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/MathPlus.h"
#include "engine/object/Log.h"
#include "game/bag/BagManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/player/AttributeManager.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_grow.h"
#include "tables/character_card_quality.h"
#include "tables/character_level_up.h"

using namespace proto;

namespace {
constexpr uint32_t Currency = 1, HeroExp = 5; // kinds and ids of material

character_level_upCSVData Step(int level) {
    const auto row = DataBasePlus::GetDicInt<character_level_upCSVData>().Share(level);
    return row ? *row : character_level_upCSVData();
}

int Whole(float value) {
    constexpr float Highest = 2147483520; // the last float before an int's end
    return static_cast<int>(FloatPlus::KeepDecimalExtend(std::clamp(value, -Highest, Highest), 0));
}

/// Shares are in ten-thousandths. Each step is a float of its own, as the server counts.
int Grown(uint32_t levelUp, uint32_t qualityGrowUp, uint32_t qualityUp, uint32_t base) {
    const auto share = [](uint32_t tenThousandths) { return static_cast<float>(tenThousandths) / 10000; };
    return Whole(((share(levelUp) + 1) * share(qualityGrowUp) + share(qualityUp)) * static_cast<float>(base));
}

int PropertyOf(const HeroInfo& hero, RoleProperty key) {
    const auto found = hero.properties().find(key);
    return found == hero.properties().end() ? 0 : ParseNumber<int>(found->second).value_or(0);
}
}

int HeroLevelUp::GetNeedExp(int level) { return static_cast<int>(Step(level).material); }
int HeroLevelUp::GetNeedGold(int level) { return static_cast<int>(Step(level).material2); }
int HeroLevelUp::GetNeedItem(int level) { return static_cast<int>(Step(level).material3); }
bool HeroLevelUp::IsConfirm(int level) { return Step(level).isconfirm == 1; }
int HeroLevelUp::GetMyItemNum(int level) { return BagManager::GetItemNum(static_cast<int>(Step(level).materialid3)); }
std::string HeroLevelUp::GetMyItemName(int level) {
    return IconFeatures::GetNameArticle(static_cast<int>(Step(level).materialid3));
}

bool HeroLevelUp::CheckLevelLimit(int64_t uuid, int level) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    const auto quality = hero ? IconFeatures::GetHeroQualityByHeroId(hero->templateid()) : nullptr;
    return quality && level < static_cast<int>(quality->limitlevel);
}

void HeroLevelUp::FreshBudget() {
    budgetGold = AttributeManager::GetGoldCoin().GetCurrency();
    budgetExp = AttributeManager::experience().GetCurrency();
    budgetItem = GetMyItemNum(uplevel);
}

bool HeroLevelUp::CheckMaterail(uint32_t materialType, uint32_t materialid, uint32_t materialNum, bool isBudget) {
    const auto pay = [&](int& budget, int owned, MaterialType kind) {
        const auto cost = static_cast<int>(materialNum);
        if ((isBudget ? budget : owned) < cost) {
            EventFactoryClass::Broadcast(OP_HERO_LEVELUP_FAIL, kind);
            return false;
        }
        if (isBudget) budget -= cost;
        return true;
    };
    if (materialType != Currency)
        return pay(budgetItem, BagManager::GetItemNum(static_cast<int>(materialid)), MaterialType::OP_CHARACTER_ELSE);
    if (materialid == HeroExp)
        return pay(budgetExp, AttributeManager::experience().GetCurrency(), MaterialType::OP_CHARACTER_EXP);
    return pay(budgetGold, AttributeManager::GetGoldCoin().GetCurrency(), MaterialType::OP_CHARACTER_GOLD);
}

bool HeroLevelUp::CheckLevelUpData(int level, bool isBudget) {
    const character_level_upCSVData step = Step(level);
    return CheckMaterail(step.materialtype, step.materialid, step.material, isBudget) &&
           CheckMaterail(step.materialtype2, step.materialid2, step.material2, isBudget) &&
           (!IsConfirm(level) || CheckMaterail(step.materialtype3, step.materialid3, step.material3, isBudget));
}

void HeroLevelUp::LevelUpDataChange(int64_t uuid) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    if (!hero) return Log::Error("ID获取有误 “", uuid);

    if (!CheckLevelLimit(uuid, uplevel)) {
        EventFactoryClass::Broadcast(OP_HERO_LEVEL_LIMIT);
    } else if (IsConfirm(uplevel)) {
        EventFactoryClass::Broadcast(OP_HERO_BREAK_THROUGH, uplevel);
    } else if (CheckLevelUpData(uplevel, true)) {
        BudgetPower(uuid);
        ++uplevel;
        return EventFactoryClass::Broadcast(OP_HERO_FRESH_VIEW);
    }
    if (hero->level() < uplevel) SendHeroLevelUp(uuid, uplevel);
}

void HeroLevelUp::BudgetPower(int64_t uuid) {
    const HeroMap::Hero held = CharacterManager::GetCharacterByKey(uuid);
    const auto hero = held ? IconFeatures::GetHeroData(held->templateid()) : nullptr;
    const auto quality = hero ? IconFeatures::GetHeroQuality(static_cast<int>(hero->qualityId)) : nullptr;
    const auto level = DataBasePlus::GetDicInt<character_card_growCSVData>().Share(uplevel + 1);
    if (!quality || !level) return;

    const uint32_t growth = quality->qualitygrowup;
    preview.Hp = Grown(level->hpup, growth, quality->hpup, hero->hp);
    preview.Attack = Grown(level->attackup, growth, quality->attackup, hero->attack);
    preview.Defend = Grown(level->strengthdefenceup, growth, quality->strengthdefenceup, hero->strengthdefense);
    preview.Power = Whole(static_cast<float>(preview.Hp) * 0.1f + static_cast<float>(preview.Attack) +
                          static_cast<float>(preview.Defend) * 4.5f);
}

void HeroLevelUp::SendHeroLevelUp(int64_t uuid, int level) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    if (!hero) return;
    if (IsConfirm(level - 1)) {
        isConfirm = true;
        oldPower = PropertyOf(*hero, FIGHT_POWER_ROLE_PROPERTY);
        oldHp = PropertyOf(*hero, HP_ROLE_PROPERTY);
        oldDef = PropertyOf(*hero, DEFENSE_STRENGTH_ROLE_PROPERTY);
        oldAtk = PropertyOf(*hero, ATTACK_STRENGTH_ROLE_PROPERTY);
        if (!oldAtk) oldAtk = PropertyOf(*hero, ATTACK_INTELLECT_ROLE_PROPERTY); // it fights with its mind
    }
    oldLevel = hero->level();

    CGHeroLeveUpBuf request;
    request.set_timestamp(2);
    request.set_uuid(uuid);
    request.set_uplevel(level);
    NetworkManager::Send(request);
}
