/*
 * Turns pooled nodes into items of this part and gives them back to the pool later. Both ways of
 * creating end in SetItem, which resets the transform, initialises the item and appends it to
 * m_ChildList. Both ways of destroying take the item off that list and dispose of it before its
 * node goes back. Searches walk the list from the front, so the oldest match wins.
 */
#include "client/assets/ScenodeManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIBase.h"
#include "engine/object/Guard.h"

// The items of a window or of another item.

UIBase& UIBase::CreateItem(std::string_view itemName, Scenode& parent, bool isActive) {
    return SetItem(*ScenodeManager::CreateScenodeByPool(itemName, parent, isActive));
}

UIBase& UIBase::CreateItem(const Scenode& original, Scenode& parent, bool isActive) {
    return SetItem(*ScenodeManager::CreateScenodeByPool(original, parent, isActive));
}

UIBase& UIBase::SetItem(Scenode& node) {
    // A pooled node may still have the scale and position of its last use.
    node.SetLocalScale({1, 1, 1});
    node.SetLocalPosition({});
    const Ref<UIBase> item = node.Get<UIBase>();
    if (!item) throw std::runtime_error(Str("CreateItem Error : ->", node.Name(), "<- don't have UIBase Component!"));
    item->Init(Str(UIEventKey(), '_', UIEventKey()), m_childUIIndex++); // recorded input knows items by both
    LanguageManageExpand::ChangeLanguage(*item);
    m_ChildList.push_back(item);
    return *item;
}

void UIBase::End(UIBase& item) {
    std::erase(m_ChildList, Ref(item));
    item.Dispose();
}

void UIBase::DestroyItem(UIBase& item, bool isSetInactive) {
    End(item);
    ScenodeManager::DestroyScenodeByPool(item.Node(), isSetInactive);
}

void UIBase::DestroyItem(UIBase& item, float seconds) {
    End(item);
    ScenodeManager::DestroyScenodeByPool(item.Node(), seconds);
}

void UIBase::CleanItem(bool isSetInactive) {
    // The list is emptied before the first Dispose, so code that runs during the cleaning finds no
    // half-removed items and cannot disturb the loop.
    for (const Ref<UIBase>& item : std::exchange(m_ChildList, {}))
        Guard(Str("CleanItem Error! UIName ", UIName(), " Exception"), [&] {
            item->Dispose();
            ScenodeManager::DestroyScenodeByPool(item->Node(), isSetInactive);
        });
}

// The index counts from 1, unlike that of a guide path: 2 drops to 1 at the first match and to 0
// at the second, which is returned. With 0 nothing matches and the call throws.
UIBase& UIBase::GetItemByIndex(std::string_view itemName, int index) const {
    for (const Ref<UIBase>& item : m_ChildList)
        if (item && item->Node().Name() == itemName && --index == 0) return *item;
    throw std::runtime_error(Str(UIName(), " GetItem Exception Dont find Item: ", itemName));
}

UIBase& UIBase::GetItemByKey(std::string_view key) const {
    for (const Ref<UIBase>& item : m_ChildList)
        if (item && item->UIEventKey() == key) return *item;
    throw std::runtime_error(Str(UIName(), " GetItemByKey Exception Dont find Item: ", key));
}

bool UIBase::GetItemIsExist(std::string_view itemName) const {
    return std::ranges::any_of(m_ChildList, [&](const auto& item) { return item && item->Node().Name() == itemName; });
}
