#pragma once
#include "client/app/Singleton.h"
#include <map>

namespace proto {
class CommonItemInfo;
class GCBagUpdateBuf;
}

/// What the player has in the bag, by the ids of the table "item". OP_BAG_ITEM_UPDATA tells of changes.
class BagManager : public Singleton<BagManager> {
public:
    static int GetItemNum(int id);

    // What the server sends.
    void InitData(const proto::GCBagUpdateBuf& bag);
    void ChangeItemInfo(const proto::CommonItemInfo& item);
    void RemoveItem(int index);

private:
    struct Stack {
        int count = 0, index = 0; // its place in the server's bag
    };
    std::map<int, Stack> m_stacks;
};
