#pragma once
#include "engine/render/Painter.h"
#include "engine/text/TextLayout.h"

class Text;

/// What a text that is seen or measured keeps from one frame to the next: its lines, and its characters as quads. Texts
/// that are out of sight leave their cache to others, so thousands of texts need no more caches than fit on the screen.
class TextCache {
public:
    /// The text's own cache, or one that no text has needed lately. `place` is the index at which the text finds it
    /// again.
    static TextCache& Of(const Text& text, int& place);

    /// Lines for the text as it is now; they are broken anew only when it has changed.
    const TextLayout& Layout(const Text& text);
    void Paint(const Text& text, Color color, Painter& painter);

private:
    /// How the target's pixels lie under the text.
    struct Pixels {
        float perUnit = 0;
        bool straight = false; // a row of the text runs along a row of pixels
        Vec2 shift;            // from the text's origin to the next whole pixel, in units
    };
    struct Part {
        const Texture* texture;
        size_t end; // in the list of corners
    };

    static Pixels Measure(const Painter& painter);
    float ChooseScale(const Text& text, float perUnit);
    void PaintQuads(const Text& text, Color color, const Pixels& pixels, float scale, Painter& painter);
    void MakeQuads(const Text& text, Color color, float scale, bool straight);
    void AddQuad(const Font::Picture& picture, Vec2 at, float scale, Color color);
    void Move(Vec2 way);

    const Text* m_owner = nullptr;
    int64_t m_lastUse = 0;

    // What the lines were broken for.
    int m_version = 0;
    Vec2 m_room;
    const Font* m_font = nullptr;
    TextLayout m_layout;

    // What the quads were made for.
    Rect m_area;
    Color m_color;
    float m_scale = 0, m_lastPerUnit = 0; // pixels that a unit was drawn with, and that it had when last painted
    bool m_straight = false, m_hasQuads = false;
    int m_atlasGeneration = 0;
    Vec2 m_shift;
    std::vector<Part> m_parts;
    std::vector<Painter::Corner> m_corners;
};
