#pragma once
#include "client/ui/ScreenWindow.h"

/// The player's letters, and the one that is being read. It opens with each list of `MailManager`.
class MailWindow : public ScreenWindow<MailWindow, class MailCtrl> {};
