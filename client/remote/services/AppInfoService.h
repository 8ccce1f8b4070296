#pragma once
#include "client/remote/ServiceManager.h"
#include "client/remote/services/ConsoleTypeName.h"
#include "client/values/SimpleJsonUtils.h"

namespace VeskRemoteConsole {

/// Values of the running game, which tools show in pages. Any code may add one, whether or not a tool is connected.
class AppInfoService : public CustomServiceBase {
public:
    template<class T>
    static void AddInfoValue(std::string_view typeName, std::string_view label, std::string_view key, const T& value,
                             std::string_view description = "") {
        Add({std::string(typeName), std::string(label), std::string(key), ConsoleTypeName<T>(),
             SimpleJsonUtils::ToJson(value), std::string(description)});
    }
    static const std::vector<ShowInfoData>& infoDatas();

    std::string FunctionName() const override { return "AppInfo"; }

private:
    static void Add(ShowInfoData data);
    void OnPlayerLogin(Player& player) override;
};
}
