#include "client/replay/ReplayPanels.h"
#include "client/console/GUIUtil.h"
#include "client/replay/DevelopControls.h"
#include "client/replay/DevelopReplayManager.h"
#include "client/replay/RandomService.h"
#include "client/states/MemoryManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Service.h"
#include "engine/panels/Panels.h"
#include <imgui.h>

namespace {
constexpr const char *RecordTitle = "Develop Control Panel", *ReplayTitle = "Replay Control Panel";

struct State {
    Signal<> profileGUICallBack;
};

void SwitchProfileGUI() {
    const bool isShown = DevelopControls::IsProfile();
    if (isShown) ReplayPanels::ProfileGUICallBack()();
    if (GUIUtil::WideButton(isShown ? "关闭 性能数据" : "开启 性能数据")) DevelopControls::SetProfile(!isShown);
}

void RecordModeGUI() {
    SwitchProfileGUI();
    const bool isQuick = DevelopReplayManager::IsQuickLunch();
    if (GUIUtil::WideButton(isQuick ? "开启后台" : "关闭后台")) DevelopReplayManager::SetQuickLunch(!isQuick);
}

void ReplayProgressGUI() {
    ImGui::Text("当前时间：%.2f", Clock::Time());
    ImGui::Text("剩余输入：%zu", DevelopReplayManager::InputsLeft());
    ImGui::Text("剩余随机数：%zu", RandomService::GetRandomListCount());
    ImGui::TextUnformatted(Str("当前速度：X", Clock::Scale()).c_str());
}

void ReplayModeGUI() {
    ReplayProgressGUI();
    SwitchProfileGUI();
    if (GUIUtil::WideButton("暂停")) Clock::SetScale(0);
    if (GUIUtil::WideButton("正常速度")) Clock::SetScale(1);
    if (GUIUtil::WideButton("速度加倍")) DevelopControls::Faster();
    if (GUIUtil::WideButton("速度减半")) DevelopControls::Slower();
}

/// In a corner, as long as no panel shows the same.
void ProfileGUI() {
    if (!DevelopControls::IsProfile() || Panels::IsOpen(RecordTitle) || Panels::IsOpen(ReplayTitle)) return;
    ImGui::SetNextWindowPos({0, ImGui::GetIO().DisplaySize.y}, ImGuiCond_Always, {0, 1});
    ImGui::SetNextWindowBgAlpha(0.5f);
    ImGui::Begin("profile", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoInputs | ImGuiWindowFlags_AlwaysAutoResize);
    ReplayPanels::ProfileGUICallBack()();
    ImGui::End();
}

void MemoryGUI() {
    ImGui::Text("%.0f fps  %.0f MB", ImGui::GetIO().Framerate, MemoryManager::Figures().totalReservedMemory);
}
}

void ReplayPanels::Add(bool isReplay) {
    ProfileGUICallBack().Add(&MemoryGUI);
    Panels::Drawing().Add(&ProfileGUI);
    if (isReplay)
        Panels::Add(ReplayTitle, &ReplayModeGUI, {0.01f, 0.05f, 0.24f, 0.56f});
    else
        Panels::Add(RecordTitle, &RecordModeGUI, {0.01f, 0.05f, 0.24f, 0.21f});
}

Signal<>& ReplayPanels::ProfileGUICallBack() { return Service<State>().profileGUICallBack; }
