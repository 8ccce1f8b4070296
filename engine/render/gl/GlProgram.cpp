#include "engine/render/gl/GlProgram.h"

namespace {
constexpr std::string_view CornerCode = R"(
layout(location = 0) in highp vec4 at;
layout(location = 1) in highp vec2 uv;
layout(location = 2) in highp vec4 maskUv;
layout(location = 3) in mediump vec4 color;
uniform highp float side;
out highp vec2 pictureAt;
out mediump vec4 tint;
#ifdef MASK
out highp vec4 maskAt;
#endif
void main() {
    gl_Position = vec4(at.x, at.y * side, at.zw);
    pictureAt = uv;
    tint = color;
#ifdef MASK
    maskAt = maskUv;
#endif
})";

constexpr std::string_view PixelCode = R"(
in highp vec2 pictureAt;
in mediump vec4 tint;
uniform mediump sampler2D picture;
out mediump vec4 pixel;
#ifdef MASK
in highp vec4 maskAt;
uniform mediump sampler2D mask;
uniform mediump sampler2D outerMask;
#endif
void main() {
    pixel = texture(picture, pictureAt) * tint;
#ifdef GREY
    pixel.rgb = vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114)));
#endif
#ifdef MASK
    mediump float shows = texture(mask, maskAt.xy).a * texture(outerMask, maskAt.zw).a;
#ifdef HOLE
    shows = 1.0 - shows;
#endif
    pixel *= shows;
#endif
})";

GLuint Compile(GLenum kind, const std::string& code) {
    const GLuint shader = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char message[1000]{};
    glGetShaderInfoLog(shader, sizeof message - 1, nullptr, message);
    glDeleteShader(shader);
    throw std::runtime_error(Str("the graphics card rejects a program: ", message));
}
}

GlPrograms::~GlPrograms() {
    for (const auto& [kind, program] : m_programs) glDeleteProgram(program.id);
}

void GlPrograms::Use(const Material& material, bool flipped) {
    const uint32_t kind = (material.mask ? 1 : 0) | (material.grey ? 2 : 0) | (material.hole ? 4 : 0);
    Program& program = m_programs[kind];
    if (program.id == 0) {
        const std::string start = Str("#version 300 es\n", kind & 1 ? "#define MASK\n" : "",
                                      kind & 2 ? "#define GREY\n" : "", kind & 4 ? "#define HOLE\n" : "");
        const GLuint corners = Compile(GL_VERTEX_SHADER, start + std::string(CornerCode)),
                     pixels = Compile(GL_FRAGMENT_SHADER, start + std::string(PixelCode));
        program.id = glCreateProgram();
        for (const GLuint shader : {corners, pixels}) {
            glAttachShader(program.id, shader);
            glDeleteShader(shader); // goes with the program
        }
        glLinkProgram(program.id);
        glUseProgram(program.id);
        glUniform1i(glGetUniformLocation(program.id, "picture"), 0);
        glUniform1i(glGetUniformLocation(program.id, "mask"), 1);
        glUniform1i(glGetUniformLocation(program.id, "outerMask"), 2);
        program.side = glGetUniformLocation(program.id, "side");
        m_used = &program;
    } else if (m_used != &program) {
        glUseProgram(program.id);
        m_used = &program;
    }
    glUniform1f(program.side, flipped ? -1 : 1);
}
