#pragma once
#include "engine/object/Describe.h"
#include <string>

namespace VeskRemoteConsole {

/// How developers reach the running game. The text resource of this name says it, as JSON, enciphered with the key that
/// the build was given. The options "console" (KEY:PASSWORD) and "console-at" (ADDRESS:PORT) go before it.
struct VeskRemoteConsoleSettingData {
    /// Whether anybody could log in.
    bool HasLogin() const { return !loginKey.empty() && !loginPassword.empty(); }

    int netPort = 9123;
    bool autoBoot = true;                        // starts with the game, else by a gesture
    bool whenFirstCustomBootThenAutoBoot = true; // after the first gesture it starts with the game
    std::string KeyboardBoot = "F12";            // stands in the files; the keys are always the same
    int tapCount = 40;
    // Without both of them nobody can log in.
    std::string loginKey, loginPassword;
    /// Where it listens: at all addresses of this machine when none is said. Stands in no file.
    std::string address;

    static constexpr std::string_view FileName = "VeskRemoteConsoleSettingData", SavePathDir = "content/";
    /// In Base64; empty for a build without one, which reads plain JSON only.
    static std::string& KeyBase64();

    /// Read once while the game runs.
    static const VeskRemoteConsoleSettingData& GetCofig();
    /// Writes the resource, for the next build. False, after a log line, when that fails, and without a key.
    static bool SaveConfig(const VeskRemoteConsoleSettingData& config,
                           const std::string& folder = std::string(SavePathDir));
};
DESCRIBE(VeskRemoteConsoleSettingData, netPort, autoBoot, whenFirstCustomBootThenAutoBoot, KeyboardBoot, tapCount,
         loginKey, loginPassword)
}
