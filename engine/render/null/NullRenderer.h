#pragma once
#include "engine/render/Renderer.h"

/// For machines without a graphics card, and for tests that need no pixels.
class NullRenderer final : public Renderer {
public:
    void Draw(std::span<const Pass>) override {}
    void Show() override {}
    Picture Read() override { throw std::runtime_error("without a graphics card there is no picture"); }
};
