/*
 * Turns passes of batches into OpenGL ES 3 calls for one window. `Prepare` gets new pictures
 * decoded and uploaded within a time limit, `Draw` sends each pass to the window or to a texture,
 * `Show` swaps the frame in and `Read` copies it back. Everything made with the context lives in
 * `State`. OpenGL's bindings are shared state too: the code counts on its one vertex array staying
 * bound and on texture unit 0 being active between batches.
 */
#include "engine/render/gl/GlRenderer.h"
#include "engine/device/Device.h"
#include "engine/render/gl/GlProgram.h"
#include "engine/render/gl/GlTexture.h"
#include <SDL_video.h>
#include <algorithm>
#include <chrono>
#include <cstddef>

namespace {
/// The drawing context of a window.
class Context {
public:
    // When this throws, the destructor doesn't run, so `LoseAll` is only reached by a context that
    // was really made.
    explicit Context(SDL_Window* window) : m_window(window) {
        m_context = SDL_GL_CreateContext(window);
        if (!m_context) throw std::runtime_error(Str("this machine can't draw with OpenGL ES 3: ", SDL_GetError()));
    }
    ~Context() {
        // Counting up first makes each `GlTexture` that is destroyed later leave OpenGL alone,
        // since its ids went with this context.
        GlTexture::LoseAll();
        SDL_GL_DeleteContext(m_context);
    }
    void Swap() const { SDL_GL_SwapWindow(m_window); }
    std::pair<int, int> Size() const {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(m_window, &width, &height);
        return {width, height};
    }

private:
    SDL_Window* m_window;
    SDL_GLContext m_context;
};

// Colours count as already multiplied by their alpha, hence `GL_ONE` for the source. Normal and
// Add share one formula, source + target * (1 - alpha): a pixel put out with alpha 0 is purely
// added. Screen gives 0.5 + 0.5 * (1 - 0.5) = 0.75 for two halves.
void SetBlend(Blend blend) {
    switch (blend) {
    case Blend::Normal:
    case Blend::Add: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Multiply: return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Screen: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    }
}

/// Finds the pictures that the card doesn't have yet, and has all of them decoded at the same time.
std::vector<const Texture*> StartNew(std::span<const Pass> passes) {
    std::vector<const Texture*> fresh;
    // A picture in several batches is listed once. One that the card has in an older state is left
    // out: `GlTexture::Of` brings its changes when it is drawn.
    for (const Pass& pass : passes)
        for (const Batch& batch : pass.list.batches)
            for (const Texture* texture : {batch.texture.Get(), batch.mask.Get(), batch.outerMask.Get()})
                if (texture && !GlTexture::Find(*texture) && std::ranges::count(fresh, texture) == 0) {
                    texture->StartDecoding();
                    fresh.push_back(texture);
                }
    return fresh;
}
}

struct GlRenderer::State {
    explicit State(SDL_Window* window) : context(window) {
        const auto say = [](GLenum fact) { return std::string(reinterpret_cast<const char*>(glGetString(fact))); };
        DeviceFacts& device = Device::Facts();
        device.graphicsName = say(GL_RENDERER);
        device.graphicsVendor = say(GL_VENDOR);
        device.graphicsVersion = say(GL_VERSION);
        glGetIntegerv(GL_MAX_TEXTURE_SIZE, &device.maxTextureSize);

        // The vertex array remembers the layout and the index buffer, so `Draw` only has to fill
        // the buffers anew. `corners` must be bound before the layout is set, because each input
        // takes the buffer bound at that moment.
        glGenVertexArrays(1, &arrays);
        glBindVertexArray(arrays);
        glGenBuffers(1, &corners);
        glGenBuffers(1, &indices);
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        // Whole numbers are scaled to the range from 0 to 1: a short of 65535 and a byte of 255
        // both arrive as 1.0.
        const auto input = [](GlInput place, int parts, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, parts, type, type != GL_FLOAT, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        input(GlAt, 4, GL_FLOAT, offsetof(Vertex, x));
        input(GlUv, 2, GL_FLOAT, offsetof(Vertex, u));
        input(GlMaskUv, 4, GL_UNSIGNED_SHORT, offsetof(Vertex, maskUv));
        input(GlColor, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        glEnable(GL_BLEND);
        const std::array<uint8_t, 4> pixel{255, 255, 255, 255};
        white.Write(0, 0, 1, 1, pixel);
    }

    void Draw(const DrawList& list, bool flipped) {
        if (list.batches.empty()) return;
        // New storage for each list, so that draws still under way keep the data they were given.
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertices.size() * sizeof(Vertex)),
                     list.vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.indices.size() * sizeof(uint32_t)),
                     list.indices.data(), GL_STREAM_DRAW);
        for (const Batch& batch : list.batches) {
            // The material names a texture but the reference is empty: it was destroyed after the
            // list was made. Such a batch is left out, while one that never had a texture is drawn
            // with `white`.
            const auto hasGone = [](const Texture* meant, const Ref<const Texture>& now) { return meant && !now; };
            const Material& material = batch.material;
            if (hasGone(material.texture, batch.texture) || hasGone(material.mask, batch.mask) ||
                hasGone(material.outerMask, batch.outerMask))
                continue;
            const GLuint picture = GlTexture::Of(batch.texture ? *batch.texture : white).Id();
            if (batch.mask) {
                // All textures are made before any is bound, because making one binds it.
                const GLuint masks[] = {GlTexture::Of(*batch.mask).Id(),
                                        GlTexture::Of(batch.outerMask ? *batch.outerMask : white).Id()};
                for (const GLenum i : {0, 1}) {
                    glActiveTexture(GL_TEXTURE1 + i);
                    glBindTexture(GL_TEXTURE_2D, masks[i]);
                }
                // Back to unit 0, or the next texture that `GlTexture::Of` makes or updates would
                // push a mask out of its unit.
                glActiveTexture(GL_TEXTURE0);
            }
            // Bound only now, because fetching the masks above may have bound another texture to
            // unit 0.
            glBindTexture(GL_TEXTURE_2D, picture);
            programs.Use(batch.material, flipped);
            SetBlend(batch.material.blend);
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(batch.first * sizeof(uint32_t)));
        }
    }

    // Must stay the first member: the others need a current context when they are made, and being
    // destroyed in reverse order they go while it still exists.
    Context context;
    GlPrograms programs;
    Texture white{1, 1}; // for plain colours
    GLuint arrays = 0, corners = 0, indices = 0;
};

GlRenderer::GlRenderer(SDL_Window* window) : m_state(std::make_unique<State>(window)) {}
GlRenderer::~GlRenderer() = default;

bool GlRenderer::Prepare(std::span<const Pass> passes) {
    using Clock = std::chrono::steady_clock;
    // One deadline for all pictures together, not 8 milliseconds for each.
    const Clock::time_point end = Clock::now() + std::chrono::milliseconds(8);
    bool isReady = true;
    for (const Texture* texture : StartNew(passes)) {
        // Past the deadline even decoded pictures wait, which limits the uploads too. They still
        // have no `GlTexture`, so the next call finds them again; callers repeat until this
        // returns true.
        if (Clock::now() < end && texture->IsDecoded(end))
            GlTexture::Of(*texture);
        else
            isReady = false;
    }
    return isReady;
}

void GlRenderer::Draw(std::span<const Pass> passes) {
    // Starts together what `Prepare` didn't finish; the batches then fetch these pictures one by
    // one.
    StartNew(passes);
    bool onScreen = false;
    for (const Pass& pass : passes) {
        if (!pass.toScreen && !pass.target) continue;
        const auto [width, height] =
            pass.toScreen ? m_state->context.Size() : std::pair(pass.target->Width(), pass.target->Height());
        glBindFramebuffer(GL_FRAMEBUFFER, pass.toScreen ? 0 : GlTexture::Of(*pass.target).Framebuffer());
        glViewport(0, 0, width, height);
        // After a swap the window's old content is undefined, so its first pass is cleared even
        // without a colour of its own. For the passes texture, window, window this is false, true,
        // false.
        const bool isFirst = pass.toScreen && !std::exchange(onScreen, true);
        if (pass.clear || isFirst) {
            const Color color = pass.clear.value_or(Color{0, 0, 0, 1});
            // Multiplied by alpha to match `SetBlend`: white at alpha 0.5 clears to 0.5 in all
            // four channels.
            glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
            glClear(GL_COLOR_BUFFER_BIT);
        }
        m_state->Draw(pass.list, !pass.toScreen);
    }
}

void GlRenderer::Show() { m_state->context.Swap(); }

Picture GlRenderer::Read() {
    const auto [width, height] = m_state->context.Size();
    Picture picture{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    // This is the buffer that `Show` swaps away, so read after `Draw` and before `Show`.
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    const size_t row = size_t(width) * 4; // OpenGL's first row is the lowest
    // Swaps rows from both ends towards the middle: of 5 rows, 0 with 4 and 1 with 3, while row 2
    // stays.
    for (int y = 0; y < height / 2; ++y)
        std::swap_ranges(picture.pixels.begin() + y * row, picture.pixels.begin() + (y + 1) * row,
                         picture.pixels.begin() + (height - 1 - y) * row);
    // Blending leaves any alpha behind in the window; the picture is to be opaque.
    for (size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
    return picture;
}
