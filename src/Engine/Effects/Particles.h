#pragma once
#include "Core/Random.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

struct ParticleBurst {
    float Time = 0;  // since it began to play
    int Count = 10;
    RECORD
};

// Where particles start: anywhere in a circle or box around the object, or on another graphic. On particles, each
// starts at one of them.
ENUM(EmitterShape, Point = 0, Circle = 1, Box = 2, Graphic = 3)

// Small pieces of card or light that fly off an object: sparks, smoke, bubbles. A file tells all of it. Where a field
// has two numbers, each particle gets one between them; what changes while it lives is a list of even steps. This is
// what those in the world and on canvases have in common.
class Particles {
public:
    // ---- When they come ----
    float Duration = 1;       // seconds for which it sends them out
    bool IsLooped = false;    // begins again, until it is stopped
    bool PlaysAtOnce = true;  // whenever its object turns active
    bool StartsFull = false;  // as if it had played before
    float Rate = 0;           // particles in a second
    std::vector<ParticleBurst> Bursts;
    int Most = 200;  // at the same time

    // ---- Where they start ----
    EmitterShape Shape = EmitterShape::Point;
    Vector3 Area{0};              // the size of the circle or box
    Handle<StageGraphic> Source;  // the graphic

    // ---- How they fly ----
    Vector2 Lifetime{1}, Speed{0};
    float Direction = 90, Spread = 0;  // degrees: 0 is to the right, 90 up; and how far they stray from it in all
    bool FliesOutward = false;         // from the object instead; inward at a speed below 0
    Vector3 Pull{0};                   // added to the speed in each second: weight, or warm air
    float Drag = 0;                    // how fast the air stops them
    float Sway = 0;                    // how far they drift from side to side
    bool StaysBehind = false;          // where the object was, when that moves
    std::function<bool(Vector3 from, Vector3 to)> Meets;  // whether their way through the world ends there

    // ---- How they look ----
    Vector2 Size{1}, Angle{0}, Spin{0};  // the height in units, degrees, and degrees in a second
    Vector2 Pivot{0.5f};                 // the part of the picture that flies, and about which it grows
    std::vector<float> Sizes;            // parts of it
    std::vector<Engine::Color> Colors;
    float Stretch = 0;  // seconds of their way that they cover; then they point where they fly
    // A drawing, each group of which is one of the shapes that they come in; without one they are soft round spots.
    const Core::Text& Picture() const { return _picture; }
    void SetPicture(Core::Text path);
    // Its shapes as far as they are drawn by now; null without a picture. May be asked before it is needed.
    const std::vector<Sheet>* AskForPicture(float pixelsPerUnit) const;

    // What lies below its object does the same, unless it shall act alone.
    void Play(bool alone = false);
    void Stop(bool alone = false);  // those in the air end their way
    void Clear(bool alone = false);
    // While they are not, none are in the air, but their time passes.
    void SetWanted(bool wanted);
    bool IsPlaying() const { return _isPlaying; }
    size_t Count() const { return _particles.size(); }  // in the air

    virtual ~Particles() = default;
    static const Core::RecordType& Type();

protected:
    virtual Engine::Object& Sender() const = 0;  // the object from which they fly
    virtual void ShowChange() = 0;

    void Awake();  // its object turned active
    void Move();   // in every frame
    // Leads from the sender, or from the world where they stay behind, to where they are drawn.
    void PaintOn(Painter& painter, const Matrix4& transform, float pixelsPerUnit, Engine::Color color) const;
    Box _bounds;  // of those in the air, below the sender or in the world

private:
    struct Particle {
        Vector3 Place, Speed;
        float Age, Lifetime, Size, Angle, Spin, Phase;
        uint32_t Look;  // of the groups of the picture
    };
    template <class Call>
    void ForAllBelow(bool alone, Call&& call);
    void Step(float seconds);
    void Send(int count);
    Vector3 PickPlace();
    float Pick(Vector2 range);
    Vector3 PlaceOf(const Particle& particle) const;
    void PaintParticle(Painter& painter, const Particle& particle, const Matrix4& transform, Engine::Color color,
                       const Sheet* sheet) const;

    Core::Text _picture;
    mutable std::shared_ptr<Drawing> _drawing;
    std::vector<Particle> _particles;
    Core::Random _random{1};
    float _time = 0, _due = 0;
    bool _isPlaying = false, _isWanted = true;
};

class ParticleSystem : public StageGraphic, public Particles {
public:
    void OnEnable() override { StageGraphic::OnEnable(), Awake(); }
    void Update() override { Move(); }
    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT

protected:
    Engine::Object& Sender() const override { return Object(); }
    void ShowChange() override { Changed(); }
};

// Around the pivot of its rectangle, which has no other meaning. A unit is one of the canvas.
class ParticleGraphic : public Graphic, public Particles {
public:
    void OnEnable() override { Graphic::OnEnable(), Awake(); }
    void Update() override { Move(); }
    void Paint(Painter& painter) const override;
    COMPONENT

protected:
    Engine::Object& Sender() const override { return Object(); }
    void ShowChange() override { Changed(); }

private:
    bool _isLight = false;
};

}  // namespace Engine
