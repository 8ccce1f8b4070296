#include "game/bag/BagManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/values/MathPlus.h"
#include "engine/object/Log.h"
#include "game/badges/BadgeEvents.h"
#include "game/badges/RedDotManage.h"
#include "game/bag/BagEvents.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tables/cardchip.h"
#include "tables/item.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCBagUpdateBuf>(&BagManager::InitData);
    On<GCItemUpdateBuf>(&BagManager::ChangeItemInfo);
    On<GCRemoveItemBuf>(&BagManager::RemoveItem);
    EventFactoryClass::AddListener(OP_PLAYER_KNOWN, [] { BagManager::Instance().ReadNewItems(); });
    EventFactoryClass::AddListener(OP_GET_RED_POINT, [] {
        if (BagManager::Instance().IsShowRedDot()) RedDotManage::Set(BAG, true);
    });
}};

const itemCSVData* Row(int id) { return DataBasePlus::GetDicInt<itemCSVData>().Find(id); }
BagEntry EntryOf(const CommonItemInfo& item) {
    return {item.templateid(), item.count(), item.bagid(), item.index(), item.uuid()};
}
/// What has no uuid is known by its place.
BagManager::Key KeyOf(const BagEntry& entry) {
    return entry.uuid.empty() ? BagManager::Key("", entry.id, entry.index) : BagManager::Key(entry.uuid, 0, 0);
}
}

const BagEntry* BagManager::Find(int id) const {
    const auto found = std::ranges::find(m_entries, id, &BagEntry::id);
    return found == m_entries.end() ? nullptr : &*found;
}
int BagManager::GetItemNum(int id) {
    const BagEntry* entry = Instance().Find(id);
    return entry ? entry->count : 0;
}
std::string BagManager::GetItemName(int id) {
    if (const auto row = Row(id)) return row->C_name;
    Log::Error("没有此道具 ID", id);
    return "";
}

bool BagManager::IsComplete(const BagEntry& entry) {
    const auto chip = DataBasePlus::GetDicInt<cardchipCSVData>().Find(entry.id);
    return chip && entry.count >= static_cast<int>(chip->requirecount);
}
bool BagManager::IsShowRedDot() const { return std::ranges::any_of(m_entries, IsComplete); }

void BagManager::Select(int id) {
    std::erase_if(m_newItems, [](const auto& item) { return item.second; });
    m_selected = id;
    if (const auto item = m_newItems.find(id); item != m_newItems.end()) item->second = true;
    SaveNewItems();
}

void BagManager::SaveNewItems() const {
    if (m_newItems.empty())
        RedDotManage::ClearRedDotIO(BAG);
    else
        RedDotManage::SaveRedDotIO(BAG, Joined(m_newItems, "|", [](const auto& item) { return item.first; }));
}

void BagManager::ReadNewItems() {
    const std::string saved = RedDotManage::GetRedDotIOData(BAG);
    for (const std::string_view id : StringPlus::SplitDelimiter('|', saved))
        if (const auto number = ParseNumber<int>(id)) m_newItems.try_emplace(*number, false);
    SaveNewItems();
}

/// An order speaks of one stack, so it takes several where none holds enough.
template<class Order> void BagManager::SendOrders(int id, int count) const {
    for (const auto& [bag, stacks] : m_records)
        for (const BagEntry& stack : stacks) {
            const int share = std::min(count, stack.count);
            if (stack.id != id || share < 1) continue;
            count -= share;
            Order order;
            order.set_timestamp(2);
            order.set_bagid(stack.bagId);
            order.set_index(stack.index);
            order.set_count(share);
            NetworkManager::Send(order);
        }
}
void BagManager::OnSellItem(int id, int count) const {
    if (!Find(id)) return Log::Error("出售有误 ID:", id);
    SendOrders<CGSellItemBuf>(id, count);
}
void BagManager::OnUseItem() const {
    const BagEntry* entry = Find(m_selected);
    if (!entry) return Log::Error("nothing to use has the ID:", m_selected);
    SendOrders<CGUseItemBuf>(m_selected, entry->count);
}

template<class Condition> BagEntry* BagManager::Record(Condition isIt) {
    for (auto& [bag, records] : m_records)
        if (const auto found = std::ranges::find_if(records, isIt); found != records.end()) return &*found;
    return nullptr;
}
void BagManager::Forget(const std::set<Key>& gone) {
    for (auto& [bag, records] : m_records)
        std::erase_if(records, [&](const BagEntry& item) { return gone.contains(KeyOf(item)); });
}

void BagManager::InitData(const GCBagUpdateBuf& bag) {
    std::vector<BagEntry> records;
    std::set<Key> keys;
    for (const CommonItemInfo& item : bag.items())
        if (keys.insert(KeyOf(EntryOf(item))).second || item.uuid().empty()) records.push_back(EntryOf(item));
    Forget(keys); // they may have come from another bag
    m_records[bag.bagid()] = std::move(records);
    Rebuild();
}

/// What comes singly tells how much there is of that thing, also where several records were one entry.
void BagManager::ChangeItemInfo(const GCItemUpdateBuf& update) {
    const BagEntry changed = EntryOf(update.item());
    const itemCSVData* row = Row(changed.id);
    if (!row) return Log::Error("配置表有误 ID", changed.id);
    BagEntry* const record =
        Record([&](const BagEntry& item) { return KeyOf(item) == KeyOf(changed) && item.bagId == changed.bagId; });
    if (record) {
        *record = changed;
    } else {
        Forget({KeyOf(changed)}); // it may have come from another bag
        m_records[changed.bagId].push_back(changed);
    }

    const auto entry = std::ranges::find(m_entries, changed.id, &BagEntry::id);
    if (changed.count < 1)
        Recount(changed.id); // the last of it is gone
    else if (entry != m_entries.end())
        *entry = changed;
    else if (row->canshowed == 1)
        m_entries.push_back(changed);
    m_newItems.try_emplace(changed.id, false);
    SaveNewItems();
    Sort();
    EventFactoryClass::Broadcast(OP_BAG_ITEM_UPDATA);
}

/// Removes what lies at that index. Servers number their bags as they like, and not always alike: the bag only decides
/// where several things have the same index. What other bags hold of that thing stays.
void BagManager::RemoveItem(const GCRemoveItemBuf& removal) {
    const auto isThere = [&](const BagEntry& item) { return item.index == removal.index() && item.count > 0; };
    const BagEntry* gone = Record([&](const BagEntry& item) { return isThere(item) && item.bagId == removal.bagid(); });
    if (!gone) gone = Record(isThere);
    if (gone) {
        const int id = gone->id;
        Forget({KeyOf(*gone)});
        Recount(id);
    }
    Sort();
    EventFactoryClass::Broadcast(OP_BAG_ITEM_UPDATA);
}

void BagManager::Rebuild() {
    m_entries.clear();
    for (const auto& [bag, records] : m_records)
        for (const BagEntry& record : records) Count(record);
    Sort();
}

void BagManager::Recount(int id) {
    std::erase_if(m_entries, [id](const BagEntry& entry) { return entry.id == id; });
    for (const auto& [bag, records] : m_records)
        for (const BagEntry& record : records)
            if (record.id == id) Count(record);
}

void BagManager::Count(const BagEntry& record) {
    const itemCSVData* row = Row(record.id);
    if (!row) Log::Error("配置表有误 ID", record.id);
    if (!row || row->canshowed != 1 || record.count < 1) return;
    const auto known = std::ranges::find(m_entries, record.id, &BagEntry::id);
    if (known == m_entries.end())
        m_entries.push_back(record);
    else
        known->count = IntPlus::Add(known->count, record.count);
}

/// By the table's order. Things of one rank change places each time.
void BagManager::Sort() {
    std::ranges::reverse(m_entries);
    std::ranges::stable_sort(m_entries, {}, [](const BagEntry& entry) { return Row(entry.id)->orderid; });
    RedDotManage::Set(BAG, IsShowRedDot());
}
