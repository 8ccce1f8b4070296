#pragma once
#include "client/ui/ScreenWindow.h"

/// Where players choose their name. When the server asks for a name, the window can't be closed without one.
class NameWindow : public ScreenWindow<NameWindow, class NameCtrl> {
public:
    static void OpenWindow(bool canLeave = false);
};
