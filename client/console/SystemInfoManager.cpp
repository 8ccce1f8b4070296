#include "client/console/SystemInfoManager.h"
#include "client/values/Fill.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"

namespace {
struct Infos {
    std::vector<SystemInfoManager::Page> pages = Read();

    static std::vector<SystemInfoManager::Page> Read() {
        const DeviceFacts& device = Device::Facts();
        const ScreenFacts& screen = Screen::Facts();
        const char* reachability[] = {"NotReachable", "ReachableViaCarrierDataNetwork", "ReachableViaLocalAreaNetwork"};
        constexpr int Never = -1, AsTheSystemSays = -2;
        return {{"Device",
                 {{"UniqueIdentifier", Device::ShortId()},
                  {"DeviceName", device.name},
                  {"DeviceModel", device.model},
                  {"OperatingSystem", device.operatingSystem},
                  {"SystemLanguage", device.language},
                  {"Memory", Str(device.memorySize, "MB")},
                  {"Network", reachability[static_cast<int>(Device::Network())]}}},
                {"Display",
                 {{"Resolution", Str(screen.width, " x ", screen.height)},
                  {"DPI", Str(screen.dpi)},
                  {"ScreenOrientation", screen.width < screen.height ? "Portrait" : "LandscapeLeft"},
                  {"ScreenTimeout", Str(Screen::IsKeptAwake() ? Never : AsTheSystemSays)}}},
                {"CPU",
                 {{"ProcessorType", device.processor},
                  {"ProcessorFrequency", Str(device.processorFrequency, "MHz")},
                  {"ProcessorCount", Str(device.processorCount)}}},
                {"GPU",
                 {{"GraphicsDeviceName", device.graphicsName},
                  {"DeviceType", device.GraphicsApi()},
                  {"GraphicsMemorySize", Str(device.graphicsMemorySize, "MB")},
                  {"GraphicsDeviceVersion", device.graphicsVersion}}}};
    }
};
}

const std::vector<SystemInfoManager::Page>& SystemInfoManager::SystemInfos() { return Service<Infos>().pages; }

std::string SystemInfoManager::GetTxetInfo(bool isHaveColor) {
    std::string text;
    for (const Page& page : SystemInfos()) {
        text += (text.empty() ? "" : "\n") + page.name;
        for (const auto& [name, content] : page.rows)
            text += Str("\n\t", name, "\t", isHaveColor ? Fill("<color=green>{0}</color>", content) : content);
    }
    return text;
}
