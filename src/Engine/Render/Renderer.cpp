#include "Engine/Render/Renderer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <glm/ext/matrix_clip_space.hpp>
#include <regex>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Render/CardTexture.h"
#include "Engine/World.h"

namespace Engine {

namespace {

constexpr const char* VertexShader = R"(#version 300 es
uniform mat4 Projection;
in vec3 Position; in vec2 Uv; in vec4 Color; in vec2 Local; in vec4 Shape;
out vec3 point; out vec2 uv; out vec4 color; out vec2 local; out vec4 shape;
void main() {
    gl_Position = Projection * vec4(Position, 1.0);
    point = Position; uv = Uv; color = Color; local = Local; shape = Shape;
})";

// Round corners, lines and glows come from the distance to the edge of the shape, which is sharp at every size.
constexpr const char* FragmentHead = R"(
precision highp float;
precision highp int;
uniform sampler2D Picture;
uniform vec4 Tint;
uniform float Time;
uniform bool IsLight;  // added to what it falls on
in vec3 point; in vec2 uv; in vec4 color; in vec2 local; in vec4 shape;
out vec4 result;
float Distance() {
    vec2 q = abs(local) - shape.xy + shape.z;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - shape.z;
}
float Coverage() {
#ifdef IS_FLAT  // whole rectangles only
    return 1.0;
#endif
    if (shape.z == 0.0 && shape.w == 0.0) return 1.0;
    float distance = Distance();
    float pixel = max(fwidth(distance), 1e-5);
    if (shape.w < 0.0) { float glow = clamp(1.0 + max(distance, 0.0) / shape.w, 0.0, 1.0); return glow * glow; }
    float inside = clamp(0.5 - distance / pixel, 0.0, 1.0);
    if (shape.w > 0.0) inside *= clamp(0.5 + (distance + shape.w) / pixel, 0.0, 1.0);
    return inside;
}
// From 0 to 1, from the lower left corner of the shape.
vec2 Place() { return local / max(2.0 * shape.xy, vec2(1e-5)) + 0.5; }
vec4 Pick(vec2 place) {
    if (place.x < -0.5) return vec4(1.0);  // the left edge of a picture may be rounded to a little below 0
    vec4 picture = textureLod(Picture, place, 0.0);
#ifdef IS_DRAWN  // the colours of the picture are multiplied by alpha
    if (picture.a > 0.0) picture.rgb /= picture.a;
#endif
    return picture;
}
vec4 Base() {
    vec4 picture = Pick(uv);
    return vec4(color.rgb * picture.rgb, color.a * picture.a * Coverage()) * Tint;
}
)";
constexpr const char* PlainBody = "void Paint() { result = Base(); }";
// Light needs colours that are multiplied by alpha.
constexpr const char* FragmentEnd = "\nvoid main() { Paint(); result.rgb *= result.a; }";

GLuint Compile(GLenum kind, const std::string& source) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char log[1024] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    glDeleteShader(shader);
    throw std::runtime_error(log);
}

// A shader tells what its values are where a material says nothing: `uniform vec4 _Fade, _Saturation = vec4(1.0);`. The
// language of OpenGL ES knows no such thing, so they are taken out here.
Core::OrderedMap<std::string, float> TakeDefaults(std::string& body) {
    Core::OrderedMap<std::string, float> defaults;
    static const std::regex value(R"((\w+) = vec4\(([-\d.]+)\))");
    for (size_t line = 0; line < body.size(); line = std::min(body.find('\n', line), body.size()) + 1) {
        if (!body.substr(line, 8).starts_with("uniform ")) continue;
        std::string text = body.substr(line, body.find(';', line) - line);
        const size_t length = text.size();
        for (std::smatch match; std::regex_search(text, match, value);) {
            defaults.Set(match[1], std::stof(match[2]));
            text = match.prefix().str() + match[1].str() + match.suffix().str();
        }
        body.replace(line, length, text);
    }
    return defaults;
}

// Of the shaders in their folder. `#include "NAME"` brings another one along.
std::string ReadShader(const std::string& name) {
    std::string text = Core::ReadFile("content/shaders/" + name + ".glsl");
    static constexpr std::string_view include = "#include \"";
    for (size_t from = 0; (from = text.find(include, from)) != std::string::npos;) {
        const size_t start = from + include.size(), end = text.find('"', start);
        text.replace(from, end + 1 - from, ReadShader(text.substr(start, end - start)));
    }
    return text;
}

struct Program {
    GLuint Number = 0;
    GLint Projection = -1, Picture = -1, Tint = -1, Time = -1, IsLight = -1;
    // Of materials.
    struct Value {
        ShaderProperty Name;
        GLint Place;
        Vector4 Default;
    };
    std::vector<Value> Values, Textures;

    Program(std::string body, bool isDrawn, bool isFlat) {
        const std::string head = std::string("#version 300 es\n") + (isDrawn ? "#define IS_DRAWN\n" : "") +
                                 (isFlat ? "#define IS_FLAT\n" : "") + FragmentHead;
        const Core::OrderedMap<std::string, float> defaults = TakeDefaults(body);
        const GLuint vertex = Compile(GL_VERTEX_SHADER, VertexShader),
                     fragment = Compile(GL_FRAGMENT_SHADER, head + body + FragmentEnd);
        Number = glCreateProgram();
        glAttachShader(Number, vertex), glAttachShader(Number, fragment);
        const char* inputs[] = {"Position", "Uv", "Color", "Local", "Shape"};
        for (GLuint i = 0; i < 5; ++i) glBindAttribLocation(Number, i, inputs[i]);
        glLinkProgram(Number);
        glDeleteShader(vertex), glDeleteShader(fragment);
        Projection = glGetUniformLocation(Number, "Projection");
        Picture = glGetUniformLocation(Number, "Picture");
        Tint = glGetUniformLocation(Number, "Tint");
        Time = glGetUniformLocation(Number, "Time");
        IsLight = glGetUniformLocation(Number, "IsLight");
        GLint count = 0;
        glGetProgramiv(Number, GL_ACTIVE_UNIFORMS, &count);
        for (GLint i = 0; i < count; ++i) {
            char name[64] = "";
            GLint size = 0;
            GLenum type = 0;
            glGetActiveUniform(Number, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
            const Value value{ShaderProperty(name), glGetUniformLocation(Number, name), Vector4(defaults.Get(name))};
            if (type == GL_FLOAT_VEC4 && value.Place != Tint) Values.push_back(value);
            if (type == GL_SAMPLER_2D && value.Place != Picture) Textures.push_back(value);
        }
    }
};

int context = 0;                        // counts the windows: what was brought to one is unknown to the next
std::vector<GLuint> forgottenTextures;  // deleted where a context is at hand

void HandOver(CardTexture& texture) {
    for (const CardTexture::Part& part : texture.Waiting)
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.X, part.Y, part.Width, part.Height, GL_RGBA, GL_UNSIGNED_BYTE,
                        part.Pixels.data());
    texture.Waiting.clear();
}

void Upload(Texture& texture) {
    if (texture.Context != context) {
        texture.Context = context;
        glGenTextures(1, &texture.Number);
        glBindTexture(GL_TEXTURE_2D, texture.Number);
        const GLint filter = texture.IsSharp ? GL_NEAREST : GL_LINEAR;
        for (const auto& [name, value] :
             {std::pair(GL_TEXTURE_MIN_FILTER, filter), std::pair(GL_TEXTURE_MAG_FILTER, filter),
              std::pair(GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE), std::pair(GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE)})
            glTexParameteri(GL_TEXTURE_2D, name, value);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width, texture.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        texture.ChangedFrom = 0, texture.ChangedTo = texture.UsedRows;
    } else {
        glBindTexture(GL_TEXTURE_2D, texture.Number);
    }
    if (texture.Pixels.empty()) return HandOver(static_cast<CardTexture&>(texture));
    if (texture.ChangedTo > texture.ChangedFrom)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, texture.ChangedFrom, texture.Width,
                        texture.ChangedTo - texture.ChangedFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                        texture.Pixels.data() + static_cast<size_t>(texture.ChangedFrom) * texture.Width * 4);
    texture.ChangedFrom = texture.ChangedTo = 0;
}

bool HasNews(const Texture& texture) {
    if (texture.Context != context || texture.IsDrawn) return true;
    return texture.Pixels.empty() ? !static_cast<const CardTexture&>(texture).Waiting.empty()
                                  : texture.ChangedTo > texture.ChangedFrom;
}

}  // namespace

Texture::~Texture() {
    if (Number && Context == context) forgottenTextures.push_back(Number);
}

struct Renderer::State {
    GLuint Array = 0, Vertices = 0, Indices = 0;
    GLuint Frame = 0, Depth = 0;  // for drawing into pictures
    glm::ivec2 DepthSize{0};
    using ProgramMap = Core::OrderedMap<std::string, std::shared_ptr<Program>>;
    std::array<std::array<ProgramMap, 2>, 2> Programs;  // the second ones for drawn pictures, and for flat ones
    View Screen;
    const Material Plain;
    std::shared_ptr<Texture> Seen;  // a copy of the screen

    // What lies behind everything fills the screen several times and seldom changes. Once its first batches were alike
    // for some frames, a copy of them is shown.
    struct Backdrop {
        bool IsNext = false;  // nothing lies on the screen yet
        Color Ground;
        std::vector<uint64_t> Batches;  // what decides how each looks, up to the first that moves by itself
        size_t Alike = 0, Copied = 0;   // so many as in the last frame, and on the copy
        int CalmFrames = 0;
        GLuint Frame = 0;  // through which the copy is read
        std::shared_ptr<Texture> Copy = std::make_shared<Texture>(1, 1);
    } Behind;
    bool CanStay(const DrawList& list, const Batch& batch);
    size_t ShowBackdrop(const DrawList& list, const View& view);

    const Program& Find(const std::string& name, bool isDrawn, bool isFlat) {
        ProgramMap& programs = Programs[isDrawn][isFlat];
        if (const auto* known = programs.Find(name)) return **known;
        std::shared_ptr<Program> program;
        try {
            program = std::make_shared<Program>(name.empty() ? PlainBody : ReadShader(name), isDrawn, isFlat);
        } catch (const std::exception& error) {
            Core::LogError("The shader " + name + ": " + error.what());
            if (name.empty()) throw;
            Find("", isDrawn, isFlat);
            program = *programs.Find("");
        }
        return *programs.Set(name, program);
    }

    // Leads what is drawn next into a picture.
    void Enter(Texture& target, const std::optional<Color>& background) {
        target.IsDrawn = true;
        Upload(target);
        glBindFramebuffer(GL_FRAMEBUFFER, Frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.Number, 0);
        const glm::ivec2 size(target.Width, target.Height);
        if (DepthSize != size) {
            DepthSize = size;
            glBindRenderbuffer(GL_RENDERBUFFER, Depth);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, Depth);
        }
        glBindTexture(GL_TEXTURE_2D, 0);  // nothing reads it meanwhile
        if (!background) return;
        glDisable(GL_SCISSOR_TEST);
        glClearColor(background->R * background->A, background->G * background->A, background->B * background->A,
                     background->A);
        glClear(GL_COLOR_BUFFER_BIT);
        glEnable(GL_SCISSOR_TEST);
    }
};

Pixels Renderer::Read(const Texture& target) {
    Pixels pixels{target.Width, target.Height, std::vector<uint8_t>(target.Pixels.size())};
    if (!target.Number || target.Context != context) return pixels;
    GLuint frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.Number, 0);
    glReadPixels(0, 0, target.Width, target.Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.Rgba.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &frame);
    for (size_t i = 0; i < pixels.Rgba.size(); i += 4)
        for (size_t part = i; part < i + 3 && pixels.Rgba[i + 3]; ++part)
            pixels.Rgba[part] = static_cast<uint8_t>(std::min(pixels.Rgba[part] * 255 / pixels.Rgba[i + 3], 255));
    return pixels;
}

int Renderer::Window() { return context; }

Renderer::Renderer() : _state(std::make_unique<State>()) {
    State& state = *_state;
    ++context;
    forgottenTextures.clear();
    glGenVertexArrays(1, &state.Array);
    glBindVertexArray(state.Array);
    glGenBuffers(1, &state.Vertices);
    glGenBuffers(1, &state.Indices);
    glGenFramebuffers(1, &state.Frame);
    glGenFramebuffers(1, &state.Behind.Frame);
    glGenRenderbuffers(1, &state.Depth);
    glBindBuffer(GL_ARRAY_BUFFER, state.Vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.Indices);
    const auto input = [](GLuint place, int count, GLenum type, GLboolean normalised, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, normalised, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    input(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, Position));
    input(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, Uv));
    input(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, Color));
    input(3, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, Local));
    input(4, 4, GL_FLOAT, GL_FALSE, offsetof(Vertex, Shape));
}

Renderer::~Renderer() {
    ++context;  // textures that end later have nothing left to delete
    for (const auto& ofKind : _state->Programs)
        for (const auto& programs : ofKind)
            for (const auto& [name, program] : programs) glDeleteProgram(program->Number);
    glDeleteBuffers(1, &_state->Vertices);
    glDeleteBuffers(1, &_state->Indices);
    glDeleteVertexArrays(1, &_state->Array);
    glDeleteFramebuffers(1, &_state->Frame);
    glDeleteFramebuffers(1, &_state->Behind.Frame);
    glDeleteRenderbuffers(1, &_state->Depth);
}

void Renderer::Begin(int width, int height, Color background) {
    if (!forgottenTextures.empty()) {
        glDeleteTextures(static_cast<int>(forgottenTextures.size()), forgottenTextures.data());
        _state->Behind.Batches.clear();  // another texture may take the place of one that it knows
    }
    forgottenTextures.clear();
    const Vector2 size(width, height);
    _state->Screen = {glm::ortho(0.0f, size.x, 0.0f, size.y, -10000.0f, 10000.0f), {0, 0, size.x, size.y}};
    glDisable(GL_SCISSOR_TEST);
    glClearColor(background.R, background.G, background.B, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    _state->Behind.IsNext = true;
    if (!(std::exchange(_state->Behind.Ground, background) == background)) _state->Behind.Copied = 0;
}

// Solid things hide each other, and others that are behind them.
static void SetSurface(const Material& material, const View& view, bool hasDepth) {
    glBlendFunc(GL_ONE, material.Blend == Blend::Light ? GL_ONE_MINUS_SRC_COLOR : GL_ONE_MINUS_SRC_ALPHA);
    (hasDepth ? glEnable : glDisable)(GL_DEPTH_TEST);
    glDepthMask(material.IsSolid);
    (material.Cull != Cull::None ? glEnable : glDisable)(GL_CULL_FACE);
    glCullFace(material.Cull == Cull::Front ? GL_FRONT : GL_BACK);
    glFrontFace(view.IsMirrored ? GL_CCW : GL_CW);
}

static void SetValues(const Material& material, const Program& program) {
    for (const Program::Value& value : program.Values) {
        const Vector4* own = material.Values.Find(value.Name);
        glUniform4fv(value.Place, 1, own ? &own->x : &value.Default.x);
    }
    int unit = 1;
    for (const Program::Value& value : program.Textures) {
        const std::shared_ptr<Texture> own = material.Textures.Get(value.Name);
        if (!own) continue;
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        Upload(*own);
        glUniform1i(value.Place, unit++);
    }
    glActiveTexture(GL_TEXTURE0);
}

// Most are pictures without round corners. Where the processor draws, it shall not look for them at each pixel.
static bool IsFlat(const DrawList& list, const Batch& batch) {
    return std::ranges::all_of(std::span(list.Indices).subspan(batch.First, batch.Count), [&](uint32_t index) {
        const Vector4& shape = list.Vertices[index].Shape;
        return shape.z == 0 && shape.w == 0;
    });
}

static void CopyScreen(const Rectangle& screen, Texture& to) {
    Upload(to);  // makes it, and binds it
    glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGB, 0, 0, static_cast<int>(screen.Width), static_cast<int>(screen.Height),
                     0);
}

// ---- The backdrop ----

// Whether it looks the same in every frame in which its values are the same.
bool Renderer::State::CanStay(const DrawList& list, const Batch& batch) {
    const Material& material = batch.Material ? *batch.Material : Plain;
    const auto isNew = [](const auto& texture) { return texture.second && HasNews(*texture.second); };
    if ((batch.Texture && HasNews(*batch.Texture)) || std::ranges::any_of(material.Textures, isNew)) return false;
    return Find(material.Shader, false, material.Shader.empty() && IsFlat(list, batch)).Time < 0;
}

static uint64_t HashOf(const DrawList& list, const Batch& batch, const View& view) {
    uint64_t hash = 14695981039346656037u;
    const auto add = [&hash](const auto& value) {
        uint32_t words[sizeof(value) / 4];
        std::memcpy(words, &value, sizeof words);
        for (const uint32_t word : words) hash = (hash ^ word) * 1099511628211u, hash ^= hash >> 29;
    };
    add(view.Projection), add(view.Viewport), add(batch.Clip), add(batch.Texture.get());
    if (const Material* const material = batch.Material.get()) {
        add(std::hash<std::string>()(material->Shader));
        add(material->Color), add(material->Blend), add(material->Cull);
        for (const auto& [name, value] : material->Values) add(&name.Name()), add(value);
        for (const auto& [name, texture] : material->Textures) add(&name.Name()), add(texture.get());
    }
    for (const uint32_t index : std::span(list.Indices).subspan(batch.First, batch.Count)) add(list.Vertices[index]);
    return hash;
}

// Returns how many batches are on the screen with that.
size_t Renderer::State::ShowBackdrop(const DrawList& list, const View& view) {
    constexpr size_t MostBatches = 16, MostCorners = 2000;
    size_t count = 0, alike = 0, corners = 0;
    for (const Batch& batch : list.Batches) {
        if (count == MostBatches || (corners += batch.Count) > MostCorners || !CanStay(list, batch)) break;
        if (count == Behind.Batches.size()) Behind.Batches.push_back(0);
        const uint64_t hash = HashOf(list, batch, view);
        if (std::exchange(Behind.Batches[count], hash) == hash && alike == count) ++alike;
        ++count;
    }
    Behind.Batches.resize(count);
    Behind.CalmFrames = std::exchange(Behind.Alike, alike) == alike ? Behind.CalmFrames + 1 : 0;
    if (alike < Behind.Copied) Behind.Copied = 0;
    if (!Behind.Copied) return 0;
    const int width = static_cast<int>(Screen.Viewport.Width), height = static_cast<int>(Screen.Viewport.Height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Behind.Frame);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Behind.Copy->Number, 0);
    glScissor(0, 0, width, height);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    return Behind.Copied;
}

void Renderer::Draw(const DrawList& list) {
    glBindVertexArray(_state->Array);
    glBindBuffer(GL_ARRAY_BUFFER, _state->Vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices.size() * sizeof(Vertex)), list.Vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices.size() * 4), list.Indices.data(),
                 GL_STREAM_DRAW);
    const View& view = list.View ? *list.View : _state->Screen;
    if (view.Target) _state->Enter(*view.Target, view.Background);
    const auto setBox = [](auto set, Vector2 min, Vector2 max) {
        const glm::ivec2 from(glm::floor(min + 0.5f)), size = glm::max(glm::ivec2(glm::floor(max + 0.5f)) - from, 0);
        set(from.x, from.y, size.x, size.y);
    };
    setBox(glViewport, view.Viewport.Min(), view.Viewport.Max());
    const bool hasDepth =
        std::ranges::any_of(list.Batches, [](const Batch& batch) { return batch.Material && batch.Material->IsSolid; });
    if (hasDepth) {
        glDepthMask(GL_TRUE);
        setBox(glScissor, view.Viewport.Min(), view.Viewport.Max());
        glClear(GL_DEPTH_BUFFER_BIT);
    }
    const float time = World::Exists() ? static_cast<float>(std::fmod(World::Current().Time(), 1000)) : 0;
    // Only what differs from the batch before is set.
    const Material* lastMaterial = nullptr;
    const Program* lastProgram = nullptr;
    const Texture* lastTexture = nullptr;
    std::optional<Rectangle> lastClip;
    constexpr int CalmFrames = 10;
    State::Backdrop& behind = _state->Behind;
    const bool isBehind = !view.Target && std::exchange(behind.IsNext, false) && !hasDepth;
    const size_t shown = isBehind ? _state->ShowBackdrop(list, view) : 0;
    const size_t toCopy = isBehind && behind.CalmFrames >= CalmFrames && behind.Alike > shown ? behind.Alike : 0;
    for (size_t i = shown; i < list.Batches.size(); ++i) {
        const Batch& batch = list.Batches[i];
        const Material& material = batch.Material ? *batch.Material : _state->Plain;
        const Program& program = _state->Find(material.Shader, batch.Texture && batch.Texture->IsDrawn,
                                              material.Shader.empty() && IsFlat(list, batch));
        const bool isOtherProgram = std::exchange(lastProgram, &program) != &program;
        if (isOtherProgram) {
            glUseProgram(program.Number);
            glUniformMatrix4fv(program.Projection, 1, GL_FALSE, &view.Projection[0][0]);
            glUniform1i(program.Picture, 0);
            glUniform1f(program.Time, time);
        }
        if (std::exchange(lastMaterial, &material) != &material || isOtherProgram) {
            glUniform1i(program.IsLight, material.Blend == Blend::Light);
            glUniform4fv(program.Tint, 1, &material.Color.R);
            SetSurface(material, view, hasDepth);
            SetValues(material, program);
        }
        if (batch.Texture && std::exchange(lastTexture, batch.Texture.get()) != batch.Texture.get())
            Upload(*batch.Texture);
        if (std::exchange(lastClip, batch.Clip) != batch.Clip) setBox(glScissor, batch.Clip.Min(), batch.Clip.Max());
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.Count), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(batch.First * size_t{4}));
        if (i + 1 == toCopy)
            CopyScreen(_state->Screen.Viewport, *behind.Copy), behind.Copied = toCopy, lastTexture = nullptr;
    }
    if (view.Target) glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Renderer::Redraw(const Material& lens) {
    if (!_state->Seen) _state->Seen = std::make_shared<Texture>(1, 1);
    const Rectangle& screen = _state->Screen.Viewport;
    CopyScreen(screen, *_state->Seen);
    DrawList list;
    Painter painter(list, screen);
    painter.Material = std::make_shared<Material>(lens);
    painter.Draw({"", _state->Seen, {0, 1, 1, -1}}, screen);  // its rows run from below
    Draw(list);
    if (const auto before = lens.Textures.Get(ShaderProperty("Before"))) CopyScreen(screen, *before);
}

}  // namespace Engine
