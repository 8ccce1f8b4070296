#include "game/bag/BagManager.h"
#include "client/messaging/ServerMessages.h"
#include "game/bag/BagEvents.h"
#include "message/proto/item_message_desc.pb.h"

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
}

int BagManager::GetItemNum(int id) {
    const auto& stacks = Instance().m_stacks;
    const auto found = stacks.find(id);
    return found == stacks.end() ? 0 : found->second.count;
}

void BagManager::InitData(const GCBagUpdateBuf& bag) {
    m_stacks.clear();
    for (const CommonItemInfo& item : bag.items()) {
        Stack& stack = m_stacks[item.templateid()];
        stack = {stack.count + item.count(), item.index()};
    }
}
void BagManager::ChangeItemInfo(const CommonItemInfo& item) {
    m_stacks[item.templateid()] = {item.count(), item.index()};
}
void BagManager::RemoveItem(int index) {
    std::erase_if(m_stacks, [&](const auto& stack) { return stack.second.index == index; });
}
