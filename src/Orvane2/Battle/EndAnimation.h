#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// One step of the story that a battle ends with: what moves, fades and counts, each in its time, in seconds.
class ResultsAnimationController {
public:
    // Shows how much of the way is gone, from 0 to 1. Its beginning shows from now on.
    void AddAnimation(double startTime, double animationTime, std::function<void(float)> show,
                      Engine::Easing curve = Engine::Easing::Out);
    void AddAnimationAlpha(Engine::CanvasGroup& group, double startTime, double animationTime);  // it appears
    void AddAnimationVisit(Engine::CanvasGroup& group, double startTime, double animationTime);  // and goes again
    void AddValueLabelAnimation(Engine::Label& label, int startValue, int endValue, double startTime,
                                double animationTime);
    void AddEvent(double startTime, std::function<void()> action);  // happens once
    bool IsEmpty() const { return _elements.empty(); }

    // Ends a moment after the last of them, or with its owner. Who cuts it short with Finish() sees the end of them
    // all.
    Engine::Tween PlayAnimation(Engine::Object& owner);

private:
    struct AnimationElement {
        double StartTime, AnimationTime;
        std::function<void(float)> Show;
        Engine::Easing Curve;
        bool IsOver = false;
    };
    std::vector<AnimationElement> _elements;
};

}  // namespace Orvane2
