/*
 * Resolves dotted paths to nodes by going from item to item, and puts a highlight component on a
 * node found that way, handing it the layer of the "GuideUI" camera's root. The list m_highlights
 * ties these together: SetGuideMode adds to it, CancelGuideModel removes from it and destroys the
 * component, and ClearGuideModel does so for this part and then for its items, however deep they
 * lie.
 */
#include "client/ui/UIBase.h"
#include "client/ui/UILayerManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/components/GuideHeightLightComponent.h"
#include "engine/object/Log.h"

// How the tutorial finds objects in windows, and lifts them over the rest.

Ref<Scenode> UIBase::FindTarget(std::string_view path) const {
    const size_t dot = path.find('.'), bracket = path.substr(0, dot).find('[');
    const std::string_view part = path.substr(0, dot), rest = dot == path.npos ? "" : path.substr(dot + 1);
    if (bracket == path.npos) return rest.empty() ? GetScenode(part) : Get<UIBase>(part).FindTarget(rest);

    const std::string_view name = part.substr(0, bracket);
    std::vector<Ref<UIBase>> items;
    std::ranges::copy_if(m_ChildList, std::back_inserter(items),
                         [&](const auto& item) { return item && item->Node().Name() == name; });
    const int count = static_cast<int>(items.size());
    // Counts from 0 among the items of that name, or from the end when negative: of 3 items, [-1]
    // becomes 2, while [-4] becomes -1 and gives null. Text that is no number turns into count,
    // which the range check refuses as well.
    int index = ParseNumber<int>(part.substr(bracket + 1, part.find(']') - bracket - 1)).value_or(count);
    if (index < 0) index += count;
    if (index < 0 || index >= count) return nullptr;
    return rest.empty() ? items[index]->Node() : items[index]->FindTarget(rest);
}

Ref<Scenode> UIBase::GetGuideDynamicCreateItem(std::string_view path) const {
    if (path.empty()) {
        Log::Error("GetGuideDynamicCreateItem itemName is Null!! ");
        return nullptr;
    }
    const Ref<Scenode> target = FindTarget(path);
    if (!target) Log::Error("GetGuideDynamicCreateItem error :UIEventKey ", UIEventKey(), "itemName ", path);
    return target;
}

Ref<GuideHeightLightComponent> UIBase::SetGuideMode(Scenode& go, int order) {
    // A node that this part has already lifted keeps its first order, and the caller gets null,
    // just as for a path that leads nowhere.
    for (const Ref<GuideHeightLightComponent>& highlight : m_highlights)
        if (highlight && &highlight->Node() == &go) return nullptr;
    GuideHeightLightComponent& highlight = go.Add<GuideHeightLightComponent>();
    highlight.order = order;
    highlight.layer = UIManager::Layers().GetUICameraDataByKey("GuideUI").m_root->Layer();
    return m_highlights.emplace_back(highlight);
}

Ref<GuideHeightLightComponent> UIBase::SetGuideMode(std::string_view path, int order) {
    const Ref<Scenode> target = GetGuideDynamicCreateItem(path);
    return target ? SetGuideMode(*target, order) : nullptr;
}

void UIBase::CancelGuideModel(const Ref<Scenode>& go) {
    if (!go) return Log::Error("go is null");
    std::erase_if(m_highlights, [&](const Ref<GuideHeightLightComponent>& highlight) {
        // Entries whose component is gone are dropped on the way, whichever node was asked for.
        if (!highlight || &highlight->Node() != &*go) return !highlight;
        highlight->ClearGuide();
        highlight->Destroy();
        return true;
    });
}

void UIBase::ClearGuideModel() {
    // The loop runs over a copy, because CancelGuideModel erases from m_highlights.
    for (const Ref<Scenode>& go : GetHeightLightObjects()) CancelGuideModel(go);
    for (const Ref<UIBase>& item : m_ChildList)
        if (item) item->ClearGuideModel();
}

std::vector<Ref<Scenode>> UIBase::GetHeightLightObjects() const {
    std::vector<Ref<Scenode>> objects;
    for (const Ref<GuideHeightLightComponent>& highlight : m_highlights)
        if (highlight) objects.push_back(highlight->Node());
    return objects;
}
