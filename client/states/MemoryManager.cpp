#include "client/states/MemoryManager.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/ScenodeManager.h"
#include "client/data/ConfigManager.h"
#include "client/data/DataManager.h"
#include "client/events/GlobalEvent.h"
#include "client/events/MemoryEvent.h"
#include "client/files/RecordManager.h"
#include "client/texts/LanguageManager.h"
#include "client/ui/UIManager.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/object/Engine.h"

namespace {
constexpr float UpdateMemoryTime = 0.5f;
constexpr float MB = 1024 * 1024;

struct State {
    MemoryInfo info;
    MemoryFigures figures;
    float tempTime = 0;
    bool automatic = true;
};

void MonitorMemorySize() {
    State& state = Service<State>();
    if (state.tempTime <= 0) {
        state.tempTime = UpdateMemoryTime;
        MemoryFigures& figures = state.figures;
        if (state.info.GetMemoryInfo()) {
            figures.freeMemory = state.info.memfree / MB;
            figures.usedMemory = state.info.memused / MB;
            figures.allMemory = state.info.memtotal / MB;
        }
        if (ApplicationManager::Mode() != AppMode::Release) {
            const MemoryFacts facts = Device::Memory();
            figures.totalReservedMemory = static_cast<double>(facts.heap) / MB;
            figures.totalAllocatedMemory = static_cast<double>(facts.heapUsed) / MB;
        }
    } else {
        state.tempTime -= Clock::Delta();
    }
    AssetsUnloadHandler::LateUpdate();
    if (state.automatic && MemoryManager::NeedReleaseMemory()) AssetsUnloadHandler::UnloadOne();
}

void OnLowMemory() {
    Log::Warning("低内存警告！！！");
    if (Device::Facts().platform == "Android") return;
    MemoryManager::FreeMemory();
    AssetsUnloadHandler::UnloadAll();
}
}

bool MemoryInfo::GetMemoryInfo() {
    const std::optional<std::string> summary = Files::Read("/proc/meminfo");
    if (summary) Parse(*summary);
    return summary.has_value();
}

void MemoryInfo::Parse(std::string_view summary) {
    struct Word {
        std::string_view word;
        int64_t MemoryInfo::*figure;
    };
    // A line counts for every word that it holds, and the last such line stays: "active" ends with another figure than
    // one may think. The size of swapped pages is no size of cached ones.
    constexpr Word words[] = {{"memtotal", &MemoryInfo::memtotal},         {"memfree", &MemoryInfo::memfree},
                              {"memavailable", &MemoryInfo::memavailable}, {"active", &MemoryInfo::active},
                              {"inactive", &MemoryInfo::inactive},         {"swapcached", &MemoryInfo::swapcached},
                              {"swaptotal", &MemoryInfo::swaptotal},       {"swapfree", &MemoryInfo::swapfree}};
    while (!summary.empty()) {
        const std::string line = Lower(summary.substr(0, summary.find('\n')));
        summary.remove_prefix(std::min(summary.size(), line.size() + 1));
        const size_t first = line.find_first_of("0123456789");
        if (first == line.npos) continue;
        const size_t end = std::min(line.find_first_not_of("0123456789", first), line.size());
        const std::optional<int64_t> kilobytes =
            ParseNumber<int64_t>(std::string_view(line).substr(first, end - first));
        if (!kilobytes) continue;
        for (const Word& word : words)
            if (line.find(word.word) != line.npos) this->*word.figure = *kilobytes * 1024;
        if (line.find("cached") != line.npos && line.find("swapcached") == line.npos) cached = *kilobytes * 1024;
    }
    memused = memtotal - memavailable; // the summary has no such line
}

int MemoryInfo::GetMemoryLimit(std::string_view platform, int64_t memtotal) {
    constexpr int64_t mebibyte = 1024 * 1024;
    if (platform != "IPhonePlayer") return -1;
    if (memtotal < 512 * mebibyte) return 225;
    if (memtotal < 1024 * mebibyte) return 545;
    if (memtotal < 2048 * mebibyte) return 1295;
    return 1940;
}

void MemoryManager::Init() {
    ApplicationManager::s_OnApplicationLateUpdate.Add(MonitorMemorySize);
    Engine::LowMemory.AddFor(&ApplicationManager::Instance(), OnLowMemory);
}

bool MemoryManager::NeedReleaseMemory() {
    const State& state = Service<State>();
    const int limit = MemoryInfo::GetMemoryLimit(Device::Facts().platform, state.info.memtotal);
    return limit != -1 && state.figures.usedMemory >= static_cast<float>(limit);
}

void MemoryManager::FreeMemory() {
    GlobalEvent::DispatchEvent(MemoryEvent::FreeMemory);
    UIManager::DestroyAllHideUI();
    ScenodeManager::CleanPool();
    LanguageManager::Release();
    FreeHeapMemory();
    // Assets that nobody holds have gone with their last holder.
}

void MemoryManager::FreeHeapMemory() {
    GlobalEvent::DispatchEvent(MemoryEvent::FreeHeapMemory);
    DataManager::CleanCache();
    ConfigManager::CleanCache();
    RecordManager::CleanCache();
}

const MemoryFigures& MemoryManager::Figures() { return Service<State>().figures; }
void MemoryManager::SetAutoMemoryClean(bool automatic) { Service<State>().automatic = automatic; }
