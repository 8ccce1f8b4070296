#include "practice/goods/Bag.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "tables/item.h"

using namespace proto;

namespace practice {
namespace {
CommonItemInfo Show(int item, int count) {
    CommonItemInfo info;
    info.set_uuid(Str(item));
    info.set_templateid(item);
    info.set_index(item);
    info.set_count(count);
    if (const itemCSVData* row = DataBasePlus::GetDicInt<itemCSVData>().Find(item)) {
        info.set_bagid(static_cast<int>(row->bagid));
        info.set_itemtype(static_cast<int>(row->itemtypeid));
        info.set_rarity(static_cast<int>(row->rarityid));
        info.set_orderid(static_cast<int>(row->orderid));
        info.mutable_singleprice()->set_currency(Gold);
        info.mutable_singleprice()->set_amount(row->sellprice);
    }
    return info;
}

void ShowBag(Player& player, GCBagUpdateBuf& bag) {
    bag.set_bagid(1);
    for (const auto& [item, count] : player.Of<Bag>().items) *bag.add_items() = Show(item, count);
}

const Feature s_bag{ShowBag};
}

void AddItem(Player& player, int item, int count, Replies& replies) {
    int& held = player.Of<Bag>().items[item];
    held += count;
    GCItemUpdateBuf update;
    *update.mutable_item() = Show(item, held);
    replies.Add(update);
}

void TakeItem(Player& player, int item, int count, Replies& replies) {
    auto& items = player.Of<Bag>().items;
    const auto held = items.find(item);
    if (count < 1 || held == items.end() || held->second < count)
        throw Refused(COMMON_NOT_ENOUGH_LANG_TYPE, {Str("2|", item)});
    if (held->second > count) return AddItem(player, item, -count, replies);
    items.erase(held);
    GCRemoveItemBuf gone;
    gone.set_uuid(Str(item));
    gone.set_bagid(Show(item, 0).bagid());
    gone.set_index(item);
    replies.Add(gone);
}
}
