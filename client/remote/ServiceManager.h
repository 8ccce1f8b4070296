#pragma once
#include "client/peers/NetworkServerManager.h"
#include "client/remote/ConsoleMessages.h"
#include "engine/object/Log.h"

namespace VeskRemoteConsole {
class ServiceManager;

/// Something that the console's server does. Each lives from the set-up of the server to its end.
class ServiceBase : public Tracked {
public:
    ~ServiceBase() override = default;
    virtual void OnInit() {}
    virtual void OnStart() {}
    virtual void OnStop() {}
    virtual void OnUpdate(float /*seconds*/) {}

protected:
    friend class ServiceManager;
    ServiceManager* m_serviceManager = nullptr;
    NetworkServerManager* m_netManager = nullptr;
};

/// A service that the tool shows under a name, and can switch on and off: for all who are logged in.
class CustomServiceBase : public ServiceBase {
public:
    virtual std::string FunctionName() const = 0;
    void OnInit() override;

    bool IsOpenFunction() const { return m_isOpenFunction; }
    void SetOpenFunction(bool isOpen) {
        if (isOpen != m_isOpenFunction) Switch(isOpen);
    }
    void SendSwitchState2Client(const Player& player);

protected:
    virtual void OnFunctionOpen() {}
    virtual void OnFunctionClose() {}
    /// The first is called after the tool has got the answer to its login, the second once all services have had the
    /// first.
    virtual void OnPlayerLogin(Player&) {}
    virtual void OnPlayerLoginAfter(Player&) {}

private:
    void OnSwitch(const NetMessageHandler& message);
    void Switch(bool isOpen);
    bool m_isOpenFunction = true;
};

/// All services, one of each class. One that fails costs the others nothing.
class ServiceManager {
public:
    void Init(NetworkServerManager& netManager);
    template<class T> T& Add() {
        if (T* const known = Get<T>()) return Log::Error("Repeat to add service:", TypeName<T>()), *known;
        return static_cast<T&>(Add(std::make_unique<T>()));
    }
    template<class T> T* Get() const {
        for (const auto& service : m_services)
            if (T* const found = dynamic_cast<T*>(service.get())) return found;
        return nullptr;
    }

    void StartAll();
    void Update(float seconds);
    void StopAll();

private:
    ServiceBase& Add(std::unique_ptr<ServiceBase> service);
    template<class Call> void Each(Call call);

    NetworkServerManager* m_netManager = nullptr;
    std::vector<std::unique_ptr<ServiceBase>> m_services;
};
}
