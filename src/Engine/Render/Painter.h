#pragma once
#include <memory>
#include <span>

#include "Engine/Math.h"

// The drawing of flat things. Whoever draws hands triangles to a Painter; it puts them into few batches, in the order
// in which they came. What a Painter recorded can be drawn again in later frames as long as nothing changed.
namespace Engine {

// A picture in the memory of the graphics card.
class Texture;

// A part of a texture, to be drawn at a size in units. The border (left, bottom, right, top, in pixels of the picture)
// keeps its width when the sprite is drawn larger.
struct Sprite {
    std::string Name;
    std::shared_ptr<Engine::Texture> Texture;
    Engine::Rectangle Uv{0, 0, 1, 1};
    Vector2 PixelSize{0};
    Vector4 Border{0};
    float PixelsPerUnit = 1;
};

// A shader with its own values. Two graphics with the same material land in one batch.
struct Material {
    std::string Shader;
    Core::OrderedMap<std::string, Vector4> Values;
    std::shared_ptr<Engine::Texture> ExtraTexture;
};

struct Vertex {
    Vector3 Position;
    Vector2 Uv;
    Engine::Color Color;
    Vector4 Extra{0};  // for shaders of one's own
};

class Painter {
public:
    virtual ~Painter() = default;

    // ---- What holds for the triangles that follow ----
    Matrix4 Transform{1};
    float Alpha = 1;
    // Nothing is drawn outside a clip; clips lie inside each other. The rectangle is in units of the screen.
    virtual void PushClip(const Rectangle& clip) = 0;
    virtual void PopClip() = 0;

    // No texture means plain colour, no material the usual shader.
    virtual void Triangles(std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                           const std::shared_ptr<Texture>& texture = nullptr,
                           const std::shared_ptr<Material>& material = nullptr) = 0;

    void Quad(const Rectangle& place, Color color, const std::shared_ptr<Texture>& texture = nullptr,
              const Rectangle& uv = {0, 0, 1, 1}, const std::shared_ptr<Material>& material = nullptr);
};

}  // namespace Engine
