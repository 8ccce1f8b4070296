#include "client/remote/ServiceManager.h"
#include "client/remote/LoginService.h"
#include "client/remote/services/AppInfoCollecter.h"
#include "client/remote/services/LogService.h"
#include "client/remote/services/RemoteInvokingService.h"
#include "engine/object/Guard.h"

namespace VeskRemoteConsole {

void CustomServiceBase::OnInit() {
    LoginService& login = *m_serviceManager->Get<LoginService>();
    login.OnPlayerLogin.AddFor(this, [this](Player& player) {
        SendSwitchState2Client(player);
        OnPlayerLogin(player);
    });
    login.OnPlayerLoginAfter.AddFor(this, [this](Player& player) { OnPlayerLoginAfter(player); });
    m_netManager->msgManager.RegisterMessage<FunctionSwitch2Server>({*this, &CustomServiceBase::OnSwitch});
}

void CustomServiceBase::OnSwitch(const NetMessageHandler& message) {
    const auto wanted = message.GetMessage<FunctionSwitch2Server>();
    if (wanted.functionName != FunctionName()) return;
    Switch(wanted.isOpenFunction); // also when nothing changes, because the setting for the next run may differ
    SendSwitchState2Client(*message.player);
}

void CustomServiceBase::Switch(bool isOpen) {
    m_isOpenFunction = isOpen;
    isOpen ? OnFunctionOpen() : OnFunctionClose();
}

void CustomServiceBase::SendSwitchState2Client(const Player& player) {
    m_netManager->Send(player, FunctionSwitch2Client{FunctionName(), m_isOpenFunction});
}

template<class Call> void ServiceManager::Each(Call call) {
    for (const auto& service : m_services) Guard("a console service", [&] { call(*service); });
}

void ServiceManager::Init(NetworkServerManager& netManager) {
    m_services.clear();
    m_netManager = &netManager;
    Add<LoginService>();
    Add<AppInfoCollecter>();
    Add<AppInfoService>();
    Add<LogService>();
    Add<RemoteInvokingService>();
    Each([](ServiceBase& service) { service.OnInit(); });
}

ServiceBase& ServiceManager::Add(std::unique_ptr<ServiceBase> service) {
    service->m_serviceManager = this;
    service->m_netManager = m_netManager;
    return *m_services.emplace_back(std::move(service));
}

void ServiceManager::StartAll() {
    Each([](ServiceBase& service) { service.OnStart(); });
}
void ServiceManager::Update(float seconds) {
    Each([seconds](ServiceBase& service) { service.OnUpdate(seconds); });
}
void ServiceManager::StopAll() {
    Each([](ServiceBase& service) { service.OnStop(); });
    m_services.clear();
}
}
