#include "engine/render/ListPainter.h"
#include "engine/object/Component.h"
#include "engine/object/Guard.h"
#include "engine/render/OffscreenLayers.h"
#include <algorithm>

namespace {
void PlaceInMasks(Vertex& corner, std::span<const MaskPiece* const> pieces) {
    const auto part = [](float value) {
        return static_cast<uint16_t>(value > 0 ? std::min(value, 1.0f) * 65535 + 0.5f : 0);
    };
    for (size_t i = 0; i < pieces.size(); ++i) {
        const Vec2 uv = pieces[i]->PlaceOf(corner);
        corner.maskUv[2 * i] = part(uv.x);
        corner.maskUv[2 * i + 1] = part(uv.y);
    }
}

/// The part of the target that corners lie around.
Rect Covered(std::span<const Vertex> corners) {
    Vec2 low{1, 1}, high{-1, -1};
    for (const Vertex& corner : corners) {
        const float w = std::max(corner.w, 1e-6f);
        low = {std::min(low.x, corner.x / w), std::min(low.y, corner.y / w)};
        high = {std::max(high.x, corner.x / w), std::max(high.y, corner.y / w)};
    }
    low = {std::max(low.x, -1.0f), std::max(low.y, -1.0f)};
    return {low.x, low.y, std::min(high.x, 1.0f) - low.x, std::min(high.y, 1.0f) - low.y};
}
}

/// Collects the shape that a masking component paints.
class ListPainter::MaskPainter final : public Painter {
public:
    explicit MaskPainter(const ListPainter& outer) : m_outer(outer) {}
    std::vector<MaskPiece> pieces;

    void Quads(const Style& style, std::span<const Corner> corners) override {
        for (size_t i = 0; i + 4 <= corners.size(); i += 4)
            Add(style, {&corners[i], &corners[i + 1], &corners[i + 2], &corners[i + 3]});
    }
    void Triangles(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) override {
        for (size_t i = 0; i + 3 <= indices.size(); i += 3)
            Add(style, {&corners[indices[i]], &corners[indices[i + 1]], &corners[indices[i + 2]]});
    }
    void AsOne(float opacity, const std::function<void(float opacity)>& paint) override { paint(opacity); }
    const Affine& Place() const override { return m_outer.Place(); }
    Vec2 ToPixel(Vec3 point) const override { return m_outer.ToPixel(point); }

private:
    void Add(const Style& style, std::initializer_list<const Corner*> corners) {
        std::vector<Vertex> outline;
        for (const Corner* corner : corners) {
            Vertex& vertex = outline.emplace_back(m_outer.Project(corner->at));
            vertex.u = corner->uv.x;
            vertex.v = corner->uv.y;
        }
        if (auto piece = MaskPiece::Of(outline, style.texture)) pieces.push_back(std::move(*piece));
    }
    const ListPainter& m_outer;
};

ListPainter::ListPainter(Batcher& batcher, const Matrix& lens, Vec2 targetPixels, OffscreenLayers* layers)
    : m_batcher(&batcher), m_layers(layers), m_lens(lens), m_pixels(targetPixels) {}

const Matrix& ListPainter::ToTarget() const {
    if (!std::exchange(m_knowsWay, true)) m_toTarget = m_lens * Matrix(m_place);
    return m_toTarget;
}

Vertex ListPainter::Project(Vec3 point) const {
    const Matrix::Point p = ToTarget() * point;
    return {p.x, p.y, p.z, p.w};
}

Vec2 ListPainter::ToPixel(Vec3 point) const {
    const Matrix::Point p = ToTarget() * point;
    const float w = p.w == 0 ? 1e-6f : p.w;
    return Vec2{(p.x / w + 1) / 2, (p.y / w + 1) / 2} * m_pixels;
}

Masks ListPainter::Within(const Box& bounds) const {
    Masks masks = *m_masks;
    const float z = bounds.min.z;
    masks.CutTo(std::array{Project({bounds.min.x, bounds.min.y, z}), Project({bounds.min.x, bounds.max.y, z}),
                           Project({bounds.max.x, bounds.max.y, z}), Project({bounds.max.x, bounds.min.y, z})});
    return masks;
}

Masks ListPainter::Behind(Component& mask) const {
    const Box bounds = mask.Bounds();
    Masks masks = bounds.IsEverywhere() ? *m_masks : Within(bounds);
    MaskPainter painter(*this);
    mask.PaintMask(painter);
    if (!painter.pieces.empty()) masks.ShapeBy(std::move(painter.pieces));
    masks.innermost = {&mask, m_place, m_masks};
    return masks;
}

uint32_t ListPainter::Pack(const Color& color) {
    if (color == m_color) return m_packed;
    const auto part = [](float value) { return value > 0 ? std::min(value, 1.0f) : 0; }; // also for NaN
    const float opacity = part(color.a) * part(m_opacity) * 255;
    const auto byte = [](float value) { return static_cast<uint32_t>(value + 0.5f); };
    m_color = color;
    m_packed = byte(part(color.r) * opacity) | byte(part(color.g) * opacity) << 8 |
               byte(part(color.b) * opacity) << 16 | byte(opacity) << 24;
    return m_packed;
}

void ListPainter::Quads(const Style& style, std::span<const Corner> corners) {
    if (corners.size() % 4 != 0) throw std::runtime_error("quads need four corners each");
    Paint(style, corners, {});
}

void ListPainter::Triangles(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) {
    if (indices.size() % 3 != 0 || std::ranges::any_of(indices, [&](uint16_t i) { return i >= corners.size(); }))
        throw std::runtime_error("triangles need three corners each, of those that are there");
    if (!indices.empty()) Paint(style, corners, indices);
}

Material ListPainter::MaterialOf(const Style& style) {
    return {style.texture, nullptr, nullptr, style.blend == Blend::Add ? Blend::Normal : style.blend, style.grey};
}

Vertex ListPainter::VertexOf(const Corner& corner, const Style& style) {
    // Light that is added covers nothing: its colour goes without opacity, and shares batches with normal pictures.
    const uint32_t keep = style.blend == Blend::Add ? 0x00FFFFFF : 0xFFFFFFFF;
    Vertex vertex = Project(corner.at);
    vertex.u = corner.uv.x;
    vertex.v = corner.uv.y;
    vertex.color = Pack(corner.color) & keep;
    return vertex;
}

void ListPainter::Paint(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) {
    if (m_outside) return PaintOutside(style, corners, indices);
    std::vector<Vertex>& vertices = m_batcher->vertices;
    std::vector<uint32_t>& to = m_batcher->indices;
    const size_t first = vertices.size();
    const auto firstVertex = static_cast<uint32_t>(first);
    auto firstIndex = static_cast<uint32_t>(to.size());

    Material material = MaterialOf(style);
    for (const Corner& corner : corners) vertices.push_back(VertexOf(corner, style));
    const Masks::Showing showing = m_masks->Judge({vertices.data() + first, corners.size()});
    if (showing == Masks::Showing::Nothing) return vertices.resize(first);

    const size_t sides = indices.empty() ? 4 : 3, faces = (indices.empty() ? corners.size() : indices.size()) / sides;
    const auto cornerOf = [&](size_t face, size_t i) {
        return static_cast<uint32_t>(indices.empty() ? face * 4 + i : indices[face * 3 + i]);
    };
    const auto isClear = [&](const Vertex* of, size_t face) {
        for (size_t i = 0; i < sides; ++i)
            if (of[cornerOf(face, i)].color != 0) return false;
        return true;
    };
    if (showing == Masks::Showing::All && m_masks->Shape().empty()) {
        for (size_t face = 0; face < faces; ++face) {
            if (isClear(&vertices[first], face)) continue;
            for (size_t i = 2; i < sides; ++i)
                for (const size_t corner : {size_t(0), i - 1, i}) to.push_back(firstVertex + cornerOf(face, corner));
        }
        if (to.size() == firstIndex) vertices.resize(first);
        return m_batcher->Add(material, firstIndex);
    }

    // Masks hide some of it: what is left of each face is added anew.
    m_cut.assign(vertices.begin() + static_cast<ptrdiff_t>(first), vertices.end());
    vertices.resize(first);
    const auto addFaces = [&](std::initializer_list<const MaskPiece*> pieces) { // the innermost first
        for (size_t face = 0; face < faces; ++face) {
            if (isClear(m_cut.data(), face)) continue;
            m_outline.clear();
            for (size_t i = 0; i < sides; ++i) m_outline.push_back(m_cut[cornerOf(face, i)]);
            const Masks::Showing part = m_masks->Judge(m_outline);
            if (part == Masks::Showing::Nothing) continue;
            if (part == Masks::Showing::Part) Edge::Cut(m_outline, m_masks->Edges());
            for (const MaskPiece* piece : pieces) Edge::Cut(m_outline, piece->Edges());
            for (Vertex& corner : m_outline) PlaceInMasks(corner, pieces);
            AddOutline();
        }
        m_batcher->Add(material, std::exchange(firstIndex, static_cast<uint32_t>(to.size())));
    };
    if (m_masks->Shape().empty()) addFaces({});
    for (const MaskPiece& piece : m_masks->Shape()) {
        material.mask = piece.Picture();
        material.outerMask = nullptr;
        if (m_masks->OuterShape().empty()) addFaces({&piece});
        for (const MaskPiece& outer : m_masks->OuterShape()) {
            material.outerMask = outer.Picture();
            addFaces({&piece, &outer});
        }
    }
}

std::vector<MaskPiece> ListPainter::ShapeOf(const Masks::Innermost& innermost) const {
    ListPainter there(*m_batcher, m_lens, m_pixels);
    there.SetPlace(innermost.place);
    MaskPainter painter(there);
    innermost.mask->PaintMask(painter);
    if (const Box box = innermost.mask->Bounds(); painter.pieces.empty() && !box.IsEverywhere())
        painter.Quads({}, std::array<Corner, 4>{{{box.min, {}, {}},
                                                 {{box.min.x, box.max.y, box.min.z}, {}, {}},
                                                 {{box.max.x, box.max.y, box.min.z}, {}, {}},
                                                 {{box.max.x, box.min.y, box.min.z}, {}, {}}}});
    return std::move(painter.pieces);
}

void ListPainter::PaintOutside(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) {
    using Outline = std::vector<Vertex>;
    const Masks::Innermost& innermost = m_masks->innermost;
    const size_t sides = indices.empty() ? 4 : 3, count = indices.empty() ? corners.size() : indices.size();
    std::vector<Outline> outside; // what no piece of the mask's shape has been taken from yet
    for (size_t i = 0; i < count; i += sides) {
        Outline& face = outside.emplace_back();
        for (size_t j = i; j < i + sides; ++j)
            face.push_back(VertexOf(corners[indices.empty() ? j : indices[j]], style));
        Edge::Cut(face, innermost.around->Edges());
    }
    const auto add = [&](const Material& material, const std::vector<Outline>& outlines) {
        const auto first = static_cast<uint32_t>(m_batcher->indices.size());
        for (const Outline& outline : outlines) {
            m_outline = outline;
            AddOutline();
        }
        m_batcher->Add(material, first);
    };
    for (const MaskPiece& piece : ShapeOf(innermost)) {
        std::vector<Outline> inside = std::exchange(outside, {});
        for (Outline& outline : inside) {
            for (const Edge& edge : piece.Edges()) {
                const Edge back{-edge.a, -edge.b, -edge.c};
                Outline& beyond = outside.emplace_back(outline);
                Edge::Cut(beyond, {&back, 1});
                Edge::Cut(outline, {&edge, 1});
            }
            for (Vertex& corner : outline) PlaceInMasks(corner, std::array{&piece});
        }
        Material material = MaterialOf(style);
        material.mask = piece.Picture();
        material.hole = true;
        if (material.mask) add(material, inside); // soft edges
    }
    add(MaterialOf(style), outside);
}

void ListPainter::AddOutline() {
    const auto first = static_cast<uint32_t>(m_batcher->vertices.size());
    m_batcher->vertices.insert(m_batcher->vertices.end(), m_outline.begin(), m_outline.end());
    for (uint32_t i = 2; i < m_outline.size(); ++i)
        for (const uint32_t corner : {0u, i - 1, i}) m_batcher->indices.push_back(first + corner);
}

void ListPainter::AsOne(float opacity, const std::function<void(float opacity)>& paint) {
    if (!m_layers || opacity * m_opacity >= 1) return paint(opacity);
    // Inside of it there are no further layers.
    OffscreenLayers* layers = std::exchange(m_layers, nullptr);
    Batcher* target = std::exchange(m_batcher, &layers->batcher);
    const float around = m_opacity;
    SetOpacity(1);
    const bool painted = Guard("a fading picture", [&] { paint(1); });
    SetOpacity(around);
    m_layers = layers;
    m_batcher = target;
    const Rect covered = Covered(layers->batcher.vertices);
    const Texture* layer = layers->Take(m_pixels, covered);
    if (!painted || covered.width <= 0 || covered.height <= 0) return;
    if (!layer) return paint(opacity);

    const auto first = static_cast<uint32_t>(m_batcher->vertices.size()),
               firstIndex = static_cast<uint32_t>(m_batcher->indices.size());
    const uint32_t color = Pack({1, 1, 1, opacity});
    for (const Vec2 at : {Vec2{covered.x, covered.y}, Vec2{covered.x, covered.Top()},
                          Vec2{covered.Right(), covered.Top()}, Vec2{covered.Right(), covered.y}})
        m_batcher->vertices.push_back({at.x, at.y, 0, 1, (at.x + 1) / 2, (1 - at.y) / 2, {}, color});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) m_batcher->indices.push_back(first + corner);
    m_batcher->Add({layer}, firstIndex);
}
