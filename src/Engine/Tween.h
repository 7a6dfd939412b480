#pragma once
#include "Engine/Math.h"
#include "Engine/Render/ShaderProperty.h"
#include "Engine/Routine.h"

// Values that move over time:
//
//     Tween::Position(panel, {0, 0, 0}, 0.22);
//     Tween::Scale(bar, Vector3(1.5f), 0.3).Ease(Easing::Linear).OnComplete([this] { Shrink(); });
//     Tween::Turn(wheel, 360, 2).Loop();
//     co_await Tween::Value(0, 1, 0.5, [](float t) { ... });
//
// A tween ends with its target. It follows the time scale.
namespace Engine {

class Object;
struct Material;

ENUM(Easing, Linear = 0, In = 1, Out = 2, InOut = 3, StrongIn = 4, StrongOut = 5)
// How far a move has come when a part of its time is over, both from 0 to 1.
float Ease(Easing easing, float part);

class Tween {
public:
    Tween() = default;  // one that is over
    // From the present value to the given one, in seconds.
    static Tween Position(Object& target, Vector3 to, double duration);
    static Tween Scale(Object& target, Vector3 to, double duration);
    static Tween Size(Object& target, Vector2 to, double duration);
    static Tween Rotation(Object& target, Quaternion to, double duration);
    static Tween WorldRotation(Object& target, Quaternion to, double duration);
    static Tween Turn(Object& target, float degrees, double duration);  // evenly, about its own Z
    static Tween Pulse(Object& target, float scale, double duration);   // larger by that factor, and back
    // Calls step with values between two others; it ends with the owner, if there is one.
    static Tween Value(float from, float to, double duration, std::function<void(float)> step, Object* owner = nullptr);
    static Tween Value(Vector3 from, Vector3 to, double duration, std::function<void(Vector3)> step,
                       Object* owner = nullptr);
    static Tween Value(Color from, Color to, double duration, std::function<void(Color)> step, Object* owner = nullptr);
    // What a shader reads, from the present value. The owner shows it; without one, all is drawn anew meanwhile.
    static Tween MaterialValue(std::shared_ptr<Material> material, ShaderProperty property, float to, double duration,
                               Object* owner = nullptr);
    static void StopAll(Object& target);

    Tween& Delay(double seconds);            // the start value is read after it
    Tween& Ease(Easing easing);              // Out unless told otherwise
    Tween& Loop(bool backAndForth = false);  // again and again until it is stopped, without the delay
    Tween& OnStart(std::function<void()> callback);
    Tween& OnStep(std::function<void()> callback);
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
