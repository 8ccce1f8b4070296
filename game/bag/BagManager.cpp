#include "game/bag/BagManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "engine/object/Log.h"
#include "game/badges/RedDotManage.h"
#include "game/bag/BagEvents.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tables/cardchip.h"
#include "tables/item.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCBagUpdateBuf>([](const GCBagUpdateBuf& bag) { BagManager::Instance().InitData(bag); });
    On<GCItemUpdateBuf>([](const GCItemUpdateBuf& update) {
        BagManager::Instance().ChangeItemInfo(update.item());
        EventFactoryClass::Broadcast(OP_BAG_ITEM_UPDATA);
    });
    On<GCRemoveItemBuf>([](const GCRemoveItemBuf& removal) {
        BagManager::Instance().RemoveItem(removal.index());
        EventFactoryClass::Broadcast(OP_BAG_ITEM_UPDATA);
    });
}};

const itemCSVData* Row(int id) { return DataBasePlus::GetDicInt<itemCSVData>().Find(id); }
BagEntry EntryOf(const CommonItemInfo& item) { return {item.templateid(), item.count(), item.bagid(), item.index()}; }

template<class Ask> void Send(const BagEntry* entry, int count) {
    if (!entry) return Log::Error("nothing is chosen in the bag");
    Ask ask;
    ask.set_timestamp(2);
    ask.set_bagid(entry->bagId);
    ask.set_index(entry->index);
    ask.set_count(count);
    NetworkManager::Send(ask);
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
    const auto row = Row(id);
    return row ? row->C_name : "";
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
    std::string ids;
    for (const auto& [id, isSeen] : m_newItems) ids += Str(ids.empty() ? "" : "|", id);
    if (ids.empty())
        RedDotManage::ClearRedDotIO(BAG);
    else
        RedDotManage::SaveRedDotIO(BAG, ids);
}

void BagManager::OnSellItem(int count) const { Send<CGSellItemBuf>(Find(m_selected), count); }
void BagManager::OnUseItem() const {
    const BagEntry* entry = Find(m_selected);
    Send<CGUseItemBuf>(entry, entry ? entry->count : 0);
}

void BagManager::InitData(const GCBagUpdateBuf& bag) {
    std::erase_if(m_records, [&](const Record& record) { return record.entry.bagId == bag.bagid(); });
    for (const CommonItemInfo& item : bag.items())
        if (std::ranges::find(m_records, item.uuid(), &Record::uuid) == m_records.end())
            m_records.push_back({item.uuid(), EntryOf(item)});
    Rebuild();
    m_newItems.clear();
    const std::string saved = RedDotManage::GetRedDotIOData(BAG);
    for (const std::string_view id : StringPlus::SplitDelimiter('|', saved))
        if (const auto number = ParseNumber<int>(id)) m_newItems[*number] = false;
}

void BagManager::ChangeItemInfo(const CommonItemInfo& item) {
    if (!Row(item.templateid())) return Log::Error("配置表有误 ID", item.templateid());
    const auto known = std::ranges::find(m_records, item.uuid(), &Record::uuid);
    if (known == m_records.end())
        m_records.push_back({item.uuid(), EntryOf(item)});
    else
        known->entry = EntryOf(item);
    m_newItems.try_emplace(item.templateid(), false);
    SaveNewItems();
    Rebuild();
}

void BagManager::RemoveItem(int index) {
    std::erase_if(m_records, [&](const Record& record) { return record.entry.index == index; });
    Rebuild();
}

void BagManager::Rebuild() {
    m_entries.clear();
    for (const Record& record : m_records) {
        const auto row = Row(record.entry.id);
        if (!row) Log::Error("配置表有误 ID", record.entry.id);
        if (!row || row->canshowed != 1) continue;
        const auto known = std::ranges::find(m_entries, record.entry.id, &BagEntry::id);
        if (known == m_entries.end())
            m_entries.push_back(record.entry);
        else
            known->count += record.entry.count;
    }
    std::ranges::stable_sort(m_entries, {}, [](const BagEntry& entry) { return Row(entry.id)->orderid; });
    RedDotManage::Set(BAG, IsShowRedDot());
}
