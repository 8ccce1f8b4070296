#pragma once
#include "client/ui/ScreenWindow.h"

/// The news that the answer to the login brought, shown before the game begins.
class AnnouncementWindow : public ScreenWindow<AnnouncementWindow, class AnnouncementCtrl> {
public:
    static void OpenWindow();
    /// A text holds each language between two of its marks, "[TW]…[TW]". For a text without them, the result says what
    /// is wrong.
    static std::string InPresentLanguage(std::string_view text);
};
