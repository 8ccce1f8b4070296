#pragma once
#include "client/ui/ScreenWindow.h"

/// Explains a skill of a hero, and what it grows into.
class SkillTipsWindow : public ScreenWindow<SkillTipsWindow, class SkillTipsCtrl> {
public:
    /// By the id of "skillconfig".
    static void OpenWindow(int skill);
};
