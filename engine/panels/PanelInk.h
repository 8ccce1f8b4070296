#pragma once
#include <memory>

struct ImFontAtlas;
struct ImDrawData;

/// Puts what Dear ImGui draws on the screen, with the game's own font; ImGui only knows how wide its characters are.
class PanelInk {
public:
    /// How high a line is, as part of the font's size.
    static constexpr float LineHeight = 1.3f;
    /// A font of size 1.
    static std::unique_ptr<ImFontAtlas> MakeFont();
    static void Paint(const ImDrawData& data);
};
