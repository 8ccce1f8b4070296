/*
 * Puts a guide's tip, veil, marks and effects on the screen and takes them back. Effects come from
 * the object pool, marks are parts of this window, and both are listed so that `Clear` can find
 * them again. One that follows its target becomes the target's child, and so sits outside this
 * window's tree until it is hidden or cleared.
 */
#include "spare/guide/GuideWindowBase.h"
#include "client/assets/ScenodeManager.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"

COMPONENT(GuideWindow)

void GuideWindowBase::ShowTips(const std::string& content, Vec3 position) {
    Scenode& tips = GetScenode("Tips");
    tips.SetActive(!content.empty());
    if (content.empty()) return;
    SetText("Text_tip", content);
    UIRect::Get(tips).SetAnchoredPosition3D(position);
}

// `Clear` doesn't touch the veil; it stays until this is called with 0.
void GuideWindowBase::SetMaskAlpha(float alpha) {
    SetActive("mask", alpha != 0);
    if (alpha != 0) Get<Image>("mask").SetAlpha(alpha);
}

Ref<Scenode> GuideWindowBase::CreateEffect(std::string_view name) {
    return m_effectList.emplace_back(ScenodeManager::CreateScenodeByPool(name, Node()));
}

Ref<Scenode> GuideWindowBase::CreateEffect(std::string_view name, const UIWindowBase& window, Vec3 offset,
                                           bool isFollowing) {
    const Ref<Scenode> effect = CreateEffect(name);
    Place(*effect, window.Node(), offset, isFollowing);
    return effect;
}

void GuideWindowBase::Place(Scenode& thing, Scenode& target, Vec3 offset, bool isFollowing) {
    // The offset counts from the target, so even a thing that won't follow is its child for a
    // moment.
    thing.SetParent(target, false);
    thing.SetAsFirstSibling();
    thing.SetLocalPosition(offset);
    thing.SetActive(true);
    if (!isFollowing) thing.SetParent(Node());
}

void GuideWindowBase::ShowGuideUI(std::string_view mark, Scenode& target, Vec3 offset, bool isFollowing) {
    Scenode& thing = GetScenode(mark);
    m_uiList.emplace_back(thing);
    Place(thing, target, offset, isFollowing);
}

void GuideWindowBase::ShowGuideUI(std::string_view mark, const UIWindowBase& window, std::string_view target,
                                  Vec3 offset, bool isFollowing) {
    // An item that isn't found shows nothing and lists nothing.
    if (const Ref<Scenode> found = window.GetGuideDynamicCreateItem(target))
        ShowGuideUI(mark, *found, offset, isFollowing);
}

void GuideWindowBase::HideGuideUI(std::string_view mark) {
    Scenode& thing = GetScenode(mark);
    thing.SetParent(Node());
    thing.SetActive(false);
    // A mark shown twice is listed twice; this drops both entries.
    std::erase(m_uiList, Ref<Scenode>(thing));
}

void GuideWindowBase::Clear() {
    for (const Ref<Scenode>& effect : std::exchange(m_effectList, {}))
        if (effect) ScenodeManager::DestroyScenodeByPool(effect);
    // `HideGuideUI` erases from `m_uiList`, so the loop walks a list taken out beforehand; its
    // iterators would break otherwise.
    for (const Ref<Scenode>& mark : std::exchange(m_uiList, {}))
        if (mark) HideGuideUI(mark->Name());
    ClearTips();
}
