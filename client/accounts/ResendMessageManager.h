#pragma once
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/events/Callbacks.h"

/// Requests to the account server that must arrive, also when the link breaks or the game ends before. Each is sent
/// every other second until an answer of its type comes, and kept on this device for the player who made it.
class ResendMessageManager {
public:
    /// Gets the answer, which is valid during the call; none when nobody knows its type.
    using Answered = CallBack<const MessageClassInterface*>;

    /// Once, before the first login.
    static void Init();
    /// Switched by the login and the logout.
    static void SetResending(bool isOn);

    /// Sends with the next round, and a request that waits already only once. One with `noSend` is kept and answered
    /// like the others, but others send it.
    template<class Record>
    static void AddResendMessage(const Record& data, const std::string& removeMT, Answered callBack, bool noSend) {
        Add({removeMT, TypeName<Record>(), JsonUtils::ToJson(data), noSend, std::move(callBack)});
    }

    struct ResendMessage {
        std::string removeMT, mt, content; // the awaited answer; the request's type and text
        bool noSend = false;
        Answered callBack;
    };

private:
    static void Add(ResendMessage message);
};
DESCRIBE(ResendMessageManager::ResendMessage, removeMT, mt, content, noSend)
