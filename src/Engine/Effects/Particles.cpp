/*
 * Moves and paints crowds of small particles, for the stage and for canvases alike. OnEnable leads
 * to Awake, which drops the old ones and may call Play; from then on Move calls Step in each frame
 * that has something to do, and Step moves what is in the air, removes what is over and sends out
 * new ones. The two classes at the end supply the object and hand their own transform to PaintOn.
 * StaysBehind decides where places, speeds and _bounds are kept, in the world or below the object,
 * so code that reads them must ask it first.
 */
#include "Engine/Effects/Particles.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <numbers>

#include "Engine/Stage/Sprites.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(ParticleBurst)
    MEMBERS(Time, Count)
END

DESCRIBE(Particles)
    MEMBERS(Duration, IsLooped, PlaysAtOnce, StartsFull, Rate, Bursts, Most)
    MEMBERS(Shape, Area, Source)
    MEMBERS(Lifetime, Speed, Direction, Spread, FliesOutward, Pull, Drag, Sway, StaysBehind)
    MEMBERS(Size, Angle, Spin, Pivot, Sizes, Colors, Stretch)
    MEMBER(_picture, Key("Picture"))
    ACTION(Play)
    ACTION(Stop)
    ACTION(Clear)
END

DESCRIBE_COMPONENT(ParticleSystem, StageGraphic, Particles)
END

DESCRIBE_COMPONENT(ParticleGraphic, Graphic, Particles)
    MEMBER(_isLight, Key("IsLight"))
END

void Particles::SetPicture(Core::Text path) {
    _picture = std::move(path);
    _drawing = nullptr;
    ShowChange();
}

// ---- Playing ----

template <class Call>
void Particles::ForAllBelow(bool alone, Call&& call) {
    if (alone) return call(*this);
    for (const Handle<Particles>& system : Sender().GetAllInChildren<Particles>())
        if (system) call(*system);
}

void Particles::Play(bool alone) {
    ForAllBelow(alone, [](Particles& system) {
        // Neighbours differ, and yet each picture is the same at every start.
        const Vector3 place = system.Sender().WorldPosition();
        // The seed comes from the place: x 2 and y 1 give 62 + 1009 = 1071. It passes through a
        // signed number because turning a negative float straight into an unsigned one is
        // undefined.
        system._random = Core::Random(static_cast<uint64_t>(static_cast<int64_t>(place.x * 31 + place.y * 1009)));
        system._particles.reserve(static_cast<size_t>(std::max(system.Most, 0)));
        system._time = system._due = 0;
        system._isPlaying = true;
        // Runs ahead by the longest lifetime: a Lifetime.y of 0.25 makes three steps. Step sends
        // nothing unless _isPlaying is already set.
        if (system.StartsFull)
            for (float time = 0; time < system.Lifetime.y; time += 0.1f) system.Step(0.1f);
    });
}

void Particles::Stop(bool alone) {
    ForAllBelow(alone, [](Particles& system) { system._isPlaying = false; });
}

void Particles::Clear(bool alone) {
    ForAllBelow(alone, [](Particles& system) { system._particles.clear(), system.ShowChange(); });
}

void Particles::SetWanted(bool wanted) {
    _isWanted = wanted;
    // Clears only its own. Step still counts the time and what is due, so once wanted again it
    // goes on from where its round has got to.
    if (!wanted) Clear(true);
}

void Particles::Awake() {
    _particles.clear();
    if (PlaysAtOnce) Play(true);
    else _isPlaying = false;
}

void Particles::Move() {
    // Remembered so that the step in which the last particle goes is reported too; otherwise it
    // would stay in the picture.
    const bool wereThere = !_particles.empty();
    if (!_isPlaying && !wereThere) return;
    Step(static_cast<float>(World::Current().FrameTime()));
    if (wereThere || !_particles.empty()) ShowChange();
}

void Particles::Step(float seconds) {
    const auto inWorld = [this](const Particle& particle) {
        return StaysBehind ? particle.Place : Sender().ToWorld(particle.Place);
    };
    for (Particle& particle : _particles) {
        const Vector3 before = Meets ? inWorld(particle) : Vector3(0);
        particle.Age += seconds;
        // Drag takes a share of the speed, not an amount: 2 over half a second leaves exp(-1),
        // about 37 percent, so a long frame cannot turn the particle round.
        particle.Speed = (particle.Speed + Pull * seconds) * std::exp(-Drag * seconds);
        particle.Place += particle.Speed * seconds;
        particle.Angle += particle.Spin * seconds;
        // A hit only sets the age; the sweep after this loop then removes the particle in the same
        // step.
        if (Meets && Meets(before, inWorld(particle))) particle.Age = particle.Lifetime;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    if (_isPlaying) {
        const float before = _time;
        _time += seconds;
        // A step covers the time from before up to, but not including, _time. So a burst at 0 goes
        // off in the first step, and one on the border of two steps goes off once.
        for (const ParticleBurst& burst : Bursts)
            if (burst.Time >= before && burst.Time < _time) Send(burst.Count);
        // Parts of a particle are carried over: at a Rate of 5, a step of 0.5 makes 2.5 due, sends
        // 2 and keeps 0.5, so the next sends 3. Time beyond Duration adds nothing.
        _due += Rate * (std::min(_time, Duration) - before);
        Send(static_cast<int>(_due));
        _due -= std::floor(_due);
        if (_time >= Duration) _time = 0, _isPlaying = IsLooped;
    }
    _bounds = {};
    for (const Particle& particle : _particles) {
        const Vector3 place = PlaceOf(particle);
        const Vector3 reach(particle.Size + glm::length(particle.Speed) * Stretch);
        _bounds.Include(place - reach), _bounds.Include(place + reach);
    }
}

float Particles::Pick(Vector2 range) { return Lerp(range.x, range.y, static_cast<float>(_random.NextDouble())); }

void Particles::Send(int count) {
    if (!_isWanted) return;
    const Matrix4& toWorld = Sender().WorldMatrix();
    // What goes beyond Most is dropped, not put off: with 195 in the air and Most at 200, a burst
    // of 10 sends 5.
    for (; count > 0 && _particles.size() < static_cast<size_t>(Most); --count) {
        Particle particle{};
        particle.Place = PickPlace();
        const float angle = glm::radians(Direction + Pick({-Spread / 2, Spread / 2}));
        Vector3 way(std::cos(angle), std::sin(angle), 0);
        // Needs the place as it is below the sender, so it comes before the change to the world.
        // At the very middle the angle still decides, as a vector without length cannot be
        // normalised.
        if (FliesOutward && glm::length(particle.Place) > 1e-4f) way = glm::normalize(particle.Place);
        particle.Speed = way * Pick(Speed);
        particle.Size = Pick(Size);
        if (StaysBehind) {
            // The 1 lets the object's position count for the place; the 0 below keeps it out of
            // the speed. Size is a height, so it scales with the object's upward axis.
            particle.Place = Vector3(toWorld * Vector4(particle.Place, 1));
            particle.Speed = Vector3(toWorld * Vector4(particle.Speed, 0));
            particle.Size *= glm::length(Vector3(toWorld[1]));
        }
        // Kept above 0 because PaintParticle divides the age by it.
        particle.Lifetime = std::max(Pick(Lifetime), 1e-3f);
        particle.Angle = glm::radians(Pick(Angle));
        particle.Spin = glm::radians(Pick(Spin));
        particle.Phase = Pick({0, 2 * std::numbers::pi_v<float>});
        particle.Look = static_cast<uint32_t>(_random.Next(1 << 16));
        _particles.push_back(particle);
    }
}

// On the surface of a mesh, or in the box of any other graphic.
static Vector3 PickOn(const StageGraphic& graphic, const std::function<float()>& part) {
    const auto* mesh = dynamic_cast<const MeshRenderer*>(&graphic);
    if (!mesh || !mesh->Mesh() || mesh->Mesh()->Indices.size() < 3) {
        const Box bounds = graphic.LocalBounds();
        return bounds.IsEmpty() ? Vector3(0) : bounds.Min + bounds.Size() * Vector3(part(), part(), part());
    }
    const std::vector<uint32_t>& indices = mesh->Mesh()->Indices;
    // Triangles are equally likely, whatever their size. 12 indices make 4 of them, and a part of
    // 0.6 gives 2.4, so triangle 2; the limit catches a part that rounds up to 1.
    const size_t triangle =
        std::min(static_cast<size_t>(part() * static_cast<float>(indices.size() / 3)), indices.size() / 3 - 1);
    const auto corner = [&](size_t i) { return mesh->Mesh()->Corners[indices[triangle * 3 + i]]; };
    float a = part(), b = part();
    // The two parts span a parallelogram, and a point in its far half is turned back into the
    // triangle: 0.7 and 0.6 become 0.3 and 0.4.
    if (a + b > 1) a = 1 - a, b = 1 - b;
    return corner(0) + (corner(1) - corner(0)) * a + (corner(2) - corner(0)) * b;
}

Vector3 Particles::PickPlace() {
    switch (Shape) {
        case EmitterShape::Point: return Vector3(0);
        case EmitterShape::Box: return Area * Vector3(Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f}));
        case EmitterShape::Circle: {
            // The root spreads them evenly over the surface: a pick of 0.25 gives half the full
            // radius, and the circle within that has a quarter of the area.
            const float angle = Pick({0, 2 * std::numbers::pi_v<float>}), radius = std::sqrt(Pick({0, 1})) * 0.5f;
            return Area * Vector3(std::cos(angle) * radius, std::sin(angle) * radius, 0);
        }
        case EmitterShape::Graphic: {
            if (!Source) return Vector3(0);
            const auto* other = dynamic_cast<const Particles*>(Source.TryGet());
            if (!other)
                return Sender().ToLocal(Source->Object().ToWorld(PickOn(*Source, [this] { return Pick({0, 1}); })));
            if (other->_particles.empty()) return Vector3(0);
            const int which = _random.Next(static_cast<int>(other->_particles.size()));
            const Vector3 place = other->PlaceOf(other->_particles[static_cast<size_t>(which)]);
            // The other system's StaysBehind tells where its places lie. The result is always
            // below our own object, and Send takes it to the world if ours stay behind.
            return Sender().ToLocal(other->StaysBehind ? place : other->Sender().ToWorld(place));
        }
    }
    return Vector3(0);
}

// ---- Looks ----

Vector3 Particles::PlaceOf(const Particle& particle) const {
    // Sway is worked out from the age and not stored in Place, so it cannot add up from step to
    // step.
    return particle.Place + Vector3(std::sin(particle.Age * 3 + particle.Phase) * Sway, 0, 0);
}

// Drawn about as large as it is shown.
const std::vector<Sheet>* Particles::AskForPicture(float pixelsPerUnit) const {
    if (_picture.IsNullOrEmpty()) return nullptr;
    if (!_drawing) _drawing = Drawing::Find(_picture, Drawing::Parts::Groups);
    return &_drawing->At(pixelsPerUnit);
}

void Particles::PaintOn(Painter& painter, const Matrix4& transform, float pixelsPerUnit, Color color) const {
    const std::vector<Sheet>* const sheets = AskForPicture(pixelsPerUnit);
    // Null means there is no picture and gives soft spots; an empty list means a picture without
    // shapes so far, and nothing is painted.
    if (sheets && sheets->empty()) return;
    for (const Particle& particle : _particles)
        PaintParticle(painter, particle, transform, color,
                      sheets ? &(*sheets)[particle.Look % sheets->size()] : nullptr);
}

void Particles::PaintParticle(Painter& painter, const Particle& particle, const Matrix4& transform, Color color,
                              const Sheet* sheet) const {
    static constexpr uint32_t indices[] = {0, 1, 2, 2, 1, 3};
    const float life = particle.Age / particle.Lifetime;
    const uint32_t packed = Pack(color * Along(Colors, life, Color{}));
    const float size = particle.Size * Along(Sizes, life, 1.0f);
    if (packed >> 24 == 0 || size <= 0) return;
    // Size is the height and the width follows the picture: 30 by 20 at a size of 2 gives halves
    // of 1.5 and 1.
    Vector2 half = Vector2(sheet ? sheet->Place.Width / sheet->Place.Height : 1, 1) * size * 0.5f;
    float angle = particle.Angle;
    if (Stretch > 0) {
        // Angle and Spin do not count here. At a speed of 10 and a Stretch of 0.1 the half grows
        // by 0.5, so the whole by the way of a tenth of a second.
        angle = std::atan2(particle.Speed.y, particle.Speed.x);
        half.x += glm::length(particle.Speed) * Stretch * 0.5f;
    }
    const Vector2 right = Vector2(std::cos(angle), std::sin(angle)), up(-right.y, right.x);
    const Vector3 middle = PlaceOf(particle);
    const Rectangle& uv = sheet ? sheet->Sprite->Uv : Rectangle{-1, -1, 0, 0};
    Vertex corners[4];
    for (int i = 0; i < 4; ++i) {
        const Vector2 side(i & 1 ? 1 : -1, i & 2 ? 1 : -1);
        // A Pivot.y of 0.5 puts the corners at -1 and 1 times the half; 0 puts them at 0 and 2, so
        // the picture stands on its place.
        const Vector2 away = (side + 1.0f - 2.0f * Pivot) * half, place = right * away.x + up * away.y;
        corners[i].Position = Vector3(transform * Vector4(middle + Vector3(place, 0), 1));
        corners[i].Uv = uv.Min() + Vector2(side.x + 1, 1 - side.y) * 0.5f * uv.Size();
        corners[i].Color = packed;
        corners[i].Local = side * (sheet ? half : Vector2(size * 0.5f));
        // Without a picture it is a soft spot, which a stretch draws out.
        corners[i].Shape = sheet ? Vector4(half, 0, 0) : Vector4(0, 0, 0, -size * 0.5f);
    }
    painter.Triangles(corners, indices, sheet ? sheet->Sprite->Texture : nullptr);
}

// ---- In the world ----

Box ParticleSystem::LocalBounds() const {
    return StaysBehind && !_bounds.IsEmpty() ? _bounds.Moved(glm::inverse(Object().WorldMatrix())) : _bounds;
}

void ParticleSystem::Paint(StagePainter& stage) const {
    // Has to lead from the same space in which Step built _bounds, since both go to Sees.
    const Matrix4 toWorld = StaysBehind ? Matrix4(1) : Object().WorldMatrix();
    if (Count() > 0 && stage.Sees(_bounds, toWorld))
        PaintOn(stage.Add(*this), toWorld, stage.PixelsPerUnit(toWorld), CornerColor());
}

// ---- On a canvas ----

void ParticleGraphic::Paint(Painter& painter) const {
    static const auto light = std::make_shared<Engine::Material>(Engine::Material{.Blend = Blend::Light});
    if (Count() == 0) return;
    if (_isLight && !painter.Material) painter.Material = light;
    // Read from the right: places in the world are first brought below the object, then take the
    // same way as the others.
    const Matrix4 transform =
        StaysBehind ? painter.Transform * glm::inverse(Object().WorldMatrix()) : painter.Transform;
    const Engine::Color color = Tinted(Color());
    PaintOn(painter, transform, painter.Sharpness().y, color.WithAlpha(color.A * painter.Alpha));
}

}  // namespace Engine
