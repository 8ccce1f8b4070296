#pragma once

/// The two windows that together are the main screen, with the currency bar over them: the player and the ways to
/// others, and the ways into the game. `UIWIndowBaseExpand::Close()` leads back to them.
struct MainScreens {
    /// Closes them, for a screen that takes their place.
    static void Leave();
};
