#pragma once
#include "engine/input/Pointers.h"
#include "engine/panels/PanelPainter.h"
#include "engine/scene/Camera.h"
#include "engine/text/Utf8.h"
#include "tests/engine/EngineTest.h"
#include <imgui.h>

/// Reads panels as a developer does, and taps on their words. Blanks don't count.
struct PanelScreen {
    static void Pass(int frames = 3) {
        while (frames-- > 0) Engine::Step(0.016f);
    }
    static bool Shows(std::string_view words) { return Find(words).has_value(); }
    /// The last place with these words.
    static void Tap(std::string_view words) {
        const std::optional<Vec2> place = Find(words);
        ASSERT_TRUE(place) << words << " does not show";
        TapAt(*place);
    }
    /// A finger that is there and gone within one frame.
    static void TapAt(Vec2 place) {
        for (const PointerInput::Kind kind : {PointerInput::Down, PointerInput::Up, PointerInput::Lost})
            Pointers::Push({kind, place});
        Pass();
    }
    /// Where the middle of the first character lies, in pixels from below.
    static std::optional<Vec2> Find(std::string_view words) {
        std::string text;
        std::vector<Vec2> places;
        const ImDrawData& data = *ImGui::GetDrawData();
        for (const ImDrawList* list : std::span(data.CmdLists, data.CmdListsCount))
            for (int i = 0; i + 2 < list->IdxBuffer.Size; i += 3) {
                const ImDrawVert &first = list->VtxBuffer[list->IdxBuffer[i]],
                                 &last = list->VtxBuffer[list->IdxBuffer[i + 2]];
                const char32_t character = PanelPainter::CharacterOf(first, last);
                if (character == 0) continue;
                i += 3;
                Utf8::Append(text, character);
                places.resize(text.size(),
                              {(first.pos.x + last.pos.x) / 2, data.DisplaySize.y - (first.pos.y + last.pos.y) / 2});
            }
        std::string wanted(words);
        std::erase(wanted, ' ');
        const size_t found = text.rfind(wanted);
        return found == text.npos ? std::nullopt : std::optional(places[found]);
    }
};
