#include "client/console/GUIConsole.h"
#include "client/app/GameInfoCollecter.h"
#include "client/console/GUIUtil.h"
#include "client/console/SystemInfoManager.h"
#include "client/values/Fill.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/device/LatestLines.h"
#include "engine/panels/Panels.h"
#include <imgui.h>

namespace {
class Console {
public:
    void Draw() {
        constexpr size_t PerPage = 50;
        const size_t count = m_lines.Count();
        ImGui::BeginChild("lines", {0, -ImGui::GetFrameHeightWithSpacing()});
        ImGui::PushTextWrapPos();
        for (const LatestLines::Line& line : m_lines.Get(m_page * PerPage, PerPage)) {
            ImGui::PushStyleColor(ImGuiCol_Text, ColorOf(line.level));
            ImGui::TextUnformatted(line.text.c_str());
            if (line.level == LogLevel::Exception) ImGui::TextUnformatted((" || " + line.trace.ToString()).c_str());
            ImGui::PopStyleColor();
        }
        ImGui::PopTextWrapPos();
        ImGui::EndChild();
        GUIUtil::PageRow(m_page, static_cast<int>((count + PerPage - 1) / PerPage));
        ImGui::SameLine();
        if (ImGui::Button("Clear")) m_lines.Clear();
    }

private:
    static ImVec4 ColorOf(LogLevel level) {
        if (level == LogLevel::Error || level == LogLevel::Exception) return {1, 0.45f, 0.4f, 1};
        if (level == LogLevel::Warning) return {1, 0.85f, 0.35f, 1};
        return {1, 1, 1, 1};
    }

    LatestLines m_lines;
    int m_page = 0;
};

void DrawMemory() {
    const MemoryFacts memory = Device::Memory();
    const int64_t unused = memory.heap - memory.heapUsed;
    const struct {
        std::string_view text;
        int64_t bytes;
    } lines[] = {{"Alloc Memory : {0}M", memory.game - unused},
                 {"Reserved Memory : {0}M", memory.game},
                 {"Unused Reserved: {0}M", unused},
                 {"Stagel Heap : {0}M", memory.heap},
                 {"Stagel Used : {0}M", memory.heapUsed}};
    for (const auto& [text, bytes] : lines)
        ImGui::TextUnformatted(Fill(text, static_cast<float>(bytes) * 0.000001f).c_str());
}

/// Names and values side by side, page below page.
template<class Draw> void InTable(Draw draw) {
    if (!ImGui::BeginTable("infos", 2)) return;
    ImGui::TableSetupColumn("name", ImGuiTableColumnFlags_WidthStretch, 2);
    ImGui::TableSetupColumn("content", ImGuiTableColumnFlags_WidthStretch, 3);
    draw();
    ImGui::EndTable();
}
void Cell(const std::string& text) {
    ImGui::TableNextColumn();
    ImGui::TextWrapped("%s", text.c_str());
}
void PageTitle(const std::string& title, const std::string& description = "") {
    ImGui::PushStyleColor(ImGuiCol_Text, ImGui::GetStyleColorVec4(ImGuiCol_CheckMark));
    Cell(title), Cell(description);
    ImGui::PopStyleColor();
}

void DrawDevice() {
    if (ImGui::Button("Copy")) Desktop::CopyText(SystemInfoManager::GetTxetInfo(false));
    InTable([] {
        for (const auto& [page, rows] : SystemInfoManager::SystemInfos()) {
            PageTitle(page);
            for (const auto& [name, content] : rows) Cell(name), Cell(content);
        }
    });
}

void DrawWatched() {
    if (GameDataMonitor::GameData().empty()) return ImGui::TextUnformatted("Nothing yet.");
    InTable([] {
        for (const auto& [key, data] : GameDataMonitor::GameData()) {
            PageTitle(key, data.description);
            if (data.showValue.IsMap())
                for (const auto& [name, value] : data.showValue.Members()) Cell(name), Cell(WriteJson(value));
            else
                Cell(""), Cell(WriteJson(data.showValue));
        }
    });
}
}

void GUIConsole::Init() {
    GUIUtil::SetGUIStyle();
    Panels::Show();
    Panels::Add("Console", [&console = Service<Console>()] { console.Draw(); }, {0.4f, 0.05f, 0.59f, 0.94f});
    Panels::Add("Memory", DrawMemory, {0.01f, 0.05f, 0.3f, 0.28f});
    Panels::Add("Device", DrawDevice, {0.4f, 0.05f, 0.59f, 0.94f});
    Panels::Add("Watched", DrawWatched, {0.4f, 0.05f, 0.59f, 0.4f});
}
