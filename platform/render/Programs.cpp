/*
 * Holds the GLSL texts of the renderer's programs and turns texts into linked GL programs. A
 * Program made here is only a pair of texts; compile and link run when a renderer first uses it,
 * so creating one needs no GL context. The fragment texts of the shared and stencil programs have
 * no head of their own: Twins puts one of two heads before each, and each head brings its own
 * texel(), so one body serves both pages and single textures.
 */
#include "platform/render/Programs.h"

#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"

#include <GLES3/gl3.h>

namespace {

// The z of a vertex carries flags and page. A z of 41 is 2 * 16 + 8 + 1: page 2, painted grey, the
// texture's colours taken as they are. The vertex colour is multiplied by its alpha unless flag 2
// is set. Flag 4 sends out alpha 0, so that blending keeps what lies below at full strength and
// only adds to it.
constexpr const char *SharedVertex = R"(#version 300 es
uniform mat4 u_matrix;
in vec4 a_position;
in vec4 a_color;
in vec2 a_texCoord;
out vec4 v_color;
out vec2 v_texCoord;
out vec2 v_mix; // how straight the texture's colours are; how grey to paint
flat out float v_page;
void main() {
    int mix_ = int(a_position.z + 0.5);
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0);
    v_texCoord = a_texCoord;
    v_mix = vec2((mix_ & 1) != 0 ? 0.0 : 1.0, (mix_ & 8) != 0 ? 1.0 : 0.0);
    v_page = float(mix_ / 16);
    v_color = vec4(a_color.rgb * ((mix_ & 2) != 0 ? 1.0 : a_color.a), (mix_ & 4) != 0 ? 0.0 : a_color.a);
})";

// What both kinds of picture share. The sharper level is read, so that shrunk pieces stay crisp.
constexpr const char *OnPages = R"(#version 300 es
precision highp float;
uniform highp sampler2DArray u_texture;
flat in float v_page;
in vec2 v_texCoord;
vec4 texel() { return texture(u_texture, vec3(v_texCoord, v_page), -0.5); }
)";
constexpr const char *Alone = R"(#version 300 es
precision highp float;
uniform sampler2D u_texture;
in vec2 v_texCoord;
vec4 texel() { return texture(u_texture, v_texCoord, -0.5); }
)";

constexpr const char *SharedFragment = R"(
in vec4 v_color;
in vec2 v_mix;
out vec4 color;
void main() {
    vec4 c = texel();
    color = vec4(c.rgb * mix(1.0, c.a, v_mix.x), c.a) * v_color;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), v_mix.y);
})";

// A threshold of -1 keeps every fragment, since no alpha is that low; 0 drops just the wholly
// transparent ones.
constexpr const char *StencilFragment = R"(
in vec4 v_color;
uniform float u_threshold;
out vec4 color;
void main() {
    if (texel().a * v_color.a <= u_threshold) discard;
    color = v_color;
})";

constexpr const char *PlainVertex = R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0);
    v_color = a_color;
    v_texCoord = a_texCoord;
})";

constexpr const char *PlainFragment = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * v_color; }
)";

struct Twins {
    RefPtr<Program> alone, paged;
    explicit Twins(const char *fragment)
        : alone(Program::create(SharedVertex, std::string(Alone) + fragment)),
          paged(Program::create(SharedVertex, std::string(OnPages) + fragment)) {}
};

unsigned compile(unsigned kind, const std::string &text) {
    // A text without a version line may leave out the precision too.
    const bool bare = text.rfind("#version", 0) != 0;
    // The precision is a separate first string. It can't go before a version line, which GLSL
    // wants at the very start. Vertex shaders have a default float precision and get an empty
    // string.
    const char *parts[] = {bare && kind == GL_FRAGMENT_SHADER ? "precision highp float;\n" : "", text.c_str()};
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char why[512] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    logText("A shader doesn't compile: %s", static_cast<const char *>(why));
    glDeleteShader(shader);
    return 0;
}

} // namespace

Program *Programs::shared(bool paged) {
    static const Twins twins(SharedFragment);
    return paged ? twins.paged : twins.alone;
}

Program *Programs::stencil(bool paged) {
    static const Twins twins(StencilFragment);
    return paged ? twins.paged : twins.alone;
}

Program *Programs::plain() {
    static const RefPtr<Program> program = Program::create(PlainVertex, PlainFragment);
    return program;
}

unsigned Programs::link(const std::string &vertexText, const std::string &fragmentText) {
    const unsigned vertex = compile(GL_VERTEX_SHADER, vertexText);
    const unsigned fragment = compile(GL_FRAGMENT_SHADER, fragmentText);
    unsigned program = 0;
    if (vertex && fragment) {
        program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        // Locations take effect only at linking, so they are bound before it. They match the
        // attributes that initGL sets up once for all programs.
        glBindAttribLocation(program, Position, "a_position");
        glBindAttribLocation(program, Colour, "a_color");
        glBindAttribLocation(program, TexCoord, "a_texCoord");
        glLinkProgram(program);
        int fine = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &fine);
        if (!fine) {
            logLine("A shader program doesn't link");
            glDeleteProgram(program);
            program = 0;
        }
    }
    // GL ignores the name 0, so this also serves when one of the two failed. A shader still
    // attached lives on until its program is deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    return program;
}

Program *Program::standard() { return Programs::shared(false); }

// Only a mark: the shared program paints grey as well.
Program *Program::grey() {
    static const RefPtr<Program> program = create(PlainFragment);
    return program;
}

Program *Program::create(std::string fragment) { return create(PlainVertex, std::move(fragment)); }

// The pool takes the new program, so a caller that keeps it needs a reference, as load and the
// statics here have with RefPtr.
Program *Program::create(std::string vertex, std::string fragment) {
    auto *program = new Program;
    program->vertex_ = std::move(vertex);
    program->fragment_ = std::move(fragment);
    AutoreleasePool::add(program);
    return program;
}

// Each asset is read once and then kept under its name. A failed read isn't kept, so the next call
// tries again. If a renderer with GL is there, the program is linked at once instead of in the
// middle of a frame.
Program *Program::load(std::string_view fragmentAsset) {
    static auto &known = *new std::map<std::string, RefPtr<Program>, std::less<>>;
    const auto found = known.find(fragmentAsset);
    if (found != known.end()) return found->second;
    auto text = Files::read(fragmentAsset);
    if (!text) return nullptr;
    Program *program = create(std::move(*text));
    known[std::string(fragmentAsset)] = program;
    if (Renderer *renderer = Director::instance().renderer()) renderer->hold(*program);
    return program;
}
