#include "practice/heroes/Heroes.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_grow.h"
#include "tables/character_card_quality.h"
#include <cmath>

using namespace proto;

namespace practice {
namespace {
void ShowHeroes(Player& player, GCHeroListBuf& list) {
    for (const Hero& hero : player.Of<Heroes>().all) *list.add_heroinfolist() = Show(hero);
}

const Feature s_heroes{ShowHeroes};
}

Hero& FindHero(Player& player, int64_t uuid) {
    auto& all = player.Of<Heroes>().all;
    const auto found = std::ranges::find(all, uuid, &Hero::uuid);
    if (found == all.end()) throw Refused(HeroIsGone);
    return *found;
}

HeroInfo Show(const Hero& hero) {
    const auto& row = DataBasePlus::GetDicInt<characterCSVData>().At(hero.row);
    const auto& grown =
        DataBasePlus::GetDicInt<character_card_growCSVData>().At(std::max(hero.level, hero.sharedLevel));
    const auto& quality = DataBasePlus::GetDicInt<character_card_qualityCSVData>().At(static_cast<int>(row.qualityId));
    // Growth and addends are ten-thousandths of what the hero has at the first level.
    const auto grow = [&](uint32_t first, uint32_t growth, uint32_t addend) {
        return static_cast<int>(std::lround(((growth / 1e4 + 1) * quality.qualitygrowup / 1e4 + addend / 1e4) * first));
    };
    const int life = grow(row.hp, grown.hpup, quality.hpup),
              attack = grow(row.attack, grown.attackup, quality.attackup),
              strength = grow(row.strengthdefense, grown.strengthdefenceup, quality.strengthdefenceup),
              intellect = grow(row.intellectdefense, grown.intellectdefenseup, quality.intellectdefenseup);

    HeroInfo info;
    info.set_uuid(hero.uuid);
    info.set_templateid(hero.row);
    info.set_quality(static_cast<HeroQuality>(row.qualityId));
    info.set_level(hero.level);
    info.set_normalskillid(static_cast<int>(row.normalskillid));
    info.set_highskillid(static_cast<int>(row.highskillid));
    info.set_powerskillid(static_cast<int>(row.powerskillid));
    info.set_passiveskillid(static_cast<int>(row.battlestartskillId));
    info.set_camptype(static_cast<CampType>(row.camptypeId));
    for (const auto& [key, value] : std::initializer_list<std::pair<int, int>>{
             {ATTACK_STRENGTH_ROLE_PROPERTY, attack},
             {DEFENSE_STRENGTH_ROLE_PROPERTY, strength},
             {ATTACK_INTELLECT_ROLE_PROPERTY, 0},
             {DEFENSE_INTELLECT_ROLE_PROPERTY, intellect},
             {HP_ROLE_PROPERTY, life},
             {HP_MAX_ROLE_PROPERTY, life},
             {SPEED_ROLE_PROPERTY, static_cast<int>(row.speed)},
             {HERO_LOCKED_ROLE_PROPERTY, hero.isLocked},
             {HERO_SHARED_CRYSTAL_LEVEL_ROLE_PROPERTY, hero.sharedLevel},
             {FIGHT_POWER_ROLE_PROPERTY, static_cast<int>(std::lround(life * 0.1 + attack + strength * 4.5))},
         })
        (*info.mutable_properties())[key] = Str(value);
    return info;
}

int FreePlaces(Player& player) {
    return player.Of<Profile>().heroPlaces - static_cast<int>(player.Of<Heroes>().all.size());
}

Hero& AddHero(Player& player, int row, int way, Replies& replies) {
    if (FreePlaces(player) < 1) throw Refused(NoRoomForHeroes);
    Hero& hero = player.Of<Heroes>().all.emplace_back(Hero{.uuid = player.NewUuid(), .row = row});
    GCAddHeroBuf news;
    *news.mutable_heroinfo() = Show(hero);
    news.set_gainheroway(static_cast<GainHeroWay>(way));
    replies.Add(news);
    return hero;
}
}
