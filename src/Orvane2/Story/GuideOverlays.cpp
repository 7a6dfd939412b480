#include "Orvane2/Story/GuideOverlays.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Rotation.h"
#include "Engine/World.h"

namespace Orvane2 {

using Engine::Rectangle, Engine::Vector2;

DESCRIBE_COMPONENT(GuideBlockerController, Engine::Component)
    MEMBERS(nights, sheets, sheet)
END

DESCRIBE_COMPONENT(InputGuideController, Engine::Component)
    MEMBERS(hand, lamps, ring, lit, dark)
END

static void Lay(Engine::Object& object, const Rectangle& place) {
    object.SetPosition({place.Center(), 0});
    object.SetSize(place.Size());
}

Rectangle Between(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

Rectangle Union(const Rectangle& a, const Rectangle& b) {
    return Between(glm::min(a.Min(), b.Min()), glm::max(a.Max(), b.Max()));
}

// ---- Night ----

// Two gaps lie on both sides of a line, which halves the screen.
static std::vector<Rectangle> HalvesFor(const Rectangle& screen, const std::vector<Rectangle>& gaps) {
    if (gaps.size() < 2) return {screen};
    const int axis = gaps[0].Max().x <= gaps[1].X || gaps[1].Max().x <= gaps[0].X ? 0 : 1;
    const bool isFirstLower = gaps[0].Min()[axis] < gaps[1].Min()[axis];
    const Rectangle &lower = gaps[isFirstLower ? 0 : 1], &upper = gaps[isFirstLower ? 1 : 0];
    Vector2 lowerEnd = screen.Max(), upperStart = screen.Min();
    lowerEnd[axis] = upperStart[axis] = (lower.Max()[axis] + upper.Min()[axis]) / 2;
    const Rectangle first = Between(screen.Min(), lowerEnd), second = Between(upperStart, screen.Max());
    return isFirstLower ? std::vector{first, second} : std::vector{second, first};
}

// The rest of the screen, in stripes from one edge of a gap to the next.
static std::vector<Rectangle> Around(const Rectangle& screen, const std::vector<Rectangle>& gaps) {
    std::vector<float> edges{screen.Y, screen.Max().y};
    for (const Rectangle& gap : gaps)
        for (const float edge : {gap.Y, gap.Max().y}) edges.push_back(std::clamp(edge, screen.Y, screen.Max().y));
    std::ranges::sort(edges);
    std::vector<Rectangle> rest;
    for (size_t i = 0; i + 1 < edges.size(); ++i) {
        const float low = edges[i], high = edges[i + 1];
        if (high <= low) continue;
        float x = screen.X;
        std::vector<Rectangle> here;
        std::ranges::copy_if(gaps, std::back_inserter(here),
                             [&](const Rectangle& gap) { return gap.Y < high && gap.Max().y > low; });
        std::ranges::sort(here, {}, &Rectangle::X);
        for (const Rectangle& gap : here) {
            if (gap.X > x) rest.push_back(Between({x, low}, {gap.X, high}));
            x = std::max(x, gap.Max().x);
        }
        if (x < screen.Max().x) rest.push_back(Between({x, low}, {screen.Max().x, high}));
    }
    return rest;
}

void GuideBlockerController::UpdateBlocker(std::vector<Rectangle> gaps, std::vector<Rectangle> waysBack) {
    constexpr float Far = 4000, Radius = 14;
    const Rectangle& screen = Object().Rectangle();
    if (std::exchange(_isLaid, true) && gaps == _gaps && waysBack == _waysBack && screen == _screen) return;
    _gaps = std::move(gaps), _waysBack = std::move(waysBack), _screen = screen;
    const std::vector<Rectangle> halves = HalvesFor(screen, _gaps);
    for (size_t i = 0; i < nights.size(); ++i) {
        Engine::Object& half = *nights[i]->Object().Parent();
        half.SetActive(i < halves.size());
        if (i >= halves.size()) continue;
        Lay(half, halves[i]);
        const Rectangle gap = i < _gaps.size() ? _gaps[i] : Rectangle{screen.X, screen.Y, 0, 0};
        Lay(nights[i]->Object(),
            {gap.Center().x - halves[i].Center().x - gap.Width / 2 - Far,
             gap.Center().y - halves[i].Center().y - gap.Height / 2 - Far, gap.Width + 2 * Far, gap.Height + 2 * Far});
        const float corner = std::min({Radius, gap.Width / 2, gap.Height / 2});
        nights[i]->SetRadii(Engine::Vector4(Far + corner));
    }
    std::vector<Rectangle> free = _gaps;
    free.insert(free.end(), _waysBack.begin(), _waysBack.end());
    const std::vector<Rectangle> rest = Around(screen, free);
    const auto& present = sheets->Children();
    while (present.size() < rest.size()) sheet->Instantiate(&*sheets);
    for (size_t i = 0; i < present.size(); ++i) {
        present[i]->SetActive(i < rest.size());
        if (i < rest.size()) Lay(*present[i], rest[i]);
    }
}

// ---- The hand ----

void InputGuideController::OnEnable() { _start = Engine::World::Current().RealTime(); }

void InputGuideController::ShowTap(const Rectangle& target, Vector2 flame, const Rectangle& screen) {
    constexpr Vector2 ways[] = {{1, -1}, {-1, -1}, {0, -1}, {1, 0}, {-1, 0}};
    constexpr float Apart = 0.6f;
    const float reach = hand->Rectangle().Height;
    const auto finger = [&](Vector2 way) { return target.Center() + way * target.Size() / 2.0f; };
    const auto isFree = [&](Vector2 way) {
        const Vector2 wrist = finger(way) + way * reach;
        return screen.Contains(wrist) && glm::distance(finger(way) + way * reach / 3.0f, flame) > Apart * reach;
    };
    const auto* const free = std::ranges::find_if(ways, isFree);
    _to = target.Center();
    _away = free == std::end(ways) ? ways[0] : *free;
    _finger = finger(_away);
    _isDrag = false;
    Object().SetActive(true);
    Move();
}

void InputGuideController::StartInputGuide(Vector2 from, Vector2 to) {
    _from = from, _to = to;
    _isDrag = true;
    Object().SetActive(true);
    Move();
}

// It comes down every two seconds, and takes as long for a way.
void InputGuideController::Move() {
    constexpr double Round = 2;
    constexpr float Raised = 10, TapTime = 0.18f, Upright = 14;
    const double passed = Engine::World::Current().RealTime() - _start;
    const auto part = static_cast<float>(std::fmod(passed, Round) / Round);
    const auto& places = lamps->Children();
    const float along = _isDrag ? std::min(part * 1.4f, 1.0f) : 0;
    for (size_t i = 0; i < places.size(); ++i) {
        const float at = static_cast<float>(i + 1) / static_cast<float>(places.size() + 1);
        places[i]->SetActive(_isDrag);
        places[i]->SetPosition({glm::mix(_from, _to, at), 0});
        places[i]->Get<Engine::Image>()->SetColor(at <= along ? lit : dark);
    }
    const float sinceTap = std::max(0.0f, part - TapTime);
    ring->Object().SetActive(!_isDrag && part > TapTime);
    ring->Object().SetPosition({_to, 0});
    ring->Object().SetSize(Vector2(30 + 160 * sinceTap));
    ring->SetLine(3, lit.WithAlpha(std::max(0.0f, 0.8f - 2 * sinceTap)));
    const float height = Raised * std::min(std::fabs(part - TapTime) / TapTime, 1.0f);
    hand->SetPosition({_isDrag ? glm::mix(_from, _to, along) : _finger + _away * height, 0});
    const float lean = glm::degrees(std::atan2(_away.x, -_away.y));
    hand->SetRotation(Engine::FromAngles({0, 0, _isDrag ? Upright : lean}));
}

}  // namespace Orvane2
