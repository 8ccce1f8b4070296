#pragma once
#include "client/platform/phone/BuryManager.h"
#include "engine/object/Str.h"

// What the statistics hear of shops. Only two of them count, and their "mystery shop" isn't `ShopInformation::Mystery`.
namespace ShopReports {
inline std::string Mark(int shop, std::string_view what) {
    return shop == 2 ? Str("mysteryShop_", what) : shop == 3 ? Str("resolveShop_", what) : "";
}
inline void Show(int shop) {
    if (const std::string mark = Mark(shop, "show"); !mark.empty())
        BuryManager::Send("game_event", mark, {{"action", "open"}});
}
inline void Buy(int shop, int goods, int count, int currency, int64_t price) {
    if (const std::string mark = Mark(shop, "buy"); !mark.empty())
        BuryManager::Send("game_event", mark,
                          {{"action", "buy"},
                           {"id", Str(goods)},
                           {"num", Str(count)},
                           {"currency_type", Str(currency)},
                           {"currency_count", Str(price)}});
}
}
