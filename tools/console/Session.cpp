#include "tools/console/Session.h"
#include "client/values/SimpleJsonUtils.h"

namespace VeskRemoteConsole {
namespace {
constexpr const char* Help = R"(info [WORD]                values of the game, all or those whose path has the word
watch on|off               says each value that changes
functions                  what the game lets you call
call NAME [A=1 B="two" …]  calls one; what isn't given has its default
switch NAME on|off         AppInfo, Log or RemoteInvoking; Log is the game's whole log
clear                      empties the log that the game keeps for those who come later
quit)";

/// Takes the next word off the front. Quotes keep blanks.
std::string NextWord(std::string_view& words) {
    words.remove_prefix(std::min(words.find_first_not_of(' '), words.size()));
    std::string word;
    bool isQuoted = false;
    while (!words.empty() && (isQuoted || words.front() != ' ')) {
        if (words.front() == '"')
            isQuoted = !isQuoted;
        else
            word += words.front();
        words.remove_prefix(1);
    }
    return word;
}

/// What a developer types for a parameter, as the game expects it.
std::string ToJson(const ParamsData& parameter, const std::string& typed) {
    const bool isText = parameter.paraTypeFullName == "string" ||
                        (!parameter.selectItemValues.empty() && parameter.paraTypeFullName != "bool");
    return isText ? SimpleJsonUtils::ToJson(typed) : typed;
}
}

Session::Session(Say say, int port, const std::string& address) : m_say(std::move(say)) {
    PeerNetClient::Init(port, address);
    Listen();
}
Session::~Session() { PeerNetClient::Stop(); }

void Session::Listen() {
    NetworkClientManager& client = *PeerNetClient::NetManager();
    client.OnClientConnected.Add([this] { PeerNetClient::Login(m_key, m_password); });
    client.OnDisconnected.Add([this](DisconnectReason reason) {
        m_say(Str("The game is gone: ", EnumName(reason)));
        m_hasFailed = true;
    });
    client.discovery.OnServerDiscover.Add([this](const RemoteTagetInfo& game) {
        m_say("Found " + game.ToString());
        if (m_takesAny && PeerNetClient::NetManager()->ConnectState() == NetConnectState::DisConnected)
            PeerNetClient::Start(game.Address());
    });
    PeerNetClient::OnLogin().AddFor(this, [this](const Login2Client& answer) { OnLogin(answer); });
    client.msgManager.RegisterMessage<AppInfoData2Client>([this](const NetMessageHandler& message) {
        const ShowInfoData info = message.GetMessage<AppInfoData2Client>().data;
        if (m_isWatching) m_say(info.ToString());
        m_infos.insert_or_assign(info.Path(), info);
    });
    client.msgManager.RegisterMessage<LogData2Client>(
        [this](const NetMessageHandler& message) { m_say(message.GetMessage<LogData2Client>().data.ToString()); });
    client.msgManager.RegisterMessage<MethodData2Client>([this](const NetMessageHandler& message) {
        m_methods.push_back(message.GetMessage<MethodData2Client>().data);
    });
    client.msgManager.RegisterMessage<FunctionSwitch2Client>([this](const NetMessageHandler& message) {
        const auto state = message.GetMessage<FunctionSwitch2Client>();
        m_say(Str(state.functionName, " is ", state.isOpenFunction ? "on" : "off"));
    });
    client.msgManager.RegisterMessage<UseMethod2Client>([this](const NetMessageHandler& message) {
        const auto answer = message.GetMessage<UseMethod2Client>();
        m_say(answer.code == CallResult::Done           ? "done"
              : answer.code == CallResult::NoSuchMethod ? "the game has no such function"
                                                        : "it failed: " + answer.error);
    });
}

void Session::Open(const std::string& address, std::string key, std::string password) {
    m_key = std::move(key);
    m_password = std::move(password);
    m_takesAny = address.empty();
    if (!m_takesAny) PeerNetClient::Start(address);
}

void Session::OnLogin(const Login2Client& answer) {
    if (answer.code != LoginCode::LoggedIn) {
        m_say(Str("The game refuses: ", EnumName(answer.code)));
        m_hasFailed = true;
        return;
    }
    const AppData game = answer.appData.value_or(AppData());
    m_say(Str("Logged in at ", game.serverAppName, " ", game.serverAppVersion));
}

void Session::Update(float seconds) {
    PeerNetClient::Update(seconds);
    if (PeerNetClient::IsLogin()) m_sinceLogin += seconds;
    if (m_hasQuit && m_untilLogout > 0 && (m_untilLogout -= seconds) <= 0) PeerNetClient::Logout();
}

void Session::Do(const std::string& line) {
    std::string_view words = line;
    const std::string command = NextWord(words);
    if (command == "info") return ShowInfo(NextWord(words));
    if (command == "watch") return (void)(m_isWatching = NextWord(words) != "off");
    if (command == "functions") return ShowFunctions();
    if (command == "call") return Call(words);
    if (command == "switch") return Switch(words);
    if (command == "clear") return (void)PeerNetClient::NetManager()->Send(ClearLog2Server());
    if (command == "quit") return (void)(m_hasQuit = true);
    if (!command.empty()) m_say(Help);
}

void Session::ShowInfo(const std::string& word) const {
    for (const auto& [path, info] : m_infos)
        if (path.find(word) != path.npos) m_say(info.ToString());
}

void Session::ShowFunctions() const {
    for (const MethodData& method : m_methods) {
        std::string line = Str(method.classFullName, ".", method.methodName);
        for (const ParamsData& parameter : method.paramsDatas)
            line += Str(" ", parameter.paraName, "=", parameter.defaultValueStr);
        m_say(Str(line, "  ", method.showName));
    }
}

void Session::Call(std::string_view words) {
    const std::string name = NextWord(words);
    const auto method = std::ranges::find_if(m_methods, [&](const MethodData& known) {
        return known.methodName == name || Str(known.classFullName, ".", known.methodName) == name;
    });
    if (method == m_methods.end()) return m_say("the game has no such function");
    UseMethod2Server call{method->classFullName, method->methodName};
    for (const ParamsData& parameter : method->paramsDatas) {
        call.paramNames.push_back(parameter.paraName);
        call.paramValues.push_back(parameter.defaultValueStr);
    }
    while (words.find_first_not_of(' ') != words.npos) {
        const std::string word = NextWord(words);
        const auto parameter =
            std::ranges::find(method->paramsDatas, word.substr(0, word.find('=')), &ParamsData::paraName);
        if (parameter == method->paramsDatas.end()) return m_say("no parameter: " + word);
        call.paramValues[static_cast<size_t>(parameter - method->paramsDatas.begin())] =
            ToJson(*parameter, word.substr(std::min(word.find('=') + 1, word.size())));
    }
    PeerNetClient::NetManager()->Send(call);
}

void Session::Switch(std::string_view words) {
    const std::string name = NextWord(words);
    PeerNetClient::NetManager()->Send(FunctionSwitch2Server{name, NextWord(words) != "off"});
}
}
