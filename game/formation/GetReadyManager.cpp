/*
 * Manages the team a player sets up before a battle: who stands where, the figures on the field,
 * and the power and halo of both sides. m_places holds one hero uuid per place, 0 for an empty
 * one, in two rows of Lanes places. Place, Free and MoveRolePosition change it, and TeamChanged
 * has to follow when members come or go, to work out power and halo and tell the screens. SetUp
 * fills it from a saved list; BeginFight sends it to the server and then asks for the fight.
 */
#include "game/formation/GetReadyManager.h"
#include "client/assets/ResourceManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/ui/components/ScenodeLuaHelper.h"
#include "client/values/MathPlus.h"
#include "engine/object/Guard.h"
#include "engine/object/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleTables.h"
#include "game/battle/effects/BattleEffectManager.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/formation/FormationEvents.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroValues.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/born_animation.h"
#include "tables/character.h"
#include "tables/character_camp_halo.h"
#include "tables/enemyarmy.h"

using namespace proto;

namespace {
// For the guide, a hero counts as placed when it stands in the first row, and as moved when it
// stands in the second.
const ServerMessages s_messages{[] {
    On<GCFormationInfoBuf>();
    GuideManager::AddCheck(GuideManager::HeroPlaced, [](int hero) { return Lineup().IsHaveCardOnBack(0, hero); });
    GuideManager::AddCheck(GuideManager::HeroMoved, [](int hero) { return Lineup().IsHaveCardOnBack(1, hero); });
}};

const characterCSVData* RowOf(const HeroInfo& hero) {
    return BattleDataManager::Tables().CharacterData.Find(hero.templateid());
}

// The side's halo is stored in any case, but listeners hear of it only when the table has a row,
// since the message is that row's icon.
void SetHalo(GetReadyManager::Side& side, const std::vector<int>& camps, EventCode<std::string> told) {
    side.halo = CampHalo::Of(camps);
    const auto rows = DataBasePlus::GetDicInt<character_camp_haloCSVData>();
    const character_camp_haloCSVData* row = rows.Find(side.halo.Row());
    if (row) EventFactoryClass::Broadcast(told, row->camp_icon);
}

// Clearing the local position after the change of parent puts the figure right on its place,
// wherever it stood before.
void Stand(RoleBase& role, Ref<Scenode> place, int lane) {
    Scenode& figure = role.Render->Node();
    figure.SetParent(std::move(place), false);
    figure.SetLocalPosition({});
    figure.SetActive(true);
    role.Render->StandInLane(lane);
}

/// A hero greets those who placed it.
void Greet(RoleBase& role, const characterCSVData& hero) {
    const int born = static_cast<int>(hero.born_show);
    const born_animationCSVData* row = BattleDataManager::Tables().BornAnimData.Find(born);
    // An unknown id costs the hero both the animation and the effect, but not its place.
    if (!row) return Log::Error("动画ID传入有误 ID", born);
    role.Render->PlayAniLoop(row->animation_id);
    const Ref<Scenode> effect =
        BattleEffectManager::Instance().CreateScreenShakeEffect(born, SkillShowStyle::OP_BORN_SKILL);
    effect->SetParent(role.Render->Node(), false);
    effect->SetLocalPosition({});
    effect->SetActive(true);
}
}

// Empty places stay in the list as -1, so that an index still means a place: a saved {7, 0, 9}
// becomes {7, -1, 9}, and Place then refuses the -1, which leaves place 1 empty.
std::vector<int64_t> GetReadyManager::GetFormationList(int type) {
    std::vector<int64_t> heroes;
    const auto kept = NetDataManage::Get<GCFormationInfoBuf>();
    if (!kept) {
        Log::Error("GCFormationInfoBuf 数据接收为null");
        return heroes;
    }
    for (const Formation& formation : kept->formationlist())
        if (formation.formationtype() == type)
            for (const int64_t uuid : formation.formationidlist()) heroes.push_back(uuid == 0 ? -1 : uuid);
    return heroes;
}

void GetReadyManager::SetUp(const std::vector<int64_t>& team) {
    // Has to come before the loop that places the team, as Place refuses a hero who is still
    // listed.
    m_places = {};
    for (int place = 0; place < TeamPlaces; ++place) {
        const Ref<Scenode> node = PlaceNode("Role", place);
        node->Get("Canvas/Button").SetActive(true);
        node->Get("Canvas/RolePointLight").SetActive(false);
    }
    // A saved list that is too long is cut off; one that is too short leaves the remaining places
    // empty.
    for (size_t place = 0; place < std::min(team.size(), m_places.size()); ++place)
        Place(team[place], static_cast<int>(place));
    // Once for the whole team, since Place itself doesn't work out power and halo.
    TeamChanged();
    SetDefaultEnemyRole();
}

void GetReadyManager::SetDefaultEnemyRole() {
    RoleManage& roles = RoleManage::Instance();
    // Clears the figures of an earlier call, so that calling this again doesn't double the
    // enemies.
    roles.RemoveEnemyRole();
    m_enemies.power = 0;
    std::vector<int> camps;
    // Without a mission message the enemies end up with power 0 and the halo of an empty team.
    if (const auto mission = NetDataManage::Get<GCOpenMissionBuf>()) {
        for (const EnemyInfo& enemy : mission->enemyinfolist()) {
            m_enemies.power = IntPlus::Add(m_enemies.power, int64_t{enemy.fightpower()});
            const enemyarmyCSVData* row = BattleDataManager::Tables().EnemyData.Find(enemy.templateid());
            const int camp = row ? static_cast<int>(row->camptypeId) : 0;
            // Power and camp are counted before the figure is made, so an enemy without a place
            // node or a role still counts for both.
            camps.push_back(camp);
            const Ref<Scenode> place = PlaceNode("Enemy", enemy.positionindex());
            const Ref<RoleBase> role = place ? roles.AddRole(RoleManage::CreateID(), enemy) : nullptr;
            if (!role) continue;
            role->Render->Node().SetTag("MonsterRole");
            Stand(*role, place, role->Lane());
        }
    }
    SetHalo(m_enemies, camps, OP_EMBATTLE_FRESH_ENEMY_HALOSTATE);
}

// Returns -1 for a hero who isn't placed. The uuid 0 is caught first, because a search for it
// would find an empty place.
int GetReadyManager::PlaceOf(int64_t uuid) const {
    const auto place = uuid ? std::ranges::find(m_places, uuid) : m_places.end();
    return place == m_places.end() ? -1 : static_cast<int>(place - m_places.begin());
}

int GetReadyManager::CountPlaced() const {
    return static_cast<int>(std::ranges::count_if(m_places, [](int64_t uuid) { return uuid != 0; }));
}

// A card is chosen when this very hero is placed, and locked when another placed hero has the same
// basetemplateid. With two copies of one hero, placing the first locks the second.
GetReadyManager::CardState GetReadyManager::GetItemState(const HeroInfo& hero) const {
    CardState state{.isChosen = IsPlaced(hero.uuid())};
    const characterCSVData* row = RowOf(hero);
    for (const int64_t uuid : m_places) {
        // The hero itself is passed over, or it would lock its own card.
        const HeroMap::Hero placed = uuid == hero.uuid() ? nullptr : CharacterManager::GetCharacterByKey(uuid);
        const characterCSVData* other = placed ? RowOf(*placed) : nullptr;
        state.isLocked |= row && other && row->basetemplateid == other->basetemplateid;
    }
    return state;
}

// Type 0 looks at the first row, any other type at the second. It compares template ids, so any
// copy of the hero will do.
bool GetReadyManager::IsHaveCardOnBack(int type, int templateID) const {
    const auto row = std::span(m_places).subspan(type == 0 ? 0 : Lanes, Lanes);
    return std::ranges::any_of(row, [&](int64_t uuid) {
        const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
        return hero && hero->templateid() == templateID;
    });
}

// Refuses ids that aren't positive, heroes already placed and heroes the player doesn't have. It
// overwrites whatever uuid the place held, so callers pass an empty place, and they call
// TeamChanged afterwards.
bool GetReadyManager::Place(int64_t uuid, int place) {
    const HeroMap::Hero hero = uuid > 0 && !IsPlaced(uuid) ? CharacterManager::GetCharacterByKey(uuid) : nullptr;
    if (!hero) return false;
    RoleManage& roles = RoleManage::Instance();
    // Free only hides a figure, so a hero who comes back may still have one.
    Ref<RoleBase> role = roles.GetRoleByUUID(uuid);
    if (!role) role = roles.AddRole(*hero);
    if (!role) return false;
    m_places[static_cast<size_t>(place)] = uuid;
    StandAt(place);
    // Comes last, when the place is taken and the figure stands, because the placement doesn't
    // depend on the greeting.
    Guard("a hero's greeting", [&] { Greet(*role, *RowOf(*hero)); });
    return true;
}

void GetReadyManager::AddRoleToDic(int64_t uuid) {
    // A value of 0 is an empty place, so this takes the first one. In a full team nothing changes,
    // but the guide is still checked.
    const auto free = std::ranges::find(m_places, 0);
    if (free != m_places.end() && Place(uuid, static_cast<int>(free - m_places.begin()))) TeamChanged();
    GuideManager::Instance().CheckMainTiggerState(GuideManager::HeroPlaced);
}

void GetReadyManager::RemoveRoleOutDic(int64_t uuid) {
    // While the guide leads the player, heroes can't be taken out.
    if (GuideManager::Instance().IsGuiding() || !IsPlaced(uuid)) return;
    Free(uuid);
    TeamChanged();
}

void GetReadyManager::ForgetWhoIsGone() {
    // Goes through a copy, because Free writes to m_places during the loop.
    for (const int64_t uuid : Places(m_places))
        if (uuid && !CharacterManager::GetCharacterByKey(uuid)) Free(uuid);
    TeamChanged();
}

// Empties the place even when the hero has no figure. A figure is hidden under the scene's root
// instead of being destroyed, so that Place can use it again.
void GetReadyManager::Free(int64_t uuid) {
    std::ranges::replace(m_places, uuid, 0);
    const Ref<RoleBase> role = RoleManage::Instance().GetRoleByUUID(uuid);
    if (!role) return;
    Scenode& figure = role->Render->Node();
    figure.SetParent(Scenes::Find("BattleScene"));
    figure.SetActive(false);
}

// Works for an empty target too: the 0 moves to the old place, and StandAt acts only where it
// finds a role. The members stay the same, so power and halo needn't be worked out again.
void GetReadyManager::MoveRolePosition(int from, int to) {
    std::swap(m_places.at(static_cast<size_t>(from)), m_places.at(static_cast<size_t>(to)));
    StandAt(from);
    StandAt(to);
    GuideManager::Instance().CheckMainTiggerState(GuideManager::HeroMoved);
}

void GetReadyManager::StandAt(int place) const {
    const Ref<RoleBase> role = RoleManage::Instance().GetRoleByUUID(m_places.at(static_cast<size_t>(place)));
    // The remainder gives both rows the same lanes: places 0 and Lanes are both in lane 0.
    if (role) Stand(*role, PlaceNode("Role", place), place % Lanes);
}

void GetReadyManager::TeamChanged() {
    std::vector<int> camps;
    m_heroes.power = 0;
    for (const int64_t uuid : m_places)
        if (const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid)) {
            const characterCSVData* row = RowOf(*hero);
            camps.push_back(row ? static_cast<int>(row->camptypeId) : 0);
            m_heroes.power += HeroValues::Of(*hero).Power;
        }
    SetHalo(m_heroes, camps, OP_EMBATTLE_FRESH_HERO_HALOSTATE);
    // Comes after power and halo are set, so that listeners who ask for them get the new values.
    EventFactoryClass::Broadcast(OP_EMBATTLE_FRESH_ITEMSTATE);
}

void GetReadyManager::SendFormationList() const {
    CGFormationInfoBuf formation;
    formation.set_timestamp(2);
    formation.set_formationtype(OP_FORMATION_CUSTOMS);
    // Empty places are sent as 0, which keeps the order of the list equal to the places.
    for (const int64_t uuid : m_places) formation.add_formationidlist(uuid);
    NetworkManager::Send(formation);

    const auto kept = NetDataManage::Get<GCFormationInfoBuf>(); // the server may keep the team without an answer
    // Changes a copy of the kept message and stores it again, so formations of other types stay as
    // they were. A type that isn't there yet is added.
    GCFormationInfoBuf changed = kept ? *kept : GCFormationInfoBuf();
    auto& teams = *changed.mutable_formationlist();
    const auto known = std::ranges::find(teams, formation.formationtype(), &Formation::formationtype);
    Formation& team = known == teams.end() ? *teams.Add() : *known;
    team.set_formationtype(formation.formationtype());
    *team.mutable_formationidlist() = formation.formationidlist();
    NetDataManage::Add(std::move(changed));
}

void GetReadyManager::BeginFight() const {
    // The team is sent before the request to start, and also when the guide holds that request
    // back.
    SendFormationList();
    HideRolePoint();
    // At a key step of the tutorial the server begins the fight when the guide ends.
    if (GuideManager::Instance().IsKeyStep()) return;
    CGStartMissionBuf start;
    start.set_timestamp(2);
    start.set_missionid(Campaign().played);
    start.set_missionfighttype(
        static_cast<int>(Campaign().IsHard() ? LevelType::OP_OPERATING : LevelType::OP_ORDINARY));
    NetworkManager::Send(start);
}

void GetReadyManager::ShowMap() {
    Guard("the battlefield's ground", [] {
        Scenode& root = *Scenode::FindActive("BattleMapRoot");
        // The old ground goes first; if the new map has no resource, the root stays empty.
        ScenodeLuaHelper::DeleteAllChild(root);
        const std::string map = Campaign().GetContent(Campaign().played).map;
        if (ResourceManager::GetResourceIsExist(map)) ResourceManager::Hold<Template>(map)->Create(root);
    });
}

// Names are the side and the number joined, such as "Role0" for the first place. The result is
// null while the battle scene can't be found.
Ref<Scenode> GetReadyManager::PlaceNode(std::string_view side, int place) {
    const Ref<Scenode> scene = Scenes::Find("BattleScene");
    return scene ? scene->FindDeep(Str(side, place)) : nullptr;
}

void GetReadyManager::HideRolePoint() const {
    for (int place = 0; place < TeamPlaces; ++place) PlaceNode("Role", place)->Get("Canvas/Button").SetActive(false);
}

std::shared_ptr<const HeroMap> GetReadyManager::FreshShowDic() const {
    const std::shared_ptr<HeroMap> heroes = CharacterManager::GetCharacterByCamp(ChooseCampType);
    // The last sort decides, so level comes first in the list; quality and id can only order
    // equals, as far as the sorts keep them in place.
    heroes->SortByID();
    heroes->SortByQuality();
    heroes->SortByLevel();
    return heroes;
}
