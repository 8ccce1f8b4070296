#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Gift.h"
#include "practice/heroes/Crystal.h"
#include "practice/heroes/Heroes.h"
#include "tables/character.h"
#include "tables/character_card_quality.h"
#include "tables/character_disenchant.h"
#include "tables/character_level_up.h"
#include "tables/character_upgrade.h"

using namespace proto;

namespace practice {
namespace {
enum Material { ACurrency = 1, AnItem = 2 };

void TakeMaterial(Player& player, uint32_t kind, uint32_t id, uint32_t amount, Replies& replies) {
    if (amount == 0) return;
    if (kind == ACurrency) player.Pay(static_cast<int>(id), amount);
    if (kind == AnItem) TakeItem(player, static_cast<int>(id), static_cast<int>(amount), replies);
}

const characterCSVData& RowOf(const Hero& hero) { return DataBasePlus::GetDicInt<characterCSVData>().At(hero.row); }

void RaiseLevel(Player& player, const CGHeroLeveUpBuf& ask, Replies& replies) {
    Hero& hero = FindHero(player, ask.uuid());
    const auto levels = DataBasePlus::GetDicInt<character_level_upCSVData>();
    const auto limit =
        DataBasePlus::GetDicInt<character_card_qualityCSVData>().At(static_cast<int>(RowOf(hero).qualityId)).limitlevel;
    if (ask.uplevel() < hero.level || ask.uplevel() > static_cast<int>(limit)) throw Refused(LevelsEnd);
    const bool rises = ask.uplevel() > hero.level; // who holds the button at a breakthrough asks for the same level
    for (; hero.level < ask.uplevel(); ++hero.level) {
        const character_level_upCSVData* cost = levels.Find(hero.level);
        if (!cost) throw Refused(LevelsEnd);
        TakeMaterial(player, cost->materialtype, cost->materialid, cost->material, replies);
        TakeMaterial(player, cost->materialtype2, cost->materialid2, cost->material2, replies);
        TakeMaterial(player, cost->materialtype3, cost->materialid3, cost->material3, replies);
    }
    GCHeroLeveUpBuf answer;
    *answer.mutable_heroinfo() = Show(hero);
    replies.Add(answer);
    if (rises) Announce(player, HeroRaised{hero.uuid, hero.level}, replies);
}

/// What the levels of a hero have cost, without what breakthroughs took.
Gift LevelsBack(const Hero& hero) {
    Gift gift;
    for (const character_level_upCSVData& cost : DataBasePlus::GetDicInt<character_level_upCSVData>()) {
        if (cost.Id >= hero.level) break;
        gift.currency[static_cast<int>(cost.materialid)] += cost.material;
        gift.currency[static_cast<int>(cost.materialid2)] += cost.material2;
    }
    return gift;
}

void Remove(Player& player, int64_t uuid, Replies& replies) {
    std::erase_if(player.Of<Heroes>().all, [uuid](const Hero& hero) { return hero.uuid == uuid; });
    LeaveFormations(player, uuid);
    LeaveCrystal(player, uuid, replies);
    GCRemoveHeroBuf gone;
    gone.set_uuid(uuid);
    replies.Add(gone);
}

/// Whether a hero is allowed as material for another. The three numbers are the conditions of one place in that one's
/// row.
bool Serves(const Hero& hero, uint32_t exactly, uint32_t camp, uint32_t quality) {
    if (exactly) return hero.row == static_cast<int>(exactly);
    return RowOf(hero).camptypeId == camp && RowOf(hero).qualityId == quality;
}

/// Refuses heroes that are not allowed as material.
void CheckMaterials(Player& player, const character_upgradeCSVData& rule, const HeroQualityUpInfo& wish) {
    const bool needsTwo = rule.heroid3 || rule.herotype3;
    if (wish.resuuids_size() != (needsTwo ? 2 : 1)) throw Refused(CardsDontFit);
    for (const int64_t uuid : wish.resuuids()) {
        if (uuid == wish.uuid()) throw Refused(CardsDontFit);
        if (FindHero(player, uuid).isLocked) throw Refused(HeroIsLocked);
    }
    if (!Serves(FindHero(player, wish.resuuids(0)), rule.heroid2, rule.herotype2, rule.herostar2) ||
        (needsTwo && (wish.resuuids(0) == wish.resuuids(1) ||
                      !Serves(FindHero(player, wish.resuuids(1)), rule.heroid3, rule.herotype3, rule.herostar3))))
        throw Refused(CardsDontFit);
}

void RaiseOne(Player& player, const HeroQualityUpInfo& wish, GCHeroQualityUpBuf& answer, Replies& replies) {
    const auto* rule = DataBasePlus::GetDicInt<character_upgradeCSVData>().Find(FindHero(player, wish.uuid()).row);
    if (!rule) throw Refused(CardsDontFit);
    CheckMaterials(player, *rule, wish);
    Gift back;
    for (const int64_t uuid : wish.resuuids()) {
        back += LevelsBack(FindHero(player, uuid));
        Remove(player, uuid, replies);
    }
    Hero& raised = FindHero(player, wish.uuid());
    raised.row = static_cast<int>(rule->createherotemplateid);
    *answer.add_heroinfolist() = Show(raised);
    answer.mutable_rewardinfo()->MergeFrom(Give(player, back, replies));
    Announce(player, HeroUpgraded{raised.uuid}, replies);
}

void RaiseQuality(Player& player, const CGHeroQualityUpBuf& ask, Replies& replies) {
    if (ask.heroqualityupinfolist().empty()) throw Refused(CardsDontFit);
    GCHeroQualityUpBuf answer;
    for (const HeroQualityUpInfo& wish : ask.heroqualityupinfolist()) RaiseOne(player, wish, answer, replies);
    replies.Add(answer);
}

/// Releases heroes. The player gets what their quality brings, and what their levels have cost.
void Release(Player& player, const CGHeroResolveBuf& ask, Replies& replies) {
    constexpr int Most = 12;
    if (ask.uuids().empty() || ask.uuids_size() > Most) throw Refused(CardsDontFit);
    Gift gift;
    for (const int64_t uuid : ask.uuids()) {
        const Hero& hero = FindHero(player, uuid);
        const auto* worth =
            DataBasePlus::GetDicInt<character_disenchantCSVData>().Find(static_cast<int>(RowOf(hero).qualityId));
        if (!worth) throw Refused(CardsDontFit);
        if (hero.isLocked) throw Refused(HeroIsLocked);
        if (player.Of<Heroes>().all.size() == 1) throw Refused(LastHero);
        gift.currency[static_cast<int>(worth->materialid1)] += worth->material1;
        gift += LevelsBack(hero);
        Remove(player, uuid, replies);
    }
    GCHeroResolveBuf answer;
    *answer.mutable_rewardinfo() = Give(player, gift, replies);
    replies.Add(answer);
}

void Reset(Player& player, const CGHeroBackLevelBuf& ask, Replies& replies) {
    Hero& hero = FindHero(player, ask.uuid());
    if (hero.level < 2) throw Refused(FirstLevel);
    player.Pay(Diamonds, 20);
    GCHeroBackLevelBuf answer;
    *answer.mutable_rewardinfo() = Give(player, LevelsBack(hero), replies);
    hero.level = 1;
    *answer.mutable_heroinfo() = Show(hero);
    replies.Add(answer);
    Announce(player, HeroRaised{hero.uuid, hero.level}, replies);
}

void Lock(Player& player, const CGHeroLockBuf& ask, Replies& replies) {
    FindHero(player, ask.uuid()).isLocked = true;
    GCHeroLockBuf answer;
    answer.set_uuid(ask.uuid());
    replies.Add(answer);
}
void Unlock(Player& player, const CGHeroUnlockBuf& ask, Replies& replies) {
    FindHero(player, ask.uuid()).isLocked = false;
    GCHeroUnlockBuf answer;
    answer.set_uuid(ask.uuid());
    replies.Add(answer);
}

const Feature s_heroCare{RaiseLevel, RaiseQuality, Release, Reset, Lock, Unlock};
}
}
