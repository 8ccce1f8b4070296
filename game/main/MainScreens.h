#pragma once
#include <string_view>

/// The two windows that together are the main screen, with the currency bar over them: the player and the ways to
/// others, and the ways into the game. All other screens of the type `Normal` come in their place.
struct MainScreens {
    /// Back to them: whatever stands in their place closes.
    static void Enter();
    /// Closes them and whatever stands in their place, for another screen; `screen` stays if it is open already.
    static void Leave(std::string_view screen = {});
};
