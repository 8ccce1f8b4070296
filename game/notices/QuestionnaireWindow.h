#pragma once
#include "client/ui/ScreenWindow.h"

/// Leads to the questionnaire, and gives what it brings.
class QuestionnaireWindow : public ScreenWindow<QuestionnaireWindow, class QuestionnaireCtrl> {};
