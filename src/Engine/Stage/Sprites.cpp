/*
 * Draws the pictures and triangles that hang on objects. Both renderers leave out what the view
 * does not see, then ask the stage for a painter once for each time they are to be drawn. A sprite
 * that was set goes before the picture, whose drawing is looked up when bounds or painting first
 * need it and kept until a picture is set again.
 */
#include "Engine/Stage/Sprites.h"

#include <algorithm>
#include <glm/matrix.hpp>

namespace Engine {

DESCRIBE_COMPONENT(SpriteRenderer, StageGraphic)
    MEMBER(_picture, Key("Picture"))
    MEMBER(_size, Key("Size"))
    MEMBER(_pivot, Key("Pivot"))
    MEMBER(_flipX, Key("FlipX"))
    MEMBER(_flipY, Key("FlipY"))
END

DESCRIBE_COMPONENT(MeshRenderer, StageGraphic)
END

// ---- SpriteRenderer ----

void SpriteRenderer::SetPicture(Core::Text path) {
    // The same path is no change, unless a sprite stands before the picture: then this call takes
    // the sprite away.
    if (path == _picture && !_sprite) return;
    _picture = std::move(path);
    _sprite = nullptr, _drawing = nullptr;
    Changed();
}

const Sheet* SpriteRenderer::Find(float pixelsPerUnit) const {
    if (_picture.IsNullOrEmpty()) return nullptr;
    if (!_drawing) _drawing = Drawing::Find(_picture, Drawing::Parts::Whole);
    const std::vector<Sheet>& sheets = _drawing->At(pixelsPerUnit);
    return sheets.empty() ? nullptr : &sheets.front();
}

Rectangle SpriteRenderer::PlaceFor(Vector2 ownSize) const {
    // A size of 100 x 40 with the pivot at 0.5 gives the corner (-50, -20).
    const Vector2 size = _size == Vector2(0) ? ownSize : _size, corner = -_pivot * size;
    return {corner.x, corner.y, size.x, size.y};
}

Box SpriteRenderer::LocalBounds() const {
    if (_sprite || _size != Vector2(0)) return Box::Flat(PlaceFor(_sprite ? _sprite->PixelSize : Vector2(0)));
    const Sheet* const sheet = Find(1);
    return sheet ? Box::Flat(PlaceFor(sheet->Place.Size())) : Box{};
}

void SpriteRenderer::Paint(StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    // Out of view the scale is held to at most 1; the drawing is asked for all the same.
    const float unseen = stage.Sees(LocalBounds(), transform) ? INFINITY : 1;  // needs no sharp drawing
    const Sheet* const sheet = _sprite ? nullptr : Find(std::min(stage.PixelsPerUnit(transform), unseen));
    if (!_sprite && !sheet) return;
    Engine::Sprite sprite = _sprite ? *_sprite : *sheet->Sprite;
    const Rectangle place = PlaceFor(sheet ? sheet->Place.Size() : sprite.PixelSize);
    if (!stage.Sees(Box::Flat(place), transform)) return;
    // The cut starts at its far edge and runs back: X 0.25 and Width 0.5 become 0.75 and -0.5.
    if (_flipX) sprite.Uv.X += sprite.Uv.Width, sprite.Uv.Width *= -1;
    if (_flipY) sprite.Uv.Y += sprite.Uv.Height, sprite.Uv.Height *= -1;
    for (size_t i = 0; i < DrawnTimes(); ++i) {
        Painter& painter = stage.Add(transform, SortingLayer(), Order(), DrawnMaterial(i));
        if (_size != Vector2(0) && sprite.Border != Vector4(0)) painter.DrawSliced(sprite, place, CornerColor(), 1);
        else painter.Draw(sprite, place, CornerColor());
    }
}

// ---- MeshRenderer ----

Box Mesh::Bounds() const {
    Box bounds;
    for (const Vector3& corner : Corners) bounds.Include(corner);
    return bounds;
}

// The bounds are taken once, here. Whoever changes the corners later must set the mesh again, or
// it is judged by its old box.
void MeshRenderer::SetMesh(std::shared_ptr<const Engine::Mesh> mesh) {
    _mesh = std::move(mesh);
    _bounds = _mesh ? _mesh->Bounds() : Box{};
    Changed();
}

void MeshRenderer::Paint(StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    if (!_mesh || !stage.Sees(_bounds, transform)) return;
    std::vector<Vertex> vertices(_mesh->Corners.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        // The corner goes to the world here, while Local stays in the object's own measure, so
        // patterns move along with it.
        vertices[i].Position = Vector3(transform * Vector4(_mesh->Corners[i], 1));
        if (i < _mesh->Uvs.size()) vertices[i].Uv = _mesh->Uvs[i];
        vertices[i].Local = i < _mesh->Locals.size() ? _mesh->Locals[i] : Vector2(_mesh->Corners[i]);
        vertices[i].Color = Pack(CornerColor());
    }
    std::vector<uint32_t> indices = _mesh->Indices;
    // A negative determinant turns the winding round; swapping two corners, 0 1 2 to 1 0 2, turns
    // it back.
    if (glm::determinant(transform) < 0)  // mirrored: the front stays the front
        for (size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i], indices[i + 1]);
    for (size_t i = 0; i < DrawnTimes(); ++i)
        stage.Add(transform, SortingLayer(), Order(), DrawnMaterial(i)).Triangles(vertices, indices, _texture);
}

}  // namespace Engine
