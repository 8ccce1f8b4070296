#pragma once
#include "client/messaging/Login.h"
#include <string>
#include <unordered_map>

namespace proto {
class GCChangeNameBuf;
class GCPropertyChangedStringBuf;
}

/// How much the player has of a currency.
struct CurrencyBase {
    int32_t amount = 0;
    std::string (*text)(int32_t) = nullptr;

    int32_t GetCurrency() const { return amount; }
    std::string GetCurrencyStr() const { return text(amount); }
};

/// Stamina. It may stand above the maximum, up to which it comes back by itself.
struct Vitality {
    int32_t m_nowValue = 0, m_maxValue = 0;

    /// Asks when the next point is due. The client then asks again at that moment, until all is back.
    static void SendPowerTipsNet();
    /// Asks what more of it costs; BuyVitalityWindow opens on the answer.
    static void SendOpenBuyPowerDlgNet();
    static void SendBuyPowerNet();
};

struct HumanLevel {
    int32_t m_level = 0, m_exp = 0; // experience within the level

    /// What the level takes; 0 for one that the table "user" lacks.
    static int32_t GetLevelExp(int32_t level);
};

/// The places of the shared crystal: how many there are, and how many the player has opened.
struct CrystalHelper {
    int32_t m_maxLattice = 0, m_nowLattice = 0;
};

/// The player, as the server last told. All is 0 or empty before that.
///
///     Root().coin_txt->SetText(AttributeManager::GetGoldCoin().GetCurrencyStr());
class AttributeManager : public OfLogin<AttributeManager> {
public:
    static const std::string& Name() { return Instance().m_name; }
    static int64_t UUID() { return Instance().m_uuid; }
    static ::HumanLevel HumanLevel();
    static ::Vitality GetVitality();

    static CurrencyBase GetGoldCoin();
    static CurrencyBase GetDiamond();
    /// What heroes are raised with.
    static CurrencyBase experience();
    /// What resolved heroes leave.
    static CurrencyBase GetHeroResolveCurrency();
    static CurrencyBase GetHeroSharedCrystalCurrency();

    static CrystalHelper Crystal();
    /// How many heroes the player may hold, and the same as "/ 100".
    static int32_t GetCardBackpackLmitNum();
    static std::string GetCardBackpackLmitString();
    /// Whether the player may buy diamonds.
    static bool Recharge_flag();

    // What the server sends.
    void Take(const proto::GCPropertyChangedStringBuf& change);
    void Take(const proto::GCChangeNameBuf& answer);

private:
    /// Whether it is somebody else than before.
    bool Identify(int64_t uuid, std::string name);
    /// 0 for what has not come yet.
    static int32_t Number(int property);

    std::string m_name;
    int64_t m_uuid = 0;
    std::unordered_map<int, int32_t> m_numbers; // by RoleProperty
};
