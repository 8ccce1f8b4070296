#pragma once
#include "client/events/EventFactoryClass.h"
#include "client/messaging/NetDataManage.h"
#include "client/messaging/Requests.h"
#include "client/net/NetworkMessages.h"
#include "client/protocol/MessageIds.h"
#include <vector>

/// The listeners to the server's messages, by id. They run at once, in the order in which they were added, and after
/// the scripts, which get every message. One that fails doesn't affect the others.
class NetEventCenter {
public:
    static SignalToken AddListener(int messageId, Handler<const ProtobufMessage&> listener);
    static void RemoveListener(int messageId, SignalToken listener);
    static bool HasListener(int messageId);
    static void SetScriptHook(Handler<const ProtobufMessage&> hook);
    static void Broadcast(const ProtobufMessage& message);
};

/// What a feature does with the server's messages, said once in one of its source files. It holds from the game's start
/// to its end.
///
///     const ServerMessages s_messages{[] {
///         On<GCShopInfoBuf>(OP_CHANGE_SHOP_ITEM);                                   // read, store, tell
///         On<GCMailListBuf>(&MailManager::Take);                                    // read, store, hand over
///         On<GCLevelUpBuf>([](const GCLevelUpBuf& level) { … });                    // read, store, call
///         On<GCRechargeInfoBuf>();                                                  // read and store
///     }};
///
/// All are stored in `NetDataManage` before anybody hears of them. Features hear of the same message in no promised
/// order: a feature that needs what another one makes of a message listens to that feature's event.
class ServerMessages {
public:
    explicit ServerMessages(void (*listen)());
    /// Begins to listen, for all features.
    static void Init();
};

/// What isn't wanted passes as if it had never come.
template<class T>
SignalToken On(std::type_identity_t<Handler<const T&>> then = {}, bool (*isWanted)(const T&) = nullptr) {
    return NetEventCenter::AddListener(MessageId<T>(), [then, isWanted](const ProtobufMessage& message) {
        const auto read = std::make_shared<T>();
        if (!ParseMessage(message.msgContent, *read)) return;
        Requests::Complete(MessageId<T>(), *read);
        if (isWanted && !isWanted(*read)) return;
        NetDataManage::Add<T>(read);
        then(*read);
    });
}
template<class T> SignalToken On(EventCode<> code) {
    return On<T>([code](const T&) { EventFactoryClass::Broadcast(code); });
}
/// The code's argument is the message.
template<class T> SignalToken On(EventCode<T> code) {
    return On<T>([code](const T& message) { EventFactoryClass::Broadcast(code, message); });
}
/// To the game's one manager of that class.
template<class T, class Manager> SignalToken On(void (Manager::*take)(const T&)) {
    return On<T>([take](const T& message) { (Manager::Instance().*take)(message); });
}
