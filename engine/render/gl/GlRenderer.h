#pragma once
#include "engine/render/Renderer.h"

struct SDL_Window;

/// Draws with OpenGL ES 3 into a window, which must outlive it.
class GlRenderer final : public Renderer {
public:
    /// Throws when this machine can't.
    explicit GlRenderer(SDL_Window* window);
    ~GlRenderer() override;
    bool Prepare(std::span<const Pass> passes) override;
    void Draw(std::span<const Pass> passes) override;
    void Show() override;
    Picture Read() override;

private:
    struct State;
    std::unique_ptr<State> m_state;
};
