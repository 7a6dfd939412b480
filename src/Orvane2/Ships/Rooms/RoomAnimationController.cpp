#include "Orvane2/Ships/Rooms/RoomAnimationController.h"

#include <algorithm>
#include <cmath>

#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Assets/ConfigAsset.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE(RoomAnimationData)
    MEMBERS(Room, Part, State, Duration, Curve, PullBack, Turns, TargetScale, Loops, IsPingPong)
END

DESCRIBE(RoomAnimationConfig)
    MEMBERS(Parts)
END

DESCRIBE_COMPONENT(RoomAnimationController, Engine::Component)
    MEMBERS(isAlwaysIdle)
END

static void Place(Engine::Object& part, const RoomAnimationData& data, float way) {
    part.SetPosition(data.PullBack * way);
    part.SetRotation(Engine::Quaternion(Vector3(0, 0, glm::radians(data.Turns * 360 * way))));
    part.SetScale(glm::mix(Vector3(1), data.TargetScale, way));
}

void RoomAnimationController::Play(SharedModel::RoomState state) {
    for (const Moving& moving : _moving)
        if (moving.Part) Place(*moving.Part, *moving.Data, 0);
    _moving.clear();
    _time = 0;
    const Engine::LayeredPicture& picture = *Object().Get<Engine::LayeredPicture>();
    for (const RoomAnimationData& data : ConfigAsset<RoomAnimationConfig>().Parts) {
        if (data.State != state || !picture.Picture().Value().starts_with(data.Room)) continue;
        Engine::Object* part = Object().Find(data.Part);
        if (!part) part = &Engine::Object::Create(data.Part, &Object());
        _moving.push_back({&data, part});
    }
}

void RoomAnimationController::OnStart() {
    if (isAlwaysIdle) Play(SharedModel::RoomState::Idle);
}

static float ValueAt(const std::vector<float>& named, float place) {
    static const std::vector<float> Soft{0, 0.15f, 0.5f, 0.85f, 1};
    const std::vector<float>& curve = named.empty() ? Soft : named;
    const float step = std::clamp(place, 0.0f, 1.0f) * static_cast<float>(curve.size() - 1);
    const auto before = static_cast<size_t>(step), after = std::min(before + 1, curve.size() - 1);
    return std::lerp(curve[before], curve[after], step - static_cast<float>(before));
}

void RoomAnimationController::Update() {
    _time += static_cast<float>(Engine::World::Current().FrameTime());
    for (const auto& [data, part] : _moving) {
        if (!part) continue;
        const float passes = _time / std::max(data->Duration, 1e-4f), pass = passes - std::floor(passes);
        const bool isBackward = data->IsPingPong && static_cast<int64_t>(passes) % 2;
        const float place = !data->Loops ? passes : isBackward ? 1 - pass : pass;
        Place(*part, *data, ValueAt(data->Curve, place));
    }
}

}  // namespace Orvane2
