#pragma once
#include <string>

/// What developers do to a running game, by panels and keys.
class DevelopControls {
public:
    // Faster and slower also set a game going that stands still.
    static void TogglePause();
    static void Faster();
    static void Slower();

    /// Whether the performance data shows.
    static bool IsProfile();
    static void SetProfile(bool isShown);

    /// The next picture's place, named after the screen's size and the time.
    static std::string GetScreenshotFileName();
    /// As a JPEG file.
    static void SaveScreenShot(const std::string& fileName);

    /// Works off the keys of this frame: F2 performance data, F3 pause, F4 faster, F5 slower, F10 picture. Only where
    /// the game runs in an editor.
    static void DevelopHotKeyLogic();
};
