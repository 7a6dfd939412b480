#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Figures/SkeletonRenderer.h"
#include "Engine/Rotation.h"
#include "Engine/World.h"
#include "Orvane2/Sound/SoundManager.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace Orvane2 {

using Engine::Rectangle, Engine::Vector2;

DESCRIBE_COMPONENT(GuideDialogueController, StoryDialogueController)
    MEMBERS(plank, ropes, board, pole, flame, narrator)
END

// Sizes on a large screen; everything but the words is half as large on a phone.
static constexpr float Away = 200, Head = 345, BelowFeet = 10, Inset = 28;
static constexpr Vector2 HandFromFeet(117, 140);

bool GuideDialogueController::IsSmall() const { return Object().Rectangle().Height < 600; }

void GuideDialogueController::OnEnable() {
    if (const auto* const design = SharedModel::CharacterDesign::FindById(SharedModel::FixedIds::OldTern))
        narrator->Show(*design);
    _isDown = false;
    DisplayText("");
}

void GuideDialogueController::DisplayText(const std::string& text) {
    Fit(text);
    StoryDialogueController::DisplayText(text);
}

// The board is as high as the whole sentence needs.
void GuideDialogueController::Fit(const std::string& text) {
    auto& label = *contentText->Object().Get<Engine::Label>();
    Engine::TextStyle style = label.Style();
    style.Size = IsSmall() ? 16 : 20;
    if (!(style == label.Style())) label.SetStyle(style);
    const bool isLong = text.size() > 50;
    const float width = IsSmall() ? (isLong ? 320 : 270) : isLong ? 500 : 420;
    const float height = Engine::TextLayout(text, style, width - 2 * Inset).Size().y + 36;
    board->SetActive(!text.empty());
    board->SetSize({width, height});
}

void GuideDialogueController::UpdateTarget(const std::vector<Rectangle>& targets, TargetPosition side) {
    _target = targets.empty() ? std::nullopt : std::optional(targets.front());
    _clear = targets.empty() ? Rectangle() : Union(targets.front(), targets.back());
    _side = side;
}

// Where he hangs on the free side of what he lights, and nothing of him leaves the screen, his arm included.
Vector2 GuideDialogueController::PlaceBesideTarget() const {
    constexpr float Edge = 24, Top = 60, Apart = 150;
    const Rectangle& screen = Object().Rectangle();
    const float half = board->Rectangle().Width / 2 + 12, above = Head * Scale(),
                below = BelowFeet + board->Rectangle().Height;
    const Vector2 low(screen.X + Edge + half, screen.Y + Edge + below),
        high(screen.Max().x - Edge - half, screen.Max().y - (IsSmall() ? Edge : Top) - above);
    const float arm = _target ? HandFromFeet.x * Scale() : 0;
    const auto held = [&](Vector2 place) {
        const Vector2 inside = glm::max(low, glm::min(place, high));
        const float left = _target && _target->Center().x < inside.x ? arm : 0, right = arm - left;
        return glm::max(low + Vector2(left, 0), glm::min(inside, high - Vector2(right, 0)));
    };
    if (!_target) return held({screen.Center().x, screen.Center().y - (above - below) / 2});
    const float reach = half + Apart * Scale();
    const Vector2 at = _target->Center(), level(0, -HandFromFeet.y * Scale());
    const std::pair<TargetPosition, Vector2> places[] = {
        {TargetPosition::Left, Vector2(_clear.Max().x + reach, at.y) + level},
        {TargetPosition::Right, Vector2(_clear.X - reach, at.y) + level},
        {TargetPosition::Bottom, Vector2(at.x + reach, _clear.Max().y + below + Apart * Scale())},
        {TargetPosition::Top, Vector2(at.x + reach, _clear.Y - above - Apart * Scale())}};
    const auto overlap = [&](const std::pair<TargetPosition, Vector2>& place) {
        const Vector2 feet = held(place.second);
        const Vector2 from = glm::max(feet - Vector2(half, below), _clear.Min()),
                      to = glm::min(feet + Vector2(half, above), _clear.Max());
        const float covered = std::max(to.x - from.x, 0.0f) * std::max(to.y - from.y, 0.0f);
        return std::pair(covered, place.first != _side);
    };
    return held(std::ranges::min_element(places, {}, overlap)->second);
}

bool GuideDialogueController::IsAway() const {
    return _isLeaving && _place.y > Object().Rectangle().Max().y + Away / 2;
}

// Down with one swing, and from one target on to the next.
void GuideDialogueController::LateUpdate() {
    constexpr float Glide = 0.12f, SwingTime = 1.2f;
    const auto time = static_cast<float>(Engine::World::Current().FrameTime());
    const float above = Object().Rectangle().Max().y + Away;
    const Vector2 wanted = _isLeaving ? Vector2(_place.x, above) : PlaceBesideTarget();
    if (IsAway()) _isDown = false;
    const Vector2 screen = Object().Rectangle().Size();
    if (!_isDown) _place = {wanted.x, above}, _screen = screen;
    if (!_isLeaving && !std::exchange(_isDown, true)) {
        _swing = SwingTime;
        if (auto* const sounds = SoundManager::Instance()) sounds->PlayPlankSound();
    }
    constexpr int OverAllElse = 2;  // he moves on under the arm with the pole
    auto* const figure = narrator->Object().GetInChildren<Engine::SkeletonGraphic>();
    if (figure && figure->HasFigure() && !figure->AnimationState().Current(OverAllElse))
        figure->AnimationState().Set(OverAllElse, "Pointing", true);
    _place += (wanted - _place) * (1 - std::exp(-time / Glide));
    const bool isResized = std::exchange(_screen, screen) != screen;  // then he hangs there at once
    if (isResized || glm::distance(_place, wanted) < 0.5f) _place = wanted;
    _swing = std::max(0.0f, _swing - time);
    const float angle = 3 * _swing / SwingTime * std::sin(_swing / SwingTime * 6.28f);
    plank->SetRotation(Engine::FromAngles({0, 0, angle}));
    Stand(_place);
}

void GuideDialogueController::Stand(Vector2 place) {
    const float scale = Scale(), half = board->Rectangle().Width / 2;
    _looksLeft = LooksLeft(place);
    const float side = _looksLeft ? -1 : 1;
    plank->SetPosition({place, 0});
    plank->Find("Wood")->SetSize({2 * half + 24, 48 * (IsSmall() ? 0.75f : 1)});
    board->SetPosition({0, -BelowFeet, 0});
    const float top = Object().Rectangle().Max().y - (IsSmall() ? 0 : 60), length = std::max(0.0f, top - place.y);
    for (const int end : {0, 1}) {
        Engine::Object& rope = *ropes->Children()[end];
        rope.SetPosition({(end ? 1 : -1) * (half - 18), -8, 0});
        rope.SetSize({32 * std::max(scale, 0.7f), length});
    }
    Engine::Object& figure = *narrator->Object().Parent();
    figure.SetPosition({side * StandOnPlank(place), 0, 0});
    figure.SetScale({side * scale, scale, 1});
    Engine::Object& gull = *plank->Find("Gull");
    gull.SetPosition({-side * (half - 80 * scale), 0, 0});
    gull.SetScale({-side * scale, scale, 1});
    Reach(Hand().value_or(HandAt(place)));
}

// To light what lies below the plank he steps to its end.
float GuideDialogueController::StandOnPlank(Vector2 place) const {
    const bool isBelow = _target && _target->Max().y < place.y;
    return isBelow ? board->Rectangle().Width / 2 + 26 - HandFromFeet.x * Scale() : 54 * Scale();
}

// But for how he moves.
Vector2 GuideDialogueController::HandAt(Vector2 place) const {
    const Vector2 hand(StandOnPlank(place) + HandFromFeet.x * Scale(), HandFromFeet.y * Scale());
    return place + hand * Vector2(LooksLeft(place) ? -1 : 1, 1);
}

std::optional<Vector2> GuideDialogueController::Hand() const {
    constexpr float UnitsHigh = 22;  // of the figure in its rectangle
    const auto* const figure = narrator->Object().GetInChildren<Engine::SkeletonGraphic>();
    const auto frame = figure && figure->HasFigure() ? figure->Skeleton().FindFrame("hand_L") : std::nullopt;
    if (!frame) return {};
    const Rectangle& place = figure->Object().Rectangle();
    const Vector2 hand = Vector2(place.Center().x, place.Y) + frame->Point * (place.Height / UnitsHigh);
    return Vector2(Object().ToLocal(figure->Object().ToWorld({hand, 0})));
}

// At the edge of what he lights.
Vector2 GuideDialogueController::FlameFor(Vector2 hand) const {
    constexpr float Apart = 34;
    if (!_target) return hand + Vector2(_looksLeft ? -60 : 60, 150) * Scale();
    const Vector2 apart(Apart * std::max(Scale(), 0.7f));
    return glm::clamp(hand, _target->Min() - apart, _target->Max() + apart);
}

// The pole is as long as the way there.
void GuideDialogueController::Reach(Vector2 hand) {
    constexpr float Behind = 80;
    const float scale = Scale();
    const Vector2 tip = FlameFor(hand), way = tip - hand;
    const float far = std::max(glm::length(way), 1.0f);
    const Vector2 direction = way / far;
    pole->SetSize({far + Behind * scale, 24 * std::max(scale, 0.6f)});
    pole->SetPosition({hand + direction * ((far - Behind * scale) / 2), 0});
    pole->SetRotation(Engine::FromAngles({0, 0, glm::degrees(std::atan2(direction.y, direction.x))}));
    const float size = IsSmall() ? 0.7f : 1;
    flame->SetPosition({tip + Vector2(0, 32 * size), 0});
    flame->SetScale({size, size, 1});
}

}  // namespace Orvane2
