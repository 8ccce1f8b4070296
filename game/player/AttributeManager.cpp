#include "game/player/AttributeManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/time/DelayManager.h"
#include "engine/device/Preferences.h"
#include "engine/object/Log.h"
#include "game/player/CurrencyExpand.h"
#include "game/player/MainFuncLockManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tables/user.h"

using namespace proto;

namespace {
/// The player's numbers, and the events that tell of their changes.
struct Property {
    RoleProperty key;
    std::optional<EventCode<>> changed = {};
};
constexpr Property Properties[] = {
    {GOLD_ROLE_PROPERTY, OP_CHANGE_GOLDCOIN},
    {ALL_BOND_ROLE_PROPERTY, OP_CHANGE_DIAMOND},
    {HERO_RESOLVE_CURRENCY_ROLE_PROPERTY, OP_CHANGE_HERORESOLVE},
    {HERO_SHARED_CRYSTAL_CURRENCY_ROLE_PROPERTY},
    {RECOVER_POWER_MAX_ROLE_PROPERTY},
    {POWER_ROLE_PROPERTY, OP_CHANGE_VITALITY},
    {HERO_EXP_CURRENCY_ROLE_PROPERTY, OP_CHANGE_EXPERIENCE},
    {HERO_NUM_ROLE_PROPERTY},
    {LEVEL_ROLE_PROPERTY},
    {EXP_ROLE_PROPERTY},
    {SHARED_CRYSTAL_MAX_ROLE_PROPERTY},
    {SHARED_CRYSTAL_NUM_ROLE_PROPERTY},
};

template<class Request> void Ask() {
    Request request;
    request.set_timestamp(1);
    NetworkManager::Send(request);
}

/// Reports each installation once.
void TellFirstOpen() {
    if (Preferences::GetInt("firstGame") == 1) return;
    BuryManager::Send("game_event", "firstGame", {{"action", "first_open"}, {"type", "new_user"}});
    Preferences::SetInt("firstGame", 1);
}
}

int32_t AttributeManager::Number(int property) {
    const auto& numbers = Instance().m_numbers;
    const auto found = numbers.find(property);
    return found == numbers.end() ? 0 : found->second;
}

::HumanLevel AttributeManager::HumanLevel() { return {Number(LEVEL_ROLE_PROPERTY), Number(EXP_ROLE_PROPERTY)}; }
::Vitality AttributeManager::GetVitality() {
    return {Number(POWER_ROLE_PROPERTY), Number(RECOVER_POWER_MAX_ROLE_PROPERTY)};
}
CrystalHelper AttributeManager::Crystal() {
    return {Number(SHARED_CRYSTAL_MAX_ROLE_PROPERTY), Number(SHARED_CRYSTAL_NUM_ROLE_PROPERTY)};
}

CurrencyBase AttributeManager::GetGoldCoin() { return {Number(GOLD_ROLE_PROPERTY), CurrencyExpand::GetCurrencyStr}; }
CurrencyBase AttributeManager::GetDiamond() {
    return {Number(ALL_BOND_ROLE_PROPERTY), [](int32_t amount) { return Str(amount); }};
}
CurrencyBase AttributeManager::experience() {
    return {Number(HERO_EXP_CURRENCY_ROLE_PROPERTY), CurrencyExpand::GetCurrencyString};
}
CurrencyBase AttributeManager::GetHeroResolveCurrency() {
    return {Number(HERO_RESOLVE_CURRENCY_ROLE_PROPERTY), CurrencyExpand::GetCurrencyStr};
}
CurrencyBase AttributeManager::GetHeroSharedCrystalCurrency() {
    return {Number(HERO_SHARED_CRYSTAL_CURRENCY_ROLE_PROPERTY), CurrencyExpand::GetCurrencyStr};
}

int32_t AttributeManager::GetCardBackpackLmitNum() { return Number(HERO_NUM_ROLE_PROPERTY); }
std::string AttributeManager::GetCardBackpackLmitString() { return Str("/ ", GetCardBackpackLmitNum()); }
bool AttributeManager::Recharge_flag() { return MainFuncLockManager::IsOpen(403); }

void AttributeManager::Take(const GCPropertyChangedStringBuf& change) {
    const auto& properties = change.properties();
    const auto name = properties.find(NAME_ROLE_PROPERTY);
    std::vector<EventCode<>> events; // all is stored before anybody hears of it
    if (Identify(change.roleuuid() ? change.roleuuid() : m_uuid, name == properties.end() ? m_name : name->second))
        events.push_back(OP_PLAYER_KNOWN);
    for (const auto& [key, changed] : Properties) {
        const auto text = properties.find(key);
        if (text == properties.end()) continue;
        if (const std::optional<int32_t> number = ParseNumber<int32_t>(text->second)) {
            m_numbers[key] = *number;
            if (changed) events.push_back(*changed);
        } else {
            Log::Error("the player's property ", key, " is no number: ", text->second);
        }
    }
    for (const EventCode<>& event : events) EventFactoryClass::Broadcast(event);
    EventFactoryClass::Broadcast(OP_CHANGE_ATTRIBUTE_STRING);
    TellFirstOpen();
}

void AttributeManager::Take(const GCChangeNameBuf& answer) {
    if (Identify(m_uuid, answer.name())) EventFactoryClass::Broadcast(OP_PLAYER_KNOWN);
}

bool AttributeManager::Identify(int64_t uuid, std::string name) {
    const auto before = std::pair(std::exchange(m_uuid, uuid), std::exchange(m_name, std::move(name)));
    return before != std::pair(m_uuid, m_name);
}

int32_t HumanLevel::GetLevelExp(int32_t level) {
    const auto levels = DataBasePlus::GetDicInt<userCSVData>();
    const userCSVData* row = levels.Find(level);
    return row ? row->expvalue : 0;
}

void Vitality::SendPowerTipsNet() { Ask<CGPowerTipsBuf>(); }
void Vitality::SendOpenBuyPowerDlgNet() { Ask<CGOpenBuyPowerDlgBuf>(); }
void Vitality::SendBuyPowerNet() { Ask<CGBuyPowerBuf>(); }

namespace {
/// Asks again when the next point of stamina is due. The point itself comes as a property.
void WaitForVitality(const GCPowerTipsBuf& times) {
    constexpr const char* PowerTipsNet = "PowerTipsNet";
    DelayManager::Cancel(PowerTipsNet);
    const int64_t seconds = std::max<int64_t>(times.nextrecovertime() / 1000, 1);
    if (times.finishrecovertime() > 0)
        DelayManager::Call(PowerTipsNet, UnscaledSeconds(static_cast<float>(seconds)), Vitality::SendPowerTipsNet);
}

const ServerMessages s_messages{[] {
    On<GCPropertyChangedStringBuf>([](const GCPropertyChangedStringBuf& change) {
        if (change.roletype() != HERO) AttributeManager::Instance().Take(change);
    });
    On<GCPropertyChangedNumberBuf>([](const GCPropertyChangedNumberBuf& change) {
        Log::Error("获取数值\n", MessageText(change)); // servers send them as strings
    });
    On<GCPowerTipsBuf>([](const GCPowerTipsBuf& times) {
        WaitForVitality(times);
        EventFactoryClass::Broadcast(OP_CHANGE_POWER_TIP);
    });
    Login::Returned().Add(&Vitality::SendPowerTipsNet); // the moment may have passed during the break
    On<GCLevelUpBuf>([](const GCLevelUpBuf&) {
        BuryManager::Send("game_user_level_up", "game_user_level", {{"action", "lv_up"}});
        EventFactoryClass::Broadcast(OP_CHANGE_LEVEL_UP);
    });
}};
}
