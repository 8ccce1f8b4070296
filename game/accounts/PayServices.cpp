#include "client/accounts/JsonMessageProcessingController.h"
#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/tables/StringPlus.h"
#include "client/time/Timer.h"
#include "engine/device/WallClock.h"
#include "engine/object/Clock.h"
#include "game/accounts/PrePay.h"
#include "game/accounts/StorePayController.h"

// The stores that the config may name.

namespace {
const bool s_answers = AddAnswers<PrePay2Client>();

/// Reports a failure when nothing has come of a purchase for five seconds. A success may still follow.
class NoResponseGuard : public Tracked {
public:
    void Init() { SDKManager::PayCallBack().Add(*this, &NoResponseGuard::Hear); }
    void Start(const PayInfo& purchase, StoreName store) {
        m_hasResponse = false;
        Log::Warning("======StartLongTimeNoResponse=====  start  ===", Clock::Time());
        Timer::DelayCallBack(5, {this, [this, purchase, store, start = ++m_starts] {
                                     Log::Warning("======StartLongTimeNoResponse=====  end  ===",
                                                  StringPlus::StringByT(m_hasResponse), "=============", Clock::Time());
                                     if (!m_hasResponse && start == m_starts)
                                         SDKManager::PayCallBack()(OnPayInfo(purchase, false, store));
                                 }});
    }

private:
    void Hear(const OnPayInfo&) { m_hasResponse = true; }
    bool m_hasResponse = false;
    int m_starts = 0;
};

/// Asks for an order, and hands the answer on to the phone: once, and only for what is being bought.
class PrePayService : public PayInterface {
public:
    std::vector<std::string> GetPlatform() const override { return {"Android", "WindowsEditor"}; }
    void Init() override {
        PayInterface::Init();
        if (!SDKManager::IncludeThePayPlatform(GetStoreName())) return;
        if (!m_lines.service.empty()) Log::Warning("=========", m_lines.service, " Init===========");
        Listen();
    }
    void Pay(const PayInfo& purchase) override {
        Log::Warning("send ", m_lines.pay, "----message-----", purchase.goodsID);
        Ask(purchase, GetStoreName());
    }

protected:
    /// How the log names it.
    struct Lines {
        std::string_view service, pay, order = "=partnerId==";
    };
    explicit PrePayService(Lines lines) : m_lines(lines) {}

    void Listen() {
        GlobalEvent::AddTypeEvent<PrePay2Client>({*this, &PrePayService::OnPrePay});
        GlobalEvent::AddTypeEvent<UserLogin2Client>({*this, &PrePayService::GiveUp});
        GlobalEvent::AddTypeEvent<UserLogout2Client>({*this, &PrePayService::GiveUp});
    }
    void Ask(const PayInfo& purchase, StoreName store) {
        m_purchase = purchase;
        m_store = store;
        m_isPending = true;
        m_asked = Clock::Time();
        PrePay2Service::SendPrePayMsg(store, purchase.goodsID);
    }
    /// The order that the phone gets.
    virtual PayInfo Order(const PrePay2Client& answer) const {
        Log::Warning("OnPrePay=========：", answer.prepay_id, m_lines.order);
        const LocalizedGoodsInfo goods = GetGoodsInfo(answer.goodsID).value();
        return {.userID = GetUserID(),
                .goodsID = answer.goodsID,
                .goodsName = goods.localizedTitle,
                .storeName = std::string(EnumName(m_store)),
                .prepay_id = answer.prepay_id,
                .tag = "",
                .orderID = answer.mch_orderID,
                .price = m_purchase.price,
                .currency = goods.isoCurrencyCode};
    }
    /// False when the phone doesn't take it.
    virtual bool HandOver(const PayInfo& order) { return SDKManagerNew::Pay(order); }

    PayInfo m_purchase;
    StoreName m_store = StoreName::None;

private:
    void OnPrePay(const PrePay2Client& answer) {
        if (!m_isPending || answer.storeName != m_store || answer.goodsID != m_purchase.goodsID) return;
        m_isPending = false;
        if (Clock::Time() - m_asked >= StorePayController::Patience) return; // the player may be buying elsewhere
        if (answer.code != ErrorCodeDefine::Success) return Fail(answer.e);
        if (!GetGoodsInfo(answer.goodsID)) return Fail("No such goods");
        if (!HandOver(Order(answer))) Fail("The phone doesn't take the order");
    }
    /// After a new login the answer won't come any more, and after a logout nobody may pay.
    void GiveUp() {
        if (std::exchange(m_isPending, false)) Fail("The order got lost");
    }
    void Fail(const std::string& why) const {
        OnPayInfo info(m_purchase, false, m_store);
        info.error = why;
        PayCallBack(info);
    }

    const Lines m_lines;
    bool m_isPending = false;
    double m_asked = 0;
};

class WXPayClass : public PrePayService {
public:
    WXPayClass() : PrePayService({.service = "WXPayClass", .pay = ""}) {}

private:
    StoreName GetStoreName() const override { return StoreName::WX; }
    void Pay(const PayInfo& purchase) override {
        Log::Warning("send WXpay----message-----", purchase.goodsID, "price", purchase.price);
        Ask(purchase, StoreName::WX);
    }
    PayInfo Order(const PrePay2Client& answer) const override {
        PayInfo order = PrePayService::Order(answer);
        order.goodsName = m_purchase.goodsName;
        order.tag = answer.mch_orderID;
        order.orderID = answer.prepay_id;
        order.prepay_id.reset();
        order.storeName = "WeiXin";
        return order;
    }
};

class IAppPayClass : public PrePayService {
public:
    IAppPayClass() : PrePayService({.service = "IAppPayClass", .pay = "IAppPay", .order = "=prepay_id=="}) {}

private:
    StoreName GetStoreName() const override { return StoreName::IAppPay; }
    PayInfo Order(const PrePay2Client& answer) const override {
        PayInfo order = PrePayService::Order(answer);
        order.price = 0; // it knows the price from the order
        return order;
    }
};

class vivoPayClass : public PrePayService {
public:
    vivoPayClass() : PrePayService({.service = "vivoPayClass", .pay = "vivopay"}) {}

private:
    StoreName GetStoreName() const override { return StoreName::VIVO; }
};

class HuaWeiPayClass : public PrePayService {
public:
    HuaWeiPayClass() : PrePayService({.service = "", .pay = "HuaWeiPay"}) {}

private:
    StoreName GetStoreName() const override { return StoreName::HuaWei; }
    std::string GetUserID() const override { return m_purchase.userID; }
};

class UCPayClass : public PrePayService {
public:
    UCPayClass() : PrePayService({.service = "UC PayClass", .pay = "UC"}) {}

private:
    StoreName GetStoreName() const override { return StoreName::UC; }
    std::string GetUserID() const override { return m_purchase.userID; }
    void Init() override {
        PrePayService::Init();
        m_guard.Init();
    }
    bool HandOver(const PayInfo& order) override {
        m_guard.Start(m_purchase, StoreName::UC);
        return PrePayService::HandOver(order);
    }
    NoResponseGuard m_guard;
};

class P4399PayClass : public PayInterface {
    StoreName GetStoreName() const override { return StoreName::m4399; }
    std::vector<std::string> GetPlatform() const override { return {"Android", "WindowsEditor"}; }
    void Init() override {
        PayInterface::Init();
        if (!SDKManager::IncludeThePayPlatform(GetStoreName())) return;
        Log::Info("=========4399 PayClass Init===========");
        m_guard.Init();
    }
    void Pay(const PayInfo& purchase) override {
        Log::Info("DefaultIAPImplement.Pay :", purchase.goodsID);
        if (!SDKManagerNew::Pay(purchase)) throw std::runtime_error("the phone doesn't take the purchase");
        m_guard.Start(purchase, StoreName::m4399);
    }
    NoResponseGuard m_guard;
};

/// Serves every store that has no class of its own but wants an order first.
class PublicPayClass : public PrePayService {
public:
    PublicPayClass() : PrePayService({}) {}

private:
    void Init() override {
        m_SDKName = "PublicPayClass";
        Listen();
        m_guard.Init();
        SDKManager::GoodsInfoCallBack().Add(*this, &PublicPayClass::OnGoodsInfo);
    }
    std::string GetUserID() const override { return m_purchase.userID; }
    void ExtraInit() override {
        for (const LocalizedGoodsInfo& goods : m_productDefinitions) {
            Log::Warning("==============从sdk 获取商品信息：", goods.goodsID);
            SDKManagerNew::GetGoodsInfoFromSDK("", goods.goodsID);
        }
    }
    void Pay(const PayInfo& purchase) override {
        Log::Info("send publicPay message storeName ", purchase.storeName, " goodsID ", purchase.goodsID);
        const std::optional<StoreName> store = EnumByName<StoreName>(purchase.storeName);
        if (!store) throw std::runtime_error("no store is called \"" + purchase.storeName + "\"");
        Ask(purchase, *store);
    }
    PayInfo Order(const PrePay2Client& answer) const override {
        Log::Warning("OnPrePay=======partnerId==：", answer.prepay_id, "===", EnumName(answer.storeName));
        PayInfo order = m_purchase;
        order.orderID = answer.mch_orderID;
        order.prepay_id = answer.prepay_id;
        return order;
    }
    bool HandOver(const PayInfo& order) override {
        if (!SDKManager::GetPrePay(order.storeName) || !PrePayService::HandOver(order)) return false;
        m_guard.Start(m_purchase, m_store);
        return true;
    }
    void ConfirmPay(const std::string& goodsID, const std::string& orderID, const std::string& SDKName) override {
        Log::Info("ConfirmPay  : ", goodsID);
        SDKManagerNew::ClearPurchaseBySDK(SDKName, goodsID, orderID);
    }
    void OnGoodsInfo(const GoodsInfoFromSDK& info) {
        const auto found = std::ranges::find(m_productDefinitions, info.goodsId, &LocalizedGoodsInfo::goodsID);
        if (found == m_productDefinitions.end()) return;
        Log::Warning("GetGoodsInfoFromSDK =====id:", info.goodsId, "=====price:", info.localizedPriceString);
        found->localizedPriceString = info.localizedPriceString;
    }
    NoResponseGuard m_guard;
};

// Two stand-ins for a store, for use while a channel is being set up: every purchase succeeds. No config of a release
// names them.
class OppoPayClass : public PayInterface {
    StoreName GetStoreName() const override { return StoreName::OPPO; }
    void Pay(const PayInfo& purchase) override {
        Log::Info("DefaultIAPImplement.Pay :", purchase.goodsID);
        PayCallBack(OnPayInfo(purchase, true, StoreName::None));
    }
};

class DefaultIAPImplement : public PayInterface {
    void Pay(const PayInfo& purchase) override {
        Log::Info("DefaultIAPImplement.Pay :", purchase.goodsID);
        OnPayInfo info(purchase, true, StoreName::None);
        info.price = 0;
        PayCallBack(info);
    }
};

/// A store of which only the name is known.
class PayVeskIAPImplement : public PayInterface {
    StoreName GetStoreName() const override { return m_storeName; }
    void Configure(const Value& content) override {
        PayInterface::Configure(content);
        if (const Value* name = content.Find("storeName")) Read(*name, m_storeName);
    }
    StoreName m_storeName = StoreName::None;
};

const bool s_known = AddSdkServices<WXPayClass, IAppPayClass, vivoPayClass, HuaWeiPayClass, UCPayClass, P4399PayClass,
                                    PublicPayClass, OppoPayClass, DefaultIAPImplement, PayVeskIAPImplement>();
}

void PrePay2Service::SendPrePayMsg(StoreName storeName, const std::string& goodsID) {
    constexpr int EightHours = 8 * 3600;
    Log::Warning("支付发起时间", WallClock::Milliseconds() / 1000 + EightHours);
    JsonMessageProcessingController::SendMessage(PrePay2Service{.storeName = storeName, .goodsID = goodsID});
}
