#include "client/ui/components/GuideHeightLightComponent.h"
#include "engine/object/Scenode.h"
#include "engine/render/SortingGroup.h"

COMPONENT(GuideHeightLightComponent)

void GuideHeightLightComponent::OnFrame() {
    if (!std::exchange(m_runGuide, false) || m_lifted) return;
    if (const Ref<SortingGroup> group = Node().Get<SortingGroup>()) m_before = {group->Layer(), group->Order()};
    Node().GetOrAdd<SortingGroup>().Set("Guide", order);
    m_layerBefore = Node().Layer();
    if (layer != 0) Node().SetLayer(layer);
    m_lifted = true;
}

void GuideHeightLightComponent::ClearGuide() {
    if (!std::exchange(m_lifted, false)) return;
    Node().SetLayer(m_layerBefore);
    const Ref<SortingGroup> group = Node().Get<SortingGroup>();
    if (!group) return;
    if (const std::optional<Place> before = std::exchange(m_before, std::nullopt))
        group->Set(before->layer, before->order);
    else
        group->Destroy();
}
