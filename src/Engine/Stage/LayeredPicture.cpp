/*
 * Paints a drawing as separate sheets, each with its own depth, order, strength and material, and
 * lets a lamp change their light. Sheet names steer this: the part before the first dash can find
 * the place, the part after it the child object that moves the sheet, and some names mark ink,
 * warmth, interior and exterior. The drawing is looked up when first needed and gives sheets for
 * the wanted sharpness. Each update of a lamp works out one brightness and hands it to the
 * pictures and glows on its own object.
 */
#include "Engine/Stage/LayeredPicture.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "Engine/World.h"

namespace Engine {

DESCRIBE(SheetPlace)
    MEMBERS(Depth, Order)
END

DESCRIBE_COMPONENT(LayeredPicture, StageGraphic)
    MEMBER(_picture, Key("Picture"))
    MEMBER(_sheets, Key("Sheets"))
    MEMBER(_ink, Key("Ink"))
    MEMBER(_warmth, Key("Warmth"))
    MEMBER(_exterior, Key("Exterior"))
END

DESCRIBE_COMPONENT(LightSpot, StageGraphic)
    MEMBER(_radius, Key("Radius"))
    MEMBER(_strength, Key("Strength"))
END

DESCRIBE_COMPONENT(Lamp, Component)
    MEMBERS(Light, Breath, Flicker, FadeTime)
END

// ---- LayeredPicture ----

void LayeredPicture::SetPicture(Core::Text path) {
    if (path == _picture) return;
    _picture = std::move(path);
    // Shown looks the new one up when it is next asked.
    _drawing = nullptr;
    Changed();
}

void LayeredPicture::SetStandIn(std::string_view path) {
    _standIn = Drawing::Find(path, Drawing::Parts::Groups);
    Changed();
}

void LayeredPicture::SetLight(float ink, float warmth) {
    // Lamps set this on each update, so equal values must not count as a change.
    if (ink == _ink && warmth == _warmth) return;
    _ink = ink, _warmth = warmth;
    Changed();
}

void LayeredPicture::SetPaint(const std::string& group, std::shared_ptr<Engine::Material> paint) {
    _paints.Set(group, std::move(paint));
    Changed();
}

Drawing* LayeredPicture::Shown() const {
    // Looked up on first use and kept; while nothing is found, each call tries again.
    if (!_drawing && !_picture.IsNullOrEmpty()) _drawing = Drawing::Find(_picture, Drawing::Parts::Groups);
    return _drawing.get();
}

const std::vector<Sheet>& LayeredPicture::Sheets(float pixelsPerUnit) const {
    // Static, because a reference to it is returned.
    static const std::vector<Sheet> none;
    const std::vector<Sheet>& own = Shown() ? Shown()->At(pixelsPerUnit) : none;
    return own.empty() && _standIn ? _standIn->At(pixelsPerUnit) : own;
}

Rectangle LayeredPicture::Frame() const { return Shown() ? Shown()->Frame() : Rectangle(); }

Box LayeredPicture::LocalBounds() const {
    Box bounds;
    SheetPlace place;
    for (const Sheet& sheet : Sheets(1)) {
        place = PlaceOf(sheet.Name, place);
        bounds.Include(Vector3(sheet.Place.Min(), place.Depth));
        bounds.Include(Vector3(sheet.Place.Max(), place.Depth));
    }
    return bounds;
}

SheetPlace LayeredPicture::PlaceOf(const std::string& name, SheetPlace before) const {
    // The sheet's own entry comes first, then that of the part before the dash, then the place of
    // the sheet before: tree-left falls back to tree. Callers must therefore go through the sheets
    // in order and pass on the last place.
    if (const SheetPlace* own = _sheets.Find(name)) return *own;
    const SheetPlace* kind = _sheets.Find(name.substr(0, name.find('-')));
    return kind ? *kind : before;
}

const Object* LayeredPicture::MoverOf(const Sheet& sheet) const {
    const size_t dash = sheet.Name.find('-');
    if (dash == std::string::npos) return nullptr;
    // Only the first dash divides: door-left-top is moved by the child left-top.
    const std::string_view name = std::string_view(sheet.Name).substr(dash + 1);
    for (const auto& child : Object().Children())
        if (child->Name == name) return child.get();
    return nullptr;
}

static Matrix4 MotionAbout(Vector3 pivot, const Placement& place) {
    // Read from the right: the pivot goes to the origin, then come scale, turn and the move back.
    // With pivot 2, scale 2 and no turn or shift, x = 3 becomes (3 - 2) * 2 + 2 = 4.
    const Matrix4 moved = glm::translate(Matrix4(1), pivot + place.Position) * glm::mat4_cast(place.Rotation);
    return glm::translate(glm::scale(moved, place.Scale), -pivot);
}

static bool IsWarmth(const Sheet& sheet) { return sheet.Name.starts_with("warmth"); }
static bool IsCard(const Sheet& sheet) { return !IsWarmth(sheet) && sheet.Name != "ink"; }

float LayeredPicture::StrengthOf(const Sheet& sheet) const {
    const float strength = IsWarmth(sheet) ? _warmth : sheet.Name == "ink" ? _ink : 1;
    // With warmth 0.8 and exterior 0.25, warmth-exterior gets 0.2 and warmth-interior 0.6.
    if (sheet.Name.ends_with("exterior")) return strength * _exterior;
    return sheet.Name == "warmth-interior" ? strength * (1 - _exterior) : strength;
}

std::vector<LayeredPicture::Card> LayeredPicture::Cards(float pixelsPerUnit) const {
    std::vector<Card> cards;
    SheetPlace place;
    for (const Sheet& sheet : Sheets(pixelsPerUnit)) {
        // Done for skipped sheets as well, since the next may take over this place.
        place = PlaceOf(sheet.Name, place);
        const Engine::Object* const mover = MoverOf(sheet);
        const bool isGone = mover && (!mover->IsActive() || mover->Placement().Scale.x <= 0);
        // An exterior at full strength covers the interior, so that card is left out.
        const bool isCovered = sheet.Name == "interior" && _exterior >= 1;
        if (IsCard(sheet) && !isGone && !isCovered && StrengthOf(sheet) > 0)
            cards.push_back({sheet, place, _paints.Get(sheet.Name)});
    }
    return cards;
}

void LayeredPicture::Paint(StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    // What stands beside or behind the camera would seem to be close to it, and need the largest drawing.
    const float unseen = stage.Sees(LocalBounds(), transform) ? INFINITY : 1;
    SheetPlace place;
    for (const Sheet& sheet : Sheets(std::min(stage.PixelsPerUnit(transform), unseen))) {
        place = PlaceOf(sheet.Name, place);
        PaintSheet(stage, sheet, place);
    }
}

void LayeredPicture::PaintSheet(StagePainter& stage, const Sheet& sheet, SheetPlace place) const {
    const Engine::Object* const mover = MoverOf(sheet);
    if (mover && !mover->IsActive()) return;
    Matrix4 transform = glm::translate(Object().WorldMatrix(), Vector3(0, 0, place.Depth));
    if (mover) transform *= MotionAbout(Vector3(sheet.Pivot, 0), mover->Placement());
    // Tested after the child's motion, which can carry the sheet into or out of sight.
    if (!stage.Sees(Box::Flat(sheet.Place), transform)) return;
    const bool isLight = IsWarmth(sheet);
    const float strength = StrengthOf(sheet);
    const Engine::Color color = CornerColor();
    // A strength of 1.6 calls this twice for the first material, with alpha 1 and then 0.6.
    const auto draw = [&](std::shared_ptr<Engine::Material> material, float alpha) {
        stage.Add(transform, SortingLayer(), Order() + place.Order, std::move(material))
            .Draw(*sheet.Sprite, sheet.Place, color.WithAlpha(color.A * alpha));
    };
    // What is stronger than drawn is laid on again.
    for (float left = strength; left > 0; left -= 1)
        draw(DrawnMaterial(0, isLight, _paints.Get(sheet.Name)), std::min(left, 1.0f));
    if (!IsCard(sheet) || strength <= 0) return;  // further materials lie on the card alone
    for (size_t i = 1; i < DrawnTimes(); ++i) draw(DrawnMaterial(i), strength);
}

// ---- LightSpot ----

void LightSpot::SetStrength(float strength) {
    if (strength == _strength) return;
    _strength = strength;
    Changed();
}

void LightSpot::Paint(StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    if (_strength <= 0 || !stage.Sees(LocalBounds(), transform)) return;
    const Engine::Color color = CornerColor();
    // Unlike a sheet, a glow is drawn once, so a strength above 1 adds nothing.
    stage.Add(*this).Glow({}, color.WithAlpha(color.A * std::min(_strength, 1.0f)), _radius);
}

// ---- Lamp ----

void Lamp::OnStart() {
    const Vector3 place = Object().WorldPosition();
    _phase = std::fmod(place.x * 0.13f + place.y * 0.37f, 100.0f);  // neighbours do not breathe together
    // Begins at its light without fading in.
    Show(_shown = Light);
}

void Lamp::Update() {
    // The most that the light may change in this frame: 0.1 seconds with a FadeTime of 2 allow
    // 0.05.
    const float most = FadeTime > 0 ? static_cast<float>(World::Current().FrameTime()) / FadeTime : 1;
    _shown += std::clamp(Light * (1 - Cover) - _shown, -most, most);
    // Reduced as a double, since a float loses fine steps as the time grows.
    const float time = static_cast<float>(std::fmod(World::Current().Time(), 1000)) + _phase;
    // The weights add up to 1, so this stays between -1 and 1.
    const float calm = std::sin(time * 1.7f) * 0.6f + std::sin(time * 2.9f) * 0.4f;
    // Zero while the product is negative, so the flicker comes in bursts.
    const float wild = std::max(0.0f, std::sin(time * 11) * std::sin(time * 7.3f) * std::sin(time * 3.1f));
    // With Breath 0.2 and no flicker the factor moves between 0.8 and 1.
    Show(_shown * std::clamp(1 - Breath * (0.5f + 0.5f * calm) - Flicker * wild * 2, 0.0f, 1.0f));
}

void Lamp::Show(float light) const {
    // At light 0 the ink gets 2 and is laid on twice, while the warmth vanishes; at light 1 both
    // get 1.
    for (const auto& component : Object().Components())
        if (auto* picture = dynamic_cast<LayeredPicture*>(component.get())) picture->SetLight(2 - light, light);
        else if (auto* spot = dynamic_cast<LightSpot*>(component.get())) spot->SetStrength(light);
}

}  // namespace Engine
