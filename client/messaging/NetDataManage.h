#pragma once
#include "engine/object/Service.h"
#include "engine/object/Signal.h"
#include <typeindex>
#include <unordered_map>

/// The latest message of each type that the server has sent. Screens show it through `Received`, models read it here.
///
///     if (const auto shop = NetDataManage::Get<GCShopInfoBuf>()) Show(*shop);
class NetDataManage {
public:
    /// None until the first one has come.
    template<class T> static std::shared_ptr<const T> Get() {
        return std::static_pointer_cast<const T>(StoredAs<T>().message);
    }
    template<class T> static void Add(T message) { Store<T>(std::make_shared<const T>(std::move(message))); }
    /// As if none had come.
    template<class T> static void Clear() { Store<T>(nullptr); }

    /// Whether somebody still has to look at it: true with each message that comes, false once a reader says so.
    template<class T> static bool GetFlag() { return StoredAs<T>().isFresh; }
    template<class T> static void SetFlag(bool isFresh) {
        if (StoredAs<T>().message) StoredAs<T>().isFresh = isFresh;
    }

    /// Tells of each change.
    template<class T> static Signal<>& Changed() { return StoredAs<T>().changed; }

private:
    struct Stored {
        std::shared_ptr<const void> message;
        bool isFresh = false;
        Signal<> changed;
    };
    struct State {
        std::unordered_map<std::type_index, Stored> messages;
    };
    template<class T> static Stored& StoredAs() { return Service<State>().messages[typeid(T)]; }
    template<class T> static void Store(std::shared_ptr<const T> message) {
        Stored& stored = StoredAs<T>();
        stored.isFresh = message != nullptr;
        stored.message = std::move(message);
        stored.changed();
    }
};
