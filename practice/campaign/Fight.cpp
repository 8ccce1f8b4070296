/*
 * Plays a whole battle in one call and returns its record. Battle copies the fighters into units,
 * introduces them, lets their start skills act and then plays rounds until a side is dead or the
 * rounds run out. In a turn the unit's buffs act first, then at most one skill, and then the buffs
 * count down. A skill's table row holds a text of effects, which Use splits, aims through Choose
 * and hands to the method for the verb. Those methods change the units and write the report
 * together, so the order of calls is also the order of the record.
 */
#include "practice/campaign/Fight.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/battle_message_desc.pb.h"
#include "tables/skill_buff.h"
#include "tables/skillconfig.h"

using namespace proto;

namespace practice {
namespace {
constexpr int Rounds = 15, FullAnger = 1000, FirstAnger = 400;
constexpr double Whole = 10'000; // rates in tables are ten-thousandths

enum BuffKind { ChangesAProperty = 1, GivesOrTakesLife = 2, CostsTheTurn = 3 };

// Units with the buff `Shelter` are immune to `Draught` and `Dark`, and take hits for the units behind them.
constexpr int Shelter = 4, Draught = 6, Dark = 8;

/// A part of what a skill does: "hurt~125~foes".
struct Effect {
    std::string verb;
    int amount;
    std::string whom;
};
// "hurt~125~foes&heal~50~self" gives two effects, which Use carries out in this order. A part that
// doesn't have exactly three words is skipped silently.
std::vector<Effect> EffectsOf(const skillconfigCSVData& skill) {
    std::vector<Effect> effects;
    for (const std::string_view part : StringPlus::SplitDelimiter('&', skill.effectIds)) {
        const std::vector<std::string_view> words = StringPlus::SplitDelimiter('~', part);
        if (words.size() == 3)
            effects.push_back({std::string(words[0]), StringPlus::TByString<int>(words[1]), std::string(words[2])});
    }
    return effects;
}

// The attack is stored when the buff is given, so later changes to the giver, even its death,
// don't alter what the buff does.
struct Lasting {
    const skill_buffCSVData* buff;
    int turns;
    double attack; // of the unit that caused it
};

struct Unit : Fighter {
    Unit(const Fighter& fighter, std::string id, bool attacks)
        : Fighter(fighter), id(std::move(id)), attacks(attacks), most(std::llround(life)), left(most) {}

    bool IsAlive() const { return left > 0; }
    double Share() const { return static_cast<double>(left) / static_cast<double>(most); }
    // Places 0 to 5 form two rows of three: place 4 is in lane 1 of the rear, behind place 1.
    int Lane() const { return place % 3; }
    bool IsInFront() const { return place < 3; }
    /// What lasting effects add to a property, as a part of the whole.
    double Rate(int property) const {
        // Rates add up and don't multiply: buffs of 1500 and -500 on the same property give 0.15 -
        // 0.05 = 0.10.
        double rate = 0;
        for (const Lasting& lasting : buffs)
            if (lasting.buff->bufftypeid == ChangesAProperty && static_cast<int>(lasting.buff->alterid) == property)
                rate += StringPlus::TByString<int>(lasting.buff->valuestring) / Whole;
        return rate;
    }

    bool Has(int buff) const {
        return std::ranges::any_of(buffs, [buff](const Lasting& lasting) { return lasting.buff->Id == buff; });
    }

    std::string id;
    bool attacks; // on the side that began
    // `left` is initialised from `most`, so it must stay declared after it.
    int64_t most, left;
    int anger = FirstAnger;
    std::vector<Lasting> buffs;
};

// Report plays on the units themselves and leaves them as the battle ended, so a Battle is good
// for one report.
class Battle {
public:
    Battle(World& world, const std::vector<Fighter>& attackers, const std::vector<Fighter>& defenders);
    BattleReportRecordInfo Report();

private:
    using Units = std::vector<Unit*>;
    Units Living(bool attackers);
    Units Choose(const std::string& whom, Unit& who);
    Unit* GuardOf(const std::string& whom, const Unit& target);

    void PlayRound(RoundReportRecordInfo& round);
    void TakeTurn(Unit& who, ActionReportRecordInfo& turn);
    bool ApplyBuffs(Unit& who, RecordContentInfo& report);
    void CountDownBuffs(Unit& who, RecordContentInfo& report);
    void Use(const skillconfigCSVData& skill, Unit& who, RecordContentInfo& report);
    void Strike(const skillconfigCSVData& skill, int percent, Unit& who, Unit& target, RecordContentInfo& report);
    void Heal(const skillconfigCSVData& skill, int percent, const Unit& who, Unit& target, RecordContentInfo& report);
    void AddBuff(const skillconfigCSVData& skill, int buff, const Unit& who, Unit& target, RecordContentInfo& report);
    static void ChangeAnger(Unit& unit, int by, ReportItemInfo& item);

    // The chance is a part of the whole: 0.25 is compared as 250,000 out of a million.
    bool Happens(double chance) { return m_world.Roll(1'000'000) < chance * 1'000'000; }
    const skillconfigCSVData* Skill(int id) const { return m_skills.Find(id); }

    World& m_world;
    std::vector<Unit> m_units;
    TableById<skillconfigCSVData> m_skills = DataBasePlus::GetDicInt<skillconfigCSVData>();
    TableById<skill_buffCSVData> m_buffs = DataBasePlus::GetDicInt<skill_buffCSVData>();
};

/// Adds one effect on one unit to the report.
ReportItemInfo& AddEffect(RecordContentInfo& report, int skill, const Unit& who, const Unit& target) {
    ReportItemInfo& item = *report.add_reportiteminfos();
    item.set_skillid(skill);
    item.set_owner(who.id);
    item.set_target(target.id);
    return item;
}

// Life stays between 0 and `most`, but the report gets the full amount: a hit of 50 on a unit with
// 30 left leaves 0 and is told as -50.
void ChangeLife(Unit& unit, int64_t by, ReportItemInfo& item) {
    unit.left = std::clamp<int64_t>(unit.left + by, 0, unit.most);
    (*item.mutable_value())[HP] = Str(by);
}

void SetBuff(ReportItemInfo& item, const Lasting& lasting, BuffStatus status) {
    item.mutable_buffinfo()->set_buffid(lasting.buff->Id);
    item.mutable_buffinfo()->set_bufftimes(lasting.turns);
    item.mutable_buffinfo()->set_buffstatus(status);
}

FightUnitInfo Introduce(const Unit& unit) {
    FightUnitInfo info;
    info.set_id(unit.id);
    info.set_templateid(unit.row);
    info.set_level(unit.level);
    info.set_anger(unit.anger);
    info.set_hp(unit.left);
    info.set_hpmax(unit.most);
    info.set_positionindex(static_cast<PositionIndex>(unit.place));
    info.set_quality(static_cast<HeroQuality>(unit.quality));
    // A uuid of 0 marks a unit as an enemy; any other makes it a hero.
    info.set_fightunittype(unit.uuid ? HERO_UNIT_TYPE : ENEMY_UNIT_TYPE);
    info.set_powerskillid(unit.powerSkill);
    info.set_normalskillid(unit.normalSkill);
    info.set_highskillid(unit.highSkill);
    info.set_passiveskillid(unit.startSkill);
    info.set_uuid(unit.uuid);
    info.set_camptype(static_cast<CampType>(unit.camp));
    return info;
}

Battle::Battle(World& world, const std::vector<Fighter>& attackers, const std::vector<Fighter>& defenders)
    : m_world(world) {
    // Side and place form the id, such as "a4" or "d0", by which the report names a unit. Two
    // fighters of a side on the same place would share it. After this constructor m_units must not
    // grow, as the other methods keep pointers into it.
    for (const Fighter& fighter : attackers) m_units.emplace_back(fighter, Str("a", fighter.place), true);
    for (const Fighter& fighter : defenders) m_units.emplace_back(fighter, Str("d", fighter.place), false);
}

BattleReportRecordInfo Battle::Report() {
    BattleReportRecordInfo report;
    // Has to come before the start skills, so that the record opens with the life and anger from
    // which the later changes count.
    for (const Unit& unit : m_units)
        *(unit.attacks ? report.add_fightunitinfoinitialattackers() : report.add_fightunitinfoinitialdefenders()) =
            Introduce(unit);
    // Speed plays no part here: the attackers' start skills come first, in the order in which the
    // fighters were given.
    for (Unit& unit : m_units) {
        if (const skillconfigCSVData* skill = Skill(unit.startSkill)) {
            RecordContentInfo& start = *report.add_recordcontentinfostartbattlereports();
            start.set_owner(unit.id);
            Use(*skill, unit, start);
        }
    }
    const auto isOver = [this] { return Living(true).empty() || Living(false).empty(); };
    for (int round = 0; round < Rounds && !isOver(); ++round) PlayRound(*report.add_roundreportrecordinfos());
    // The attackers win only if no defender is left. When the rounds run out with both sides
    // standing, the defenders win.
    report.set_battleresult(Living(false).empty() ? ATTACKER : DEFENDER);
    return report;
}

Battle::Units Battle::Living(bool attackers) {
    Units living;
    for (Unit& unit : m_units)
        if (unit.attacks == attackers && unit.IsAlive()) living.push_back(&unit);
    return living;
}

// The order of the tests matters: words for the own side come first, then the case without foes,
// and only then the choices that need at least one foe. An unknown word ends up as the nearest foe
// in front.
Battle::Units Battle::Choose(const std::string& whom, Unit& who) {
    // Compares shares and not amounts: 300 of 1000 is weaker than 200 of 400. Among equals the
    // first in m_units is taken. The list must not be empty, as the result is dereferenced.
    const auto weakest = [](const Units& among) {
        return *std::ranges::min_element(among, {}, [](const Unit* unit) { return unit->Share(); });
    };
    const Units own = Living(who.attacks), foes = Living(!who.attacks);
    if (whom == "team") return own;
    if (whom == "self") return {&who};
    if (whom == "ally") return own.empty() ? own : Units{weakest(own)};
    // Without this return for an empty list, the choices below would dereference the end of it.
    if (foes.empty() || whom == "foes") return foes;
    if (whom == "weak") return {weakest(foes)};

    // Falls back to all living foes when the wanted row is empty, so the result is never empty
    // here and `nearest` can rely on it.
    const auto rank = [&](bool front) {
        Units of;
        std::ranges::copy_if(foes, std::back_inserter(of),
                             [&](const Unit* unit) { return unit->IsInFront() == front; });
        return of.empty() ? foes : of;
    };
    // The smallest distance in lanes wins, then the lower place: from lane 1, foes on places 0 and
    // 2 are equally near, and 0 is taken.
    const auto nearest = [&](const Units& among) {
        return *std::ranges::min_element(
            among, {}, [&](const Unit* unit) { return std::pair(std::abs(unit->Lane() - who.Lane()), unit->place); });
    };
    if (whom == "row") return rank(true);
    if (whom == "last") return {nearest(rank(false))};
    if (whom != "col") return {nearest(rank(true))};
    Units column;
    // The nearest foe in front decides the lane, and then both rows of it are hit. For a unit in
    // lane 1 and foes on places 2, 3 and 5, the lane is 2 and the column holds 2 and 5.
    const int lane = nearest(rank(true))->Lane();
    std::ranges::copy_if(foes, std::back_inserter(column), [&](const Unit* unit) { return unit->Lane() == lane; });
    return column;
}

/// The unit that takes the hit when one in the rear is chosen as target.
Unit* Battle::GuardOf(const std::string& whom, const Unit& target) {
    // Only a single target in the rear can be guarded; a null result means that the chosen unit
    // takes the effect itself.
    if ((whom != "last" && whom != "weak") || target.IsInFront()) return nullptr;
    const Units own = Living(target.attacks);
    const auto guard =
        std::ranges::find_if(own, [](const Unit* unit) { return unit->IsInFront() && unit->Has(Shelter); });
    return guard == own.end() ? nullptr : *guard;
}

void Battle::PlayRound(RoundReportRecordInfo& round) {
    Units order;
    for (Unit& unit : m_units) order.push_back(&unit);
    // The order is fixed for the whole round, so a change of speed counts from the next one. The
    // sort is stable: at equal speed attackers act before defenders.
    std::ranges::stable_sort(order, std::greater(), [](const Unit* unit) {
        return unit->speed * (1 + unit->Rate(SPEED_ADD_RATE_ROLE_PROPERTY));
    });
    for (Unit* unit : order) {
        if (!unit->IsAlive()) continue;
        TakeTurn(*unit, *round.add_actionreportrecordinfos());
        // Ends the round at once when a side is dead, so that the units still waiting don't get an
        // entry.
        if (Living(!unit->attacks).empty() || Living(unit->attacks).empty()) return;
    }
}

void Battle::TakeTurn(Unit& who, ActionReportRecordInfo& turn) {
    RecordContentInfo before, skills, after;
    // ApplyBuffs must run before the check for life, because a buff can kill the unit at the start
    // of its turn.
    const bool canAct = ApplyBuffs(who, before) && who.IsAlive();
    if (canAct) {
        const skillconfigCSVData* skill = nullptr;
        if (who.anger >= FullAnger) skill = Skill(who.powerSkill);
        const skillconfigCSVData *normal = Skill(who.normalSkill), *high = Skill(who.highSkill);
        // Reached without a power skill, by lack of anger or of a table row. Weights of 30 for
        // high and 70 for normal give high a chance of 0.3; without a normal skill, high is used
        // without a roll.
        if (!skill && high && (!normal || Happens(high->weight / double(high->weight + normal->weight)))) skill = high;
        if (!skill) skill = normal;
        if (skill) {
            Use(*skill, who, skills);
            // Comes after Use, so a power skill also takes away the anger that it gave its own
            // user. The item carries skill 0, which keeps it apart from the skill's own effects.
            ChangeAnger(who, skill->Id == who.powerSkill ? -who.anger : static_cast<int>(skill->attackanger),
                        AddEffect(skills, 0, who, who));
        }
    }
    // Runs even if the turn was lost, or a buff that costs the turn would never end. Buffs gained
    // in this turn count too: one of 2 turns that a unit gives itself has 1 left afterwards.
    if (who.IsAlive()) CountDownBuffs(who, after);

    const auto add = [&who](RecordContentInfo& report, RecordContentInfo* (ActionReportRecordInfo::*phase)(),
                            ActionReportRecordInfo& to) {
        // A phase in which nothing happened is left out of the turn.
        if (report.reportiteminfos_size() == 0) return;
        report.set_owner(who.id);
        *(to.*phase)() = std::move(report);
    };
    add(before, &ActionReportRecordInfo::add_recordcontentinfostartactionreports, turn);
    add(skills, &ActionReportRecordInfo::add_recordcontentinfoexecuteactionreports, turn);
    add(after, &ActionReportRecordInfo::add_recordcontentinfoendactionreports, turn);
}

/// Returns whether the unit can still act.
bool Battle::ApplyBuffs(Unit& who, RecordContentInfo& report) {
    bool canAct = true;
    for (const Lasting& lasting : who.buffs) {
        if (lasting.buff->bufftypeid == CostsTheTurn) canAct = false;
        // Changes of a property work through Rate and aren't told each turn. Once a buff has
        // killed the unit, the ones after it are passed over.
        if (lasting.buff->bufftypeid == ChangesAProperty || !who.IsAlive()) continue;
        ReportItemInfo& item = AddEffect(report, 0, who, who);
        SetBuff(item, lasting, ING);
        // The sign of the table's value decides between healing and harm: an attack of 2000 with
        // -3000 takes 600 life.
        if (lasting.buff->bufftypeid == GivesOrTakesLife)
            ChangeLife(who,
                       std::llround(lasting.attack * StringPlus::TByString<int>(lasting.buff->valuestring) / Whole),
                       item);
    }
    return canAct;
}

void Battle::CountDownBuffs(Unit& who, RecordContentInfo& report) {
    // The end of a buff is reported before the erase below, since the report reads its id from the
    // entry.
    for (Lasting& lasting : who.buffs)
        if (--lasting.turns <= 0) SetBuff(AddEffect(report, 0, who, who), lasting, REMOVE);
    std::erase_if(who.buffs, [](const Lasting& lasting) { return lasting.turns <= 0; });
}

void Battle::Use(const skillconfigCSVData& skill, Unit& who, RecordContentInfo& report) {
    for (const Effect& effect : EffectsOf(skill)) {
        // Targets are chosen anew for each effect, so a later one already sees who died by an
        // earlier one.
        for (Unit* meant : Choose(effect.whom, who)) {
            // The list was made before the first hit, and a guard may have died since, standing in
            // for another unit.
            if (!meant->IsAlive()) continue;
            Unit* const guard = GuardOf(effect.whom, *meant);
            Unit& target = guard ? *guard : *meant;
            const int before = report.reportiteminfos_size();
            if (effect.verb == "hurt") Strike(skill, effect.amount, who, target, report);
            if (effect.verb == "heal") Heal(skill, effect.amount, who, target, report);
            if (effect.verb == "buff") AddBuff(skill, effect.amount, who, target, report);
            if (effect.verb == "anger") ChangeAnger(target, effect.amount, AddEffect(report, skill.Id, who, target));
            // Items from `before` on were added by this effect, so with a guard they name both the
            // unit that stepped in and the one it covers.
            for (int i = before; guard && i < report.reportiteminfos_size(); ++i) {
                report.mutable_reportiteminfos(i)->set_interveneid(guard->id);
                report.mutable_reportiteminfos(i)->set_intervenedid(meant->id);
            }
        }
    }
}

void Battle::Strike(const skillconfigCSVData& skill, int percent, Unit& who, Unit& target, RecordContentInfo& report) {
    const int hits = std::max(1, static_cast<int>(skill.hittimes));
    // One roll decides for the whole strike: a miss is told once, however many hits the skill has.
    if (!Happens(who.hit + who.Rate(HIT_RATE_ROLE_PROPERTY) - target.dodge)) {
        AddEffect(report, skill.Id, who, target).set_dodgy(true);
        return;
    }
    const double attack = who.attack * (1 + who.Rate(ATTACK_ADD_RATE_ROLE_PROPERTY)),
                 defence = target.defence * (1 + target.Rate(DEFENSE_ADD_RATE_ROLE_PROPERTY));
    // Defence equal to the attack leaves just the percentage, and no defence triples it: attack
    // 1000 at 125 percent hurts 1250 against 1000 defence and 3750 against 0.
    double hurt = attack * percent / 100 * 3 * attack / (attack + 2 * defence);
    // Varies the result a little: a roll of 0 gives 0.95, and one of 1000 gives 1.05.
    hurt *= 0.95 + m_world.Roll(1001) / Whole;
    const bool isCritical = Happens(who.critical + who.Rate(FATAL_RATE_ROLE_PROPERTY));
    if (isCritical) hurt *= who.criticalHurt;
    // Taken from the hurt after the critical factor: a rate of 0.2 on 1000 shelters 200 and lets
    // 800 through. A negative rate raises the hurt and isn't told as a shield.
    const double sheltered = hurt * target.Rate(UNHURT_ADD_RATE_ROLE_PROPERTY);
    hurt -= sheltered;
    for (int i = 0; i < hits && target.IsAlive(); ++i) {
        ReportItemInfo& item = AddEffect(report, skill.Id, who, target);
        item.set_fatal(isCritical);
        // The hurt is divided among the hits and each is rounded, so 800 in 3 hits takes 267 each
        // time, 801 in all. Even the weakest hit takes 1.
        ChangeLife(target, -std::max<int64_t>(1, std::llround(hurt / hits)), item);
        if (sheltered > 0) (*item.mutable_value())[SHIELD] = Str(-std::llround(sheltered / hits));
        // Being struck gives anger once per strike, not once per hit.
        if (i == 0) ChangeAnger(target, static_cast<int>(skill.underattackanger), item);
    }
}

void Battle::Heal(const skillconfigCSVData& skill, int percent, const Unit& who, Unit& target,
                  RecordContentInfo& report) {
    // Uses the plain attack, without buffs, critical hits or chance: 1000 at 80 percent heals 800.
    ChangeLife(target, std::llround(who.attack * percent / 100), AddEffect(report, skill.Id, who, target));
}

void Battle::AddBuff(const skillconfigCSVData& skill, int buff, const Unit& who, Unit& target,
                     RecordContentInfo& report) {
    const skill_buffCSVData* row = m_buffs.Find(buff);
    if (!row) return;
    // Immunity is told as an item of its own, and the buffs of the target stay as they are.
    if (target.Has(Shelter) && (buff == Draught || buff == Dark))
        return AddEffect(report, skill.Id, who, target).set_immune(true);
    if (buff == Shelter)
        std::erase_if(target.buffs, [&](const Lasting& lasting) {
            if (lasting.buff->Id != Draught && lasting.buff->Id != Dark) return false;
            SetBuff(AddEffect(report, 0, who, target), lasting, REMOVE_BY_SKILL); // names the reason
            SetBuff(AddEffect(report, 0, who, target), lasting, REMOVE);
            return true;
        });
    // A buff doesn't stack with itself: the old entry goes, and the new one starts with full turns
    // and the attack of its new giver.
    const bool isRenewed =
        std::erase_if(target.buffs, [row](const Lasting& lasting) { return lasting.buff == row; }) > 0;
    target.buffs.push_back({row, static_cast<int>(row->times), who.attack});
    // It is told together with the hit that brings it, when there is one.
    for (ReportItemInfo& item : *report.mutable_reportiteminfos()) {
        // Takes the first item of this skill on this target that has no buff yet, so a second buff
        // of the same skill needs another free item or gets a new one.
        if (item.target() != target.id || item.skillid() != skill.Id || item.has_buffinfo()) continue;
        return SetBuff(item, target.buffs.back(), isRenewed ? OVERLAY : ADD);
    }
    SetBuff(AddEffect(report, skill.Id, who, target), target.buffs.back(), isRenewed ? OVERLAY : ADD);
}

void Battle::ChangeAnger(Unit& unit, int by, ReportItemInfo& item) {
    // Unlike life, anger is told as the real change: 900 plus 200 stops at 1000 and reports 100.
    // Without a change no value is written.
    const int before = std::exchange(unit.anger, std::clamp(unit.anger + by, 0, FullAnger));
    if (unit.anger != before) (*item.mutable_value())[ANGER] = Str(unit.anger - before);
}
}

BattleReportRecordInfo Fight(World& world, std::vector<Fighter> attackers, std::vector<Fighter> defenders) {
    // Has to happen before the Battle is made, which copies the fighters into its own units.
    AddHalo(attackers);
    AddHalo(defenders);
    return Battle(world, attackers, defenders).Report();
}
}
