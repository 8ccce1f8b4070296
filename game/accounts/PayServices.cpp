#include "client/accounts/JsonMessageProcessingController.h"
#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/time/Timer.h"
#include "game/accounts/PrePay.h"
#include "game/accounts/StorePayController.h"

// The stores that the config may name.

namespace {
const bool s_answers = AddAnswers<PrePay2Client>();

/// Reports a failure when nothing has come of a purchase for five seconds. A success may still follow.
class NoResponseGuard : public Tracked {
public:
    void Init() { StorePayController::OnPayCallBack().Add(*this, &NoResponseGuard::Hear); }
    void Start(const PayInfo& purchase, StoreName store) {
        m_hasResponse = false;
        Timer::DelayCallBack(5, {this, [this, purchase, store] {
                                     if (!m_hasResponse) SDKManager::PayCallBack()(OnPayInfo(purchase, false, store));
                                 }});
    }

private:
    void Hear() { m_hasResponse = true; }
    bool m_hasResponse = false;
};

/// Asks for an order, and hands the answer on to the phone: once, and only for what is being bought.
class PrePayService : public PayInterface {
public:
    std::vector<std::string> GetPlatform() const override { return {"Android", "WindowsEditor"}; }
    void Init() override {
        PayInterface::Init();
        if (SDKManager::IncludeThePayPlatform(GetStoreName())) Listen();
    }
    void Pay(const PayInfo& purchase) override { Ask(purchase, GetStoreName()); }

protected:
    void Listen() {
        GlobalEvent::AddTypeEvent<PrePay2Client>({*this, &PrePayService::OnPrePay});
        GlobalEvent::AddTypeEvent<UserLogin2Client>({*this, &PrePayService::OnLogin});
    }
    void Ask(const PayInfo& purchase, StoreName store) {
        m_purchase = purchase;
        m_store = store;
        m_isPending = true;
        PrePay2Service::SendPrePayMsg(store, purchase.goodsID);
    }
    /// What the phone gets to pay.
    virtual PayInfo Order(const PrePay2Client& answer) const {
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
    virtual void HandOver(const PayInfo& order) { SDKManagerNew::Pay(order); }

    PayInfo m_purchase;
    StoreName m_store = StoreName::None;

private:
    void OnPrePay(const PrePay2Client& answer) {
        if (!m_isPending || answer.storeName != m_store || answer.goodsID != m_purchase.goodsID) return;
        m_isPending = false;
        if (answer.code != ErrorCodeDefine::Success) return Fail(answer.e);
        if (!GetGoodsInfo(answer.goodsID)) return Fail("No such goods");
        HandOver(Order(answer));
    }
    /// Whoever comes back after a lost link won't hear the answer any more.
    void OnLogin() {
        if (std::exchange(m_isPending, false)) Fail("The order got lost");
    }
    void Fail(const std::string& why) const {
        OnPayInfo info(m_purchase, false, m_store);
        info.error = why;
        PayCallBack(info);
    }

    bool m_isPending = false;
};

class WXPayClass : public PrePayService {
    StoreName GetStoreName() const override { return StoreName::WX; }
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
    StoreName GetStoreName() const override { return StoreName::IAppPay; }
    PayInfo Order(const PrePay2Client& answer) const override {
        PayInfo order = PrePayService::Order(answer);
        order.price = 0; // it knows the price from the order
        return order;
    }
};

class vivoPayClass : public PrePayService {
    StoreName GetStoreName() const override { return StoreName::VIVO; }
};

class HuaWeiPayClass : public PrePayService {
    StoreName GetStoreName() const override { return StoreName::HuaWei; }
    std::string GetUserID() const override { return m_purchase.userID; }
};

class UCPayClass : public PrePayService {
    StoreName GetStoreName() const override { return StoreName::UC; }
    std::string GetUserID() const override { return m_purchase.userID; }
    void Init() override {
        PrePayService::Init();
        m_guard.Init();
    }
    void HandOver(const PayInfo& order) override {
        m_guard.Start(m_purchase, StoreName::UC);
        PrePayService::HandOver(order);
    }
    NoResponseGuard m_guard;
};

class P4399PayClass : public PayInterface {
    StoreName GetStoreName() const override { return StoreName::m4399; }
    std::vector<std::string> GetPlatform() const override { return {"Android", "WindowsEditor"}; }
    void Init() override {
        PayInterface::Init();
        m_guard.Init();
    }
    void Pay(const PayInfo& purchase) override {
        m_guard.Start(purchase, StoreName::m4399);
        SDKManagerNew::Pay(purchase);
    }
    NoResponseGuard m_guard;
};

/// Serves every store that has no class of its own but wants an order first.
class PublicPayClass : public PrePayService {
    void Init() override {
        m_SDKName = "PublicPayClass";
        Listen();
        m_guard.Init();
        SDKManager::GoodsInfoCallBack().Add(*this, &PublicPayClass::OnGoodsInfo);
    }
    std::string GetUserID() const override { return m_purchase.userID; }
    void ExtraInit() override {
        for (const LocalizedGoodsInfo& goods : m_productDefinitions)
            SDKManagerNew::GetGoodsInfoFromSDK("", goods.goodsID);
    }
    void Pay(const PayInfo& purchase) override {
        if (const std::optional<StoreName> store = EnumByName<StoreName>(purchase.storeName))
            return Ask(purchase, *store);
        OnPayInfo info(purchase, false, StoreName::None);
        info.error = "No such store";
        PayCallBack(info);
    }
    PayInfo Order(const PrePay2Client& answer) const override {
        PayInfo order = m_purchase;
        order.orderID = answer.mch_orderID;
        order.prepay_id = answer.prepay_id;
        return order;
    }
    void HandOver(const PayInfo& order) override {
        PrePayService::HandOver(order);
        m_guard.Start(m_purchase, m_store);
    }
    void ConfirmPay(const std::string& goodsID, const std::string& orderID, const std::string& SDKName) override {
        SDKManagerNew::ClearPurchaseBySDK(SDKName, goodsID, orderID);
    }
    void OnGoodsInfo(const GoodsInfoFromSDK& info) {
        const auto found = std::ranges::find(m_productDefinitions, info.goodsId, &LocalizedGoodsInfo::goodsID);
        if (found != m_productDefinitions.end()) found->localizedPriceString = info.localizedPriceString;
    }
    NoResponseGuard m_guard;
};

/// Stands in for a store while a channel is being set up: whoever pays there has paid. No config of a release names it.
class OppoPayClass : public PayInterface {
    StoreName GetStoreName() const override { return StoreName::OPPO; }
    void Pay(const PayInfo& purchase) override { PayCallBack(OnPayInfo(purchase, true, StoreName::None)); }
};
class DefaultIAPImplement : public PayInterface {
    void Pay(const PayInfo& purchase) override {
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
    JsonMessageProcessingController::SendMessage(PrePay2Service{.storeName = storeName, .goodsID = goodsID});
}
