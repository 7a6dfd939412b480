#pragma once
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// Where a sheet of card stands: how far behind its object, and its order among everything in the world.
struct SheetPlace {
    float Depth = 0;
    int Order = 0;
    RECORD
};

// A drawing whose groups stand behind each other as sheets of card, lit by its own lamp: the group `ink` is the dark
// that is laid over it where the lamp does not reach, and those called `warmth` are light that is added. The point (x,
// y) of the file stands at (x, -y) below the object.
//
// A child with the name of a moving group moves it: that of `move-wheel` is called "wheel", and its place counts from
// the group's pivot. `warmth-wheel` goes along.
class LayeredPicture : public StageGraphic {
public:
    LayeredPicture() { _hasSheets = true; }
    const Core::Text& Picture() const { return _picture; }
    void SetPicture(Core::Text path);
    void SetStandIn(std::string_view path);  // shown while the picture is not there
    // The paper on which all of it lies, also before it is drawn.
    Rectangle Frame() const;
    float Ink() const { return _ink; }  // 1 as drawn; 2 as in a room without any lamp
    float Warmth() const { return _warmth; }
    void SetLight(float ink, float warmth);
    // How far the group `exterior` is closed, from 0 to 1. `warmth-exterior` is its light, `warmth-interior` what
    // shines behind it.
    void SetExterior(float alpha) { _exterior = alpha, Changed(); }
    // Gives the sheet of a group a material of its own; null takes it back.
    void SetPaint(const std::string& group, std::shared_ptr<Engine::Material> paint);

    // A sheet of card where it stands now, with its paint.
    struct Card {
        const Engine::Sheet& Sheet;
        SheetPlace Place;
        std::shared_ptr<Engine::Material> Paint;
    };
    // All that can be seen of them, from the back to the front, for whoever takes the picture apart. Valid until the
    // next frame.
    std::vector<Card> Cards(float pixelsPerUnit) const;

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT

private:
    Drawing* Shown() const;
    const std::vector<Sheet>& Sheets(float pixelsPerUnit) const;
    SheetPlace PlaceOf(const std::string& name, SheetPlace before) const;
    const Engine::Object* MoverOf(const Sheet& sheet) const;
    float StrengthOf(const Sheet& sheet) const;
    void PaintSheet(StagePainter& stage, const Sheet& sheet, SheetPlace place) const;

    Core::Text _picture;
    // By the names of the groups. One that is not named stands with the one before it.
    Core::OrderedMap<std::string, SheetPlace> _sheets;
    Core::OrderedMap<std::string, std::shared_ptr<Engine::Material>> _paints;
    float _ink = 1, _warmth = 1, _exterior = 0;
    mutable std::shared_ptr<Drawing> _drawing;
    std::shared_ptr<Drawing> _standIn;
};

// A soft spot of light, which is added to what it falls on: fire, shots, engines.
class LightSpot : public StageGraphic {
public:
    LightSpot() { _isLight = true; }
    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius, Changed(); }
    float Strength() const { return _strength; }
    void SetStrength(float strength);

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override { return {Vector3(-_radius, -_radius, 0), Vector3(_radius, _radius, 0)}; }
    COMPONENT

private:
    float _radius = 20, _strength = 1;
};

// The flame behind the light of the pictures and spots on its object: it breathes, flickers, and goes on and out
// softly.
class Lamp : public Component {
public:
    float Light = 1;       // 0 is out
    float Cover = 0;       // how much of that somebody hides for a while; it burns on behind
    float Breath = 0.04f;  // how much a quiet flame comes and goes
    float Flicker = 0;     // how much a bad one does
    float FadeTime = 0.4f;

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    void Show(float light) const;
    float _shown = 0, _phase = 0;
};

}  // namespace Engine
