#pragma once
#include "client/events/Callbacks.h"
#include <optional>
#include <string>

/// The phone around the game: stores, logins and the other services of its maker and the channel. Requests are JSON
/// texts; the answers come later, as JSON texts too.
class Phone {
public:
    virtual ~Phone() = default;

    virtual std::string GetProperties(const std::string& file, const std::string& key,
                                      const std::string& defaultValue) = 0;
    /// Names with '|' between them.
    virtual std::string GetSupportLoginPlatform() = 0;
    /// Whether the store wants an order of the account server before it lets anybody pay.
    virtual bool GetPrePay(const std::string& storeName) = 0;
    virtual bool ADIsLoad(const std::string& request) = 0;
    virtual void VeskRequestFunction(const std::string& request) = 0;

    /// The player, as the phone's own games service knows him. None when the player doesn't allow that.
    struct LocalPlayer {
        std::string id, userName;
    };
    virtual void Authenticate(CallBack<const std::optional<LocalPlayer>&> done) = 0;

    // The publisher's own entry points.
    virtual void startLogin() = 0;
    virtual void openPerson() = 0;
    virtual void logCommon(const std::string& eventName, const std::string& json) = 0;

    /// Gets the answers, between two frames.
    CallBack<const std::string&> answered;
    /// Gets the result of the publisher's login, a `SdkJsonClass`.
    CallBack<const std::string&> loggedIn;

    /// Null where the game runs without one. `--phone FOLDER` puts a loopback there.
    static Phone* Current();
};
