#pragma once
#include "client/messaging/Login.h"
#include "client/ui/FadingWindow.h"
#include "client/ui/ScreenWindow.h"

struct StorySession;

// Another way into the stories: a cover, three books, and their pages on a map.

class UIPlotMainWindow : public Fading<ScreenWindow<UIPlotMainWindow, class UIPlotMainCtrl>> {};
class UIChapterWindow : public ScreenWindow<UIChapterWindow, class UIChapterCtrl> {};
class LevelSelectWindow : public Fading<ScreenWindow<LevelSelectWindow, class LevelSelectCtrl>> {};
class UISubsectionWindow : public Fading<ScreenWindow<UISubsectionWindow, class UISubsectionCtrl>> {};

/// What is chosen in the menu. Each choice resets those below it, and sends the story's events. A running story isn't
/// affected.
class StoryMenu : public OfLogin<StoryMenu> {
public:
    int PlotID() const { return m_plot; }
    int ChapterID() const { return m_chapter; }
    int SubsectionIndex() const { return m_section; }
    int SessionIndex() const { return m_session; }
    void SetPlotID(int id);
    void SetChapterID(int id);
    void SetSubsectionIndex(int id);
    void SetSessionIndex(int index);

    /// All of them at once, up to the section's first session. Nothing happens when there is no such section.
    void OpenPlot(int plot, int chapter, int section);
    /// Goes on to the next session, once a section is chosen. OP_SESSION_INDEX_NEXT does that as well.
    void SessionIndexNext();
    StorySession Session() const;

private:
    void OnInit() override;

    int m_plot = -1, m_chapter = -1, m_section = -1, m_session = -1;
};
