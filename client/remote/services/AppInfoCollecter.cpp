#include "client/remote/services/AppInfoCollecter.h"
#include "engine/device/BuildId.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Screen.h"

DESCRIBE_ENUM(Reachability, None, Carrier, LocalNetwork)

namespace VeskRemoteConsole {
namespace {
constexpr std::string_view Version = "0.1.0";
constexpr bool Offered = false; // for what devices may have but the engine doesn't use

// What adds values to a group of a page.
auto SystemInfo(std::string_view label) {
    return
        [label](std::string_view key, const auto& value) { AppInfoCollecter::AddSystemInfoValue(label, key, value); };
}
auto VeskInfo(std::string_view label) {
    return [label](std::string_view key, const auto& value) { AppInfoCollecter::AddVeskInfoValue(label, key, value); };
}

void AddDevice(const DeviceFacts& device) {
    const auto add = SystemInfo("Device");
    add("UniqueIdentifier", Device::ShortId());
    add("DeviceName", device.name);
    add("DeviceModel", device.model);
    add("DeviceType", device.type);
    add("Operating System", device.operatingSystem);
    add("System Language", device.language);
    add("Memory", Str(device.memorySize, "MB"));
    add("Network", Device::Network());
}

void AddDisplay(const ScreenFacts& screen) {
    const auto add = SystemInfo("Display");
    add("Resolution", Str(screen.width, " x ", screen.height));
    add("DPI", Str(screen.dpi));
    add("Screen Orientation", screen.width >= screen.height ? "Landscape" : "Portrait");
    add("Fullscreen", Str(screen.fullscreen));
    add("Screen Timeout", Screen::IsKeptAwake() ? "NeverSleep" : "SystemSetting");
}

void AddProcessors(const DeviceFacts& device) {
    const auto processor = SystemInfo("CPU");
    processor("Processor Type", device.processor);
    processor("Processor Frequency", Str(device.processorFrequency, "MHz"));
    processor("Processor Count", Str(device.processorCount));

    const auto graphics = SystemInfo("Graphics");
    graphics("Graphics Device Name", device.graphicsName);
    graphics("Device Type", "OpenGL ES");
    if (device.graphicsMemorySize > 0) graphics("Graphics Memory Size", Str(device.graphicsMemorySize, "MB"));
    graphics("Graphics Device Version", device.graphicsVersion);
    graphics("Device Vendor", device.graphicsVendor);
    graphics("Max Tex Size", Str(device.maxTextureSize));
    graphics("NPOT Support", "Full"); // OpenGL ES 3 has no other
    for (const std::string_view key : {"Sparse Textures", "Compute Shaders"}) graphics(key, Str(Offered));

    const auto sensor = SystemInfo("Sensor");
    for (const std::string_view key : {"Vibration", "Location Service", "Motion Vectors"}) sensor(key, Str(Offered));
    for (const std::string_view key : {"Accelerometer", "Gyroscope"}) sensor(key, Offered);
}

void AddProgram(const DeviceFacts& game) {
    const auto engine = VeskInfo("Vesk");
    engine("Temporary Cache Path", Folders::Temporary());
    engine("Persistent Data Path", Folders::Persistent());
    engine("Streaming Assets Path", Folders::Package());
    engine("Data Path", Folders::Package());
    if (const std::string build = BuildId(); !build.empty()) engine("BuildGUID", build);
    engine("Corvane", "Yes");

    const auto app = VeskInfo("App");
    app("VeskRemoteConsole Version", Version);
    app("VeskRemoteConsole Client Version Required", Version);
    app("Product Name", game.productName);
    app("BundleIdentifier", game.productName);
    app("Version", game.version);
}
}

void AppInfoCollecter::OnStart() {
    const DeviceFacts& facts = Device::Facts();
    AddDevice(facts);
    AddDisplay(Screen::Facts());
    AddProcessors(facts);
    AddProgram(facts);
}
}
