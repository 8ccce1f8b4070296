#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Gift.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
#include "tables/cardchip.h"
#include "tables/item.h"

using namespace proto;

namespace practice {
namespace {
constexpr int NotForUse = 24010; // in sys_lang_sheet; the protocol has no name for it

/// What one of an item brings when it is used: a gift, one of several, or so many draws.
struct Use : Gift {
    std::vector<Gift> any;
    int recruit = 0;
};
DESCRIBE_MORE(Use, Gift, any, recruit)

const itemCSVData& RowOf(int item) {
    const auto* row = DataBasePlus::GetDicInt<itemCSVData>().Find(item);
    if (!row) throw Refused(ITEM_NOT_EXIST_LANG_TYPE);
    return *row;
}

/// How many of a stack can be used until there is no room for more heroes. Refuses when not even one can.
int Fitting(Player& player, int count, int heroesOfOne) {
    const int room = FreePlaces(player) / heroesOfOne;
    if (room < 1) throw Refused(NoRoomForHeroes);
    return std::min(count, room);
}

/// Enough chips make a hero.
void Compose(Player& player, const cardchipCSVData& chip, int count, Replies& replies) {
    const int complete = count / static_cast<int>(chip.requirecount);
    if (complete < 1) throw Refused(COMMON_NOT_ENOUGH_LANG_TYPE, {Str("2|", chip.Id)});
    const int heroes = Fitting(player, complete, 1);
    TakeItem(player, chip.Id, heroes * static_cast<int>(chip.requirecount), replies);
    for (int i = 0; i < heroes; ++i) AddHero(player, StringPlus::TByString<int>(chip.heroid), CLIP_GIVE, replies);
}

void UseItem(Player& player, const CGUseItemBuf& ask, Replies& replies) {
    const int item = ask.index();
    int count = ask.count();
    if (const auto* chip = DataBasePlus::GetDicInt<cardchipCSVData>().Find(item))
        return Compose(player, *chip, count, replies);
    const auto& uses = Data<std::map<int, Use>>("people", "use");
    const auto use = uses.find(item);
    if (use == uses.end() || !RowOf(item).canused) throw Refused(NotForUse);
    if (use->second.recruit) count = Fitting(player, count, use->second.recruit);
    TakeItem(player, item, count, replies);
    Gift gift;
    for (int i = 0; i < count; ++i) {
        gift += use->second;
        if (!use->second.any.empty()) gift += player.world.Pick(use->second.any);
    }
    Give(player, gift, replies);
    if (use->second.recruit) Recruit(player, 1, use->second.recruit * count, replies);
}

void Sell(Player& player, const CGSellItemBuf& ask, Replies& replies) {
    const itemCSVData& row = RowOf(ask.index());
    if (!row.canselled) throw Refused(INVAILD_SELL_ITEM_LANG_TYPE);
    TakeItem(player, ask.index(), ask.count(), replies);
    Give(player, {.currency = {{Gold, int64_t{row.sellprice} * ask.count()}}}, replies);
}

const Feature s_usingItems{UseItem, Sell};
}
}
