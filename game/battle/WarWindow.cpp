#include "game/battle/WarWindow.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/ui/Screen.h"
#include "engine/object/Clock.h"
#include "game/battle/BattleChain.h"
#include "game/battle/BattleEvents.h"
#include "game/battle/BattleScene.h"
#include "game/battle/Battlefield.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/battle/figures/RoleManage.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/guide/GuideManager.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

namespace {
void OpenResult(bool isWon) { UIManager::OpenUIWindow(isWon ? "War_winWindow" : "War_loseWindow"); }

/// Whether the report that is heard now answers the request for another fight than the one on the battlefield. Its own
/// number doesn't tell: a server may name the mission that comes next.
bool IsTooLate() {
    const auto start = Requests::Answered<proto::CGStartMissionBuf>();
    return BattleScene::IsThere() && start && start->missionid() && start->missionid() != Campaign().played;
}

const ServerMessages s_messages{[] {
    On<proto::GCMissionBattleReportBuf>(
        [](const proto::GCMissionBattleReportBuf& report) {
            // After the player has left the battlefield (see `GiveUpWaiting`), only the result is shown.
            if (Requests::Answered<proto::CGStartMissionBuf>() && !BattleScene::IsThere())
                OpenResult(report.battlereportrecordinfo().battleresult() ==
                           proto::BattleResult(BattleResult::Attacker));
            EventFactoryClass::Broadcast(OP_BATTLE_DATA_COMPLETE);
        },
        [](const proto::GCMissionBattleReportBuf&) { return !IsTooLate(); });
}};

constexpr float ResultMilliseconds = 2000; // to look at the survivors
constexpr float FollowPerSecond = 0.25f;   // the paler bar's least speed, in parts of a team's life

struct UIWarRoot : UIBaseRoot {
    Ref<Scenode> startfire_nilc, teams_nilc;
    Ref<Button> Button_skip;
    Ref<Image> attackHpBar, attackHpDelayBar, defendHpBar, defendHpDelayBar;
};
DESCRIBE(UIWarRoot, startfire_nilc, teams_nilc, Button_skip, attackHpBar, attackHpDelayBar, defendHpBar,
         defendHpDelayBar)

/// At a key step of the tutorial the server begins the fight when it hears that the guide has ended.
bool IsReportDue() {
    return Requests::IsDue<proto::CGStartMissionBuf>() || Requests::IsDue<proto::CGGuideStepBuf>() ||
           GuideManager::Instance().IsKeyStep();
}

class WarView : public UIBaseView<UIBaseBG, UIWarRoot, WarCtrl, UIBaseModel> {
public:
    /// "Fight!"
    Ref<AnimData> Announce(CallBack<> done);
    void HideAnnouncement() { Root().startfire_nilc->SetActive(false); }
    void OfferSkip(bool isOffered) { Root().Button_skip->Node().SetActive(isOffered); }
    void ShowTeams(bool isShown) { Root().teams_nilc->SetActive(isShown); }
    /// Shows both teams' life. The paler bars follow.
    void PlayHpBarAnim();

private:
    void OnUIInitCompleted() override;
};
}

class WarCtrl : public ScreenCtrl<UIBaseModel, WarView> {
public:
    void OnSkipBattle();

private:
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override;
    void BattleDataComplete();
    void StartBattleAnimation();
    void BattleOver();
    void ShowResult(bool isWon);
    void GiveUpWaiting();
    void ResetGame();

    Battlefield m_field;
    BattleChain m_chain{m_field};
    Ref<AnimData> m_announcement;
    bool m_isWaiting = false; // for the report
};
SCREEN(WarWindow)

void WarView::OnUIInitCompleted() {
    Root().Button_skip->AddListenerOne([this] { Ctrl().OnSkipBattle(); });
}

void WarView::PlayHpBarAnim() {
    const auto play = [](Image& bar, Image& behind, TeamSide side) {
        bar.SetFillAmount(BattleRoleInfoMgr::Instance().TeamLife(side));
        const float speed = std::max(FollowPerSecond, 2 * (behind.FillAmount() - bar.FillAmount()));
        behind.SetFillAmount(std::max(bar.FillAmount(), behind.FillAmount() - speed * Clock::Delta()));
    };
    play(*Root().attackHpBar, *Root().attackHpDelayBar, TeamSide::OP_LEFT);
    play(*Root().defendHpBar, *Root().defendHpDelayBar, TeamSide::OP_RIGHT);
}

Ref<AnimData> WarView::Announce(CallBack<> done) {
    const Ref<Scenode> sign = Root().startfire_nilc;
    sign->SetActive(true);
    AnimSystem::StopAnim(sign);
    AnimSystem::Scale(
        {.target = sign, .from = Vec3(1.8f, 1.8f, 1), .to = {1, 1, 1}, .time = 0.25f, .curve = InterpType::OutQuad});
    return AnimSystem::WixelAlpha(
        {.target = sign, .from = 1, .to = 0, .time = 0.25f, .delay = 0.8f, .isChild = true, .done = std::move(done)});
}

void WarCtrl::OnShow() {
    // A report that comes while this window is closed isn't played.
    Listen(OP_BATTLE_DATA_COMPLETE, &WarCtrl::BattleDataComplete);
    Listen(OP_BATTLE_NEW_START, &WarCtrl::StartBattleAnimation);
    m_view.HideAnnouncement();
    m_view.OfferSkip(false);
    m_view.ShowTeams(false);
    m_isWaiting = true;
}

void WarCtrl::OnRefresh() {
    m_field.effects.LoadNext();
    m_chain.Advance(Clock::Delta() * 1000);
    m_view.PlayHpBarAnim();
    if (m_isWaiting && !IsReportDue() && NetworkManager::IsConnect()) GiveUpWaiting();
}

void WarCtrl::BattleDataComplete() {
    m_isWaiting = false;
    m_chain.Stop();
    m_view.OfferSkip(true);
    if (!BattleReportManager::Instance().RecvReport()) BattleOver();
}

void WarCtrl::StartBattleAnimation() {
    m_field.Expect(BattleReportManager::Instance().stages);
    m_field.PlayMusic();
    m_view.ShowTeams(true);
    AnimSystem::StopAnim(m_announcement);
    m_announcement = m_view.Announce(
        {this, [this] {
             m_view.HideAnnouncement();
             m_chain.Start(std::move(BattleReportManager::Instance().stages), {this, [this] { BattleOver(); }});
         }});
}

void WarCtrl::OnSkipBattle() {
    if (m_chain.IsSkipped()) return;
    m_chain.Skip();
    m_view.OfferSkip(false);
    BuryManager::Send("game_event", "pve_skip", {{"action", "skip"}, {"id", Str(Campaign().played)}});
}

void WarCtrl::BattleOver() {
    RoleManage::Instance().CheckIsRoleDead();
    m_field.EndFilm();
    m_view.OfferSkip(false);

    std::string team;
    for (const int hero : BattleRoleInfoMgr::Instance().AttackTemplates) team += Str(hero, '|');
    std::vector<std::pair<std::string, std::string>> told{{"id", Str(Campaign().played)}, {"content", team}};
    const BattleResult result = BattleReportManager::Instance().BattleRet;
    if (result == BattleResult::Attacker) {
        told.emplace_back("status", "victory");
        m_field.Cheer(TeamSide::OP_LEFT);
    } else if (result == BattleResult::Defender) {
        told.emplace_back("status", "failure");
        m_field.Cheer(TeamSide::OP_RIGHT);
    }
    BuryManager::Send("game_level", "pve_end", told);

    m_chain.Later(ResultMilliseconds, [this, result] { ShowResult(result == BattleResult::Attacker); });
}

void WarCtrl::ShowResult(bool isWon) {
    WarWindow::CloseWindow();
    OpenResult(isWon);
}

/// No report will come: the player goes back to the chapter, which is asked for anew, as he may have won the level.
void WarCtrl::GiveUpWaiting() {
    WarWindow::CloseWindow();
    LevelRoad::ReturnToChapter();
}

void WarCtrl::ResetGame() {
    m_isWaiting = false;
    m_chain.Stop();
    m_field.effects.Forget();
    BattleRoleInfoMgr::Instance().ClearRole();
}

void WarCtrl::OnClose() {
    AnimSystem::StopAnim(m_announcement);
    ResetGame();
    BattleScene::Leave();
}
