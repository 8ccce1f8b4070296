#pragma once
#include "client/remote/services/AppInfoService.h"

namespace VeskRemoteConsole {

/// The pages that every game has, and what is known about the device and the program when the server starts.
class AppInfoCollecter : public ServiceBase {
public:
    static constexpr std::string_view TypeName_SystemInfo = "System Info", TypeName_VeskInfo = "Vesk Info",
                                      TypeName_CustomInfo = "Custom Info";

    template<class T>
    static void AddSystemInfoValue(std::string_view label, std::string_view key, const T& value,
                                   std::string_view description = "") {
        AppInfoService::AddInfoValue(TypeName_SystemInfo, label, key, value, description);
    }
    template<class T>
    static void AddVeskInfoValue(std::string_view label, std::string_view key, const T& value,
                                 std::string_view description = "") {
        AppInfoService::AddInfoValue(TypeName_VeskInfo, label, key, value, description);
    }
    template<class T>
    static void AddCustomInfoValue(std::string_view label, std::string_view key, const T& value,
                                   std::string_view description = "") {
        AppInfoService::AddInfoValue(TypeName_CustomInfo, label, key, value, description);
    }

private:
    void OnStart() override;
};
}
