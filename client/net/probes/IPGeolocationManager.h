#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Describe.h"

/// Where the device is, as a service on the internet says. What it doesn't say stays empty.
struct IPGeolocationDetail {
    std::string formURI; // of the service
    float useTime = 0;   // seconds that it took
    std::string ipv4, ipv6, country, country_code, city;

    /// Either kind of address.
    void SetIP(const std::string& ip);
};
DESCRIBE(IPGeolocationDetail, formURI, useTime, ipv4, ipv6, country, country_code, city)

/// Asks up to five services at once, and the first good answer counts. Their addresses stand in the config "URLConfig"
/// as "IPGeolocation1" to "IPGeolocation5"; each has its own form of answer. The option "country" goes before what they
/// say.
class IPGeolocationManager {
public:
    /// Called once; none when no service knows.
    static void GetIPGeolocation(CallBack<std::optional<IPGeolocationDetail>> callBack);
};
