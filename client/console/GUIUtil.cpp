#include "client/console/GUIUtil.h"
#include "client/values/Fill.h"
#include "engine/device/Screen.h"
#include "engine/panels/Panels.h"
#include "engine/text/Utf8.h"
#include <imgui.h>
#include <imgui_internal.h>

namespace {
constexpr int MaxContent = 15000; // characters on a page

struct State {
    bool isStyled = false;
    int page = 0;
    std::vector<std::string> tips; // the oldest first
};

/// Each lies a little lower and further right than the one before, as long as there is room.
ImVec2 TipPosition(int index, ImVec2 screen, ImVec2 size) {
    ImVec2 at{(screen.x - size.x) / 2 + 50.0f * index, (screen.y - size.y) / 2 + 50.0f * index};
    while (at.x + size.x > screen.x) at.x -= screen.x / 2;
    while (at.y + size.y > screen.y) at.y -= screen.y / 2;
    return at;
}

void DrawTips() {
    std::vector<std::string>& tips = Service<State>().tips;
    const ImVec2 screen = ImGui::GetIO().DisplaySize, size{screen.x / 2, screen.y / 2};
    std::optional<int> read;
    for (int i = 0; i < static_cast<int>(tips.size()); ++i) {
        ImGui::SetNextWindowPos(TipPosition(i, screen, size));
        ImGui::SetNextWindowSize(size);
        ImGui::Begin(Str("TipsWindow###tip", i).c_str(), nullptr,
                     ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse);
        if (i + 1 == static_cast<int>(tips.size())) ImGui::BringWindowToDisplayFront(ImGui::GetCurrentWindow());
        ImGui::BeginChild("text", {0, -ImGui::GetFrameHeightWithSpacing()});
        ImGui::TextWrapped("%s", tips[i].c_str());
        ImGui::EndChild();
        if (GUIUtil::WideButton("OK")) read = i;
        ImGui::End();
    }
    if (read) tips.erase(tips.begin() + *read);
    if (tips.empty()) Panels::Drawing().Remove(DrawTips);
}
}

float GUIUtil::FontSize() { return Panels::FontSize(); }
void GUIUtil::SetFontSize(float pixels) { Panels::SetFontSize(pixels); }

void GUIUtil::SetGUIStyle() {
    if (std::exchange(Service<State>().isStyled, true)) return;
    const ScreenFacts& screen = Screen::Facts();
    const float legible = static_cast<float>(screen.height) / 40; // where a desktop's screen claims few dots per inch
    SetFontSize(std::floor(std::max(legible, screen.dpi * 0.13f)));
}

bool GUIUtil::WideButton(const std::string& caption, float height) {
    return ImGui::Button(caption.c_str(), {-1, height});
}

void GUIUtil::SafeTextArea(std::string_view content) {
    int& page = Service<State>().page;
    const int length = Utf8::Length(content);
    if (length < page * MaxContent) page = 0;
    const size_t from = Utf8::Offset(content, page * MaxContent);
    const std::string_view rest = content.substr(from), shown = rest.substr(0, Utf8::Offset(rest, MaxContent));
    ImGui::BeginChild("content", {0, -ImGui::GetFrameHeightWithSpacing()});
    ImGui::PushTextWrapPos();
    ImGui::TextUnformatted(shown.data(), shown.data() + shown.size());
    ImGui::PopTextWrapPos();
    ImGui::EndChild();
    PageRow(page, (length + MaxContent - 1) / MaxContent);
}

void GUIUtil::PageRow(int& page, int pageCount) {
    const auto button = [&](const char* title, int target) {
        ImGui::SameLine();
        if (ImGui::Button(title)) page = target;
    };
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(Fill("第{0}页 共{1}页", page + 1, pageCount).c_str());
    const int last = std::max(pageCount - 1, 0), shown = page;
    button("首页", 0);
    button("末页", last);
    if (shown > 0) button("上一页", shown - 1);
    if (shown < last) button("下一页", shown + 1);
}

void GUIUtil::ShowTips(std::string_view content) {
    std::vector<std::string>& tips = Service<State>().tips;
    if (tips.empty()) Panels::Drawing().Add(DrawTips);
    tips.emplace_back(content);
}
