#pragma once
#include "client/events/EventFactoryClass.h"
#include "client/messaging/Login.h"

/// The latest message of each type that the server has sent since the login. Screens show it through `Received`, models
/// read it here. A late answer, such as a chapter that the player has left, isn't kept; scripts hear of it, though.
///
///     if (const auto shop = NetDataManage::Get<GCShopInfoBuf>()) Show(*shop);
class NetDataManage {
public:
    /// None until the first one has come.
    template<class T> static std::shared_ptr<const T> Get() { return Service<Stored<T>>().message; }
    template<class T> static void Add(std::shared_ptr<const T> message) {
        static_cast<void>(s_isForgotten<T>);
        auto& stored = Service<Stored<T>>();
        stored.isFresh = message != nullptr;
        stored.message = std::move(message);
        EventCenter::News()();
    }
    template<class T> static void Add(T message) { Add<T>(std::make_shared<const T>(std::move(message))); }
    /// As if none had come.
    template<class T> static void Clear() {
        if (Get<T>()) Add<T>(nullptr);
    }

    /// Whether the message is still unread: true with each message that comes, false once a reader says so.
    template<class T> static bool GetFlag() { return Service<Stored<T>>().isFresh; }
    template<class T> static void SetFlag(bool isFresh) {
        if (Service<Stored<T>>().message) Service<Stored<T>>().isFresh = isFresh;
    }

private:
    template<class T> struct Stored {
        std::shared_ptr<const T> message;
        bool isFresh = false;
    };
    template<class T> static inline const bool s_isForgotten = Login::Forget(&Clear<T>);
};
