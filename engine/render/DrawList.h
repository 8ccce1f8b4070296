#pragma once
#include "engine/object/Ref.h"
#include "engine/render/Painter.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/Texture.h"

/// A corner as the graphics card takes it.
struct Vertex {
    float x, y, z, w; // divided by w, the target reaches from -1 to 1
    float u, v;
    std::array<uint16_t, 4> maskUv; // in the mask and in the one around it, 65535 being their whole width and height
    uint32_t color;                 // red, green, blue and opacity, multiplied by the opacity
    bool operator==(const Vertex&) const = default;
};

/// What triangles must share to be drawn in one go.
struct Material {
    const Texture* texture = nullptr;
    const Texture* mask = nullptr;      // its opacity counts too …
    const Texture* outerMask = nullptr; // … and that of the mask around it
    Blend blend = Blend::Normal;
    bool grey = false;
    bool hole = false; // the masks' opacity hides instead
    bool operator==(const Material&) const = default;
};

/// A run of triangles that the graphics card draws in one go.
struct Batch {
    Material material;
    Ref<const Texture> texture, mask, outerMask; // they may have gone since
    uint32_t first = 0, count = 0;               // indices
};

/// All that is drawn on a target, ready for the graphics card.
struct DrawList {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Batch> batches;
};

/// Sorts what is painted and joins it into batches. Pictures that don't touch may change places, so that equal
/// materials come into one batch.
class Batcher {
public:
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;

    /// What is added from here on has this place in the order.
    void SetPlace(DrawingPlace place);
    /// Takes in the indices from `first` on.
    void Add(const Material& material, uint32_t first);
    /// Closes the order: whatever is added later lies above all this.
    void Settle();
    /// Moves everything into the list and is empty again.
    void Finish(DrawList& list);

private:
    /// The part of the target that a batch covers, in coarse tiles: a bit for each column, a word for each row.
    struct Tiles {
        static constexpr int Columns = 64, Rows = 36;
        std::array<uint64_t, Rows> rows{};
    };
    struct Item {
        Material material;
        uint32_t first, end; // indices
        uint32_t batch;
        uint64_t columns; // tiles that it touches
        int firstRow, lastRow;
    };
    struct Section {
        DrawingPlace place;
        size_t first = 0, end = 0; // items
    };

    void Cover(Item& item) const;
    void Choose(Item& item);

    std::vector<Item> m_items;
    std::vector<Section> m_sections;
    std::vector<uint32_t> m_order; // of items that are settled
    std::vector<Batch> m_batches;
    std::vector<Tiles> m_covered; // by each batch
};
