#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's quests: those of the story, and each day's with the boxes that its activity opens.
class TaskWindow : public ScreenWindow<TaskWindow, class TaskCtrl> {};
