#pragma once
#include "client/ui/ScreenWindow.h"

/// The shops and their goods.
class Shop2Window : public ScreenWindow<Shop2Window, class Shop2Ctrl> {};
