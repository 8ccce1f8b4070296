#pragma once
#include "client/messaging/Login.h"
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

namespace proto {
class GCBagUpdateBuf;
class GCItemUpdateBuf;
class GCRemoveItemBuf;
}

/// All that the player has of one thing.
struct BagEntry {
    int id = 0; // a row of the table "item"
    int count = 0;
    int bagId = 0, index = 0; // its place at the server
    std::string uuid;
};

/// What the player has in the bag. OP_BAG_ITEM_UPDATA tells of changes.
class BagManager : public OfLogin<BagManager> {
public:
    using Key = std::tuple<std::string, int, int>; // tells one thing from all others

    static int GetItemNum(int id);
    static std::string GetItemName(int id);

    /// What the bag shows, in the order of the table.
    const std::vector<BagEntry>& Entries() const { return m_entries; }
    /// Null when the player has none of it.
    const BagEntry* Find(int id) const;
    /// Whether there are enough of these chips for a hero.
    static bool IsComplete(const BagEntry& entry);
    /// Whether some chips are.
    bool IsShowRedDot() const;

    /// Things that came since the player last looked at them. What is chosen stays new until the next choice.
    bool IsNew(int id) const { return m_newItems.contains(id); }
    void Select(int id);
    int Selected() const { return m_selected; }

    void OnSellItem(int id, int count) const;
    /// All of what is chosen.
    void OnUseItem() const;

    // What the server sends.
    void InitData(const proto::GCBagUpdateBuf& bag);
    void ChangeItemInfo(const proto::GCItemUpdateBuf& update);
    void RemoveItem(const proto::GCRemoveItemBuf& removal);
    /// Adds what this device remembers of the player.
    void ReadNewItems();

private:
    template<class Order> void SendOrders(int id, int count) const;
    template<class Condition> BagEntry* Record(Condition isIt);
    void Forget(const std::set<Key>& gone);
    void Rebuild();
    void Recount(int id);
    void Count(const BagEntry& record);
    void Sort();
    void SaveNewItems() const;

    std::map<int, std::vector<BagEntry>> m_records; // by bag, as the server has them
    std::vector<BagEntry> m_entries;                // one for each thing that is shown
    std::map<int, bool> m_newItems;                 // whether they were looked at
    int m_selected = 0;
};
