#pragma once
#include <cstdlib>
#include <memory>
#include <new>
#include <span>

#include "Engine/Math.h"
#include "Engine/Render/ShaderProperty.h"

// The drawing of flat things. Whoever draws hands shapes to a Painter; it puts them into few batches, in the order in
// which they came. What it recorded can be shown again in later frames as long as nothing changed.
namespace Engine {

// Large blocks come cleared from the system, which hands them out bit by bit as they are written to. Filling them with
// zeros would touch all of it.
template <class T>
struct ClearedMemory {
    using value_type = T;
    static T* allocate(size_t count) {
        if (void* const memory = std::calloc(count, sizeof(T))) return static_cast<T*>(memory);
        throw std::bad_alloc();
    }
    static void deallocate(T* memory, size_t) { std::free(memory); }
    static void construct(T*) {}
    bool operator==(const ClearedMemory&) const = default;
};

// A picture that the renderer brings to the graphics card when it first needs it. Four bytes for each pixel, rows from
// the top, colours not multiplied by alpha.
struct Texture {
    Texture(int width, int height) : Width(width), Height(height), Pixels(static_cast<size_t>(width) * height * 4) {}
    ~Texture();
    Texture(const Texture&) = delete;
    void Write(int x, int y, int width, int height, std::span<const uint8_t> rgba);

    int Width, Height;
    std::vector<uint8_t, ClearedMemory<uint8_t>> Pixels;
    unsigned Number = 0;                 // on the graphics card
    int Context = 0;                     // the window to which the number belongs
    int ChangedFrom = 0, ChangedTo = 0;  // rows that it does not have yet
    bool IsSharp = false;                // shows its pixels as squares where it is drawn larger
    int UsedRows = 0;                    // nothing was written below
    bool IsDrawn = false;                // by a camera, so that its colours are multiplied by alpha
};

// A part of a texture. The border (left, bottom, right, top, in pixels) keeps its width when the sprite is drawn
// larger.
struct Sprite {
    std::string Name;
    std::shared_ptr<Engine::Texture> Texture;
    Engine::Rectangle Uv{0, 0, 1, 1};  // from the upper left corner
    Vector2 PixelSize{0};
    Vector4 Border{0};
};

// How colours join those that are there already: laid over them, or added as light is, which never burns out.
ENUM(Blend, Over = 0, Light = 1)
// Which side of a surface is not drawn.
ENUM(Cull, None = 0, Back = 1, Front = 2)

// A shader of one's own with its values: content/shaders/NAME.glsl. Graphics with the same material land in one batch.
struct Material {
    using ValueMap = Core::OrderedMap<ShaderProperty, Vector4>;
    using TextureMap = Core::OrderedMap<ShaderProperty, std::shared_ptr<Texture>>;

    std::string Shader;
    ValueMap Values;
    TextureMap Textures;  // besides the picture of the graphic
    Engine::Color Color;  // multiplies everything; its parts may exceed 1
    Engine::Blend Blend = Engine::Blend::Over;
    Engine::Cull Cull = Engine::Cull::None;
    bool IsSolid = false;  // hides what lies behind it in the world, in whatever order it is drawn
};

struct Vertex {
    Vector3 Position;
    Vector2 Uv{-1};        // -1: no picture, only colour
    uint32_t Color = ~0u;  // one byte each, red first
    Vector2 Local{0};      // from the middle of the shape
    Vector4 Shape{0};      // half its width and height, the corner's radius, the width of its line (0 fills it)
};

// Triangles that are drawn in one go. The clip is in pixels of the screen.
struct Batch {
    std::shared_ptr<Engine::Texture> Texture;
    std::shared_ptr<Engine::Material> Material;
    Rectangle Clip;
    uint32_t First = 0, Count = 0;  // of the indices
    // Whether another can be drawn along with this one. Plain colour goes with any picture.
    bool Joins(const Batch& next) const {
        return Material == next.Material && Clip == next.Clip && (!next.Texture || !Texture || Texture == next.Texture);
    }
};

// From where a list is seen.
struct View {
    Matrix4 Projection{1};  // from the world to -1..1
    Rectangle Viewport;     // in pixels
    bool IsMirrored = false;
    std::shared_ptr<Texture> Target = nullptr;       // instead of the screen
    std::optional<Color> Background = std::nullopt;  // what the target is filled with before
    bool operator==(const View&) const = default;
};

// How many pixels of the screen a unit below the transform covers at most.
float PixelsPerUnit(const View& view, const Matrix4& transform);

struct DrawList {
    std::vector<Vertex> Vertices;
    std::vector<uint32_t> Indices;
    std::vector<Batch> Batches;
    std::optional<Engine::View> View;  // without one, positions are pixels of the screen
    void Clear() { Vertices.clear(), Indices.clear(), Batches.clear(); }
};

// How far the corners of a shape are rounded: upper left, upper right, lower right, lower left. One number stands for
// all.
struct Radii : Vector4 {
    Radii(float all = 0) : Vector4(all) {}
    Radii(const Vector4& corners) : Vector4(corners) {}
};

class Painter {
public:
    Painter(DrawList& list, const Rectangle& screen) : _list(list), _clips{screen} {}
    // One that goes on in the same way, but on another list.
    Painter On(DrawList& list) const;

    // ---- What holds for the shapes that follow ----
    Matrix4 Transform{1};                // to pixels of the screen, or to the world where there is a view
    const Engine::View* View = nullptr;  // of the world
    float Alpha = 1;
    std::shared_ptr<Engine::Material> Material;
    // Nothing is drawn outside a clip; clips lie inside each other.
    void PushClip(const Rectangle& pixels);
    void PopClip() { _clips.pop_back(); }
    const Rectangle& Clip() const { return _clips.back(); }
    bool IsVisible(const Rectangle& place) const;
    Rectangle PixelBounds(const Rectangle& place) const;
    // How large pictures and letters are drawn, in pixels for each unit. In the world there are few sizes, so that
    // nothing is drawn anew while a camera moves.
    Vector2 Sharpness() const;

    // ---- Shapes, in units below the transform ----
    void Fill(const Rectangle& place, Color color, const Radii& radii = {});
    void Outline(const Rectangle& place, Color color, float width, const Radii& radii = {});
    // A soft glow around a place, as wide as `reach`.
    void Glow(const Rectangle& place, Color color, float reach, const Radii& radii = {});
    void Draw(const Sprite& sprite, const Rectangle& place, Color color = {}, const Radii& radii = {});
    // The border keeps its width; `scale` is the units for each pixel of it.
    void DrawSliced(const Sprite& sprite, const Rectangle& place, Color color, float scale);
    void Triangles(std::span<const Vertex> vertices, std::span<const uint32_t> indices,
                   const std::shared_ptr<Texture>& texture = nullptr);

private:
    struct Shape {
        Rectangle Place;
        Engine::Radii Radii;
        float Line = 0;  // the width of an outline, 0 for a filled shape, below 0 for a glow of that reach
    };
    // Draws the part of a shape that lies in a rectangle.
    void Draw(const Shape& shape, const Rectangle& part, const Rectangle& uv, Color color,
              const std::shared_ptr<Texture>& texture);
    void Quad(const Rectangle& place, const Rectangle& uv, Color color, const std::shared_ptr<Texture>& texture,
              const Vector4& shape, Vector2 center);
    DrawList& _list;
    std::vector<Rectangle> _clips;
};

uint32_t Pack(Color color, float alpha = 1);
uint32_t Multiply(uint32_t packed, Color color);

}  // namespace Engine
