#include "practice/campaign/Fighters.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/campaign/Campaign.h"
#include "tables/character.h"
#include "tables/character_camp_halo.h"
#include "tables/character_card_grow.h"
#include "tables/enemyarmy.h"

using namespace proto;

namespace practice {
namespace {
constexpr double Whole = 10'000; // rates in tables are ten-thousandths

struct Place { // of a line-up
    int place, enemy, level;
};
DESCRIBE(Place, place, enemy, level)
}

Fighter HeroInFight(const Hero& hero, int place) {
    const auto& row = DataBasePlus::GetDicInt<characterCSVData>().At(hero.row);
    const HeroInfo info = Show(hero);
    const auto number = [&info](int property) { return StringPlus::TByString<double>(info.properties().at(property)); };
    return {
        .uuid = hero.uuid,
        .row = hero.row,
        .level = hero.level,
        .place = place,
        .camp = static_cast<int>(row.camptypeId),
        .quality = static_cast<int>(row.qualityId),
        .startSkill = static_cast<int>(row.battlestartskillId),
        .normalSkill = static_cast<int>(row.normalskillid),
        .highSkill = static_cast<int>(row.highskillid),
        .powerSkill = static_cast<int>(row.powerskillid),
        .life = number(HP_MAX_ROLE_PROPERTY),
        .attack = number(ATTACK_STRENGTH_ROLE_PROPERTY),
        .defence = number(DEFENSE_STRENGTH_ROLE_PROPERTY),
        .speed = number(SPEED_ROLE_PROPERTY),
        .hit = row.hit / Whole,
        .dodge = row.dodgy / Whole,
        .critical = row.fatal / Whole,
        .criticalHurt = row.fatalhurtrate / Whole,
    };
}

Fighter EnemyInFight(int id, int level, int place) {
    const auto& row = DataBasePlus::GetDicInt<enemyarmyCSVData>().At(id);
    const auto& grown = DataBasePlus::GetDicInt<character_card_growCSVData>().At(level);
    return {
        .row = id,
        .level = level,
        .place = place,
        .camp = static_cast<int>(row.camptypeId),
        .startSkill = static_cast<int>(row.battlestartskillId),
        .normalSkill = static_cast<int>(row.normalskillId),
        .highSkill = static_cast<int>(row.highskillid),
        .powerSkill = static_cast<int>(row.powerskillid),
        .life = static_cast<double>(row.hp) * (1 + grown.hpup / Whole),
        .attack = row.attack * (1 + grown.attackup / Whole),
        .defence = row.strengthsefense * (1 + grown.strengthdefenceup / Whole),
        .speed = static_cast<double>(row.speed),
        .hit = row.hit / Whole,
        .dodge = row.dodgy / Whole,
        .critical = row.fatal / Whole,
        .criticalHurt = row.fatalhurtrate / Whole,
    };
}

std::vector<Fighter> HeroesInFormation(Player& player, int formationType) {
    std::vector<Fighter> heroes;
    const std::vector<int64_t>& places = player.Of<Formations>().places[formationType];
    for (size_t place = 0; place < places.size(); ++place)
        if (places[place]) heroes.push_back(HeroInFight(FindHero(player, places[place]), static_cast<int>(place)));
    return heroes;
}

std::vector<Fighter> EnemiesOf(const std::string& where, int number) {
    std::vector<Fighter> enemies;
    const auto& lineups = Data<std::map<int, std::vector<Place>>>("lineups", where);
    if (const auto lineup = lineups.find(number); lineup != lineups.end())
        for (const auto& [place, enemy, level] : lineup->second) enemies.push_back(EnemyInFight(enemy, level, place));
    return enemies;
}

void AddHalo(std::vector<Fighter>& side) {
    std::map<int, int> camps;
    for (const Fighter& fighter : side) ++camps[fighter.camp];
    const int dark = std::exchange(camps[DARK_NIGHT_CAMP], 0);
    std::vector<int> counts;
    for (const auto& [camp, count] : camps) counts.push_back(count);
    counts.resize(std::max<size_t>(counts.size(), 2));
    std::ranges::sort(counts, std::greater());
    const int same = counts[0] >= 4 ? std::min(counts[0], 5) : 0, other = same == 4 && counts[1] == 2 ? 2 : 0;
    for (const character_camp_haloCSVData& halo : DataBasePlus::GetDicInt<character_camp_haloCSVData>()) {
        if (static_cast<int>(halo.same1) != same || static_cast<int>(halo.same2) != other ||
            static_cast<int>(halo.dark) != dark)
            continue;
        for (Fighter& fighter : side) {
            fighter.life *= 1 + halo.hpaddrate / Whole;
            fighter.attack *= 1 + halo.attackaddrate / Whole;
        }
    }
}
}
