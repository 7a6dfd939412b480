#include "Engine/Tween.h"

#include <glm/gtc/quaternion.hpp>

#include "Core/Log.h"
#include "Engine/World.h"

namespace Engine {

struct Tween::State {
    Handle<Object> Target;
    bool HasTarget = false;
    double Start = 0, Duration = 0, DelayTime = 0;
    Easing Curve = Easing::Out;
    // Reads the present value and gives what sets the value between it and the end.
    std::function<std::function<void(float)>()> Begin;
    std::function<void(float)> Step;
    std::function<void()> OnStart, OnComplete;
    std::vector<Resumable> Waiting;
    bool IsOver = false;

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
        const double part = Duration > 0 ? std::min((now - Start - DelayTime) / Duration, 1.0) : 1;
        Step(Eased(static_cast<float>(part)));
        if (part < 1 || IsOver) return;
        End();
        if (OnComplete) std::exchange(OnComplete, nullptr)();
    }
    float Eased(float t) const {
        switch (Curve) {
            case Easing::Linear: return t;
            case Easing::In: return t * t;
            case Easing::Out: return t * (2 - t);
            case Easing::InOut: return t * t * (3 - 2 * t);
        }
        return t;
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
    return Tween(Add(owner, duration, [=] { return [=](float t) { step(from + (to - from) * t); }; }));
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

void Tween::StopAll(Object& target) {
    for (const std::shared_ptr<State>& state : std::vector(Running()))
        if (state->Target == &target) state->End();
}

Tween& Tween::Delay(double seconds) { return _state->DelayTime = seconds, *this; }
Tween& Tween::Ease(Easing easing) { return _state->Curve = easing, *this; }
Tween& Tween::OnStart(std::function<void()> callback) { return _state->OnStart = std::move(callback), *this; }
Tween& Tween::OnComplete(std::function<void()> callback) { return _state->OnComplete = std::move(callback), *this; }
void Tween::Stop() {
    if (_state) _state->End();
}
void Tween::Finish() {
    if (!IsRunning()) return;
    _state->Duration = _state->DelayTime = 0;
    RunGuarded(*_state, World::Current().Time());
}
bool Tween::IsRunning() const { return _state && !_state->IsOver; }

void Tween::Keep(Resumable waiting) const {
    const std::shared_ptr<State> state = _state;  // the tween may end with the routine in the next line
    waiting->Suspended();
    state->Waiting.push_back(waiting);
}

}  // namespace Engine
