#pragma once
#include "client/app/SimpleFlowManager.h"

// What the start asks of parts of the client that are yet to come. Each class moves out of here, under the same name,
// when its own part is built.

/// The developers' console on the screen: does nothing.
struct GUIConsole {
    static void Init() {}
};
/// The look of its texts.
struct GUIUtil {
    static constexpr int s_fontSize = 20;
};

/// The run's log file: is never opened.
struct RunLog {
    static void Init(bool isOpenLog);
};

/// The phone's platform: every property has its default.
struct SDKManager {
    static void Init() {}
    static std::string GetProperties(std::string_view key, std::string defaultValue);
};

/// What the publisher's statistics hear of: nobody listens.
struct BuryManager {
    static void Send(std::string_view eventName, std::string_view markValue,
                     const std::vector<std::pair<std::string, std::string>>& attributes);
};

/// The record and replay tool: nobody chooses, the game goes on at once.
struct DevelopReplayManager {
    static void SetOnLunchCallBack(CallBack<> callback);
    static void Init(bool isQuickLunch);
    /// Seconds since the recording began.
    static float CurrentTime() { return 0; }
};

/// The remote console's page of values: nobody reads it.
struct AppInfoCollecter {
    static void AddCustomInfoValue(std::string_view label, std::string_view key, std::string_view jsonValue,
                                   std::string_view description);
};

/// Where the device is, as services on the internet say.
struct IPGeolocationDetail {
    std::string formURI;
    float useTime = 0;
    std::string ipv4, ipv6, country, country_code, city;
};

/// The first step to the login, which finds the list of servers: takes the first address, without looking.
class DownloadRegionServerListFlowItem : public FlowItemBase {
public:
    void SetURLs(std::vector<std::string> pathArr) { m_urls = std::move(pathArr); }

    std::optional<IPGeolocationDetail> iPGeolocationDetail;
    bool IsChinaIP = false;

private:
    void OnFlowStart(const Paras&) override;
    std::vector<std::string> m_urls;
};

/// The last one, the choice of a server: there is none to choose.
class SelectServerFlowItem : public FlowItemBase {
    void OnFlowStart(const Paras&) override { Finish(); }
};
