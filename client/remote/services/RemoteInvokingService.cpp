#include "client/remote/services/RemoteInvokingService.h"
#include "engine/device/Preferences.h"
#include "engine/object/Guard.h"

namespace VeskRemoteConsole {

std::vector<RemoteInvoking::Method>& RemoteInvoking::All() {
    static std::vector<Method> methods;
    return methods;
}

bool RemoteInvoking::Add(Method method) {
    All().push_back(std::move(method));
    return true;
}

std::vector<MethodData> RemoteInvoking::Methods() {
    std::vector<MethodData> methods;
    for (const Method& method : All()) {
        MethodData& data = methods.emplace_back(method.data);
        for (const Parameter& parameter : method.parameters) {
            ParamsData& shown = data.paramsDatas.emplace_back(parameter.data);
            Guard(Str(data.classFullName, ".", data.methodName),
                  [&] { shown.defaultValueStr = parameter.getDefault(); });
        }
    }
    return methods;
}

CallResult RemoteInvoking::Call(const std::string& className, const std::string& name, const Arguments& arguments) {
    const auto found = std::ranges::find_if(All(), [&](const Method& method) {
        return method.data.classFullName == className && method.data.methodName == name;
    });
    if (found == All().end()) return CallResult::NoSuchMethod;
    found->call(arguments);
    return CallResult::Done;
}

void RemoteInvokingService::OnStart() {
    m_netManager->msgManager.RegisterMessage<UseMethod2Server>({*this, &RemoteInvokingService::OnUseMethod});
}

void RemoteInvokingService::OnPlayerLogin(Player& player) {
    for (MethodData& data : RemoteInvoking::Methods()) {
        Log::Info("Send MethodData2Client:", SimpleJsonUtils::ToJson(data));
        m_netManager->Send(player, MethodData2Client{std::move(data)});
    }
}

void RemoteInvokingService::OnUseMethod(const NetMessageHandler& message) {
    const auto wanted = message.GetMessage<UseMethod2Server>();
    RemoteInvoking::Arguments arguments;
    for (size_t i = 0; i < std::min(wanted.paramNames.size(), wanted.paramValues.size()); ++i)
        arguments.emplace(wanted.paramNames[i], wanted.paramValues[i]);
    UseMethod2Client answer;
    try {
        answer.code = RemoteInvoking::Call(wanted.classFullName, wanted.methodName, arguments);
    } catch (const std::exception& failure) {
        answer = {CallResult::Failed, failure.what()};
        Log::Error(wanted.classFullName, ".", wanted.methodName, ": ", failure.what());
    }
    m_netManager->Send(*message.player, answer);
}

namespace {
/// The log's own numbers, under the names that tools show.
enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };
DESCRIBE_ENUM(LogType, Error, Assert, Warning, Log, Exception)

void WriteLog(const std::string& content, LogType logType) { ::Log::Write(static_cast<LogLevel>(logType), content); }

constexpr const char* SystemClass = "RemoteInvoking_SystemFunction";
const std::string System(RemoteInvoking::MethodType_System);
const bool s_known = RemoteInvoking::Add(SystemClass, "Log", &WriteLog, {System, "Log", "Print a Log"},
                                         {{"content", "Log content"}, {"logType"}}) &&
                     RemoteInvoking::Add(SystemClass, "ClearStoredPrefs", &Preferences::DeleteAll,
                                         {System, "Clear StoredPrefs", "Delete All StoredPrefs"}, {});
}
}
