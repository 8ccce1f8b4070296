#pragma once
#include "client/ui/ScreenWindow.h"

/// Where players choose their name. It opens when the server asks for one.
class NameWindow : public ScreenWindow<NameWindow, class NameCtrl> {};
