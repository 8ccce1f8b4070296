#pragma once
#include "engine/render/DrawList.h"
#include "engine/render/Picture.h"

/// What is drawn on one target in one go.
struct Pass {
    Ref<RenderTexture> target;
    bool toScreen = true; // otherwise to the target, if it still exists
    std::optional<Color> clear;
    DrawList list;
};

/// Turns finished lists into pictures. There is one for graphics cards, and one that draws nothing.
class Renderer {
public:
    virtual ~Renderer() = default;
    /// Works for a few milliseconds on pictures that the passes are the first to show. False while some are missing:
    /// drawing would have to wait for them.
    virtual bool Prepare(std::span<const Pass>) { return true; }
    /// Draws the passes one over the other.
    virtual void Draw(std::span<const Pass> passes) = 0;
    /// Brings to the screen what was drawn for it.
    virtual void Show() = 0;
    /// What was drawn for the screen, before it is shown. Throws when there is none.
    virtual Picture Read() = 0;
};
