#pragma once
#include "engine/assets/Asset.h"
#include "engine/object/Math.h"
#include "engine/render/Picture.h"
#include <chrono>
#include <future>
#include <span>

/// A picture on the graphics card. Its pixels get there when it is first drawn.
class Texture : public Asset {
public:
    enum class Format : uint8_t {
        Color,   // red, green, blue and opacity, a byte each; colours are multiplied by their opacity already
        Coverage // white, with a byte of opacity
    };

    /// Transparent until something is written.
    Texture(int width, int height, Format format = Format::Color);
    /// From the bytes of a picture file, which are decoded when they are needed, if the format allows it. Throws
    /// for a broken file.
    static std::shared_ptr<Texture> FromFile(std::string file);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    /// In pixels.
    Vec2 Size() const { return {static_cast<float>(m_width), static_cast<float>(m_height)}; }
    Format PixelFormat() const { return m_format; }
    size_t MemorySize() const override { return RowBytes() * m_height; }

    /// Figures, icons and particles are also drawn much smaller than their pictures. Those stay clean for a third more
    /// memory on the card. To be said before it is first drawn.
    bool Shrinks() const { return m_shrinks; }
    void SetShrinks() { m_shrinks = true; }

    /// Changes a part of the picture: rows from the top, without gaps.
    void Write(int x, int y, int width, int height, std::span<const uint8_t> pixels);

    /// Counts the changes of all textures, so that the display knows when to draw again.
    static uint64_t ChangeCount() { return s_changes; }

    // For renderers.

    /// What a renderer keeps for the texture, and frees with it.
    struct RendererData {
        virtual ~RendererData() = default;
    };
    mutable std::unique_ptr<RendererData> rendererData;
    /// Rows of pixels, from `first` up to `end`.
    struct Rows {
        int first = 0, end = 0;
        const uint8_t* pixels = nullptr; // of the first one
    };
    bool HasChanged() const { return m_changed.first != m_changed.end; }
    /// Has another thread decode the picture file, if its pixels are not there.
    void StartDecoding() const;
    /// Waits for that, until `end` at the latest. False while it goes on.
    bool IsDecoded(std::chrono::steady_clock::time_point end) const;
    /// The rows that changed since the last call, or all of them.
    Rows TakeChanges(bool all) const;
    /// Frees pixels that can be decoded again.
    void DropPixels() const;

protected:
    size_t RowBytes() const { return size_t(m_width) * (m_format == Format::Color ? 4 : 1); }

private:
    void Decode() const;

    int m_width, m_height;
    Format m_format;
    bool m_shrinks = false;
    std::shared_ptr<const std::string> m_file; // none when the pixels come from elsewhere
    mutable std::future<Picture> m_decoding;
    mutable std::vector<uint8_t> m_pixels; // empty while nobody needs them
    bool m_isWritten = false;              // then the pixels can't be decoded again
    mutable Rows m_changed;
    static inline uint64_t s_changes = 0;
};

/// A picture that cameras draw.
class RenderTexture : public Texture {
public:
    RenderTexture(int width, int height) : Texture(width, height) {}
};
