#pragma once
#include "client/accounts/AccountAnswer.h"
#include "client/values/JsonUtils.h"

class InputNetworkMessageEvent;

/// Talks to the account server in records:
///
///     JsonMessageProcessingController::SendMessage(RemeedCodeUse2Server{code});
///     GlobalEvent::AddTypeEvent<RemeedCodeUse2Client>({*this, &Gifts::Show});
class JsonMessageProcessingController {
public:
    static constexpr std::string_view ErrorCodeMessage = "ErrorCodeMessage";

    /// Begins to listen; once is enough.
    static void Init();
    /// In place of an earlier connection. The link to the game server is another one.
    static void ConnectToServer(int port, const std::string& ip);

    template<class Record> static void SendMessage(const Record& record) {
        SendMessage(TypeName<Record>(), JsonUtils::ToJson(record));
    }
    /// A record that is JSON already. It is lost, with an error in the log, while the server can't be reached.
    static void SendMessage(const std::string& mt, const std::string& content);

    /// The record in a message; none, with an error in the log, for a type that no answer has.
    static std::unique_ptr<MessageClassInterface> ReadAnswer(const InputNetworkMessageEvent& message);
};
