#include "client/platform/SDKInterfaces.h"
#include "client/platform/SDKManager.h"
#include "engine/device/Device.h"
#include "engine/object/Log.h"

// Kinds of services that a config may switch off by name.
namespace {
struct NullADSDKClass : ADInterface {};
struct NullLogSDKClass : LogInterface {};
struct NullOtherSDKClass : OtherSDKInterface {};
struct NullRealNameInterface : RealNameInterface {};
const bool s_known = AddSdkServices<NullADSDKClass, NullLogSDKClass, NullOtherSDKClass, NullRealNameInterface>();

const LocalizedGoodsInfo* Find(const std::vector<LocalizedGoodsInfo>& goods, const std::string& id) {
    const auto found = std::ranges::find(goods, id, &LocalizedGoodsInfo::goodsID);
    return found == goods.end() ? nullptr : &*found;
}
}

std::vector<std::string> SDKInterfaceBase::GetPlatform() const { return {Device::Facts().platform}; }

void LoginInterface::LoginCallBack(OnLoginInfo info) const {
    info.loginPlatform = GetLoginPlatform();
    SDKManager::LoginCallBack()(info);
}

void PayInterface::ExtraInit(const std::string& tag) {
    if (!tag.empty()) m_productDefinitions = ReadAs<std::vector<LocalizedGoodsInfo>>(ParseJson(tag));
    ExtraInit();
}

std::optional<LocalizedGoodsInfo> PayInterface::GetGoodsInfo(const std::string& goodsID) const {
    const LocalizedGoodsInfo* goods = Find(m_productDefinitions, goodsID);
    return goods ? std::optional(*goods) : std::nullopt;
}

void PayInterface::PayCallBack(const OnPayInfo& info) { SDKManager::PayCallBack()(info); }

GoodsType PayInterface::GetGoodType(const std::string& goodID) const {
    if (const LocalizedGoodsInfo* goods = Find(m_productDefinitions, goodID)) return goods->goodsType;
    Log::Error(" pay productDefinitions goodID is not foundid: ", goodID, " count: ", m_productDefinitions.size());
    return GoodsType::NORMAL;
}

void RealNameInterface::CheckPayLimit(int payAmount) { SDKManager::PayLimitCallBack()(false, payAmount); }
void RealNameInterface::RealNameLogoutCallBack() { SDKManager::RealNameLogoutCallBack()(); }
