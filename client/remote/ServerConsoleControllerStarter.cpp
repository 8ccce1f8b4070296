#include "client/remote/ServerConsoleControllerStarter.h"
#include "client/peers/RemoteDeviceInfo.h"
#include "client/remote/ConsoleBootManager.h"
#include "client/remote/LoginService.h"
#include "client/remote/PeerNetServer.h"
#include "client/values/SimpleJsonUtils.h"
#include "engine/device/Preferences.h"
#include "engine/object/Guard.h"

namespace VeskRemoteConsole {
namespace {
constexpr std::string_view PF_WhenFirstCustomBootThenAutoBoot = "whenFirstCustomBootThenAutoBoot";

struct State {
    Ref<ServerConsoleControllerStarter> instance;
    bool isStart = false;
};

void StartByGesture() {
    if (VeskRemoteConsoleSettingData::GetCofig().whenFirstCustomBootThenAutoBoot)
        Preferences::SetInt(PF_WhenFirstCustomBootThenAutoBoot, 1);
    ServerConsoleControllerStarter::ConsoleToolStart();
}
}

Ref<ServerConsoleControllerStarter> ServerConsoleControllerStarter::Instance() { return Service<State>().instance; }
bool ServerConsoleControllerStarter::isStart() { return Service<State>().isStart; }

void ServerConsoleControllerStarter::OnCreate() {
    if (Instance()) return Node().Destroy();
    Service<State>().instance = *this;
    Engine::Quitting.AddFor(this, [] { PeerNetServer::Stop(); });
    Init();
}

void ServerConsoleControllerStarter::Init() {
    const VeskRemoteConsoleSettingData& config = VeskRemoteConsoleSettingData::GetCofig();
    if (!config.autoBoot) {
        Log::Info("ConsoleBootManager.init");
        if (Preferences::GetInt(PF_WhenFirstCustomBootThenAutoBoot) != 1)
            return ConsoleBootManager::Init(config, &StartByGesture);
    }
    ConsoleToolStart();
}

bool ServerConsoleControllerStarter::ConsoleToolStart() {
    const VeskRemoteConsoleSettingData& config = VeskRemoteConsoleSettingData::GetCofig();
    if (isStart() || !config.HasLogin()) return false;
    return Service<State>().isStart = Guard("the remote console", [&] {
               PeerNetServer::SetNetworkServerManager(SimpleJsonUtils::ToJson(RemoteDeviceInfo::GetLocalDeviceInfo()),
                                                      config.netPort, config.address);
               PeerNetServer::Start();
               PeerNetServer::Services().Get<LoginService>()->playerLoginHandler =
                   std::make_unique<SimplePlayerLoginHandler>();
               Log::Info("PeerNetServer.port:", PeerNetServer::NetManager()->Transport()->LocalPort());
           });
}

void ServerConsoleControllerStarter::OnFrame() {
    PeerNetServer::Update(Clock::UnscaledDelta());
    ConsoleBootManager::OnUpdate();
}
}
