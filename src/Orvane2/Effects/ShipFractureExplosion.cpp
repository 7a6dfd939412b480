/*
 * Blows up a ship in timed steps: StartExplosion scatters bursts and cracks over the hull, has
 * PutOutLamps darken it, then releases the cracks and sets off the final blast. Waits inside one
 * coroutine pace the steps, while the darkening runs beside it on tweens timed by the shared
 * DarkTime.
 */
#include "Orvane2/Effects/ShipFractureExplosion.h"

#include "Core/Random.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Schedule.h"
#include "Engine/Tween.h"
#include "Orvane2/Effects/OrvFractureExplosion.h"
#include "Orvane2/Services/Sounds.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE_COMPONENT(ShipFractureExplosion, Engine::Component)
    MEMBERS(explosion, bigExplosion, crack)
END

constexpr double DarkTime = 0.65;

Engine::Operation<bool> ShipFractureExplosion::StartExplosion(int shipLevel) {
    constexpr double PartsDrift = 0.9;
    struct Kind {
        double Below;  // of the draw
        float Size;
        std::optional<AudioType> Sound;
    };
    // The first bound above the draw wins: 0.5 is not below 0.35 but below 0.65, so it takes the
    // middle kind. The last bound must exceed any possible draw, as the result is dereferenced
    // unchecked.
    static constexpr Kind kinds[] = {
        {0.35, 0.6f, AudioType::SmallExplosion}, {0.65, 0.95f, AudioType::MediumExplosion}, {1, 1.3f, std::nullopt}};
    Core::Random& random = Core::Random::Any();
    auto& hull = Object().Add<OrvFractureExplosion>();
    hull.Prepare();
    std::vector<Engine::Handle<Engine::Object>> cracks;
    for (int i = 0; i < shipLevel + 4; ++i) {
        const double draw = random.NextDouble();
        const Kind& kind = *std::ranges::find_if(kinds, [&](const Kind& one) { return draw < one.Below; });
        const Vector3 place(hull.PickPlace(), -2);
        Engine::EffectPool::PlayOnce(explosion, Object(), place, Vector3(kind.Size));
        // Cracks are taken rather than played once, because they have to stay until the dark is
        // over.
        cracks.emplace_back(&Engine::EffectPool::Take(crack, Object(), place));
        if (kind.Sound) Others().Sounds->Play(*kind.Sound);
        HasBurst();
        co_await Engine::Wait(0.05 + 0.15 * random.NextDouble());
    }
    PutOutLamps();
    co_await Engine::Wait(DarkTime);
    for (const auto& one : cracks)
        if (one) Engine::EffectPool::Release(*one);
    const Engine::Rectangle frame = Object().Get<Engine::LayeredPicture>()->Frame();
    Engine::EffectPool::PlayOnce(bigExplosion, Object(), Vector3(frame.Center(), 4), Vector3(frame.Width / 500));
    hull.StartFractureExplosion();
    for (const AudioType sound : {AudioType::FinalExplosion, AudioType::DestroyBegin}) Others().Sounds->Play(sound);
    HasBurst();
    Engine::Schedule::CallLater(PartsDrift, [] { Others().Sounds->Play(AudioType::DestroyEnd); }, {.Owner = &Object()});
    co_return true;
}

// The last one burns on for a moment.
void ShipFractureExplosion::PutOutLamps() {
    static const Engine::ShaderProperty lampsOut("_LampsOut");
    auto& hull = *Object().Get<Engine::LayeredPicture>();
    const Engine::Rectangle frame = hull.Frame();
    // On a frame that starts at -100 and is 200 wide, a part of 0.8 sets the property to 60 and
    // leaves 0.2 of the light.
    const auto darken = [&hull, frame](float part) {
        hull.SetValue(lampsOut, Engine::Vector4(frame.X + frame.Width * part));
        hull.SetLight(hull.Ink(), 1 - part);
    };
    Engine::Tween::Value(0, 0.8f, DarkTime * 0.5, darken, &Object()).Ease(Engine::Easing::Linear);
    // With 0.65 s of dark, the first tween ends at 0.325 s and this one runs from 0.585 to 0.635,
    // just before the wait in StartExplosion is over.
    Engine::Tween::Value(0.8f, 1, 0.05, darken, &Object()).Delay(DarkTime * 0.9);
}

}  // namespace Orvane2
