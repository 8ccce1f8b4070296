#pragma once
#include "engine/render/Renderer.h"

/// Textures on which pictures are painted together, which then come onto the target as a single picture. They are drawn
/// before everything else in a frame. Groups that don't touch share a texture.
class OffscreenLayers {
public:
    Batcher batcher; // for what is painted next

    /// Takes what the batcher holds; `covered` is its part of the target, which reaches from -1 to 1. The answer is the
    /// texture, as large as the target, on which it will stand, or null when there is no room left.
    const Texture* Take(Vec2 targetPixels, Rect covered);
    /// Puts the layers before the other passes of a frame, and begins anew.
    void Finish(std::vector<Pass>& passes);

private:
    struct Layer {
        std::shared_ptr<RenderTexture> picture;
        DrawList list;
        std::vector<Rect> covered;
    };
    Layer* Find(Vec2 targetPixels, Rect covered);

    std::vector<Layer> m_layers;
    size_t m_used = 0;
    DrawList m_taken; // keeps its memory
};
