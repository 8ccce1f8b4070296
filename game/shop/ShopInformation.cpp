#include "game/shop/ShopInformation.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/Fill.h"
#include "game/player/AttributeManager.h"
#include "game/player/Currencies.h"
#include "game/rewards/GetItemWindow.h"
#include "game/shop/ShopEvents.h"
#include "game/shop/ShopReports.h"
#include "message/proto/reward_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"

using namespace proto;

namespace {
constexpr int MostAtOnce = 99;

/// How often the player has bought what, by the shops.
struct Purchases : OfLogin<Purchases> {
    std::map<int, std::map<int, int>> all;

    /// Replaces what was known of the shop that was asked for, and of all others that the answer names. A server may
    /// leave out what was never bought.
    void Take(const GCShopInfoBuf& shops) {
        std::map<int, std::map<int, int>> told;
        if (const auto ask = Requests::Answered<CGShopInfoBuf>()) told.try_emplace(ask->shoptype());
        for (const ShopItemInfo& goods : shops.shopitemlist()) {
            const auto* row = DataBasePlus::GetDicInt<shop_itemsCSVData>().Find(goods.shopid());
            told[row ? row->shoptype : 0][goods.shopid()] = std::max(goods.buycount(), 0);
        }
        told.merge(all);
        all = std::move(told);
    }
};

/// Reports and shows what was bought, whatever screen is open by now. Only the order says how many.
void TakeDelivery(const GCShopBuyBuf& bought) {
    const auto order = Requests::Answered<CGShopBuyBuf>();
    if (const auto* row = DataBasePlus::GetDicInt<shop_itemsCSVData>().Find(bought.shopid())) {
        const int count = order ? order->count() : 1;
        if (order) ShopReports::Buy(row->shoptype, row->Id, count, row->sellitemid, int64_t{row->price} * count);
        GetItemWindow::OpenWindow(Goods(row).Contents(count));
    }
    if (order) ShopInformation::SendShopInfoNet(order->shoptype()); // not every server says how many are left
    EventFactoryClass::Broadcast(OP_CHANGE_BUY_SHOP_ITEM);
}

const ServerMessages s_messages{[] {
    On<GCShopInfoBuf>([](const GCShopInfoBuf& shops) {
        Purchases::Instance().Take(shops);
        EventFactoryClass::Broadcast(OP_CHANGE_SHOP_ITEM);
    });
    On<GCShopBuyBuf>(TakeDelivery);
}};
}

std::string Goods::Name() const {
    switch (m_row->itemtype) {
    case ACurrency: return IconFeatures::GetNameCurrency(m_row->itemid);
    case AnItem: return IconFeatures::GetNameArticle(m_row->itemid);
    case AHero: return IconFeatures::GetHeroName(m_row->itemid);
    default: return "";
    }
}
std::string Goods::Description() const {
    switch (m_row->itemtype) {
    case ACurrency: return IconFeatures::GetDescCurrency(m_row->itemid);
    case AnItem: return IconFeatures::GetDescArticle(m_row->itemid);
    case AHero: return IconFeatures::GetDescHero(m_row->itemid);
    default: return "";
    }
}
std::shared_ptr<Sprite> Goods::Picture() const {
    switch (m_row->itemtype) {
    case ACurrency: return IconFeatures::GetSpriteCurrency(m_row->itemid);
    case AnItem: return IconFeatures::GetSpriteArticle(m_row->itemid);
    case AHero: return IconFeatures::GetSpriteHeroAvatar(m_row->itemid);
    default: return nullptr;
    }
}
std::shared_ptr<Sprite> Goods::Frame() const {
    switch (m_row->itemtype) {
    case ACurrency: return IconFeatures::GetFrameCurrency(m_row->itemid);
    case AnItem: return IconFeatures::GetFrameArticle(m_row->itemid);
    case AHero: return IconFeatures::GetSpriteSmallFrameByHeroID(m_row->itemid);
    default: return nullptr;
    }
}
std::shared_ptr<Sprite> Goods::Currency() const { return IconFeatures::GetSpriteCurrency(m_row->sellitemid); }

RewardInfo Goods::Contents(int packs) const {
    RewardInfo contents;
    const int number = m_row->itemnum * packs;
    if (m_row->itemtype == ACurrency) {
        CurrencyInfo& currency = *contents.add_currencyrewardlist();
        currency.set_currency(m_row->itemid);
        currency.set_amount(number);
    } else if (m_row->itemtype == AnItem) {
        SimpleItemInfo& item = *contents.add_itemrewardlist();
        item.set_templateid(m_row->itemid);
        item.set_count(number);
    } else if (m_row->itemtype == AHero) {
        for (int hero = 0; hero < number; ++hero) contents.add_herorewardlist(m_row->itemid);
    }
    return contents;
}

std::optional<int> Goods::Bought() const {
    const std::map<int, int>& shop = Purchases::Instance().all[m_row->shoptype];
    const auto bought = shop.find(m_row->Id);
    return bought == shop.end() ? std::nullopt : std::optional(bought->second);
}
int Goods::Left() const { return m_row->limitcount - Bought().value_or(0); }
bool Goods::IsSoldOut() const { return m_row->limitcount != 0 && Bought() && Left() <= 0; }

bool Goods::IsLocked() const { return AttributeManager::HumanLevel().m_level < m_row->unlocklevel; }

std::string Goods::LimitText() const {
    constexpr int LockText = 79066;
    if (IsLocked()) return Fill(LanguageManage::GetLang(LockText), m_row->unlocklevel);
    if (m_row->limittype == NoLimit) return "";
    const int words = m_row->limittype == ADay ? 20198 : m_row->limittype == AWeek ? 20218 : 0;
    return Str(LanguageManage::GetLang(words), " (", Left(), "/", m_row->limitcount, ")");
}

int Goods::Owned() const {
    switch (m_row->sellitemid) {
    case Currencies::Gold: return AttributeManager::GetGoldCoin().amount;
    case Currencies::Diamonds: return AttributeManager::GetDiamond().amount;
    case Currencies::Stamina: return AttributeManager::GetVitality().m_nowValue;
    case Currencies::StarDust: return AttributeManager::GetHeroResolveCurrency().amount;
    default: return 0;
    }
}
bool Goods::CanPay(int count) const { return int64_t{m_row->price} * count <= Owned(); }

int Goods::MaxCount() const {
    int most = m_row->price > 0 ? Owned() / m_row->price : 1;
    if (m_row->limittype != NoLimit) most = std::min(most, Left());
    return std::clamp(most, 1, MostAtOnce);
}

void ShopInformation::SendShopInfoNet(int shopType) {
    CGShopInfoBuf ask;
    ask.set_timestamp(1);
    ask.set_shoptype(shopType);
    NetworkManager::Send(ask);
}

void ShopInformation::SendBuyShopInfoNet(int shopType, int goodsId, int count) {
    CGShopBuyBuf ask;
    ask.set_timestamp(1);
    ask.set_shoptype(shopType);
    ask.set_shopid(goodsId);
    ask.set_count(count);
    NetworkManager::Send(ask);
}

std::vector<Goods> ShopInformation::GetGoods(int shopType) {
    std::vector<Goods> goods;
    const auto table = DataBasePlus::GetDicInt<shop_itemsCSVData>();
    for (const shop_itemsCSVData& row : table)
        if (row.shoptype == shopType) goods.emplace_back(table.Find(row.Id));
    return goods;
}
