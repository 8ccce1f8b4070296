#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "client/remote/AESUtils.h"
#include "client/values/Base64.h"
#include "client/values/SimpleJsonUtils.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/device/Launch.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"

namespace VeskRemoteConsole {
namespace {
using Settings = VeskRemoteConsoleSettingData;

struct State {
    std::optional<Settings> config;
};

/// None when there is no resource, or an unreadable one. Its content is never logged, because it holds a password.
std::optional<Settings> ReadResource() {
    std::string text = Assets::FindText(Settings::FileName).value_or("");
    if (text.empty()) return std::nullopt;
    if (!Settings::KeyBase64().empty())
        Guard("the console's settings", [&] { text = AESUtils::AESDecrypt(text, FromBase64(Settings::KeyBase64())); });
    try {
        return SimpleJsonUtils::Parse<Settings>(text);
    } catch (const std::exception&) {
        Log::Error("Json: ", Settings::FileName, " can't be read");
        return std::nullopt;
    }
}

std::pair<std::string, std::string> SplitAt(const std::string& text, size_t place) {
    return place == text.npos ? std::pair(text, "") : std::pair(text.substr(0, place), text.substr(place + 1));
}

Settings ReadConfig() {
    Settings config = ReadResource().value_or(Settings());
    if (const std::optional<std::string> login = Launch::Option("console"))
        std::tie(config.loginKey, config.loginPassword) = SplitAt(*login, login->find(':'));
    if (const std::optional<std::string> place = Launch::Option("console-at")) {
        std::string port;
        std::tie(config.address, port) = SplitAt(*place, place->rfind(':'));
        config.netPort = ParseNumber<int>(port).value_or(config.netPort);
    }
    return config;
}
}

std::string& VeskRemoteConsoleSettingData::KeyBase64() {
    static std::string key = CONSOLE_SETTINGS_KEY;
    return key;
}

const VeskRemoteConsoleSettingData& VeskRemoteConsoleSettingData::GetCofig() {
    std::optional<Settings>& config = Service<State>().config;
    if (!config) config = ReadConfig();
    return *config;
}

bool VeskRemoteConsoleSettingData::SaveConfig(const VeskRemoteConsoleSettingData& config, const std::string& folder) {
    const std::string path = Str(folder, FileName, ".txt");
    try {
        if (folder.empty()) throw std::runtime_error("no folder");
        if (KeyBase64().empty()) throw std::runtime_error("this build has no key for settings");
        Files::Write(path, AESUtils::AESEncrypt(SimpleJsonUtils::ToJson(config), FromBase64(KeyBase64())));
        Log::Info("File written: ", path);
        return true;
    } catch (const std::exception& failure) {
        Log::Error("File written fail: ", path, "  ---:", failure.what());
        return false;
    }
}
}
