#pragma once
#include "client/remote/ServiceManager.h"
#include "engine/device/StackTrace.h"
#include <mutex>

namespace VeskRemoteConsole {

/// Every line that the game logs. They come from any thread, wait here, and go to the tools once a frame. A tool that
/// logs in late gets all of the run, or since somebody cleared them.
class LogService : public CustomServiceBase {
public:
    ~LogService() override { StopListening(); }
    std::string FunctionName() const override { return "Log"; }
    std::vector<LogData> GetLogDatas() const { return GetSince(0); }

private:
    void OnStart() override;
    void OnStop() override { StopListening(); }
    void OnUpdate(float seconds) override;
    void OnPlayerLoginAfter(Player& player) override;
    // The game's log as a whole, and whether the next run keeps it in a file.
    void OnFunctionOpen() override { SwitchLog(true); }
    void OnFunctionClose() override { SwitchLog(false); }
    static void SwitchLog(bool isOn);

    struct Entry {
        LogData data;
        StackTrace trace; // read only for a tool
    };
    void Take(const LogLine& line);
    std::vector<LogData> GetSince(int32_t index) const;
    void Clear();
    void SendNew(Player& player);
    void StopListening();

    mutable std::mutex m_lock; // for what follows
    std::vector<Entry> m_logDatas;
    int32_t m_indexCounter = 0;

    std::optional<int> m_subscription;
};
}
