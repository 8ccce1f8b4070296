#include "game/heroes/HeroLevelUp.h"
#include "client/events/EventFactoryClass.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/object/Log.h"
#include "game/bag/BagManager.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/AttributeManager.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_quality.h"
#include "tables/character_level_up.h"

using namespace proto;

namespace {
constexpr uint32_t Currency = 1, HeroExp = 5; // kinds and ids of material

/// At the tutorial's key step the server raises the hero when it hears of the end.
const bool s_reports = [] {
    GuideManager::AddReport(13, [] {
        const int64_t uuid = CharacterManager::Instance().ChooseUUID;
        const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
        return hero ? Str(uuid, ':', hero->level() + 1) : "";
    });
    return true;
}();

character_level_upCSVData Step(int level) {
    const auto row = DataBasePlus::GetDicInt<character_level_upCSVData>().Find(level);
    return row ? *row : character_level_upCSVData();
}
}

int HeroLevelUp::GetNeedExp(int level) { return static_cast<int>(Step(level).material); }
int HeroLevelUp::GetNeedGold(int level) { return static_cast<int>(Step(level).material2); }
int HeroLevelUp::GetNeedItem(int level) { return static_cast<int>(Step(level).material3); }
int HeroLevelUp::GetItem(int level) { return static_cast<int>(Step(level).materialid3); }
bool HeroLevelUp::IsConfirm(int level) { return Step(level).isconfirm == 1; }
int HeroLevelUp::GetMyItemNum(int level) { return BagManager::GetItemNum(GetItem(level)); }
std::string HeroLevelUp::GetMyItemName(int level) { return IconFeatures::GetNameArticle(GetItem(level)); }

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
        ++uplevel;
        BudgetPower(uuid, uplevel);
        return EventFactoryClass::Broadcast(OP_HERO_FRESH_VIEW);
    }
    if (hero->level() < uplevel) SendHeroLevelUp(uuid, uplevel);
}

void HeroLevelUp::BudgetPower(int64_t uuid, int level) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    const auto row = hero ? IconFeatures::GetHeroData(hero->templateid()) : nullptr;
    if (!row) return;
    if (const auto values = HeroValues::Of(*hero, level, static_cast<int>(row->qualityId))) preview = *values;
}

void HeroLevelUp::SendHeroLevelUp(int64_t uuid, int level) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    if (!hero) return;
    if (IsConfirm(level - 1)) {
        isConfirm = true;
        old = HeroValues::Of(*hero);
    }
    oldLevel = hero->level();

    CGHeroLeveUpBuf request;
    request.set_timestamp(2);
    request.set_uuid(uuid);
    request.set_uplevel(level);
    NetworkManager::Send(request);
}
