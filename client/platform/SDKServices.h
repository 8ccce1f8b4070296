#pragma once
#include "client/platform/SDKInterfaces.h"
#include "engine/object/Service.h"
#include "engine/object/Signal.h"

/// The services that run here, and the listeners to their results. Only for `SDKManager`, which leads to them.
struct SDKServices {
    template<class Interface> using List = std::vector<std::unique_ptr<Interface>>;

    bool isInit = false, usesBridge = false;
    List<LoginInterface> logins;
    List<PayInterface> pays;
    List<ADInterface> adverts;
    List<LogInterface> logs;
    List<RealNameInterface> realNames;
    List<OtherSDKInterface> others;
    std::string userID;
    std::optional<std::vector<PayPlatformInfo>> payPlatforms;
    std::map<std::string, std::string> properties;
    PaidOrders reported;

    Signal<const OnLoginInfo&> login;
    Signal<const OnPayInfo&> pay;
    Signal<const OnADInfo&> advert;
    Signal<const GoodsInfoFromSDK&> goods;
    Signal<const RealNameData&> realName;
    Signal<bool, int> payLimit;
    Signal<> realNameLogout;

    static SDKServices& Shared() { return Service<SDKServices>(); }
};
