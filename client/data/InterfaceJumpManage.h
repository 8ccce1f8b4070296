#pragma once
#include "client/app/Singleton.h"
#include "tables/client_window.h"

/// Only looks up rows of the table "client_window". The game's `InterfaceJump` opens the screens.
class InterfaceJumpManage : public Singleton<InterfaceJumpManage> {
public:
    /// The row of the window of that name, in small or capital letters; none when it has no row.
    std::optional<client_windowCSVData> GetWindow(std::string_view name) const;
    static std::optional<client_windowCSVData> GetWindowData(std::string_view name) {
        return Instance().GetWindow(name);
    }
};
