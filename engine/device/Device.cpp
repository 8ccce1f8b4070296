#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Launch.h"
#include "engine/object/Guard.h"
#include <SDL_cpuinfo.h>
#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <random>
#include <sys/utsname.h>
#include <unistd.h>

namespace {
/// The value behind "name" and a separator in a text of such lines, as the system's own files have them.
std::string LineValue(std::string_view text, std::string_view name, char separator) {
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const size_t at = line.find(separator);
        if (!line.starts_with(name) || at == line.npos) continue;
        std::string_view value = line.substr(at + 1);
        const size_t start = std::min(value.find_first_not_of(" \t\""), value.size());
        return std::string(value.substr(start, value.find_last_not_of(" \t\"") + 1 - start));
    }
    return {};
}

std::string SystemFile(const std::string& path) { return Files::Read(path).value_or(""); }

std::string FindLanguage() {
    constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"en", "English"}, {"ja", "Japanese"}, {"ko", "Korean"},  {"fr", "French"},     {"de", "German"},
        {"es", "Spanish"}, {"it", "Italian"},  {"ru", "Russian"}, {"pt", "Portuguese"}, {"th", "Thai"}};
    SDL_Locale* preferred = SDL_GetPreferredLocales();
    std::string name = "Unknown";
    if (preferred && preferred->language) {
        const std::string_view language = preferred->language, country = preferred->country ? preferred->country : "";
        if (language == "zh")
            name = country == "TW" || country == "HK" || country == "MO" ? "ChineseTraditional" : "ChineseSimplified";
        for (const auto& [code, known] : names)
            if (language == code) name = known;
    }
    SDL_free(preferred);
    return name;
}

DeviceFacts FindFacts() {
    DeviceFacts facts;
    facts.platform = Launch::Option("platform").value_or("LinuxPlayer");
    facts.language = Launch::Option("language").value_or(FindLanguage());
    facts.type = facts.IsMobile() ? "Handheld" : "Desktop";

    utsname system{};
    ::uname(&system);
    facts.name = system.nodename;
    facts.operatingSystem = Str(system.sysname, " ", system.release);
    if (const std::string release = LineValue(SystemFile("/etc/os-release"), "PRETTY_NAME", '='); !release.empty())
        facts.operatingSystem += " " + release;
    facts.model = SystemFile("/sys/class/dmi/id/product_name");
    while (facts.model.ends_with('\n')) facts.model.pop_back();
    if (facts.model.empty()) facts.model = system.machine;

    const std::string processor = SystemFile("/proc/cpuinfo");
    facts.processor = LineValue(processor, "model name", ':');
    if (facts.processor.empty()) facts.processor = system.machine;
    facts.processorFrequency = static_cast<int>(ParseNumber<double>(LineValue(processor, "cpu MHz", ':')).value_or(0));
    facts.processorCount = SDL_GetCPUCount();
    facts.memorySize = SDL_GetSystemRAM();
    return facts;
}

constexpr std::string_view Digits = "0123456789abcdef";
constexpr size_t IdLength = 32;

std::string MakeUniqueId() {
    std::random_device random;
    std::string id;
    while (id.size() < IdLength) id += Digits[random() % Digits.size()];
    return id;
}
bool IsUniqueId(std::string_view id) { return id.size() == IdLength && id.find_first_not_of(Digits) == id.npos; }
}

DeviceFacts& Device::Facts() {
    static DeviceFacts facts = FindFacts();
    return facts;
}

std::string Device::UniqueId() {
    // It has a file of its own, so that it outlives the preferences.
    const std::string path = Folders::Persistent() + "/DeviceId";
    static std::string id, idPath;
    if (idPath == path) return id;
    const std::string kept = Files::Read(path).value_or("");
    id = IsUniqueId(kept) ? kept : MakeUniqueId();
    if (id != kept)
        Guard("keeping the device id", [&] {
            if (!kept.empty()) { // no server would take it
                Log::Error("The device's id is damaged and made anew; the old one lies beside it.");
                Files::Write(path + ".broken", kept);
            }
            Files::Write(path, id);
        });
    idPath = path;
    return id;
}

MemoryFacts Device::Memory() {
    const std::string machine = SystemFile("/proc/meminfo"), game = SystemFile("/proc/self/status");
    const auto bytes = [](std::string_view text, std::string_view name) {
        const std::string value = LineValue(text, name, ':'); // "24682260 kB"
        return ParseNumber<int64_t>(std::string_view(value).substr(0, value.find(' '))).value_or(0) * 1024;
    };
    MemoryFacts facts;
    facts.total = bytes(machine, "MemTotal");
    facts.free = bytes(machine, "MemAvailable");
    facts.used = facts.total - facts.free;
    facts.game = bytes(game, "VmRSS");
    const auto heap = ::mallinfo2(); // large pieces are counted apart, and are all in use
    facts.heap = static_cast<int64_t>(heap.arena + heap.hblkhd);
    facts.heapUsed = static_cast<int64_t>(heap.uordblks + heap.hblkhd);
    return facts;
}

Reachability Device::Network() {
    if (const std::optional<std::string> given = Launch::Option("network"))
        return static_cast<Reachability>(ParseNumber<int>(*given).value_or(0));
    Reachability best = Reachability::None;
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0) return best;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const bool addressed =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        if (!addressed || !(one->ifa_flags & IFF_RUNNING) || (one->ifa_flags & IFF_LOOPBACK)) continue;
        const std::string_view name = one->ifa_name;
        const bool carrier = name.starts_with("wwan") || name.starts_with("rmnet") || name.starts_with("ppp");
        best = std::max(best, carrier ? Reachability::Carrier : Reachability::LocalNetwork);
    }
    ::freeifaddrs(all);
    return best;
}
