#pragma once
#include "engine/assets/Asset.h"
#include "engine/object/Math.h"

/// A picture on the graphics card.
class Texture : public Asset {
public:
    Texture(int width, int height) : m_width(width), m_height(height) {}
    /// In pixels.
    Vec2 Size() const { return {static_cast<float>(m_width), static_cast<float>(m_height)}; }
    size_t MemorySize() const override { return size_t(m_width) * m_height * 4; }

private:
    int m_width, m_height;
};

/// A picture that cameras draw.
class RenderTexture : public Texture {
public:
    using Texture::Texture;
};
