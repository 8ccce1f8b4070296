#include "engine/render/DrawList.h"
#include <algorithm>

namespace {
constexpr size_t FarthestBatch = 24; // how many batches back a picture may join one of the same material
}

void Batcher::SetPlace(DrawingPlace place) { m_sections.push_back({std::move(place), m_items.size()}); }

void Batcher::Add(const Material& material, uint32_t first) {
    const auto end = static_cast<uint32_t>(indices.size());
    if (first == end) return;
    if (m_sections.empty()) SetPlace({});
    Cover(m_items.emplace_back(Item{material, first, end}));
}

void Batcher::Cover(Item& item) const {
    float left = 1, right = -1, bottom = 1, top = -1;
    for (uint32_t i = item.first; i < item.end; ++i) {
        const Vertex& vertex = vertices[indices[i]];
        if (!(vertex.w > 0)) { // behind the eye: it may reach anywhere
            left = bottom = -1;
            right = top = 1;
            break;
        }
        const float x = vertex.x / vertex.w, y = vertex.y / vertex.w;
        left = std::min(left, x);
        right = std::max(right, x);
        bottom = std::min(bottom, y);
        top = std::max(top, y);
    }
    const auto tile = [](float at, int count) {
        return std::clamp(static_cast<int>((at + 1) / 2 * static_cast<float>(count)), 0, count - 1);
    };
    const int first = tile(std::max(left, -1.0f), Tiles::Columns), last = tile(std::min(right, 1.0f), Tiles::Columns);
    item.columns = ~uint64_t(0) >> (Tiles::Columns - 1 - std::max(0, last - first)) << first;
    item.firstRow = tile(std::max(bottom, -1.0f), Tiles::Rows);
    item.lastRow = tile(std::min(top, 1.0f), Tiles::Rows);
}

void Batcher::Choose(Item& item) {
    const auto touches = [&](const Tiles& tiles) {
        for (int row = item.firstRow; row <= item.lastRow; ++row)
            if (tiles.rows[row] & item.columns) return true;
        return false;
    };
    size_t chosen = m_batches.size();
    for (size_t i = m_batches.size(); i > 0 && m_batches.size() - i < FarthestBatch; --i) {
        if (m_batches[i - 1].material == item.material) {
            chosen = i - 1;
            break;
        }
        if (touches(m_covered[i - 1])) break;
    }
    if (chosen == m_batches.size()) {
        const Material& material = item.material;
        m_batches.push_back({material, material.texture, material.mask, material.outerMask});
        m_covered.emplace_back();
    }
    item.batch = static_cast<uint32_t>(chosen);
    m_batches[chosen].count += item.end - item.first;
    for (int row = item.firstRow; row <= item.lastRow; ++row) m_covered[chosen].rows[row] |= item.columns;
}

void Batcher::Settle() {
    for (size_t i = 0; i < m_sections.size(); ++i)
        m_sections[i].end = i + 1 < m_sections.size() ? m_sections[i + 1].first : m_items.size();
    std::ranges::stable_sort(m_sections, {}, &Section::place);
    for (const Section& section : m_sections)
        for (size_t i = section.first; i < section.end; ++i) {
            Choose(m_items[i]);
            m_order.push_back(static_cast<uint32_t>(i));
        }
    m_sections.clear();
}

void Batcher::Finish(DrawList& list) {
    Settle();
    uint32_t next = 0;
    for (Batch& batch : m_batches) {
        batch.first = next;
        next += std::exchange(batch.count, 0);
    }
    list.indices.resize(next);
    for (const uint32_t i : m_order) {
        const Item& item = m_items[i];
        Batch& batch = m_batches[item.batch];
        std::copy(indices.begin() + item.first, indices.begin() + item.end,
                  list.indices.begin() + batch.first + batch.count);
        batch.count += item.end - item.first;
    }
    // Empties the list, but keeps its memory.
    std::swap(list.vertices, vertices);
    std::swap(list.batches, m_batches);
    vertices.clear();
    indices.clear();
    m_batches.clear();
    m_covered.clear();
    m_items.clear();
    m_order.clear();
}
