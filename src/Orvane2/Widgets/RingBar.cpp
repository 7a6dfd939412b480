#include "Orvane2/Widgets/RingBar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Orvane2 {

DESCRIBE_COMPONENT(RingBar, Engine::LineGraphic)
END

void RingBar::SetFillAmount(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    if (std::exchange(_part, part) != part) Draw();
}

void RingBar::Draw() {
    constexpr int Pieces = 48;  // of a whole ring
    const Engine::Rectangle& place = Object().Rectangle();
    const float radius = std::min(place.Width, place.Height) / 2;
    const int count = static_cast<int>(std::ceil(_part * Pieces));
    std::vector<Engine::Vector2> points;
    for (int i = 0; i <= count && count; ++i) {
        const float turn = 2 * std::numbers::pi_v<float> * std::min(static_cast<float>(i) / Pieces, _part);
        points.push_back(place.Center() + Engine::Vector2(std::sin(turn), std::cos(turn)) * radius);
    }
    SetPoints(std::move(points));
}

}  // namespace Orvane2
