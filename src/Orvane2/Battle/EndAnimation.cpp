#include "Orvane2/Battle/EndAnimation.h"

#include <algorithm>
#include <cmath>

namespace Orvane2 {

void ResultsAnimationController::AddAnimation(double startTime, double animationTime, std::function<void(float)> show,
                                              Engine::Easing curve) {
    show(0);
    _elements.push_back({startTime, animationTime, std::move(show), curve});
}

void ResultsAnimationController::AddAnimationAlpha(Engine::CanvasGroup& group, double startTime, double animationTime) {
    AddAnimation(startTime, animationTime, [&group](float part) { group.SetAlpha(part); });
}

void ResultsAnimationController::AddAnimationVisit(Engine::CanvasGroup& group, double startTime, double animationTime) {
    constexpr float Steepness = 10;  // comes and goes within a tenth of the time
    AddAnimation(
        startTime, animationTime,
        [&group](float part) { group.SetAlpha(std::min(Steepness * std::min(part, 1 - part), 1.0f)); },
        Engine::Easing::Linear);
}

void ResultsAnimationController::AddValueLabelAnimation(Engine::Label& label, int startValue, int endValue,
                                                        double startTime, double animationTime) {
    AddAnimation(startTime, animationTime, [&label, startValue, endValue](float part) {
        label.SetText(std::to_string(startValue + std::lround((endValue - startValue) * part)));
    });
}

void ResultsAnimationController::AddEvent(double startTime, std::function<void()> action) {
    _elements.push_back({startTime, 0, [action = std::move(action)](float) { action(); }, Engine::Easing::Linear});
}

Engine::Tween ResultsAnimationController::PlayAnimation(Engine::Object& owner) {
    constexpr double Rest = 0.5;
    double end = 0;
    for (const AnimationElement& element : _elements) end = std::max(end, element.StartTime + element.AnimationTime);
    const auto elements = std::make_shared<std::vector<AnimationElement>>(std::move(_elements));
    const auto show = [elements](float clock) {
        for (AnimationElement& element : *elements) {
            const double time = clock - element.StartTime;
            if (element.IsOver || time < 0) continue;
            const double part = time < element.AnimationTime ? time / element.AnimationTime : 1;
            element.IsOver = part == 1;
            element.Show(Engine::Ease(element.Curve, static_cast<float>(part)));
        }
    };
    return Engine::Tween::Value(0, static_cast<float>(end + Rest), end + Rest, show, &owner)
        .Ease(Engine::Easing::Linear);
}

}  // namespace Orvane2
