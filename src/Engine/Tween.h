#pragma once
#include "Engine/Math.h"
#include "Engine/Routine.h"

// Values that move over time:
//
//     Tween::Position(panel, {0, 0, 0}, 0.22);
//     Tween::Scale(bar, Vector3(1.5f), 0.3).Ease(Easing::Linear).OnComplete([this] { Shrink(); });
//     co_await Tween::Value(0, 1, 0.5, [](float t) { ... });
//
// A tween ends with its target. It follows the time scale.
namespace Engine {

class Object;

ENUM(Easing, Linear = 0, In = 1, Out = 2, InOut = 3)

class Tween {
public:
    Tween() = default;  // one that is over
    // From the present value to the given one, in seconds.
    static Tween Position(Object& target, Vector3 to, double duration);
    static Tween Scale(Object& target, Vector3 to, double duration);
    static Tween Size(Object& target, Vector2 to, double duration);
    static Tween Rotation(Object& target, Quaternion to, double duration);
    // Calls step with values between two numbers; it ends with the owner, if there is one.
    static Tween Value(float from, float to, double duration, std::function<void(float)> step, Object* owner = nullptr);
    static void StopAll(Object& target);

    Tween& Delay(double seconds);  // the start value is read after it
    Tween& Ease(Easing easing);    // Out unless told otherwise
    Tween& OnStart(std::function<void()> callback);
    Tween& OnComplete(std::function<void()> callback);
    void Stop();
    void Finish();  // at its end value, as if its time were over
    bool IsRunning() const;

    bool await_ready() const { return !IsRunning(); }
    void await_suspend(auto frame) { Keep(frame.promise().State); }
    void await_resume() const {}

    struct State;

private:
    void Keep(Resumable waiting) const;
    explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}
    std::shared_ptr<State> _state;
};

// Called by the world.
void RunTweens();
void ClearTweens();

}  // namespace Engine
