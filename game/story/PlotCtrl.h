#pragma once
#include "game/story/PlotView.h"
#include "game/story/StoryAssets.h"

/// Lets the player's taps reach the story.
class PlotCtrl : public ScreenCtrl<PlotModel, PlotView> {
public:
    explicit PlotCtrl(const StoryLook& look = {}) : m_player(m_view, look.autoplayPause) { m_model.look = look; }

    void Tap();
    void Choose(int choice) { m_player.Choose(static_cast<size_t>(choice)); }
    void AskToSkip();
    void ChangeAutoplay();
    void ChangeComments();

private:
    void OnShow() override;
    void OnEndRefresh() override;
    void OnClose() override;

    StoryPlayer m_player;
    StoryAssets m_assets;
};
