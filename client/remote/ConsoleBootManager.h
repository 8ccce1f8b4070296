#pragma once
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "engine/object/Handler.h"

namespace VeskRemoteConsole {

/// A gesture by which a developer starts the console's server at the device. It works once in a run.
class BootFunctionBase {
public:
    virtual ~BootFunctionBase() = default;
    void OnInit(const VeskRemoteConsoleSettingData& config, Handler<> boot);
    void OnUpdate();

protected:
    virtual std::string_view Name() const = 0;
    virtual bool Happens() const = 0;
    VeskRemoteConsoleSettingData m_config;

private:
    Handler<> m_boot;
    bool m_isBoot = false;
};

/// All such gestures.
class ConsoleBootManager {
public:
    static void Init(const VeskRemoteConsoleSettingData& config, Handler<> boot);
    static void OnUpdate();
};
}
