#pragma once
#include "client/remote/ServiceManager.h"
#include <mutex>

namespace VeskRemoteConsole {

/// Every line that the game logs. They come from any thread, wait here, and go to the tools once a frame. A tool that
/// logs in late gets all of the run, or since somebody cleared them.
class LogService : public CustomServiceBase {
public:
    ~LogService() override { StopListening(); }
    std::string FunctionName() const override { return "Log"; }
    std::vector<LogData> GetLogDatas() const;

private:
    void OnStart() override;
    void OnStop() override { StopListening(); }
    void OnUpdate(float seconds) override;
    void OnPlayerLoginAfter(Player& player) override;
    // The game's log as a whole, and whether the next run keeps it in a file.
    void OnFunctionOpen() override { SwitchLog(true); }
    void OnFunctionClose() override { SwitchLog(false); }
    static void SwitchLog(bool isOn);

    void Take(const LogLine& line);
    void Clear();
    void SendNew(Player& player);
    void StopListening();

    mutable std::mutex m_lock; // for what follows
    std::vector<LogData> m_logDatas;
    int32_t m_indexCounter = 0;

    std::optional<int> m_subscription;
};
}
