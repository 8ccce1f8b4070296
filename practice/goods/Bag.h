#pragma once
#include "practice/Feature.h"

namespace practice {

/// How many of each row of the table item. On the wire an item's place in the bag is its row.
struct Bag {
    std::map<int, int> items;
};
DESCRIBE(Bag, items)

void AddItem(Player& player, int item, int count, Replies& replies);
/// Refuses when there are fewer.
void TakeItem(Player& player, int item, int count, Replies& replies);
}
