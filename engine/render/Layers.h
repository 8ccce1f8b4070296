#pragma once
#include "engine/render/Renderer.h"

/// Textures on which pictures are painted together before they come onto the target as one. They are drawn before
/// everything else of a frame.
class Layers {
public:
    struct Layer {
        std::shared_ptr<RenderTexture> picture;
        DrawList list;
    };
    /// Null when there are too many already.
    Layer* Add(Vec2 pixels);
    /// Takes back the last one, on which nothing was painted.
    void Drop() { --m_used; }
    /// Puts them before the other passes of a frame, and begins anew.
    void Finish(std::vector<Pass>& passes);

    Batcher batcher; // for what is painted on the present one

private:
    std::vector<Layer> m_layers;
    size_t m_used = 0;
};
