#pragma once
#include "client/ui/ScreenWindow.h"

/// Presents a hero who was made from chips.
class GetCardWindow : public ScreenWindow<GetCardWindow, class GetCardCtrl> {
public:
    /// A row of the table character.
    static void OpenWindow(int hero);
};
