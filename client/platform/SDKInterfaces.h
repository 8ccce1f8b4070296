#pragma once
#include "client/platform/SDKRecords.h"
#include "engine/object/Registry.h"

// A service of the phone's platform is a class that the config names. It overrides what its channel needs; what the
// defaults answer does no harm.

class SDKInterfaceBase : public Tracked {
public:
    virtual ~SDKInterfaceBase() = default;
    /// Takes the members of the config that it knows.
    virtual void Configure(const Value& content) {
        if (const Value* name = content.Find("m_SDKName")) Read(*name, m_SDKName);
    }
    virtual void Init() {}
    /// On which systems it runs.
    virtual std::vector<std::string> GetPlatform() const;
    virtual void ExtraInit(const std::string&) {}

    std::string m_SDKName; // by which others find it
};

class LoginInterface : public SDKInterfaceBase {
public:
    virtual LoginPlatform GetLoginPlatform() const { return LoginPlatform::Tourist; }
    virtual void Login(const std::string&) {}
    virtual void LoginOut(const std::string&) {}

protected:
    void LoginCallBack(OnLoginInfo info) const;
};

class PayInterface : public SDKInterfaceBase {
public:
    void Init() override { m_SDKName = EnumName(GetStoreName()); }
    /// The goods as a JSON text; an empty one keeps those from before.
    void ExtraInit(const std::string& tag) override;
    virtual void ExtraInit() {}
    virtual StoreName GetStoreName() const { return StoreName::None; }
    virtual void Pay(const PayInfo&) {}
    virtual void ConfirmPay(const std::string& /*goodsID*/, const std::string& /*tag*/, const std::string& /*store*/) {}
    virtual std::optional<LocalizedGoodsInfo> GetGoodsInfo(const std::string& goodsID) const;
    virtual std::string GetUserID() const { return "userID"; }
    virtual const std::vector<LocalizedGoodsInfo>& GetAllGoodsInfo() const { return m_productDefinitions; }

protected:
    static void PayCallBack(const OnPayInfo& info);
    GoodsType GetGoodType(const std::string& goodID) const;

    std::vector<LocalizedGoodsInfo> m_productDefinitions;
};

class ADInterface : public SDKInterfaceBase {
public:
    virtual void LoadAD(ADType, const std::string&) {}
    virtual void PlayAD(ADType, const std::string&) {}
    virtual void CloseAD(ADType, const std::string&) {}
    virtual bool IsLoaded(ADType, const std::string&) { return true; }
};

class LogInterface : public SDKInterfaceBase {
public:
    using Datas = std::vector<std::pair<std::string, std::string>>;
    virtual void Log(const std::string& /*eventID*/, const Datas&) {}
    virtual void LogLogin(const std::string& /*accountID*/, const Datas&) {}
    virtual void LogLoginOut(const std::string& /*accountID*/) {}
    virtual void LogPay(const std::string& /*orderID*/, const std::string& /*goodsID*/, int /*count*/, float /*price*/,
                        const std::string& /*currency*/, const std::string& /*payment*/) {}
    virtual void LogPaySuccess(const std::string& /*orderID*/) {}
    virtual void LogRewardVirtualCurrency(float /*count*/, const std::string& /*reason*/) {}
    virtual void LogPurchaseVirtualCurrency(const std::string& /*goodsID*/, int /*num*/, float /*price*/) {}
    virtual void LogUseItem(const std::string& /*goodsID*/, int /*num*/) {}
};

class OtherSDKInterface : public SDKInterfaceBase {};

class RealNameInterface : public SDKInterfaceBase {
public:
    virtual void OnLogin(const std::string& /*userID*/) {}
    virtual void OnLogout() {}
    virtual RealNameStatus GetRealNameType() { return RealNameStatus::NotNeed; }
    virtual bool IsAdult() { return true; }
    virtual int GetTodayOnlineTime() { return -1; }
    virtual void StartRealNameAttestation() {}
    virtual void CheckPayLimit(int payAmount);
    virtual void LogPayAmount(int /*payAmount*/) {}
    virtual void RealNameLogoutCallBack();
};

/// Lets the config name these classes: `const bool s_known = AddSdkServices<A, B>();`
template<class... Services> bool AddSdkServices() {
    return (Registry<SDKInterfaceBase>::Add<Services>(TypeName<Services>()) && ...);
}
