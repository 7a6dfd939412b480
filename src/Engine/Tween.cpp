#include "Engine/Tween.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Core/Log.h"
#include "Engine/Render/Painter.h"
#include "Engine/World.h"

namespace Engine {

float Ease(Easing easing, float t) {
    switch (easing) {
        case Easing::Linear: return t;
        case Easing::In: return t * t;
        case Easing::Out: return t * (2 - t);
        case Easing::InOut: return t * t * (3 - 2 * t);
        case Easing::StrongIn: return t * t * t * t;
        case Easing::StrongOut: return 1 - Ease(Easing::StrongIn, 1 - t);
    }
    return t;
}

struct Tween::State {
    Handle<Object> Target;
    bool HasTarget = false;
    double Start = 0, Duration = 0, DelayTime = 0;
    Easing Curve = Easing::Out;
    // Reads the present value and gives what sets the value between it and the end.
    std::function<std::function<void(float)>()> Begin;
    std::function<void(float)> Step;
    std::function<void()> OnStart, OnStep, OnComplete;
    std::vector<Resumable> Waiting;
    bool IsOver = false, IsLooped = false, GoesBack = false, IsPulse = false;

    void End() {
        IsOver = true;
        for (const Resumable& state : std::exchange(Waiting, {})) RoutineState::Resume(state);
    }
    void Run(double now) {
        if (HasTarget && !Target) return End();
        if (now < Start + DelayTime) return;
        if (!Step) {
            Step = Begin();
            if (OnStart) OnStart();
            if (IsOver) return;
        }
        double part = Duration > 0 ? (now - Start - DelayTime) / Duration : 1;
        if (IsLooped) {
            const bool isBack = GoesBack && std::fmod(part, 2) >= 1;
            part = std::fmod(part, 1);
            if (isBack) part = 1 - part;
        }
        Step(Engine::Ease(Curve, static_cast<float>(std::min(part, 1.0))));
        if (OnStep) OnStep();
        if (part < 1 || IsLooped || IsOver) return;
        End();
        if (OnComplete) std::exchange(OnComplete, nullptr)();
    }
};

// Those that move in one world; they are stepped at the end of its updates.
static std::vector<std::shared_ptr<Tween::State>>& Running() {
    static std::vector<std::shared_ptr<Tween::State>> running;
    return running;
}

static void RunGuarded(Tween::State& state, double now) {
    try {
        state.Run(now);
    } catch (const std::exception& error) {
        Core::LogError((state.Target ? state.Target->Path() + ": a" : "A") + " tween ended: " + error.what());
        state.End();
    }
}

void RunTweens() {
    const double now = World::Current().Time();
    const size_t count = Running().size();  // those that start meanwhile come with the next frame
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<Tween::State> state = Running()[i];
        if (!state->IsOver) RunGuarded(*state, now);
    }
    std::erase_if(Running(), [](const auto& state) { return state->IsOver; });
}

void ClearTweens() { Running().clear(); }

template <class Begin>
static std::shared_ptr<Tween::State> Add(Object* target, double duration, Begin begin) {
    auto state = std::make_shared<Tween::State>();
    state->Target = target;
    state->HasTarget = target != nullptr;
    state->Start = World::Current().Time();
    state->Duration = duration;
    state->Begin = std::move(begin);
    Running().push_back(state);
    return state;
}

Tween Tween::Value(float from, float to, double duration, std::function<void(float)> step, Object* owner) {
    return Tween(Add(owner, duration, [=] { return [=](float t) { step(Lerp(from, to, t)); }; }));
}
Tween Tween::Value(Vector3 from, Vector3 to, double duration, std::function<void(Vector3)> step, Object* owner) {
    return Tween(Add(owner, duration, [=] { return [=](float t) { step(from + (to - from) * t); }; }));
}
Tween Tween::Value(Color from, Color to, double duration, std::function<void(Color)> step, Object* owner) {
    return Tween(Add(owner, duration, [=] { return [=](float t) { step(Lerp(from, to, t)); }; }));
}

Tween Tween::MaterialValue(std::shared_ptr<Material> material, ShaderProperty property, float to, double duration,
                           Object* owner) {
    return Tween(Add(owner, duration, [=] {
        return [=, from = material->Values.Get(property).x](float t) {
            material->Values.Set(property, Vector4(Lerp(from, to, t)));
            owner ? owner->MarkChanged() : Object::MarkAllChanged();
        };
    }));
}

Tween Tween::Position(Object& target, Vector3 to, double duration) {
    return Tween(Add(&target, duration, [&target, to] {
        return
            [&target, to, from = target.Placement().Position](float t) { target.SetPosition(from + (to - from) * t); };
    }));
}

Tween Tween::Scale(Object& target, Vector3 to, double duration) {
    return Tween(Add(&target, duration, [&target, to] {
        return [&target, to, from = target.Placement().Scale](float t) { target.SetScale(from + (to - from) * t); };
    }));
}

Tween Tween::Size(Object& target, Vector2 to, double duration) {
    return Tween(Add(&target, duration, [&target, to] {
        return [&target, to, from = target.Placement().Size](float t) { target.SetSize(from + (to - from) * t); };
    }));
}

Tween Tween::Rotation(Object& target, Quaternion to, double duration) {
    return Tween(Add(&target, duration, [&target, to] {
        return
            [&target, to, from = target.Placement().Rotation](float t) { target.SetRotation(glm::slerp(from, to, t)); };
    }));
}

Tween Tween::WorldRotation(Object& target, Quaternion to, double duration) {
    return Tween(Add(&target, duration, [&target, to] {
        return
            [&target, to, from = target.WorldRotation()](float t) { target.SetWorldRotation(glm::slerp(from, to, t)); };
    }));
}

Tween Tween::Turn(Object& target, float degrees, double duration) {
    Tween tween(Add(&target, duration, [&target, degrees] {
        return [&target, degrees, from = target.Placement().Rotation](float t) {
            target.SetRotation(from * glm::angleAxis(glm::radians(degrees * t), Vector3(0, 0, 1)));
        };
    }));
    return tween.Ease(Easing::Linear);
}

Tween Tween::Pulse(Object& target, float scale, double duration) {
    for (const std::shared_ptr<State>& state : std::vector(Running()))  // or each would start from a larger scale
        if (state->IsPulse && state->Target == &target) Tween(state).Finish();
    Tween tween(Add(&target, duration, [&target, scale] {
        return [&target, scale, from = target.Placement().Scale](float t) {
            target.SetScale(from * Lerp(1, scale, 1 - std::abs(2 * t - 1)));
        };
    }));
    tween._state->IsPulse = true;
    return tween;
}

void Tween::StopAll(Object& target) {
    for (const std::shared_ptr<State>& state : std::vector(Running()))
        if (state->Target == &target) state->End();
}

Tween& Tween::Delay(double seconds) { return _state->DelayTime = seconds, *this; }
Tween& Tween::Ease(Easing easing) { return _state->Curve = easing, *this; }
Tween& Tween::Loop(bool backAndForth) {
    _state->IsLooped = true, _state->GoesBack = backAndForth;
    return *this;
}
Tween& Tween::OnStep(std::function<void()> callback) { return _state->OnStep = std::move(callback), *this; }
Tween& Tween::OnStart(std::function<void()> callback) { return _state->OnStart = std::move(callback), *this; }
Tween& Tween::OnComplete(std::function<void()> callback) { return _state->OnComplete = std::move(callback), *this; }
void Tween::Stop() {
    if (_state) _state->End();
}
void Tween::Finish() {
    if (!IsRunning()) return;
    _state->Duration = _state->DelayTime = 0;
    _state->IsLooped = false;
    RunGuarded(*_state, World::Current().Time());
}
bool Tween::IsRunning() const { return _state && !_state->IsOver; }

void Tween::Keep(Resumable waiting) const {
    const std::shared_ptr<State> state = _state;  // the tween may end with the routine in the next line
    waiting->Suspended();
    state->Waiting.push_back(waiting);
}

}  // namespace Engine
