#include "client/replay/DevelopMenu.h"
#include "client/app/RunLog.h"
#include "client/console/GUIUtil.h"
#include "client/data/ConfigManager.h"
#include "client/files/PathTool.h"
#include "client/net/HTTPTool.h"
#include "client/replay/DevelopReplayManager.h"
#include "client/replay/ReplayFiles.h"
#include "client/toolbox/files/PersistentFileManager.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/panels/Panels.h"
#include <imgui.h>

namespace {
enum class DevMenuEnum { MainMenu, Replay, Log, PersistentFile };

struct State {
    DevMenuEnum menuStatus = DevMenuEnum::MainMenu;
    std::vector<std::string> fileNameList; // what the present page lists
    bool isUploadReplay = false;           // a press on a recording sends it away instead of playing it
    std::optional<std::string> logName;    // the log that is read in place of the list
    std::string showContent;
    std::string warnContent; // a question over the page; empty for none
    CallBack<> warnCallBack;
};
State& Menu() { return Service<State>(); }

constexpr const char* Back = "返回上层";

/// The entries in a list that scrolls, above so many lines of other things. Returns the one that was pressed.
std::optional<std::string> ChooseOf(const std::vector<std::string>& names, int linesBelow,
                                    std::string_view before = "") {
    std::optional<std::string> chosen;
    ImGui::BeginChild("list", {0, -ImGui::GetFrameHeightWithSpacing() * static_cast<float>(linesBelow)});
    for (const std::string& name : names)
        if (GUIUtil::WideButton(Str(before, name, "##", name))) chosen = name;
    ImGui::EndChild();
    return chosen;
}

void Open(DevMenuEnum page, std::vector<std::string> names = {}) {
    Menu().menuStatus = page;
    Menu().fileNameList = std::move(names);
}

void Upload(const std::optional<std::string>& address, const std::string& path) {
    HTTPTool::Upload_Request_Thread(address.value_or(""), path,
                                    [](const std::string& result) { GUIUtil::ShowTips(result); });
}

/// `all` names in the question and in the log what is in the folder.
void ClearButton(const char* caption, const std::string& all, const std::string& folder) {
    if (!GUIUtil::WideButton(caption)) return;
    Menu().warnContent = "确定要删除所有" + all + "吗？";
    Menu().warnCallBack = [all, folder] {
        Log::Info("已删除所有", all);
        const std::string path = PathTool::GetAbsolutePath(ResLoadLocation::Persistent, folder);
        for (const std::string& file : Files::ListAll(path))
            Guard("a file stays", [&] { Files::Delete(path + "/" + file); });
        Menu().fileNameList.clear();
    };
}

void BackButton() {
    if (GUIUtil::WideButton(Back)) Open(DevMenuEnum::MainMenu);
}

void NoAddress(std::string_view what, std::string_view key) {
    ImGui::AlignTextToFramePadding();
    ImGui::TextUnformatted(Str("上传", what, "需要在 URLConfig -> ", key, " 配置上传目录").c_str());
}

void MainMenu() {
    const float height = (ImGui::GetContentRegionAvail().y - 3 * ImGui::GetStyle().ItemSpacing.y) / 4;
    if (GUIUtil::WideButton("正常启动", height)) DevelopReplayManager::ChoseReplayMode(false);
    if (GUIUtil::WideButton("复盘模式", height)) Open(DevMenuEnum::Replay, ReplayFiles::GetRelpayFileNames());
    if (GUIUtil::WideButton("查看日志", height)) Open(DevMenuEnum::Log, RunLog::GetLogFileNameList());
    if (GUIUtil::WideButton("查看持久文件", height))
        Open(DevMenuEnum::PersistentFile, PersistentFileManager::GetFileList());
}

void ReplayListGUI() {
    constexpr std::string_view Key = "ReplayFileUpLoadURL";
    const std::optional<std::string> address = URLManager::GetURL(Key);
    bool& isUpload = Menu().isUploadReplay;
    if (const auto name = ChooseOf(Menu().fileNameList, 3, isUpload ? "上传 " : "")) {
        if (!isUpload) return DevelopReplayManager::ChoseReplayMode(true, *name);
        Upload(address, ReplayFiles::GetReplayEventFilePath(*name));
        Upload(address, ReplayFiles::GetReplayRandomFilePath(*name));
    }
    ClearButton("清除记录", "记录", "DevelopReplay");
    if (!address)
        NoAddress("持久数据", Key);
    else if (GUIUtil::WideButton(Str("上传模式 ： ", isUpload ? "True" : "False", "###upload")))
        isUpload = !isUpload;
    BackButton();
}

/// Where developers find it on the device, without the game's own folders.
void CopyToDevice(const std::string& logName) {
    const std::string phonePath = "/storage/emulated/0/" + Device::Facts().productName + "/";
    const std::optional<std::string> log = Files::Read(RunLog::GetPath(logName));
    if (!log) throw std::runtime_error("there is no log " + logName);
    Files::Write(phonePath + logName + ".txt", *log);
}

void ShowLogList() {
    if (const auto name = ChooseOf(Menu().fileNameList, 3)) {
        Menu().logName = *name;
        Menu().showContent = RunLog::LoadLogContent(*name);
    }
    if (GUIUtil::WideButton("复制到设备"))
        Guard("developers' menu", [] {
            for (const std::string& name : Menu().fileNameList) CopyToDevice(name);
            GUIUtil::ShowTips("复制成功");
        });
    ClearButton("清除日志", "日志", "Log");
    BackButton();
}

void ShowLog() {
    constexpr std::string_view Key = "LogUpLoadURL";
    const std::string& name = *Menu().logName;
    ImGui::BeginChild(name.c_str(), {0, -4 * ImGui::GetFrameHeightWithSpacing()});
    GUIUtil::SafeTextArea(Menu().showContent);
    ImGui::EndChild();
    if (const std::optional<std::string> address = URLManager::GetURL(Key); !address)
        NoAddress("日志", Key);
    else if (GUIUtil::WideButton("上传日志"))
        Upload(address, RunLog::GetPath(name));
    if (GUIUtil::WideButton("导出到设备")) {
        try {
            CopyToDevice(name);
            GUIUtil::ShowTips("复制成功");
        } catch (const std::exception& failure) {
            GUIUtil::ShowTips(failure.what());
        }
    }
    if (GUIUtil::WideButton("复制到剪贴板")) Desktop::CopyText(Menu().showContent);
    if (GUIUtil::WideButton(Back)) Menu().logName.reset();
}

void PersistentFileGUI() {
    constexpr std::string_view Key = "PersistentFileUpLoadURL";
    const std::optional<std::string> address = URLManager::GetURL(Key);
    const std::vector<std::string>& names = Menu().fileNameList;
    if (const auto name = ChooseOf(names, 3)) Upload(address, PersistentFileManager::GetPath(*name));
    if (!address)
        NoAddress("持久数据文件", Key);
    else if (GUIUtil::WideButton("上传所有持久数据文件"))
        for (const std::string& name : names) Upload(address, PersistentFileManager::GetPath(name));
    ClearButton("清除持久数据文件", "持久数据文件", "PersistentFile");
    BackButton();
}

void MenuWindow() {
    switch (Menu().menuStatus) {
    case DevMenuEnum::MainMenu: return MainMenu();
    case DevMenuEnum::Replay: return ReplayListGUI();
    case DevMenuEnum::Log: return Menu().logName ? ShowLog() : ShowLogList();
    case DevMenuEnum::PersistentFile: return PersistentFileGUI();
    }
}

void WarnWindow() {
    ImGui::TextWrapped("%s", Menu().warnContent.c_str());
    const ImVec2 room = ImGui::GetContentRegionAvail();
    const float height = (room.y - ImGui::GetStyle().ItemSpacing.y) / 2;
    const bool isNo = GUIUtil::WideButton("取消", height), isYes = GUIUtil::WideButton("确定", height);
    if (!isNo && !isYes) return;
    Menu().warnContent.clear();
    const CallBack<> callBack = std::exchange(Menu().warnCallBack, nullptr);
    if (isYes) callBack();
}

/// At a fixed place, in parts of the screen.
void Window(const char* title, Rect place, void (*content)(), int flags = 0) {
    const ImVec2 screen = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({place.x * screen.x, place.y * screen.y});
    ImGui::SetNextWindowSize({place.width * screen.x, place.height * screen.y});
    ImGui::Begin(title, nullptr,
                 flags | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse | ImGuiWindowFlags_NoMove);
    Guard("developers' menu", content);
    ImGui::End();
}

void Draw() {
    Window("Develop Menu", {0.2f, 0.05f, 0.6f, 0.9f}, MenuWindow, ImGuiWindowFlags_NoBringToFrontOnFocus);
    if (!Menu().warnContent.empty()) Window("Warning", {0.1f, 0.25f, 0.8f, 0.5f}, WarnWindow);
}
}

void DevelopMenu::Open() { Panels::Drawing().Add(&Draw); }
void DevelopMenu::Close() { Panels::Drawing().Remove(&Draw); }
