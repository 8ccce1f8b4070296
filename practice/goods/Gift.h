#pragma once
#include "practice/Feature.h"

namespace proto {
class RewardInfo;
}

namespace practice {

/// What a player gets, as the files in `data/` write it: {"currency": {"2": 400}, "item": {"1003": 1}, "hero": [104]}.
struct Gift {
    std::map<int, int64_t> currency;   // by the rows of client_currency
    std::map<int, int> item;           // by the rows of item
    std::map<int, int64_t> experience; // by the rows of client_exp
    std::vector<int> hero;             // rows of character

    Gift& operator+=(const Gift& more);
};
DESCRIBE(Gift, currency, item, experience, hero)

/// The gift of that number in rewards.json; empty when there is none.
const Gift& Reward(int number);

/// How messages show a gift.
proto::RewardInfo Show(const Gift& gift);

/// Puts all of it where it belongs and tells the player's client: of items, heroes and a new level. The return value is
/// for answers that name the gift.
proto::RewardInfo Give(Player& player, const Gift& gift, Replies& replies);

/// The player reached another level.
struct LevelReached {
    int level;
};
}
