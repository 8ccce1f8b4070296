#pragma once
#include "engine/render/DrawList.h"
#include <GLES3/gl3.h>
#include <map>

/// The little programs that colour pixels, one for each kind of material, compiled when first used.
class GlPrograms {
public:
    GlPrograms() = default;
    GlPrograms(const GlPrograms&) = delete;
    ~GlPrograms();
    /// Goes on with the program for a material. A flipped target has its first row on top.
    void Use(const Material& material, bool flipped);

private:
    struct Program {
        GLuint id = 0;
        GLint side = -1; // its uniform that turns the picture over
    };
    std::map<uint32_t, Program> m_programs; // by the bits of what they do
    const Program* m_used = nullptr;
};

/// Where the parts of a `Vertex` go in.
enum GlInput : GLuint { GlAt, GlUv, GlMaskUv, GlColor };
