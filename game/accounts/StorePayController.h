#pragma once
#include "client/platform/SDKRecords.h"
#include "engine/object/Signal.h"

/// How a purchase ended.
struct PayResult {
    enum : int32_t {
        Paid = 0,
        Failed = -1,
        NoPayPlatform = -9,
        NoPlatformSelected = -10,
        UnknownGoods = -12,
        StillPaying = -13,
        ChildLimit = -21,
        NoRealName = -22,
        NoLogin = 20206
    };
    int32_t code = Paid;
    std::string goodsID, error;
    StoreName storeName = StoreName::None;
};

/// Leads one purchase from the tap to the store, and never two: while the store is busy with one, no other begins.
///
/// The store's answer is told to the player who went there: if another one is logged in by then, at that player's next
/// login.
///
///     login? → goods? → which store? → do the rules for minors allow it? → the store → `OnPayCallBack`
class StorePayController {
public:
    /// After so many seconds without an answer from the store, the player may buy again: he may just have closed it.
    static constexpr double Patience = 30;

    /// Once, at the start.
    static void EventAdd();
    /// The goods, once they are known.
    static void Init(const std::vector<LocalizedGoodsInfo>& productDefinitions);
    static std::optional<LocalizedGoodsInfo> GetGoodsInfo(const std::string& goodID);
    static void Pay(const std::string& goodID);

    static Signal<const PayResult&>& OnPayCallBack();
    /// Asks the screen to let the player choose among several stores, and hears the choice, or that there is none.
    static Signal<const LocalizedGoodsInfo&, const std::vector<PayPlatformInfo>&>& NeedSelectPayPlatformCallBack();
    static void OnSelectPayPlatform(const LocalizedGoodsInfo& goods, const std::optional<PayPlatformInfo>& platform);
};
