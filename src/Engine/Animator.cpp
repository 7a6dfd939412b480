#include "Engine/Animator.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Rotation.h"

namespace Engine {

DESCRIBE(AnimatedMove)
    MEMBERS(Target, What, Off, On, Duration, Delay, Ease)
END

DESCRIBE(AnimatedState)
    MEMBERS(Moves, Entered, Left)
END

DESCRIBE_COMPONENT(Animator, Component)
    MEMBER(States)
END

static Tween Start(const AnimatedMove& move, Object& target, const Vector3& to, double duration) {
    switch (move.What) {
        case AnimatedValue::Position: return Tween::Position(target, to, duration);
        case AnimatedValue::Scale: return Tween::Scale(target, to, duration);
        case AnimatedValue::Size: return Tween::Size(target, Vector2(to), duration);
        case AnimatedValue::Rotation: return Tween::Rotation(target, FromAngles(to), duration);
        case AnimatedValue::Alpha: break;
    }
    CanvasGroup& group = target.GetOrAdd<CanvasGroup>();
    return Tween::Value(group.Alpha(), to.x, duration, [&group](float alpha) { group.SetAlpha(alpha); }, &target);
}

static void Put(const AnimatedMove& move, Object& target, const Vector3& value) {
    switch (move.What) {
        case AnimatedValue::Position: return target.SetPosition(value);
        case AnimatedValue::Scale: return target.SetScale(value);
        case AnimatedValue::Size: return target.SetSize(Vector2(value));
        case AnimatedValue::Rotation: return target.SetRotation(FromAngles(value));
        case AnimatedValue::Alpha: return target.GetOrAdd<CanvasGroup>().SetAlpha(value.x);
    }
}

void Animator::Set(std::string_view name, bool on, bool atOnce) {
    const std::string key(name);
    const bool isFirst = !_on.Contains(key);
    if (Get(key) == on && !isFirst) return;
    _on.Set(key, on);
    const AnimatedState* state = States.Find(key);
    if (!state) return;
    std::vector<Tween>& moving = _moving[key];
    for (Tween& tween : moving) tween.Stop();  // it turns round where it stands
    moving.clear();
    const auto left = std::make_shared<size_t>(state->Moves.size());
    const auto finish = [self = Handle<Animator>(this), key, on, left] {
        if (--*left > 0 || !self) return;
        const AnimatedState& ended = self->States.At(key);
        on ? ended.Entered() : ended.Left();
    };
    for (const AnimatedMove& move : state->Moves) {
        Engine::Object& target = move.Target ? *move.Target : Object();
        if (isFirst && on) Put(move, target, move.Off);  // nobody has left it yet, so it comes from there
        Tween tween = Start(move, target, on ? move.On : move.Off, atOnce ? 0 : move.Duration);
        moving.push_back(tween.Delay(atOnce ? 0 : move.Delay).Ease(move.Ease).OnComplete(finish));
    }
}

void Animator::Finish() {
    const auto moving = _moving;  // what is told of an end may start the next
    for (const auto& [state, tweens] : moving)
        for (Tween tween : tweens) tween.Finish();
}

}  // namespace Engine
