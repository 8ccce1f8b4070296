#include "game/development/QualityUp.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/object/Log.h"
#include "game/development/CharacterDeveLop.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_upgrade.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCHeroQualityUpBuf>([](const GCHeroQualityUpBuf& answer) { QualityUp::Instance().ReceiveQualityUp(answer); });
}};

CharacterDeveLop& Cards() { return CharacterDeveLop::Instance(); }

/// At the tutorial's key step the server raises the hero when it hears of the end.
const bool s_guides = [] {
    GuideManager::AddReport(15, [] {
        const QualityUp& up = QualityUp::Instance();
        return Str(up.MainCardId, ',', up.MaterialCardId1, ',', up.MaterialCardId2);
    });
    GuideManager::AddCheck(GuideManager::HeroCanRise, [](int hero) { return CharacterDeveLop::IsCanUpgrade(hero); });
    return true;
}();

const character_upgradeCSVData* RuleOf(const HeroInfo& hero) {
    return DataBasePlus::GetDicInt<character_upgradeCSVData>().Find(hero.templateid());
}

/// Who serves as a material: a card of one template, or of a camp and a quality.
struct Material {
    uint32_t templateId, camp, quality;

    static Material First(const character_upgradeCSVData& rule) {
        return {rule.heroid2, rule.herotype2, rule.herostar2};
    }
    static Material Second(const character_upgradeCSVData& rule) {
        return {rule.heroid3, rule.herotype3, rule.herostar3};
    }
    bool IsNeeded() const { return templateId || camp; }
    bool Fits(const HeroInfo& hero) const {
        if (templateId) return hero.templateid() == static_cast<int>(templateId);
        return hero.camptype() == static_cast<int>(camp) && hero.quality() == static_cast<int>(quality);
    }
};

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

bool QualityUp::CheckMaterial(const HeroMap& shown, const HeroInfo& hero) {
    const auto rule = RuleOf(hero);
    if (!rule) return false;
    const auto find = [&](const Material& material, const HeroInfo* taken) -> const HeroInfo* {
        for (const HeroMap::Hero& one : shown)
            if (one.get() != taken && one->uuid() != hero.uuid() && material.Fits(*one)) return one.get();
        return nullptr;
    };
    const HeroInfo* first = find(Material::First(*rule), nullptr);
    return first && (!Material::Second(*rule).IsNeeded() || find(Material::Second(*rule), first));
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
        for (const HeroMap::Hero& one : Cards().GetShowDic())
            Cards().StateOf(one->uuid()).Lock1 = one != hero && !Material::First(*rule).Fits(*one);
        Cards().StateOf(uuid).Ok = true;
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
    old = HeroValues::Of(*hero);
    if (GuideManager::Instance().IsKeyStep()) return;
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
    autoList.clear();
    while (!candidates.empty()) {
        const auto highest =
            std::ranges::max_element(candidates, {}, [](const HeroMap::Hero& hero) { return hero->level(); });
        const HeroMap::Hero main = *highest;
        candidates.erase(highest);
        std::vector<int64_t> materials;
        for (const HeroMap::Hero& hero : candidates)
            if (materials.size() < 2 && hero->camptype() == main->camptype()) materials.push_back(hero->uuid());
        if (materials.size() < 2) continue;
        std::erase_if(candidates,
                      [&](const HeroMap::Hero& hero) { return std::ranges::count(materials, hero->uuid()) > 0; });
        autoList.push_back({.MainCardId = main->uuid(), .MaterialId1 = materials[0], .MaterialId2 = materials[1]});
    }
}

void QualityUp::AutoUpGrade() {
    CGHeroQualityUpBuf request;
    request.set_timestamp(2);
    for (const CardAutoItem& proposal : autoList) {
        if (!proposal.IsChoosed) continue;
        HeroQualityUpInfo& wish = *request.add_heroqualityupinfolist();
        wish.set_uuid(proposal.MainCardId);
        wish.add_resuuids(proposal.MaterialId1);
        wish.add_resuuids(proposal.MaterialId2);
    }
    NetworkManager::Send(request);
}

void QualityUp::ReceiveQualityUp(const GCHeroQualityUpBuf& answer) {
    for (const HeroInfo& raised : answer.heroinfolist())
        if (const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(raised.uuid())) {
            *hero = raised;
            Tell(raised);
        }
    Cards().FreshData();
    EventFactoryClass::Broadcast(OP_CARD_QUALITY_UPOVER);
}
