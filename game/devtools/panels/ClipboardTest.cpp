/*
 * Tries the system clipboard from a developer panel: one button copies a fixed text, the other
 * reads the clipboard into m_text, which Draw prints.
 */
#include "engine/device/Desktop.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>

namespace {
class ClipboardTest : public Component {
public:
    void Draw() {
        if (ImGui::Button("Copy")) Desktop::CopyText("1111111111");
        ImGui::SameLine();
        if (ImGui::Button("Paste")) m_text = Desktop::PasteText();
        ImGui::TextWrapped("%s", m_text.c_str());
    }

private:
    std::string m_text;
};
const bool s_joined = TestPanels::Add<ClipboardTest>("Clipboard", 0.18f);
}
