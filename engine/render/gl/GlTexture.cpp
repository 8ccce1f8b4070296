/*
 * Keeps a copy of a texture's pixels on the graphics card and updates it on demand. The copy hangs
 * on the `Texture` itself as `rendererData`; `Of` finds or makes it, uploads the changed rows and
 * rebuilds the smaller sizes. Each copy remembers the context count it was made under, and one
 * from an earlier context counts as none.
 */
#include "engine/render/gl/GlTexture.h"

namespace {
constexpr int PixelBytes = 4;

/// Each pixel is the middle of four.
std::vector<uint8_t> Halve(const uint8_t* pixels, int width, int height) {
    const int row = width * PixelBytes;
    std::vector<uint8_t> half(size_t(width / 2) * (height / 2) * PixelBytes);
    uint8_t* to = half.data();
    for (int y = 0; y < height / 2; ++y) {
        const uint8_t* from = pixels + size_t(2 * y) * row;
        // An odd last column or row is dropped, 5 pixels becoming 2. The added 2 rounds to the
        // nearest: 0, 0, 1, 1 gives (2 + 2) / 4 = 1.
        for (int x = 0; x < width / 2; ++x, from += 2 * PixelBytes)
            for (int i = 0; i < PixelBytes; ++i)
                *to++ = (from[i] + from[i + PixelBytes] + from[i + row] + from[i + row + PixelBytes] + 2) / 4;
    }
    return half;
}
}

GlTexture::GlTexture(const Texture& texture) {
    glGenTextures(1, &m_id);
    glBindTexture(GL_TEXTURE_2D, m_id);
    const bool colored = texture.PixelFormat() == Texture::Format::Color;
    // Half, a quarter and an eighth of the size: what is smaller still is only a spot.
    m_sizes = texture.Shrinks() && colored && texture.Width() >= 8 && texture.Height() >= 8 ? 4 : 1;
    // Fixes the size and the number of levels for good; `Of` only fills them.
    glTexStorage2D(GL_TEXTURE_2D, m_sizes, colored ? GL_RGBA8 : GL_R8, texture.Width(), texture.Height());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, m_sizes > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The single channel is read as green, blue and alpha too.
    if (!colored)
        for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
}

GlTexture::~GlTexture() {
    // In a newer context the same ids may belong to other objects.
    if (m_context != s_context) return;
    glDeleteTextures(1, &m_id);
    glDeleteFramebuffers(1, &m_framebuffer);
}

GlTexture* GlTexture::Find(const Texture& texture) {
    // Null both for an empty `rendererData` and for one of another class.
    auto* known = dynamic_cast<GlTexture*>(texture.rendererData.get());
    return known && known->m_context == s_context ? known : nullptr;
}

GlTexture& GlTexture::Of(const Texture& texture) {
    GlTexture* known = Find(texture);
    const bool isNew = !known;
    if (isNew) {
        // May replace a copy from a lost context, whose destructor then makes no OpenGL calls.
        texture.rendererData.reset(known = new GlTexture(texture));
    } else if (!texture.HasChanged()) {
        return *known;
    }
    // `Halve` reads the picture at its full height, so with smaller sizes the changed rows alone
    // aren't enough.
    if (const Texture::Rows rows = texture.TakeChanges(isNew || known->m_sizes > 1); rows.pixels) {
        glBindTexture(GL_TEXTURE_2D, known->m_id);
        // Rows follow each other without gaps. By default OpenGL would read a row of 5 single
        // bytes as 8.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, texture.Width(), rows.end - rows.first,
                        texture.PixelFormat() == Texture::Format::Color ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE,
                        rows.pixels);
        // `glGenerateMipmap` would cost a start without a graphics card a fifth of its time.
        std::vector<uint8_t> half;
        const uint8_t* larger = rows.pixels;
        int width = texture.Width(), height = texture.Height();
        for (int size = 1; size < known->m_sizes; ++size) {
            // `larger` may point into the old `half`, which is replaced only after `Halve` has
            // returned. 100 x 60 becomes 50 x 30, 25 x 15 and 12 x 7, rounded down as OpenGL
            // expects.
            half = Halve(larger, width, height);
            larger = half.data();
            glTexSubImage2D(GL_TEXTURE_2D, size, 0, 0, width /= 2, height /= 2, GL_RGBA, GL_UNSIGNED_BYTE, larger);
        }
        texture.DropPixels();
    }
    return *known;
}

GLuint GlTexture::Framebuffer() {
    // Binds it only when making it, so callers have to bind the result themselves.
    if (m_framebuffer == 0) {
        glGenFramebuffers(1, &m_framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_id, 0);
    }
    return m_framebuffer;
}
