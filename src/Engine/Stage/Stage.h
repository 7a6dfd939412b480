#pragma once
#include "Engine/Stage/Camera.h"

// The world in depth behind the canvases: what stands in it, and how a camera sees it.
//
// Solid meshes hide each other by depth. Everything else lies over them in the order of its sorting layer, then of its
// order within, then of its distance; what is equal in all of it, in the order in which it was made.
namespace Engine {

class StagePainter;

// The base of what is visible in the world. Fields are changed through their setters, so that the picture follows.
class StageGraphic : public Component {
public:
    int SortingLayer() const { return _sortingLayer; }
    void SetSortingLayer(int layer) { _sortingLayer = layer, Changed(); }
    int Order() const { return _order; }
    void SetOrder(int order) { _order = order, Changed(); }
    Engine::Color Color() const { return _color; }
    void SetColor(Engine::Color color);  // its parts may exceed 1
    // Added to what it falls on, unless a material says otherwise.
    bool IsLight() const { return _isLight; }
    void SetLight(bool isLight) { _isLight = isLight, Changed(); }

    // The first one; null stands for drawing with its own shader.
    std::shared_ptr<Engine::Material> Material() const { return _materials.empty() ? nullptr : _materials.front(); }
    void SetMaterial(std::shared_ptr<Engine::Material> material) { SetMaterials({std::move(material)}); }
    // It is drawn once with each, the first one lowest.
    const std::vector<std::shared_ptr<Engine::Material>>& Materials() const { return _materials; }
    void SetMaterials(std::vector<std::shared_ptr<Engine::Material>> materials);
    // A copy of the first one that no other graphic shares, made at the first call.
    Engine::Material& OwnMaterial();
    // What a shader of content/shaders draws it with.
    void SetShader(std::string name);
    // Values for this graphic alone, over those of its material, which stays shared. Without a shader they are those of
    // "Effects". The new ones replace all old ones.
    const Engine::Material::ValueMap& Values() const { return _values; }
    void SetValues(Engine::Material::ValueMap values, Engine::Material::TextureMap textures = {});
    void SetValue(ShaderProperty property, Vector4 value);  // the others stay
    void ClearValue(ShaderProperty property);               // that of the material holds again

    virtual void Paint(StagePainter& stage) const = 0;
    // What it covers below its object, and in the world. Empty while that is not known.
    virtual Box LocalBounds() const = 0;
    Box WorldBounds() const { return LocalBounds().Moved(Object().WorldMatrix()); }

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override { _groupAlphaAt = -1; }
    // For whoever changes what it shows without a setter.
    static void Changed() { ++_changes; }
    static int64_t Changes() { return _changes; }

    static const Core::RecordType& Type();

protected:
    // A material with the values of this graphic. Colours above 1 go there, since corners cannot hold them. Some draw a
    // part of themselves as light, or painted: what befalls the graphic then befalls the paint.
    std::shared_ptr<Engine::Material> DrawnMaterial(size_t index = 0, bool isLight = false,
                                                    const std::shared_ptr<Engine::Material>& paint = nullptr) const;
    size_t DrawnTimes() const { return std::max<size_t>(_materials.size(), 1); }
    Engine::Color CornerColor() const;  // faded by the groups above

    Engine::Color _color;
    int _sortingLayer = 0, _order = 0;
    bool _isLight = false;
    bool _hasSheets = false;  // several shapes, which effects shall see as one

private:
    friend class StagePainter;
    const std::shared_ptr<Engine::Material>& PlainMaterial(bool isLight = false) const;
    bool IsGone() const;  // faded away, with whatever it would cost to draw it
    inline static int64_t _changes = 0;
    std::vector<std::shared_ptr<Engine::Material>> _materials;
    std::string _shader;
    Engine::Material::ValueMap _values;
    Engine::Material::TextureMap _textures;
    bool _ownsMaterial = false;
    mutable float _groupAlpha = 1;
    mutable int64_t _groupAlphaAt = -1;  // the changes of groups so far
    mutable bool _wasPainted = false;
};

// Of everything at and below an object: a higher one lies over all else.
void SetSortingLayer(const Object& object, int layer);

// Takes what a camera sees and puts it in order. Graphics call Add for each thing that has a place of its own in that
// order, and draw it with the painter that they get, in units of the transform.
class StagePainter {
public:
    Painter& Add(const Matrix4& transform, int sortingLayer, int order, std::shared_ptr<Material> material = nullptr);
    Painter& Add(const StageGraphic& graphic);  // at its own place

    const Engine::View& View() const { return _seen.View; }
    bool Sees(const Box& bounds, const Matrix4& transform) const;
    // How many pixels of the screen a unit below the transform covers at most.
    float PixelsPerUnit(const Matrix4& transform) const { return Engine::PixelsPerUnit(_seen.View, transform); }
    // Where the camera looks: flat things turn their side to it.
    Vector3 Forward() const { return Vector3(_distance); }

    // What a camera sees now. The list is kept and lasts until the next call for the same camera.
    static const DrawList& Draw(const Camera& camera);

private:
    struct Thing {
        bool IsSolid;
        int SortingLayer, Order;
        float Distance;
        uint32_t FirstBatch, EndBatch;
    };
    // All that decides what a camera sees.
    struct Moment {
        Engine::View View;
        Engine::LayerMask LayerMask{0};
        int64_t Objects = -1, Graphics = -1, Pictures = -1;  // their changes so far
        bool operator==(const Moment&) const = default;
    };
    void Record();
    void Sort();

    Moment _seen;
    Vector4 _distance{0};  // its product with a point is the distance from the camera
    DrawList _shapes, _sorted;
    std::vector<Thing> _things;
    std::optional<Painter> _painter;
};

}  // namespace Engine
