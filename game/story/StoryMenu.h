#pragma once
#include "client/ui/ScreenWindow.h"

// Another way into the stories: a cover, three books, and their pages on a map.

class UIPlotMainWindow : public ScreenWindow<UIPlotMainWindow, class UIPlotMainCtrl> {};
class UIChapterWindow : public ScreenWindow<UIChapterWindow, class UIChapterCtrl> {};
class LevelSelectWindow : public ScreenWindow<LevelSelectWindow, class LevelSelectCtrl> {};
class UISubsectionWindow : public ScreenWindow<UISubsectionWindow, class UISubsectionCtrl> {};

/// What is chosen in the menu. Each choice forgets those below it, and is told with the story's events; a story that is
/// being told doesn't mind.
namespace StoryMenu {
void ChoosePlot(int id);
void ChooseChapter(int id);
void ChooseSection(int id);
}
