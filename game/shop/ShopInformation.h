#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace proto {
class RewardInfo;
}
class Sprite;
struct shop_itemsCSVData;

/// A row of the shops' goods, and how much of it this player may still buy.
class Goods {
public:
    /// What the column `itemtype` says it is.
    enum Kind { ACurrency = 1, AnItem = 2, AHero = 3 };
    /// For how long `limittype` says that its limit holds.
    enum Limit { NoLimit = 0, ADay = 1, AWeek = 2 };

    explicit Goods(const shop_itemsCSVData* row) : m_row(row) {}

    const shop_itemsCSVData& Row() const { return *m_row; }
    std::string Name() const;
    std::string Description() const;
    std::shared_ptr<Sprite> Picture() const;
    /// Around the picture, by the quality of what is sold.
    std::shared_ptr<Sprite> Frame() const;
    std::shared_ptr<Sprite> Currency() const;
    /// What so many packs bring.
    proto::RewardInfo Contents(int packs) const;
    /// How often the player has bought it in this day or week, if the server counts that.
    std::optional<int> Bought() const;
    int Left() const;
    bool IsSoldOut() const;
    /// The player's level is too low.
    bool IsLocked() const;
    /// Such as "每日限購 (3/5)", or "10級解鎖"; empty without a limit.
    std::string LimitText() const;
    /// How many the player can pay and may buy, 1 to 99.
    int MaxCount() const;
    bool CanPay(int count) const;

private:
    int Owned() const;
    const shop_itemsCSVData* m_row;
};

/// The shops, by the ids of the table "shop". OP_CHANGE_SHOP_ITEM tells of their goods' state, OP_CHANGE_BUY_SHOP_ITEM
/// of a purchase.
struct ShopInformation {
    static constexpr int Mystery = 1, Disenchant = 3;

    static void SendShopInfoNet(int shopType);
    static void SendBuyShopInfoNet(int shopType, int goodsId, int count);
    static std::vector<Goods> GetGoods(int shopType);
};
