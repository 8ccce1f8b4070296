#pragma once
#include "client/remote/ServiceManager.h"
#include "engine/device/LatestLines.h"

namespace VeskRemoteConsole {

/// Every line that the game logs goes to the tools, once a frame. A tool that logs in late gets the latest of the run,
/// or since somebody cleared them.
class LogService : public CustomServiceBase {
public:
    std::string FunctionName() const override { return "Log"; }

private:
    void OnStart() override;
    void OnStop() override { m_lines.reset(); }
    void OnUpdate(float seconds) override;
    void OnPlayerLoginAfter(Player& player) override;
    // The game's log as a whole, and whether the next run keeps it in a file.
    void OnFunctionOpen() override { SwitchLog(true); }
    void OnFunctionClose() override { SwitchLog(false); }
    static void SwitchLog(bool isOn);

    void Clear();
    void SendNew(Player& player);

    std::optional<LatestLines> m_lines; // from the start to the end
};
}
