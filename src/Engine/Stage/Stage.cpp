/*
 * Turns the enabled graphics into one sorted draw list for each camera. Draw() returns the last
 * list as long as the view, the layer mask and the counts of changes are the same; otherwise
 * Record() lets the graphics paint, and Sort() orders and joins what they left. A graphic calls
 * Add() for each thing it paints, with a material from DrawnMaterial(), which hands out the same
 * one for equal needs so that batches can join. What alters the look of a graphic has to go
 * through Changed(), or the cameras keep their old lists.
 */
#include "Engine/Stage/Stage.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <tuple>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Render/Drawing.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(StageGraphic, Component)
    MEMBER(_color, Core::Key("Color"))
    MEMBER(_sortingLayer, Core::Key("SortingLayer"))
    MEMBER(_order, Core::Key("Order"))
    MEMBER(_isLight, Core::Key("IsLight"))
    MEMBER(_shader, Core::Key("Shader"))
    MEMBER(_values, Core::Key("Values"))
END

static std::vector<StageGraphic*> graphics;

// The order of enabling is the order of painting, which decides between things that are equal in
// all else.
void StageGraphic::OnEnable() { graphics.push_back(this), Changed(); }
void StageGraphic::OnDisable() { std::erase(graphics, this), Changed(); }

void SetSortingLayer(const Object& object, int layer) {
    for (const Handle<StageGraphic>& graphic : object.GetAllInChildren<StageGraphic>(true))
        graphic->SetSortingLayer(layer);
}

void StageGraphic::SetColor(Engine::Color color) {
    if (color == _color) return;
    _color = color;
    Changed();
}

void StageGraphic::SetMaterials(std::vector<std::shared_ptr<Engine::Material>> materials) {
    _materials = std::move(materials);
    // These may be shared with others, so the next OwnMaterial() has to copy the first again
    // before it is changed.
    _ownsMaterial = false;
    Changed();
}

// Shared, so that all that is drawn alike lands in one batch.
static const std::shared_ptr<Material>& FindPlain(const std::string& shader, bool isLight) {
    static const std::shared_ptr<Material> none;
    if (shader.empty() && !isLight) return none;
    static Core::OrderedMap<std::string, std::shared_ptr<Material>> known[2];
    std::shared_ptr<Material>& material = known[isLight][shader];
    if (!material)
        material =
            std::make_shared<Material>(Material{.Shader = shader, .Blend = isLight ? Blend::Light : Blend::Over});
    return material;
}

// Values need a shader that reads them, so a graphic that has values but names no shader gets
// "Effects".
const std::shared_ptr<Material>& StageGraphic::PlainMaterial(bool isLight) const {
    static const std::string effects = "Effects";
    return FindPlain(_shader.empty() && !_values.empty() ? effects : _shader, _isLight || isLight);
}

// The first call copies the first material, or the plain one where there is none, and later calls
// return that copy until SetMaterials(). Ask again for each change: writing through a reference
// that was kept is not counted by Changed().
Material& StageGraphic::OwnMaterial() {
    Changed();  // nobody asks who does not want to change it
    if (_ownsMaterial) return *_materials.front();
    if (_materials.empty()) _materials.emplace_back();
    std::shared_ptr<Engine::Material>& first = _materials.front();
    if (!first) first = PlainMaterial();
    first = std::make_shared<Engine::Material>(first ? *first : Engine::Material{});
    _ownsMaterial = true;
    return *first;
}

void StageGraphic::SetShader(std::string name) {
    _shader = std::move(name);
    Changed();
}

void StageGraphic::SetValues(Engine::Material::ValueMap values, Engine::Material::TextureMap textures) {
    _values = std::move(values), _textures = std::move(textures);
    Changed();
}

void StageGraphic::SetValue(ShaderProperty property, Vector4 value) {
    _values.Set(property, value);
    Changed();
}

void StageGraphic::ClearValue(ShaderProperty property) {
    if (_values.Erase(property)) Changed();
}

static bool IsBright(Color color) { return std::max({color.R, color.G, color.B}) > 1; }

Color StageGraphic::CornerColor() const {
    // The groups above are walked again only after some group has changed. Their alphas multiply:
    // 0.5 below 0.4 gives 0.2.
    if (_groupAlphaAt != CanvasGroup::Changes()) {
        _groupAlphaAt = CanvasGroup::Changes();
        _groupAlpha = 1;
        for (const Engine::Object* above = &Object(); above; above = above->Parent())
            if (const auto* group = above->Get<CanvasGroup>(); group && group->IsActive())
                _groupAlpha *= group->Alpha();
    }
    // A colour with a channel above 1 goes into the material in DrawnMaterial(), so the corners
    // must not carry it a second time.
    const Engine::Color color = IsBright(_color) ? Engine::Color{} : _color;
    return color.WithAlpha(color.A * _groupAlpha);
}

// The first time it is painted all the same, so that its pictures are there when it appears.
bool StageGraphic::IsGone() const { return std::exchange(_wasPainted, true) && CornerColor().A <= 0; }

// Those that were made for the present picture. Equal ones are one, so that all that is drawn alike lands in one batch.
static std::vector<std::shared_ptr<Material>> made;

static bool AreEqual(const Material& a, const Material& b) {
    const auto plain = [](const Material& material) {
        return std::tie(material.Shader, material.Color, material.Blend, material.Cull, material.IsSolid);
    };
    return std::ranges::equal(a.Values, b.Values) && std::ranges::equal(a.Textures, b.Textures) && plain(a) == plain(b);
}

static std::shared_ptr<Material> Share(Material&& wanted) {
    // From the newest back, since graphics painted one after another are often alike.
    const auto known =
        std::find_if(made.rbegin(), made.rend(), [&](const auto& other) { return AreEqual(*other, wanted); });
    return known != made.rend() ? *known : made.emplace_back(std::make_shared<Material>(std::move(wanted)));
}

// Where nothing has to be altered, the shared material or the paint itself is returned. Otherwise
// a copy is filled in rising order of weight: the shared material, then the paint, then the
// graphic's own values, so that these win where names are equal.
std::shared_ptr<Material> StageGraphic::DrawnMaterial(size_t index, bool isLight,
                                                      const std::shared_ptr<Engine::Material>& paint) const {
    static const ShaderProperty origin("_Origin");
    const std::shared_ptr<Engine::Material>& shared =
        index < _materials.size() && _materials[index] ? _materials[index] : PlainMaterial(isLight);
    const bool hasValues = shared && !shared->Shader.empty() &&
                           (!_values.empty() || !_textures.empty() || (_hasSheets && !shared->Values.empty()));
    const bool turnsToLight = isLight && (!shared || shared->Blend != Blend::Light);
    if (!hasValues && !turnsToLight && !IsBright(_color)) return paint ? paint : shared;
    Engine::Material drawn = shared ? *shared : Engine::Material{};
    if (turnsToLight) drawn.Blend = Blend::Light;
    if (paint) {
        drawn.Shader = paint->Shader + (hasValues ? drawn.Shader : "");  // there is a shader for both
        for (const auto& [name, value] : paint->Values) drawn.Values.Set(name, value);
        for (const auto& [name, texture] : paint->Textures) drawn.Textures.Set(name, texture);
    }
    for (const auto& [name, value] : _values) drawn.Values.Set(name, value);
    for (const auto& [name, texture] : _textures) drawn.Textures.Set(name, texture);
    // The origin differs from place to place, so such graphics share a material only where they
    // stand at the same point.
    if (_hasSheets && hasValues) drawn.Values.Set(origin, Vector4(Object().WorldPosition(), 1));
    if (IsBright(_color)) drawn.Color = drawn.Color * _color;
    return Share(std::move(drawn));
}

// ---- StagePainter ----

const DrawList& StagePainter::Draw(const Camera& camera) {
    if (!camera._painter) camera._painter = std::make_shared<StagePainter>();
    StagePainter& painter = *camera._painter;
    const Moment now{camera.View(), camera.LayerMask, Object::WorldChanges(), StageGraphic::Changes(),
                     Drawing::Changes()};
    if (now == painter._seen) return painter._sorted;
    // Has to be set before Record(), which reads the view and the mask from it, as does Sees().
    painter._seen = now;
    const Matrix4 toCamera = camera.ViewMatrix();
    // The third row of the view matrix: its dot product with a point gives the depth before the
    // camera, without transforming the rest. The row (0, 0, 1, 10) and the point (5, 3, 2, 1) give
    // 12.
    painter._distance = {toCamera[0][2], toCamera[1][2], toCamera[2][2], toCamera[3][2]};
    painter.Record();
    painter.Sort();
    return painter._sorted;
}

void StagePainter::Record() {
    _shapes.Clear();
    _things.clear();
    made.clear();
    // A painter keeps the clip it was made with, so another viewport needs a new one.
    if (!_painter || !(_painter->Clip() == _seen.View.Viewport)) _painter.emplace(_shapes, _seen.View.Viewport);
    _painter->View = &_seen.View;
    // Paint() must not enable or disable graphics, as the loop walks the live list.
    for (const StageGraphic* graphic : graphics)
        if (_seen.LayerMask.Has(graphic->Object().Layer()) && !graphic->IsGone())
            World::Guard(graphic->Object().Name, [&] { graphic->Paint(*this); });
    if (!_things.empty()) _things.back().EndBatch = static_cast<uint32_t>(_shapes.Batches.size());
}

// Opens a new thing and closes the one before, whose batches end here. The empty batch between
// them belongs to neither: with 3 batches present, the last thing ends at 3, the empty one is
// number 3, and the new thing starts at 4. The same painter is returned each time, so finish with
// it before the next call.
Painter& StagePainter::Add(const Matrix4& transform, int sortingLayer, int order, std::shared_ptr<Material> material) {
    if (!_things.empty()) _things.back().EndBatch = static_cast<uint32_t>(_shapes.Batches.size());
    _shapes.Batches.emplace_back();  // nothing joins the things before
    const auto first = static_cast<uint32_t>(_shapes.Batches.size());
    _things.push_back(
        {material && material->IsSolid, sortingLayer, order, glm::dot(_distance, transform[3]), first, first});
    _painter->Transform = transform;
    _painter->Material = std::move(material);
    return *_painter;
}

Painter& StagePainter::Add(const StageGraphic& graphic) {
    return Add(graphic.Object().WorldMatrix(), graphic.SortingLayer(), graphic.Order(), graphic.DrawnMaterial());
}

// Only the indices are put in order; the corners stay where they are.
void StagePainter::Sort() {
    // Solid things come first, from near to far, and look at layer and order only at equal
    // distance. The others go by layer, then order, then from far to near. The first batch differs
    // for each thing, which keeps the result fixed although this sort is not stable.
    std::ranges::sort(_things, [](const Thing& a, const Thing& b) {
        if (a.IsSolid != b.IsSolid) return a.IsSolid;
        if (a.IsSolid && a.Distance != b.Distance) return a.Distance < b.Distance;  // hides what comes later
        if (a.SortingLayer != b.SortingLayer) return a.SortingLayer < b.SortingLayer;
        if (a.Order != b.Order) return a.Order < b.Order;
        if (a.Distance != b.Distance) return a.Distance > b.Distance;
        return a.FirstBatch < b.FirstBatch;
    });
    _sorted.Clear();
    _sorted.View = _seen.View;
    for (const Thing& thing : _things)
        for (uint32_t i = thing.FirstBatch; i < thing.EndBatch; ++i) {
            const Batch& batch = _shapes.Batches[i];
            // Neighbours after sorting become one batch where they can. It starts at the present
            // end of the indices with a count of 0, and each part adds its own: 6 and 12 make 18.
            Batch* last = _sorted.Batches.empty() ? nullptr : &_sorted.Batches.back();
            if (!last || !last->Joins(batch))
                last = &_sorted.Batches.emplace_back(batch),
                last->First = static_cast<uint32_t>(_sorted.Indices.size()), last->Count = 0;
            // The first of the joined batches may have no texture and gets it from a later one.
            if (batch.Texture) last->Texture = batch.Texture;
            last->Count += batch.Count;
            const auto first = _shapes.Indices.begin() + batch.First;
            _sorted.Indices.insert(_sorted.Indices.end(), first, first + batch.Count);
        }
    // The indices still fit, because the corners move over as a whole. The recorded shapes are
    // used up by this, so each Sort() needs a Record() before it.
    std::swap(_sorted.Vertices, _shapes.Vertices);
}

// Unseen is a box whose eight corners all lie beyond one same side of the view. A box larger than
// the view has corners beyond different sides, no bit is left, and it counts as seen. Near the
// corners of the view a box may pass although nothing of it shows, which costs only some drawing.
// Comparing with w instead of dividing by it also works for corners behind the eye.
bool StagePainter::Sees(const Box& bounds, const Matrix4& transform) const {
    if (bounds.IsEmpty()) return false;
    const Matrix4 toScreen = _seen.View.Projection * transform;
    int outside = ~0;  // a bit for each side beyond which all corners lie
    for (int i = 0; i < 8 && outside; ++i) {
        const Vector4 corner = toScreen * Vector4(bounds.Corner(i), 1);
        int sides = 0;
        for (int axis = 0; axis < 3; ++axis)
            sides |= (corner[axis] < -corner.w) << axis * 2 | (corner[axis] > corner.w) << (axis * 2 + 1);
        outside &= sides;
    }
    return !outside;
}

}  // namespace Engine
