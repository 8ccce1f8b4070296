#pragma once
#include "engine/render/Masks.h"

class Component;
class OffscreenLayers;

/// Puts what components paint onto a target, as seen through a lens, and leaves out what is hidden.
class ListPainter final : public Painter {
public:
    /// `lens` leads from the world to the cube from -1 to 1 that the target shows. Without layers, pictures that fade
    /// together shine through each other.
    ListPainter(Batcher& batcher, const Matrix& lens, Vec2 targetPixels, OffscreenLayers* layers = nullptr);
    /// Where the next object stands in the world.
    void SetPlace(const Affine& place) {
        m_place = place;
        m_knowsWay = false;
    }
    /// What hides it. The masks must stay until others are set.
    void SetMasks(const Masks& masks) {
        m_masks = &masks;
        m_outside = false;
    }
    /// Until masks are set again, paints only where the innermost one hides everything else.
    void ShowOutside() { m_outside = m_masks->innermost.mask != nullptr; }
    /// How much of what comes now shows, 0 to 1.
    float Opacity() const { return m_opacity; }
    void SetOpacity(float opacity) {
        if (std::exchange(m_opacity, opacity) != opacity) m_color = {0, 0, 0, 0}, m_packed = 0;
    }
    /// What is left to see below a masking component of the present object.
    Masks Behind(Component& mask) const;
    /// What is left to see inside of a rectangle in the present object's own space.
    Masks Within(const Box& bounds) const;

    void Quads(const Style& style, std::span<const Corner> corners) override;
    void Triangles(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) override;
    void AsOne(float opacity, const std::function<void(float opacity)>& paint) override;
    const Affine& Place() const override { return m_place; }
    Vec2 ToPixel(Vec3 point) const override;

private:
    class MaskPainter;
    /// Faces have four corners each, or three that indices choose.
    void Paint(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices);
    /// The same for what shows only outside of the innermost mask.
    void PaintOutside(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices);
    std::vector<MaskPiece> ShapeOf(const Masks::Innermost& innermost) const;
    static Material MaterialOf(const Style& style);
    Vertex VertexOf(const Corner& corner, const Style& style);
    const Matrix& ToTarget() const;
    Vertex Project(Vec3 point) const;
    uint32_t Pack(const Color& color);
    void AddOutline();

    Batcher* m_batcher;
    OffscreenLayers* m_layers;
    Matrix m_lens;
    Affine m_place;
    mutable Matrix m_toTarget; // from the object's own space; found when something is painted
    mutable bool m_knowsWay = false;
    Vec2 m_pixels;
    Masks m_wholeTarget;
    const Masks* m_masks = &m_wholeTarget;
    bool m_outside = false;
    float m_opacity = 1;

    std::vector<Vertex> m_cut, m_outline; // keep their memory
    Color m_color{0, 0, 0, 0};            // the last one, and how it is packed
    uint32_t m_packed = 0;
};
