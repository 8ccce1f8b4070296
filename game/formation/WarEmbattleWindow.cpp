/*
 * Lets the player pick a team from a list into fixed slots, shown on this screen's own canvas
 * opposite the mission's enemies, and then takes it to the battlefield. The model keeps both teams
 * as figures, and the controller changes them and asks for a redraw. The start takes two steps:
 * `OnReadyClick` notes the team by uuid and enters the battle scene, and `OnRefresh` calls `Fight`
 * once that scene is there. `Fight` hands the team to `Lineup()`, which sets it up anew and
 * begins.
 */
#include "game/formation/WarEmbattleWindow.h"
#include "client/messaging/NetDataManage.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/components/EventTriggerListener.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/BattleScene.h"
#include "game/battle/WarWindow.h"
#include "game/battle/figures/RoleManage.h"
#include "game/campaign/older/GameLevelWindow.h"
#include "game/formation/GetReadyManager.h"
#include "game/formation/ListItemLogic.h"
#include "game/formation/Team.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
struct UIEmbattleHero : UIBaseNilc {
    static constexpr std::string_view NamePath = "embattle_hero_nilc";
    Ref<Image> head_img, frame_img;
    Ref<Text> TextContent;
};
DESCRIBE(UIEmbattleHero, head_img, frame_img, TextContent)

struct UIWarEmbattleRoot : UIBaseRoot {
    Ref<Scenode> friend_places_nilc, enemy_places_nilc, FriendTeamList, EnemyTeamList;
    Ref<Button> Back, GetReady;
    Ref<ScrollView> hero_scrv;
};
DESCRIBE(UIWarEmbattleRoot, friend_places_nilc, enemy_places_nilc, FriendTeamList, EnemyTeamList, Back, GetReady,
         hero_scrv)

/// Both teams, and who may join the player's.
struct EmBattleManage : UIBaseModel {
    // The cells' indexes count in this list, so they hold only until it is replaced.
    HeroMap netHeroList;
    Team FriendTeamList{TeamSide::OP_LEFT}, EnemyTeamList{TeamSide::OP_RIGHT};

    void Init(const UIWarEmbattleRoot& root);
    /// Joins the team, or leaves it.
    void OnHeroClick(int heroIndex);
    /// -1 for who isn't placed.
    int SlotOf(int heroIndex) const;
    /// The player's heroes are others than before.
    void TakeHeroes();
};

class WarEmbattleView : public UIBaseView<UIBaseBG, UIWarEmbattleRoot, WarEmbattleCtrl, EmBattleManage> {
public:
    using UIBaseView::Root;

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UIEmbattleHero> m_heroes;
};
}

class WarEmbattleCtrl : public ScreenCtrl<EmBattleManage, WarEmbattleView> {
public:
    void OnHeroClick(int heroIndex) {
        m_model.OnHeroClick(heroIndex);
        // The teams don't tell the model of their changes, so the marks in the list are redrawn by
        // hand.
        m_model.MakeDirty();
    }
    void OnRoleClick(int slot) {
        m_model.FriendTeamList.RemoveRoleByTeamIndex(slot);
        m_model.MakeDirty();
    }
    void OnReadyClick();

private:
    void OnShow() override {
        Listen(OP_RECIEW_CARD_DATA, [this] { m_model.TakeHeroes(); });
        // A team left from an earlier showing would start a fight at the next refresh with a
        // battlefield.
        m_leaving.clear();
        m_isFighting = false;
        m_model.Init(m_view.Root());
    }
    void OnRefresh() override {
        // A team that is noted means that a fight is waiting for its battlefield.
        if (!m_leaving.empty() && BattleScene::IsThere()) Fight();
    }
    void OnClose() override {
        if (!m_isFighting) BattleScene::Leave(); // it may be on its way
    }
    void Fight();

    std::vector<int64_t> m_leaving; // the team on its way to the battlefield
    bool m_isFighting = false;
};
SCREEN(WarEmbattleWindow)

void WarEmbattleCtrl::OnReadyClick() {
    // A second click while the battlefield is on its way is ignored.
    if (!m_leaving.empty()) return;
    std::vector<int64_t> team;
    // Free slots are noted as 0 and not left out, so that the index stays the place: heroes in
    // slots 0 and 2 give {a, 0, b, 0, 0, 0}.
    for (const Ref<RoleBase>& role : m_model.FriendTeamList.Team_list_by_index()) team.push_back(role ? role->Uuid : 0);
    if (std::ranges::count(team, 0) == TeamPlaces)
        return CommonUtil::ShowTip(LanguageManage::GetLang(GetReadyManager::Nobody));
    // Noted as uuids before the next line, which takes the figures away.
    m_leaving = std::move(team);
    BattleScene::Leave(); // with the figures of this screen: others stand on the battlefield
    BattleScene::Enter();
}

void WarEmbattleCtrl::Fight() {
    // Has to be true before the window closes, or `OnClose` would leave the battlefield that the
    // fight needs.
    m_isFighting = true;
    GetReadyManager::ShowMap();
    // Taking the team out of `m_leaving` keeps a later refresh from starting the fight twice.
    // `SetUp` comes before `BeginFight`, which tells the server who stands where.
    Lineup().SetUp(std::exchange(m_leaving, {}));
    Lineup().BeginFight();
    WarEmbattleWindow::CloseWindow();
    WarWindow::OpenWindow();
}

void EmBattleManage::Init(const UIWarEmbattleRoot& root) {
    netHeroList = CharacterManager::GetCharacterList();
    // The roots come first, because adding an enemy hangs its figure below them.
    FriendTeamList.SetRoot(root.FriendTeamList);
    EnemyTeamList.SetRoot(root.EnemyTeamList);
    // Without an opened mission the enemies' side gets nobody. The enemies fill the slots in the
    // order of the message, each under an id made here.
    if (const auto mission = NetDataManage::Get<GCOpenMissionBuf>())
        for (const EnemyInfo& enemy : mission->enemyinfolist())
            if (const Ref<RoleBase> role = RoleManage::Instance().AddRole(RoleManage::CreateID(), enemy))
                EnemyTeamList.AddRole(role);
}

void EmBattleManage::TakeHeroes() {
    netHeroList = CharacterManager::GetCharacterList();
    // The new list is already in place, so whoever isn't found in it is gone. The others stay in
    // their slots.
    for (int slot = 0; slot < TeamPlaces; ++slot)
        if (const Ref<RoleBase> role = FriendTeamList.Team_list_by_index()[static_cast<size_t>(slot)];
            role && !netHeroList.Find(role->Uuid))
            FriendTeamList.RemoveRoleByTeamIndex(slot);
}

// Compares uuids, because a hero's index can change with the list while the figure stays. The
// index has to be one of the list.
int EmBattleManage::SlotOf(int heroIndex) const {
    const auto& team = FriendTeamList.Team_list_by_index();
    const auto place = std::ranges::find_if(team, [uuid = netHeroList[heroIndex]->uuid()](const Ref<RoleBase>& role) {
        return role && role->Uuid == uuid;
    });
    return place == team.end() ? -1 : static_cast<int>(place - team.begin());
}

void EmBattleManage::OnHeroClick(int heroIndex) {
    // Asked before the free places, so a hero can also leave a full team.
    if (const int slot = SlotOf(heroIndex); slot >= 0) return FriendTeamList.RemoveRoleByTeamIndex(slot);
    if (!FriendTeamList.CheckIsCanAdd())
        return CommonUtil::ShowTip(LanguageManage::GetLang(GetReadyManager::NoPlaceLeft));
    const HeroInfo& hero = *netHeroList[heroIndex];
    // A hero who was taken out is only parked, so the figure may still be known and is used again;
    // otherwise one is made.
    Ref<RoleBase> role = RoleManage::Instance().GetRoleByUUID(hero.uuid());
    if (!role) role = RoleManage::Instance().AddRole(hero);
    if (role) FriendTeamList.AddRole(role);
}

void WarEmbattleView::OnUIInitCompleted() {
    for (int slot = 0; slot < TeamPlaces; ++slot) {
        const std::string name = Str("place_", slot);
        Scenode& place = Root().friend_places_nilc->Get(name);
        // The touch areas use the same positions as the figures in `Team::AddRole`, so each lies
        // where its figure stands.
        place.SetLocalPosition(Team::PlaceOf(TeamSide::OP_LEFT, slot));
        EventTriggerListener::Get(place).onClick = [this, slot](Scenode&) { Ctrl().OnRoleClick(slot); };
        Root().enemy_places_nilc->Get(name).SetLocalPosition(Team::PlaceOf(TeamSide::OP_RIGHT, slot));
    }
    Root().Back->AddListenerOne([] {
        WarEmbattleWindow::CloseWindow();
        GameLevelWindow::OpenWindow();
    });
    Root().GetReady->AddListenerOne([this] { Ctrl().OnReadyClick(); });
    m_heroes.Init(Root().hero_scrv);
    m_heroes.RefreshChile = [this](UIEmbattleHero& cell, int index) {
        const HeroInfo& hero = *Model().netHeroList[index];
        cell.head_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(hero.templateid()));
        cell.frame_img->SetPicture(IconFeatures::GetSpriteSmallFrame(hero.quality()));
        cell.TextContent->SetText(IconFeatures::GetHeroName(hero.templateid()));
        ListItemLogic& item = cell.head_img->Node().GetOrAdd<ListItemLogic>();
        item.heroIndex = index;
        // The mark follows the team and not the click: a cell that flipped itself for a hero who
        // was refused is set right when it is filled again.
        item.SetClicked(Model().SlotOf(index) >= 0);
        // A cell can be filled many times. Without clearing, one click would be heard twice, and
        // the hero would join and leave at once.
        item.onClick.Clear();
        item.onClick.Add([this](int heroIndex) { Ctrl().OnHeroClick(heroIndex); });
    };
}

void WarEmbattleView::OnRefresh() { m_heroes.SetCount(static_cast<int>(Model().netHeroList.size())); }
