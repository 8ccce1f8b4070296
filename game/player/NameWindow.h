#pragma once
#include "client/ui/ScreenWindow.h"

/// Where players choose their name. When the server asks for one, there is no way round it.
class NameWindow : public ScreenWindow<NameWindow, class NameCtrl> {
public:
    static void OpenWindow(bool canLeave = false);
};
