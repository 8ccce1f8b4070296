#pragma once
#include "client/peers/MessageManager.h"
#include "engine/object/Describe.h"

/// What a running game and a developer's tool tell each other. A packet has the class's name and its fields in this
/// order; what is optional may be missing at the end.
namespace VeskRemoteConsole {
using namespace PeerNetManager;

enum class LoginType { Account = 0, SDK = 1 };

struct Login2Server : INoLoginMsg {
    LoginType loginType = LoginType::Account;
    std::string key, password;
};
DESCRIBE(Login2Server, loginType, key, password)

struct AppData {
    std::string serverAppName, serverAppVersion, bundleIdentifier;
};
DESCRIBE(AppData, serverAppName, serverAppVersion, bundleIdentifier)

enum class LoginCode : uint32_t {
    LoggedIn = 0,
    ConnectionInUse = 100,
    NoLoginHandler = 101,
    WrongKeyOrPassword = 102,
    PlayerInUse = 103,
    PasswordUnreadable = 104
};
DESCRIBE_ENUM(LoginCode, LoggedIn, ConnectionInUse, NoLoginHandler, WrongKeyOrPassword, PlayerInUse, PasswordUnreadable)

struct Login2Client {
    LoginCode code = {};
    std::optional<std::string> playerID;
    std::optional<AppData> appData;
};
DESCRIBE(Login2Client, code, playerID, appData)

struct Logout2Server {};
DESCRIBE(Logout2Server)
struct Logout2Client {};
DESCRIBE(Logout2Client)

struct FunctionSwitch2Server {
    std::string functionName;
    bool isOpenFunction = false;
};
DESCRIBE(FunctionSwitch2Server, functionName, isOpenFunction)
struct FunctionSwitch2Client {
    std::string functionName;
    bool isOpenFunction = false;
};
DESCRIBE(FunctionSwitch2Client, functionName, isOpenFunction)

/// A value of the running game: its page, its group there, its name, and itself in JSON.
struct ShowInfoData {
    std::string typeName, label, key, valueTypeStr, value, discription;
    std::string Path() const { return Str(typeName, "/", label, "/", key); }
    std::string ToString() const { return Str(Path(), " :", value); }
};
DESCRIBE(ShowInfoData, typeName, label, key, valueTypeStr, value, discription)
struct AppInfoData2Client {
    ShowInfoData data;
};
DESCRIBE(AppInfoData2Client, data)

struct LogData {
    int32_t index = 0;
    int64_t logTime = 0; // local time, in ten-millionths of a second since the year 1
    std::string condition, stackTrace;
    int32_t logType = 0; // the engine's number
    std::string ToString() const;
};
DESCRIBE(LogData, index, logTime, condition, stackTrace, logType)
struct LogData2Client {
    LogData data;
};
DESCRIBE(LogData2Client, data)
struct ClearLog2Server {};
DESCRIBE(ClearLog2Server)

struct ParamsData {
    std::string descriptionName, paraName, paraTypeFullName, defaultValueStr;
    std::vector<std::string> selectItemValues;
};
DESCRIBE(ParamsData, descriptionName, paraName, paraTypeFullName, defaultValueStr, selectItemValues)
/// A function of the game that the tool may call.
struct MethodData {
    std::string methodType, showName, description, classFullName, methodName;
    std::vector<ParamsData> paramsDatas;
};
DESCRIBE(MethodData, methodType, showName, description, classFullName, methodName, paramsDatas)
struct MethodData2Client {
    MethodData data;
};
DESCRIBE(MethodData2Client, data)

/// The values are JSON, in the order of the names.
struct UseMethod2Server {
    std::string classFullName, methodName;
    std::vector<std::string> paramNames, paramValues;
};
DESCRIBE(UseMethod2Server, classFullName, methodName, paramNames, paramValues)
enum class CallResult : int32_t { Done = 0, Failed = -1, NoSuchMethod = -2 };
struct UseMethod2Client {
    CallResult code = {};
    std::string error;
};
DESCRIBE(UseMethod2Client, code, error)
}
