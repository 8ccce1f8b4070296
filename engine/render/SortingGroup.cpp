#include "engine/render/SortingGroup.h"
#include <algorithm>

COMPONENT(SortingGroup)

void SortingGroup::SetLayers(std::vector<std::string> names) { s_layers = std::move(names); }

void SortingGroup::Set(std::string layer, int order) {
    const auto found = std::ranges::find(s_layers, layer);
    if (!layer.empty() && found == s_layers.end()) throw std::runtime_error(Str("no layer is named \"", layer, "\""));
    m_layerIndex = layer.empty() ? 0 : static_cast<int>(found - s_layers.begin());
    m_layer = std::move(layer);
    m_order = order;
    Touch();
}

DrawingPlace DrawingPlace::Inside(const SortingGroup& group, int sequence) const {
    DrawingPlace place = *this;
    if (!group.m_layer.empty()) place.m_steps.resize(1);
    place.m_steps.back() = {group.m_layer.empty() ? place.m_steps.back().layer : group.m_layerIndex, group.m_order,
                            sequence};
    place.m_steps.emplace_back();
    return place;
}

DrawingPlace DrawingPlace::After(int sequence) const {
    DrawingPlace place = *this;
    place.m_steps.back().sequence = sequence;
    return place;
}
