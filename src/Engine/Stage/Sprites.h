#pragma once
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// One picture in the world, one unit for each of its pixels.
class SpriteRenderer : public StageGraphic {
public:
    const Core::Text& Picture() const { return _picture; }
    void SetPicture(Core::Text path);  // drawn sharp at the size on the screen
    const std::shared_ptr<Engine::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite) { _sprite = std::move(sprite), Changed(); }
    // Another size than its own; then the border of a sprite keeps its width. 0 is its own size.
    Vector2 Size() const { return _size; }
    void SetSize(Vector2 size) { _size = size, Changed(); }
    void SetFlip(bool x, bool y) { _flipX = x, _flipY = y, Changed(); }

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT

private:
    const Sheet* Find(float pixelsPerUnit) const;  // of the picture
    Rectangle PlaceFor(Vector2 ownSize) const;

    Core::Text _picture;
    std::shared_ptr<Engine::Sprite> _sprite;
    Vector2 _size{0}, _pivot{0.5f};  // the pivot is the part of the picture that lies at the object
    bool _flipX = false, _flipY = false;
    mutable std::shared_ptr<Drawing> _drawing;
};

// Triangles below an object.
struct Mesh {
    std::vector<Vector3> Corners;
    std::vector<Vector2> Uvs;       // from the upper left corner of the picture; none without one
    std::vector<uint32_t> Indices;  // clockwise as seen from the front
    std::vector<Vector2> Locals;    // where paint and patterns lie on it; the corners themselves, unless told
    Box Bounds() const;
};

class MeshRenderer : public StageGraphic {
public:
    const std::shared_ptr<const Engine::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const Engine::Mesh> mesh);
    const std::shared_ptr<Engine::Texture>& Texture() const { return _texture; }
    void SetTexture(std::shared_ptr<Engine::Texture> texture) { _texture = std::move(texture), Changed(); }

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override { return _bounds; }
    COMPONENT

private:
    std::shared_ptr<const Engine::Mesh> _mesh;
    std::shared_ptr<Engine::Texture> _texture;
    Box _bounds;
};

}  // namespace Engine
