#include "practice/goods/Shop.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Gift.h"
#include "tables/shop_items.h"

using namespace proto;

namespace practice {
namespace {
enum GoodsKind { ACurrency = 1, AnItem = 2, AHero = 3 };
enum Limit { NoLimit = 0, ADay = 1, AWeek = 2 };

// Texts of sys_lang_sheet that the protocol has no names for.
constexpr int LevelTooLow = 24011, MissionMissing = 24012;

struct Purchases {
    std::map<int, int> today, thisWeek; // by goods
    int week = 0;
};
DESCRIBE(Purchases, today, thisWeek, week)

int& Count(Player& player, const shop_itemsCSVData& goods) {
    Purchases& purchases = player.Of<Purchases>();
    return (goods.limittype == AWeek ? purchases.thisWeek : purchases.today)[goods.Id];
}

/// Of all shops, as the answer doesn't say which one it is about and several may be open. Goods without a limit have no
/// record: clients would call them sold out.
void Tell(Player& player, Replies& replies) {
    GCShopInfoBuf answer;
    for (const shop_itemsCSVData& goods : DataBasePlus::GetDicInt<shop_itemsCSVData>()) {
        if (goods.limittype == NoLimit) continue;
        ShopItemInfo& info = *answer.add_shopitemlist();
        info.set_shopid(goods.Id);
        info.set_buycount(Count(player, goods));
    }
    answer.set_remainrefreshtime(player.world.UntilTomorrow());
    replies.Add(answer);
}

void Open(Player& player, const CGShopInfoBuf&, Replies& replies) { Tell(player, replies); }

void Buy(Player& player, const CGShopBuyBuf& ask, Replies& replies) {
    const auto* goods = DataBasePlus::GetDicInt<shop_itemsCSVData>().Find(ask.shopid());
    if (!goods || ask.count() < 1) throw Refused(ITEM_NOT_EXIST_LANG_TYPE);
    if (player.Of<Profile>().level < goods->unlocklevel) throw Refused(LevelTooLow, {Str("4|", goods->unlocklevel)});
    if (goods->unlockmission && !HasWon(player, goods->unlockmission)) throw Refused(MissionMissing);
    if (goods->limittype != NoLimit) {
        int& bought = Count(player, *goods);
        if (ask.count() > goods->limitcount - bought) throw Refused(SHOP_SELL_FAIL_LANG_TYPE);
        bought += ask.count();
    }
    player.Pay(goods->sellitemid, int64_t{goods->price} * ask.count());
    const int number = goods->itemnum * ask.count();
    Gift gift;
    if (goods->itemtype == ACurrency) gift.currency[goods->itemid] = number;
    if (goods->itemtype == AnItem) gift.item[goods->itemid] = number;
    if (goods->itemtype == AHero) gift.hero.assign(static_cast<size_t>(number), goods->itemid);
    Give(player, gift, replies);
    GCShopBuyBuf answer;
    answer.set_shopid(goods->Id);
    replies.Add(answer);
    Tell(player, replies);
    Announce(player, Bought{goods->Id, ask.count()}, replies);
}

void BeginDay(Player& player, const NewDay&, Replies&) {
    Purchases& purchases = player.Of<Purchases>();
    purchases.today.clear();
    const int week = (player.world.Today() + 3) / 7; // they begin on Mondays
    if (std::exchange(purchases.week, week) != week) purchases.thisWeek.clear();
}

const Feature s_shop{Open, Buy, BeginDay};
}

int TimesBought(Player& player, int goods) {
    return Count(player, DataBasePlus::GetDicInt<shop_itemsCSVData>().At(goods));
}
}
