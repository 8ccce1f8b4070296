#pragma once
#include <memory>

struct ImFontAtlas;
struct ImDrawData;
struct ImDrawVert;

/// Puts what Dear ImGui draws on the screen, with the game's own font; ImGui only knows how wide its characters are.
class PanelPainter {
public:
    /// How high a line is, as part of the font's size.
    static constexpr float LineHeight = 1.3f;
    /// A font of size 1.
    static std::unique_ptr<ImFontAtlas> MakeFont();
    /// What stands between the upper left and the lower right corner of a quad; 0 for plain colour.
    static char32_t CharacterOf(const ImDrawVert& first, const ImDrawVert& last);
    static void Paint(const ImDrawData& data);
};
