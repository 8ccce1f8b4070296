#include "game/heroes/HeroValues.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/MathPlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_grow.h"
#include "tables/character_card_quality.h"

using namespace proto;

namespace {
int Whole(float value) {
    constexpr float Highest = 2147483520; // the last float before an int's end
    return static_cast<int>(FloatPlus::KeepDecimalExtend(std::clamp(value, -Highest, Highest), 0));
}

/// Shares are in ten-thousandths. Each step is a float of its own, as the server counts.
int Grown(uint32_t levelUp, uint32_t qualityGrowUp, uint32_t qualityUp, uint32_t base) {
    const auto share = [](uint32_t tenThousandths) { return static_cast<float>(tenThousandths) / 10000; };
    return Whole(((share(levelUp) + 1) * share(qualityGrowUp) + share(qualityUp)) * static_cast<float>(base));
}
}

int PropertyOf(const HeroInfo& hero, int key) {
    const auto found = hero.properties().find(key);
    return found == hero.properties().end() ? 0 : std::max(ParseNumber<int>(found->second).value_or(0), 0);
}

int FightingLevel(const HeroInfo& hero) {
    return std::max(hero.level(), PropertyOf(hero, HERO_SHARED_CRYSTAL_LEVEL_ROLE_PROPERTY));
}

HeroValues HeroValues::Of(const HeroInfo& hero) {
    HeroValues values{.Hp = PropertyOf(hero, HP_ROLE_PROPERTY),
                      .Attack = PropertyOf(hero, ATTACK_STRENGTH_ROLE_PROPERTY),
                      .Defend = PropertyOf(hero, DEFENSE_STRENGTH_ROLE_PROPERTY),
                      .Speed = PropertyOf(hero, SPEED_ROLE_PROPERTY),
                      .Power = PropertyOf(hero, FIGHT_POWER_ROLE_PROPERTY)};
    if (!values.Attack) values.Attack = PropertyOf(hero, ATTACK_INTELLECT_ROLE_PROPERTY); // of the other kind
    return values;
}

std::optional<HeroValues> HeroValues::Of(const HeroInfo& hero, int level, int qualityId) {
    const auto row = IconFeatures::GetHeroData(hero.templateid());
    const auto quality = IconFeatures::GetHeroQuality(qualityId);
    const auto grown = DataBasePlus::GetDicInt<character_card_growCSVData>().Find(std::max(level, FightingLevel(hero)));
    if (!row || !quality || !grown) return {};

    const uint32_t growth = quality->qualitygrowup;
    HeroValues values{.Hp = Grown(grown->hpup, growth, quality->hpup, row->hp),
                      .Attack = Grown(grown->attackup, growth, quality->attackup, row->attack),
                      .Defend =
                          Grown(grown->strengthdefenceup, growth, quality->strengthdefenceup, row->strengthdefense),
                      .Speed = static_cast<int>(row->speed)};
    values.Power = Whole(static_cast<float>(values.Hp) * 0.1f + static_cast<float>(values.Attack) +
                         static_cast<float>(values.Defend) * 4.5f);
    return values;
}
