#pragma once
#include "client/events/Callbacks.h"
#include <string>
#include <vector>

/// Tells how far away hosts are, and which is the nearest.
class VeskPingManager {
public:
    /// What a host's pings came to. Times are milliseconds.
    struct PingStatistics {
        std::string host, ip;
        int pingTimes = 0, pingPass = 0, maxPingTime = 0, minPingTime = -1, averagePingTime = 0;
        /// For the log.
        std::string ToString() const;
    };

    /// Gives a text about each ping and their sum; without a callback the text goes to the log. False when there is
    /// nothing to do: then nobody is called.
    static bool Ping(const std::string& host, float timeOut, int pingTimes,
                     CallBack<std::string, PingStatistics> resultCallBack);
    /// The host that answers at least every other time and fastest; else the fastest that answers at all. One search
    /// runs at a time, and whoever asks meanwhile gets no answer.
    static void PingGetOptimalItem(const std::vector<std::string>& hostList, CallBack<PingStatistics> resultCallBack,
                                   float timeOut, int pingTimes);
    /// Its choice; an empty record from none.
    static PingStatistics SelectPingResult(std::vector<PingStatistics> pingStatistics);
};
