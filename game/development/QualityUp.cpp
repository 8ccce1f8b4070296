#include "game/development/QualityUp.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/object/Log.h"
#include "game/badges/BadgeEvents.h"
#include "game/badges/RedDotManage.h"
#include "game/development/CharacterDeveLop.h"
#include "game/formation/GetReadyManager.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_upgrade.h"
#include <deque>

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCHeroQualityUpBuf>(&QualityUp::ReceiveQualityUp);
    EventFactoryClass::AddListener(OP_GET_RED_POINT, [] {
        if (Cards().CanAnybodyRise()) RedDotManage::Set(HERO_LEVELUP, true);
    });
}};

const bool s_guides = [] {
    GuideManager::AddReport(15, [] {
        const QualityUp& up = QualityUp::Instance();
        return Str(up.MainCardId, ',', up.MaterialCardId1, ',', up.MaterialCardId2);
    });
    return true;
}();

const character_upgradeCSVData* RuleOf(const HeroInfo& hero) {
    return DataBasePlus::GetDicInt<character_upgradeCSVData>().Find(hero.templateid());
}

/// Who serves as a material: a card of one template, or else of a camp and a quality.
struct Material {
    int templateId = 0, camp = 0, quality = 0;

    static Material First(const character_upgradeCSVData& rule) {
        return Of(rule.heroid2, rule.herotype2, rule.herostar2);
    }
    static Material Second(const character_upgradeCSVData& rule) {
        return Of(rule.heroid3, rule.herotype3, rule.herostar3);
    }
    /// What a hero can serve as.
    static std::array<Material, 2> By(const HeroInfo& hero) {
        return {{{.templateId = hero.templateid()}, {.camp = hero.camptype(), .quality = hero.quality()}}};
    }
    bool IsNeeded() const { return templateId || camp; }
    bool Fits(const HeroInfo& hero) const { return std::ranges::count(By(hero), *this) > 0; }
    auto operator<=>(const Material&) const = default;

private:
    static Material Of(uint32_t templateId, uint32_t camp, uint32_t quality) {
        if (templateId) return {.templateId = static_cast<int>(templateId)};
        return {.camp = static_cast<int>(camp), .quality = static_cast<int>(quality)};
    }
};

/// The lesson waits until there are materials outside the player's own team.
const bool s_lesson = [] {
    GuideManager::AddCheck(GuideManager::HeroCanRise, [](int templateId) {
        return Cards().IsCanUpgrade(templateId) &&
               std::ranges::any_of(CharacterManager::GetCharacterList(), [&](const HeroMap::Hero& hero) {
                   const auto rule = hero->templateid() == templateId ? RuleOf(*hero) : nullptr;
                   return rule && QualityUp::Spares(*hero).size() > Material::Second(*rule).IsNeeded();
               });
    });
    return true;
}();

void Tell(const HeroInfo& raised) {
    BuryManager::Send("game_event", "card_advance",
                      {{"action", "quality_up"},
                       {"hero_code", Str(raised.templateid())},
                       {"now_lv", Str(raised.level())},
                       {"now_quality", EnumName(HeroQuality_descriptor(), raised.quality())},
                       {"up_num", "1"}});
}
}

bool QualityUp::CanRise(const HeroInfo& hero) { return RuleOf(hero) != nullptr; }

std::vector<HeroMap::Hero> QualityUp::Spares(const HeroInfo& hero) {
    const auto rule = RuleOf(hero);
    const std::vector<int64_t> team = GetReadyManager::GetFormationList(GetReadyManager::OP_FORMATION_CUSTOMS);
    std::vector<HeroMap::Hero> spares;
    for (const HeroMap::Hero& other : CharacterManager::GetCharacterList())
        if (rule && other->uuid() != hero.uuid() && Material::First(*rule).Fits(*other) &&
            !std::ranges::count(team, other->uuid()))
            spares.push_back(other);
    std::ranges::stable_sort(spares, {}, [](const HeroMap::Hero& other) { return other->level(); });
    return spares;
}

HeroMap QualityUp::SortForLesson(const HeroMap& shown, int templateId) {
    HeroMap sorted;
    const auto taught =
        std::ranges::find(shown, templateId, [](const HeroMap::Hero& hero) { return hero->templateid(); });
    if (taught != shown.end()) {
        sorted.Add(*taught);
        for (const HeroMap::Hero& spare : Spares(**taught))
            if (shown.Find(spare->uuid())) sorted.Add(spare);
    }
    for (const HeroMap::Hero& hero : shown) sorted.Add(hero);
    return sorted;
}

std::vector<int64_t> QualityUp::CheckMaterial(const HeroMap& shown) {
    std::map<Material, std::vector<int64_t>> whoServes;
    for (const HeroMap::Hero& hero : shown)
        for (const Material& material : Material::By(*hero)) whoServes[material].push_back(hero->uuid());
    const auto find = [&](const Material& material, int64_t main, int64_t taken) -> int64_t {
        for (const int64_t uuid : whoServes[material])
            if (uuid != main && uuid != taken) return uuid;
        return 0;
    };
    std::vector<int64_t> canRise;
    for (const HeroMap::Hero& hero : shown) {
        const auto rule = RuleOf(*hero);
        const int64_t first = rule ? find(Material::First(*rule), hero->uuid(), 0) : 0;
        if (!first) continue;
        if (!Material::Second(*rule).IsNeeded() || find(Material::Second(*rule), hero->uuid(), first))
            canRise.push_back(hero->uuid());
    }
    return canRise;
}

void QualityUp::MarkCards() {
    const HeroMap::Hero main = CharacterManager::GetCharacterByKey(MainCardId);
    const auto isGone = [](int64_t card) {
        return card && card != NotNeeded && !CharacterManager::GetCharacterByKey(card);
    };
    if (!main || isGone(MaterialCardId1) || isGone(MaterialCardId2)) return Forget();
    const auto rule = RuleOf(*main);
    if (!rule) return; // it has just risen as high as it can
    for (const HeroMap::Hero& hero : Cards().GetShowDic())
        Cards().StateOf(hero->uuid()).Lock1 = hero != main && !Material::First(*rule).Fits(*hero);
    for (const int64_t chosen : {MainCardId, MaterialCardId1, MaterialCardId2}) Cards().StateOf(chosen).Ok = true;
}

void QualityUp::ChooseMainCard(int64_t uuid) {
    if (uuid && uuid == MainCardId) { // even when another camp is shown by now
        Cards().ResetCartItemData();
        return EventFactoryClass::Broadcast(OP_CARD_UPGRADE_FRESHDATA);
    }
    const HeroMap::Hero hero = Cards().GetShowDic().Find(uuid);
    const auto rule = hero ? RuleOf(*hero) : nullptr;
    if (!rule) return Log::Error("选中主卡数据有误 ID：", uuid);
    if (!MainCardId) {
        MainCardId = uuid;
        MaterialCardId1 = 0;
        MaterialCardId2 = Material::Second(*rule).IsNeeded() ? 0 : NotNeeded;
        MarkCards();
        const auto row = IconFeatures::GetHeroData(hero->templateid());
        const int next = row ? static_cast<int>(row->qualityId) + 1 : 0;
        preview = HeroValues::Of(*hero, hero->level(), next).value_or(HeroValues::Of(*hero));
    }
    EventFactoryClass::Broadcast(OP_CARD_UPGRADE_FRESHDATA);
}

void QualityUp::ChooseMaterialCardId(int64_t uuid) {
    const HeroMap::Hero main = CharacterManager::GetCharacterByKey(MainCardId),
                        hero = CharacterManager::GetCharacterByKey(uuid);
    const auto rule = main ? RuleOf(*main) : nullptr;
    if (!rule || !hero) return;
    const auto take = [&](int64_t& place, const Material& material) {
        if (!material.Fits(*hero)) return;
        place = uuid;
        Cards().StateOf(uuid).Ok = true;
    };
    if (uuid == MaterialCardId1 || uuid == MaterialCardId2) {
        (uuid == MaterialCardId1 ? MaterialCardId1 : MaterialCardId2) = 0;
        Cards().StateOf(uuid).Ok = false;
    } else if (!MaterialCardId1) {
        take(MaterialCardId1, Material::First(*rule));
    } else if (!MaterialCardId2) {
        take(MaterialCardId2, Material::Second(*rule));
    } else {
        return EventFactoryClass::Broadcast(OP_CARD_PROMPT, "够了够了，别塞了~");
    }
    EventFactoryClass::Broadcast(OP_CARD_ADD_MATERIAL);
}

void QualityUp::ClickSingleUpGrade() {
    if (MainCardId && MaterialCardId1 && MaterialCardId2) return EventFactoryClass::Broadcast(OP_CARD_QUALITY_CANUP);
    EventFactoryClass::Broadcast(OP_CARD_PROMPT, LanguageManage::GetLang(20255));
}

void QualityUp::SingleUpGrade() {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(MainCardId);
    if (!hero) return;
    m_asked[MainCardId] = HeroValues::Of(*hero);
    CGHeroQualityUpBuf request;
    request.set_timestamp(2);
    HeroQualityUpInfo& wish = *request.add_heroqualityupinfolist();
    wish.set_uuid(MainCardId);
    wish.add_resuuids(MaterialCardId1);
    if (MaterialCardId2 != NotNeeded) wish.add_resuuids(MaterialCardId2);
    NetworkManager::Send(request);
}

void QualityUp::CheckAutoUpList() {
    std::vector<HeroMap::Hero> candidates;
    for (const HeroMap::Hero& hero : Cards().GetShowDic()) {
        const auto rule = RuleOf(*hero);
        if (rule && rule->autoqualityup == 1 && Cards().StateOf(hero->uuid()).RedPoint) candidates.push_back(hero);
    }
    const auto quality = [](const HeroMap::Hero& hero) { return hero->quality(); };
    const auto lowest = std::ranges::min_element(candidates, {}, quality);
    if (lowest != candidates.end())
        std::erase_if(candidates,
                      [&, least = quality(*lowest)](const HeroMap::Hero& hero) { return quality(hero) != least; });
    AutoCampCard(std::move(candidates));
}

/// The highest rises first, with the next two of its camp.
void QualityUp::AutoCampCard(std::vector<HeroMap::Hero> candidates) {
    const std::vector<CardAutoItem> before = std::exchange(autoList, {});
    const auto isRefused = [&](int64_t main) {
        return std::ranges::any_of(
            before, [&](const CardAutoItem& known) { return known.MainCardId == main && !known.IsChoosed; });
    };
    std::map<int, std::deque<int64_t>> camps;
    for (const HeroMap::Hero& hero : candidates) camps[hero->camptype()].push_back(hero->uuid());
    std::ranges::stable_sort(candidates, std::greater(), [](const HeroMap::Hero& hero) { return hero->level(); });

    std::unordered_set<int64_t> used;
    for (const HeroMap::Hero& main : candidates) {
        if (!used.insert(main->uuid()).second) continue;
        std::vector<int64_t> materials;
        for (auto& camp = camps[main->camptype()]; materials.size() < 2 && !camp.empty(); camp.pop_front())
            if (used.insert(camp.front()).second) materials.push_back(camp.front());
        if (materials.size() == 2)
            autoList.push_back({.IsChoosed = !isRefused(main->uuid()),
                                .MainCardId = main->uuid(),
                                .MaterialId1 = materials[0],
                                .MaterialId2 = materials[1]});
    }
}

void QualityUp::AutoUpGrade() {
    CGHeroQualityUpBuf request;
    request.set_timestamp(2);
    for (const CardAutoItem& proposal : autoList) {
        if (!proposal.IsChoosed) continue;
        if (const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(proposal.MainCardId))
            m_asked[proposal.MainCardId] = HeroValues::Of(*hero);
        HeroQualityUpInfo& wish = *request.add_heroqualityupinfolist();
        wish.set_uuid(proposal.MainCardId);
        wish.add_resuuids(proposal.MaterialId1);
        wish.add_resuuids(proposal.MaterialId2);
    }
    NetworkManager::Send(request);
}

void QualityUp::ReceiveQualityUp(const GCHeroQualityUpBuf& answer) {
    if (answer.heroinfolist().empty()) return Log::Error("GCHeroQualityUpBuf 数据为null");
    const bool isAnswer = Requests::Answered<CGHeroQualityUpBuf>() != nullptr;
    for (const HeroInfo& raised : answer.heroinfolist()) {
        const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(raised.uuid());
        if (!hero) continue;
        if (!isAnswer && hero->templateid() == raised.templateid()) continue; // it comes a second time
        const auto asked = m_asked.extract(raised.uuid());                    // new values may come before the answer
        old = asked ? asked.mapped() : HeroValues::Of(*hero);
        risen = raised.uuid();
        CharacterManager::Instance().Keep(raised);
        Tell(raised);
    }
    Cards().FreshData();
    EventFactoryClass::Broadcast(OP_CARD_QUALITY_UPOVER);
}
