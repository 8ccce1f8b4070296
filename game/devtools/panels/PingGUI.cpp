/*
 * Pings hosts and lists the outcomes as text in a developer panel. The built-in hosts are pinged
 * as soon as the component is made; the buttons ping a typed host, repeat the list or ask for its
 * best host. The outcomes come in through callbacks that append to m_results, which Draw prints
 * until Clear empties it.
 */
#include "client/net/probes/VeskPingManager.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>
#include <imgui_stdlib.h>

namespace {
constexpr float TimeOut = 4;

/// How far away servers are.
class PingGUI : public Component {
public:
    void Draw() {
        ImGui::SetNextItemWidth(-FLT_MIN);
        ImGui::InputTextWithHint("##URL", "URL", &m_customURL);
        // A typed host gets 4 pings whatever m_pingTime says; that number counts for the list and
        // for the choice of the best.
        if (ImGui::Button("Ping")) Ping(m_customURL, 4);
        ImGui::SameLine();
        if (ImGui::Button("Ping List All")) PingAll();
        ImGui::SameLine();
        if (ImGui::Button("PingGetOptimalItem"))
            VeskPingManager::PingGetOptimalItem(
                m_hostLists, {this, [this](const Statistics& best) { m_results.push_back(best.ToString()); }}, TimeOut,
                m_pingTime);
        ImGui::SameLine();
        if (ImGui::Button("Clear")) m_results.clear();
        ImGui::SetNextItemWidth(ImGui::GetFontSize() * 8);
        ImGui::InputInt("Ping Times", &m_pingTime);
        ImGui::Separator();
        ImGui::BeginChild("results");
        for (const std::string& result : m_results) ImGui::TextWrapped("%s", result.c_str());
        ImGui::EndChild();
    }

private:
    using Statistics = VeskPingManager::PingStatistics;

    void OnCreate() override { PingAll(); }
    void PingAll() {
        for (const std::string& host : m_hostLists) Ping(host, m_pingTime);
    }
    void Ping(const std::string& host, int times) {
        // Lines stand in the order in which the callbacks run, which needn't be that of
        // m_hostLists.
        VeskPingManager::Ping(host, TimeOut, times, {this, [this](const std::string& text, const Statistics&) {
                                                         m_results.push_back(text);
                                                     }});
    }

    const std::vector<std::string> m_hostLists{"example.com", "example.org", "127.0.0.1"};
    int m_pingTime = 4;
    std::string m_customURL;
    std::vector<std::string> m_results;
};
const bool s_joined = TestPanels::Add<PingGUI>("Ping", 0.7f);
}
