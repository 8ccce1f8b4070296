#include "engine/panels/PanelPainter.h"
#include "engine/render/ScreenPainter.h"
#include "engine/scene/Camera.h"
#include "engine/text/Font.h"
#include <cmath>
#include <imgui.h>

// ImGui looks for all characters in one picture. Here that is only a map, with a cell for each of them: where on it a
// quad lies tells which character is meant, and how much of it shows. The game's font then draws it.

namespace {
constexpr int Columns = 256; // and as many rows, for every character up to 65535

// Parts of the font's size.
constexpr float Overhang = 0.5f;  // ink may reach beyond the character's own width
constexpr float Baseline = 1.02f; // below a line's upper edge

void AddMap(Font& font, ImFontAtlas& atlas) {
    constexpr char32_t First = ' ', FirstWide = 0x2E80, End = 0xFFF0; // the wide ones are as wide as high
    auto* map = IM_NEW(ImFont);
    atlas.Fonts.push_back(map);
    map->ContainerAtlas = &atlas;
    map->FontSize = PanelPainter::LineHeight;
    map->Ascent = Baseline;
    map->Descent = Baseline - PanelPainter::LineHeight;
    for (char32_t c = First; c < End; ++c) {
        const float width = c < FirstWide ? font.Advance(c, FontStyle::Normal) : 1;
        const auto u = static_cast<float>(c % Columns), v = static_cast<float>(c / Columns);
        map->AddGlyph(nullptr, static_cast<ImWchar>(c), -Overhang, 0, width + Overhang, PanelPainter::LineHeight,
                      u / Columns, v / Columns, (u + 1) / Columns, (v + 1) / Columns, width);
    }
    map->BuildLookupTable();
}

/// Collects triangles, as long as they share a picture.
class Ink {
public:
    Ink() : m_height(Camera::ScreenSize().y) {}

    void Add(const ImDrawList& list, const ImDrawCmd& command) {
        const ImVec4& clip = command.ClipRect;
        ScreenPainter::ClipTo(Rect{clip.x, m_height - clip.w, clip.z - clip.x, clip.w - clip.y});
        const auto corner = [&](unsigned i) -> const ImDrawVert& {
            return list.VtxBuffer[static_cast<int>(command.VtxOffset +
                                                   list.IdxBuffer[static_cast<int>(command.IdxOffset + i)])];
        };
        for (unsigned i = 0; i < command.ElemCount;) {
            if (!PanelPainter::CharacterOf(corner(i), corner(i + 2))) {
                Use(nullptr);
                for (const unsigned end = i + 3; i < end; ++i) {
                    m_indices.push_back(static_cast<uint16_t>(m_corners.size()));
                    m_corners.push_back({{corner(i).pos.x, m_height - corner(i).pos.y}, {}, ColorOf(corner(i))});
                }
            } else { // two triangles, which share their first and third corner
                AddCharacter(corner(i), corner(i + 2));
                i += 6;
            }
        }
        Flush();
    }

private:
    static Color ColorOf(const ImDrawVert& corner) {
        const ImVec4 color = ImGui::ColorConvertU32ToFloat4(corner.col);
        return {color.x, color.y, color.z, color.w};
    }

    /// Of a quad from the upper left to the lower right corner.
    void AddCharacter(const ImDrawVert& first, const ImDrawVert& last) {
        const char32_t character = PanelPainter::CharacterOf(first, last);
        const auto column = static_cast<float>(character % Columns), row = static_cast<float>(character / Columns);
        const float width = (last.pos.x - first.pos.x) / (last.uv.x - first.uv.x) / Columns,
                    height = (last.pos.y - first.pos.y) / (last.uv.y - first.uv.y) / Columns;
        const float size = height / PanelPainter::LineHeight;
        const float x = first.pos.x - (first.uv.x * Columns - column) * width + Overhang * size,
                    y = first.pos.y - (first.uv.y * Columns - row) * height + Baseline * size;
        const Font::Picture picture = Font::Default()->Draw(character, {.size = size, .shift = x - std::floor(x)});
        if (!picture.texture) return;

        const Rect ink{std::floor(x) + picture.ink.x, m_height - std::round(y) + picture.ink.y, picture.ink.width,
                       picture.ink.height};
        const float left = std::max(ink.x, first.pos.x), right = std::min(ink.Right(), last.pos.x),
                    bottom = std::max(ink.y, m_height - last.pos.y), top = std::min(ink.Top(), m_height - first.pos.y);
        if (left >= right || bottom >= top) return;
        Use(picture.texture);
        const auto add = [&](float atX, float atY) {
            const Vec2 part{(atX - ink.x) / ink.width, (ink.Top() - atY) / ink.height};
            m_corners.push_back(
                {{atX, atY},
                 {picture.part.x + part.x * picture.part.width, picture.part.y + part.y * picture.part.height},
                 ColorOf(first)});
        };
        const size_t start = m_corners.size();
        for (const int i : {0, 1, 2, 0, 2, 3}) m_indices.push_back(static_cast<uint16_t>(start + i));
        add(left, top), add(right, top), add(right, bottom), add(left, bottom);
    }

    void Use(const Texture* texture) {
        constexpr size_t Most = 60000; // painters count corners with 16 bits
        if (m_texture != texture || m_corners.size() > Most) Flush();
        m_texture = texture;
    }
    void Flush() {
        ScreenPainter::Get().Triangles({m_texture}, m_corners, m_indices);
        m_corners.clear();
        m_indices.clear();
    }

    float m_height;
    const Texture* m_texture = nullptr;
    std::vector<Painter::Corner> m_corners;
    std::vector<uint16_t> m_indices;
};
}

std::unique_ptr<ImFontAtlas> PanelPainter::MakeFont() {
    auto atlas = std::make_unique<ImFontAtlas>();
    atlas->Flags = ImFontAtlasFlags_NoBakedLines | ImFontAtlasFlags_NoMouseCursors;
    AddMap(*Font::Default(), *atlas);
    atlas->TexReady = true;
    return atlas;
}

char32_t PanelPainter::CharacterOf(const ImDrawVert& first, const ImDrawVert& last) {
    const auto cell = [](float from, float to) { return static_cast<char32_t>((from + to) / 2 * Columns); };
    return cell(first.uv.y, last.uv.y) * Columns + cell(first.uv.x, last.uv.x);
}

void PanelPainter::Paint(const ImDrawData& data) {
    Ink ink;
    for (const ImDrawList* list : std::span(data.CmdLists, data.CmdListsCount))
        for (const ImDrawCmd& command : list->CmdBuffer) ink.Add(*list, command);
    ScreenPainter::ClipTo({});
}
