/*
 * Gathers groups of pictures on shared textures that are drawn ahead of the frame's other passes.
 * Take moves the batcher's content into the draw list of a layer that Find picks, and Finish turns
 * the layers in use into passes. The first m_used layers belong to the present frame; those behind
 * them only keep their textures for later.
 */
#include "engine/render/OffscreenLayers.h"
#include <algorithm>

// The pointer holds only until m_layers grows, so it must be used before the next call.
OffscreenLayers::Layer* OffscreenLayers::Find(Vec2 targetPixels, Rect covered) {
    const auto fits = [&](const Layer& layer) {
        return layer.picture->Size() == targetPixels &&
               std::ranges::none_of(layer.covered, [&](const Rect& other) { return other.Overlaps(covered); });
    };
    const auto end = m_layers.begin() + static_cast<ptrdiff_t>(m_used);
    if (const auto found = std::find_if(m_layers.begin(), end, fits); found != end) return &*found;

    constexpr size_t Most = 8; // each is as large as the screen
    if (m_used == Most || targetPixels.x < 1 || targetPixels.y < 1) return nullptr;
    if (m_used == m_layers.size()) m_layers.emplace_back();
    Layer& layer = m_layers[m_used++];
    // A layer left from an earlier frame keeps its texture unless the target's size has changed.
    if (!layer.picture || layer.picture->Size() != targetPixels)
        layer.picture =
            std::make_shared<RenderTexture>(static_cast<int>(targetPixels.x), static_cast<int>(targetPixels.y));
    return &layer;
}

const Texture* OffscreenLayers::Take(Vec2 targetPixels, Rect covered) {
    batcher.Finish(m_taken);
    if (m_taken.batches.empty()) return nullptr; // nothing of it is in view
    Layer* layer = Find(targetPixels, covered);
    if (!layer) return nullptr;
    layer->covered.push_back(covered);
    DrawList& to = layer->list;
    const auto firstVertex = static_cast<uint32_t>(to.vertices.size()),
               firstIndex = static_cast<uint32_t>(to.indices.size());
    to.vertices.insert(to.vertices.end(), m_taken.vertices.begin(), m_taken.vertices.end());
    // Indices count from the list's first vertex: behind 4 older vertices, 0 becomes 4.
    for (const uint32_t index : m_taken.indices) to.indices.push_back(firstVertex + index);
    for (Batch& batch : m_taken.batches) {
        batch.first += firstIndex;
        // The new indices directly follow those of the last batch, so a larger count covers both.
        if (!to.batches.empty() && to.batches.back().material == batch.material)
            to.batches.back().count += batch.count; // as for the labels of a window
        else
            to.batches.push_back(std::move(batch));
    }
    return layer->picture.get();
}

void OffscreenLayers::Finish(std::vector<Pass>& passes) {
    std::vector<Pass> first;
    for (Layer& layer : std::span(m_layers).first(m_used)) {
        first.push_back({layer.picture.get(), false, Color{0, 0, 0, 0}, std::exchange(layer.list, {})});
        layer.covered.clear();
    }
    passes.insert(passes.begin(), std::make_move_iterator(first.begin()), std::make_move_iterator(first.end()));
    // Layers used in this frame all stay, which keeps the texture pointers in their passes valid.
    m_layers.resize(std::max<size_t>(std::exchange(m_used, 0), 1)); // making one takes half a frame, so one stays
}
