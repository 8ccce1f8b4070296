#pragma once
#include "bench/Figure.h"
#include "engine/render/Display.h"
#include "engine/render/gl/GlTexture.h"
#include <SDL_video.h>

/// What the last frame showed, drawn with as little as OpenGL needs: one buffer that is prepared once, one program, and
/// a call for each texture. Afterwards OpenGL's state is as it was.
class Baseline {
public:
    Baseline() {
        std::vector<Corner> corners;
        std::vector<uint32_t> indices;
        for (const Pass& pass : Display::Passes()) {
            const auto before = static_cast<uint32_t>(corners.size());
            for (const Vertex& v : pass.list.vertices) corners.push_back({v.x / v.w, v.y / v.w, v.u, v.v, v.color});
            for (const Batch& batch : pass.list.batches) {
                m_runs.push_back({batch.texture, indices.size() * sizeof(uint32_t), static_cast<GLsizei>(batch.count)});
                for (uint32_t i = 0; i < batch.count; ++i)
                    indices.push_back(before + pass.list.indices[batch.first + i]);
            }
        }

        m_program = glCreateProgram();
        Add(GL_VERTEX_SHADER, R"(#version 300 es
            layout(location = 0) in highp vec2 at;
            layout(location = 1) in highp vec2 uv;
            layout(location = 2) in mediump vec4 color;
            out highp vec2 place;
            out mediump vec4 tint;
            void main() { gl_Position = vec4(at, 0, 1); place = uv; tint = color; })");
        Add(GL_FRAGMENT_SHADER, R"(#version 300 es
            in highp vec2 place;
            in mediump vec4 tint;
            uniform mediump sampler2D picture;
            out mediump vec4 pixel;
            void main() { pixel = texture(picture, place) * tint; })");
        glLinkProgram(m_program);

        const Keeper keeper;
        GLuint buffers[2];
        glGenBuffers(2, buffers);
        glGenVertexArrays(1, &m_arrays);
        glBindVertexArray(m_arrays);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                     GL_STATIC_DRAW);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
                     indices.data(), GL_STATIC_DRAW);
        for (const GLuint input : {0, 1, 2}) glEnableVertexAttribArray(input);
        glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Corner), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Corner), reinterpret_cast<void*>(8));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), reinterpret_cast<void*>(16));
    }

    void Draw() const {
        const Keeper keeper;
        glUseProgram(m_program);
        glBindVertexArray(m_arrays);
        glClear(GL_COLOR_BUFFER_BIT);
        for (const Run& run : m_runs) {
            glBindTexture(GL_TEXTURE_2D, GlTexture::Of(*run.texture).Id());
            glDrawElements(GL_TRIANGLES, run.count, GL_UNSIGNED_INT, reinterpret_cast<void*>(run.offset));
        }
        SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow());
    }

    /// Until everything is really drawn.
    static void Wait() { glFinish(); }

private:
    struct Corner {
        float x, y, u, v;
        uint32_t color;
    };
    struct Run {
        Ref<const Texture> texture;
        size_t offset;
        GLsizei count;
    };
    /// Puts back what it found.
    struct Keeper {
        Keeper() {
            glGetIntegerv(GL_CURRENT_PROGRAM, &program);
            glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &arrays);
            glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &buffer);
        }
        ~Keeper() {
            glUseProgram(static_cast<GLuint>(program));
            glBindVertexArray(static_cast<GLuint>(arrays));
            glBindBuffer(GL_ARRAY_BUFFER, static_cast<GLuint>(buffer));
        }
        GLint program = 0, arrays = 0, buffer = 0;
    };

    void Add(GLenum kind, const char* code) const {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &code, nullptr);
        glCompileShader(shader);
        glAttachShader(m_program, shader);
        glDeleteShader(shader);
    }

    std::vector<Run> m_runs;
    GLuint m_program = 0, m_arrays = 0;
};
