#include "game/story/PlotWindow.h"
#include "client/audio/AudioPlayManager.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/object/Clock.h"
#include "game/story/BulletScreenWindow.h"
#include "game/story/PlotCtrl.h"

SCREEN(PlotWindow)

class UIPlotCtrl : public PlotCtrl {
public:
    UIPlotCtrl()
        : PlotCtrl({.fontSizes = {0, 48, 72, 144},
                    .growth = 1.5f,
                    .autoplayPause = 0.5f,
                    .staysOpen = true,
                    .canBlink = true}) {}
};
SCREEN(UIPlotWindow)

void PlotCtrl::OnShow() {
    if (!PlotManage::IsOpen() || PlotManage::Instance().SessionIndex() >= 0) return; // the other window may tell it
    AudioPlayManager::StopMusicAll2D();
    m_assets.Load(PlotManage::Instance().Section());
    m_model.isAutoplay = false;
    m_player.Start();
}

void PlotCtrl::OnEndRefresh() {
    m_assets.Step();
    m_player.Update(Clock::UnscaledDelta());
    m_view.Blink();
}

void PlotCtrl::OnClose() {
    m_assets.Clear();
    if (!m_player.IsRunning()) return;
    m_player.Abort(); // the screen was closed from outside, which ends the story
    PlotManage::Instance().Close();
}

void PlotCtrl::Tap() {
    if (m_player.IsAutoplay()) return;
    if (m_player.State() != PlotState::CGVideo) return m_player.Tap();
    m_player.Pause(true);
    UIPromptPopWindow::Ask("是否跳过当前视频", {this, [this] { m_player.SkipFilm(); }},
                           {this, [this] { m_player.Pause(false); }});
}

void PlotCtrl::AskToSkip() {
    m_player.Pause(true);
    UIPromptPopWindow::Ask("是否跳过当前剧情", {this, [this] { m_player.Skip(); }},
                           {this, [this] { m_player.Pause(false); }});
}

void PlotCtrl::ChangeAutoplay() {
    m_player.SetAutoplay(!m_player.IsAutoplay());
    m_model.isAutoplay = m_player.IsAutoplay();
}

void PlotCtrl::ChangeComments() {
    if (UIManager::GetUI<BulletScreenWindow>())
        BulletScreenWindow::CloseWindow();
    else
        BulletScreenWindow::OpenWindow();
}
