#pragma once
#include "game/login/servers/SelectServerFlowItem.h"

/// The way from the start of the program to the login: the list of servers, the hot update, preloading, the choice of a
/// server. The code that starts a step listens to its end and starts the next one. What the steps find, they leave in
/// the flow's variables.
class GamePrepareFlowController {
public:
    static SimpleFlowManager& FlowManager();
    /// Adds the steps. `pathArr` says where the list of servers may lie, unless the platform or a test gives other
    /// addresses.
    static void Init(const std::vector<std::string>& pathArr);
    static void Start(const std::string& flowItemType) { FlowManager().RunFlowItem(flowItemType); }
    template<class Step> static void Start() { Start(TypeName<Step>()); }
    /// Repeats the present step after it has failed.
    static void RetryCurrenStatus();

    /// From the next start on the list of servers comes from the test's address. An empty one leaves the last.
    static void SetServerTestMode(bool isTestMode, std::string_view testURL);

    // Where the player is, as far as the first step could tell.
    static bool IsChinaIP();
    static const std::optional<IPGeolocationDetail>& iPGeolocationDetail();
};
