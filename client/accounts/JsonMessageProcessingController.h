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

    /// A record that names its `Answer` gets one in any case: without a link, or when that ends before, it repeats what
    /// was asked and has the code `Unreachable`.
    template<class Record> static void SendMessage(const Record& record) {
        const bool isSent = SendMessage(TypeName<Record>(), JsonUtils::ToJson(record));
        if constexpr (requires { typename Record::Answer; })
            Await(TypeName<typename Record::Answer>(), ToValue(record), isSent);
    }
    /// A record that is JSON already. False, with an error in the log, while the server can't be reached: it is lost.
    static bool SendMessage(const std::string& mt, const std::string& content);

    /// The record in a message; none, with an error in the log, for a type that no answer has.
    static std::unique_ptr<MessageClassInterface> ReadAnswer(const InputNetworkMessageEvent& message);

private:
    static void Await(const std::string& answer, Value asked, bool isSent);
};
