#pragma once
#include "engine/render/Texture.h"
#include <GLES3/gl3.h>

/// A texture's pixels on the graphics card.
class GlTexture final : public Texture::RendererData {
public:
    /// The one that belongs to a texture, with all its changes; made when there is none yet.
    static GlTexture& Of(const Texture& texture);
    /// The same without the latest changes; null when there is none yet.
    static GlTexture* Find(const Texture& texture);
    ~GlTexture() override;
    GLuint Id() const { return m_id; }
    /// For drawing into it.
    GLuint Framebuffer();

    /// Textures outlive the graphics card's context; from then on theirs are gone.
    static void LoseAll() { ++s_context; }

private:
    explicit GlTexture(const Texture& texture);
    int m_context = s_context;
    int m_sizes; // that the card has of the picture, each half as large as the one before
    GLuint m_id = 0, m_framebuffer = 0;
    static inline int s_context = 0;
};
