#pragma once
#include "engine/object/Math.h"
#include "engine/object/Signal.h"
#include <string>

/// Windows for developers, over the game. Each is a title and a function that says with Dear ImGui what stands in it:
///
///     Panels::Add("Memory", {this, [this] { ImGui::Text("%d MB", m_used); }});
///
/// Nothing of them shows, and no function runs, before `Show`.
class Panels {
public:
    /// Brings a small button to the upper edge of the screen; it opens the list of all panels.
    static void Show();
    static bool AreShown();

    /// `draw` runs in every frame in which the panel is open. It goes with its owner, and replaces one of the same
    /// title. `place` is where the panel opens first, in parts of the screen from the upper left corner.
    static void Add(const std::string& title, Handler<> draw, Rect place = {0.5f, 0.05f, 0.48f, 0.7f});
    static void SetOpen(const std::string& title, bool open);
    static bool IsOpen(const std::string& title);
    /// For those who make ImGui windows of their own; runs in every frame, after the panels.
    static Signal<>& Drawing();

    /// In pixels. Everything else in a panel grows with it.
    static void SetFontSize(float pixels);
    static float FontSize();
};
