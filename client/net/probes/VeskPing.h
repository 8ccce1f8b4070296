#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Component.h"
#include "engine/object/Describe.h"
#include "engine/object/Routine.h"

/// Pings one host several times, a twentieth of a second apart. It lives on an object of its own, whatever scene is
/// open.
class VeskPing : public Component {
public:
    enum class ErrorReason { None = 0, NetNotReachable = 1, UnreachableAddress = 2, TimeOut = 3 };
    struct PingResult {
        ErrorReason errorReason = ErrorReason::None;
        std::string host, ip; // as it was given, and where that was found
        int pingTime = -1;    // milliseconds
        bool IsSuccess() const { return errorReason == ErrorReason::None; }
    };
    using PingResults = std::vector<PingResult>;

    /// Calls back for each ping and then for all, in the order in which they ended. False when there is nothing to do:
    /// then nobody is called.
    static bool CreatePing(const std::string& host, CallBack<PingResult> pingResultCallback,
                           CallBack<PingResults> onComplete, float timeOut, int runTimes);

private:
    Routine StartRun(std::string host, float timeOut);
    Routine Run(PingResult result, float delay, float timeOut);

    CallBack<PingResult> m_pingResultCallback;
    CallBack<PingResults> m_OnComplete;
    size_t m_runTimes = 0;
    PingResults m_pingResults;
};
DESCRIBE_ENUM(VeskPing::ErrorReason, None, NetNotReachable, UnreachableAddress, TimeOut)
