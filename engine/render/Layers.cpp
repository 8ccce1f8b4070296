#include "engine/render/Layers.h"

Layers::Layer* Layers::Add(Vec2 pixels) {
    constexpr size_t Most = 12; // each is as large as the screen
    if (m_used == Most || pixels.x < 1 || pixels.y < 1) return nullptr;
    if (m_used == m_layers.size()) m_layers.emplace_back();
    Layer& layer = m_layers[m_used++];
    if (!layer.picture || layer.picture->Size() != pixels)
        layer.picture = std::make_shared<RenderTexture>(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    return &layer;
}

void Layers::Finish(std::vector<Pass>& passes) {
    m_layers.resize(std::exchange(m_used, 0));
    std::vector<Pass> first;
    for (Layer& layer : m_layers)
        first.push_back({layer.picture.get(), false, Color{0, 0, 0, 0}, std::exchange(layer.list, {})});
    passes.insert(passes.begin(), std::make_move_iterator(first.begin()), std::make_move_iterator(first.end()));
}
