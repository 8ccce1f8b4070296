#pragma once
#include "client/ui/ScreenWindow.h"

/// What there is to know before the game begins, as the answer to the login brought it.
class AnnouncementWindow : public ScreenWindow<AnnouncementWindow, class AnnouncementCtrl> {
public:
    /// A text holds each language between two of its marks, "[TW]…[TW]". In place of one without them stands what is
    /// wrong with it.
    static std::string InPresentLanguage(std::string_view text);
};
