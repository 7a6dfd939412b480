#include "Orvane2/Ships/PickedFrame.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Camera.h"
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Ships/Selection.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;
using TenvoEngine::GameSceneControllerExtension;

DESCRIBE_COMPONENT(PickedFrame, Engine::Component)
    MEMBERS(frame, hanging)
END

constexpr float Gap = 24;  // between both sides and what is picked

static const Engine::Camera* CameraFor(Vector3 place) {
    if (auto* const screens = GameSceneControllerExtension::IsInSplitScreenMode())
        return screens->GetCameraForNearestWorldPostion(place);
    auto* const scene = GameSceneControllerExtension::CurrentSceneController();
    return scene ? scene->GetCamera(TenvoEngine::CameraType::Main) : nullptr;
}

std::optional<Engine::Rectangle> PlaceOnDisplay(const GameEntity& entity, const Engine::Object& display) {
    const bool standsOnItsFeet = dynamic_cast<const CharacterEntityBase*>(&entity);
    const Vector3 middle = entity.Object().WorldPosition() + Vector3(0, standsOnItsFeet ? entity.Height() / 2 : 0, 0);
    const Vector3 half(entity.Width() / 2, entity.Height() / 2, 0);
    const Engine::Camera* const eye = CameraFor(middle);
    if (!eye) return std::nullopt;
    const auto onDisplay = [&](Vector3 point) {
        return Vector2(display.ToLocal({Vector2(eye->WorldToScreenPoint(point)), 0}));
    };
    const Vector2 low = onDisplay(middle - half), size = onDisplay(middle + half) - low;
    return Engine::Rectangle{low.x, low.y, size.x, size.y};
}

void PickedFrame::LateUpdate() {
    LetGoOnEmptySpace();
    const GameEntity* const picked = Selection::Picked();
    if (!picked || !frame->IsActiveSelf()) return;
    const auto place = PlaceOnDisplay(*picked, Object());
    if (!place) return;
    frame->SetSize(place->Size() + Gap);
    frame->SetPosition(Vector3(place->Center(), 0));
    KeepSidesInSight();
}

// How far it has to go to be free.
static Vector2 WayInto(const Engine::Rectangle& free, const Engine::Rectangle& bounds) {
    return glm::max(free.Min() - bounds.Min(), 0.0f) - glm::max(bounds.Max() - free.Max(), 0.0f);
}

static bool Overlap(const Engine::Rectangle& one, const Engine::Rectangle& other) {
    return glm::all(glm::lessThan(one.Min(), other.Max())) && glm::all(glm::lessThan(other.Min(), one.Max()));
}

// One of them makes room where the screen leaves the other none.
static void KeepApart(Engine::Object& one, Engine::Object& other, const Engine::Rectangle& free, float gap) {
    const bool isLeft = Engine::ScreenBounds(one).X < Engine::ScreenBounds(other).X;
    Engine::Object &left = isLeft ? one : other, &right = isLeft ? other : one;
    const Engine::Rectangle near = Engine::ScreenBounds(left), far = Engine::ScreenBounds(right);
    if (!Overlap(near, far)) return;
    const float way = near.Max().x + gap - far.X;
    if (near.X - way > free.X) left.SetWorldPosition(left.WorldPosition() - Vector3(way, 0, 0));
    else right.SetWorldPosition(right.WorldPosition() + Vector3(way, 0, 0));
}

// Beside the display. A side without room there stands behind the other one, rather than over what is picked.
void PickedFrame::KeepSidesInSight() {
    const auto* const camera =
        dynamic_cast<const CameraControllerRig*>(GameSceneControllerExtension::CurrentCameraController());
    if (!camera) return;
    const Engine::Rectangle free = camera->FreeScreen(), picked = Engine::ScreenBounds(*frame);
    const float gap = Gap / 2 * Object().WorldMatrix()[0][0];
    float left = picked.X, right = picked.Max().x;
    for (const auto& side : frame->Children()) {
        side->SetPosition(Vector3(0));
        const Engine::Rectangle bounds = Engine::ScreenBounds(*side);
        left = std::min(left, bounds.X), right = std::max(right, bounds.Max().x);
    }
    for (const auto& side : frame->Children()) {
        const Engine::Rectangle place = Engine::ScreenBounds(*side);
        Engine::Rectangle bounds = place;
        Vector2 way = WayInto(free, bounds);
        if (std::abs(way.x) > gap) {
            const float behind = way.x > 0 ? right + gap - bounds.X : left - gap - bounds.Max().x;
            bounds.X += behind;
            if (WayInto(free, bounds).x == 0) way.x = behind;
        }
        const auto meets = [&](const Engine::Rectangle& part) {
            const Vector2 corner = place.Min() + way;
            return Overlap({corner.x, corner.y, place.Width, place.Height}, part);
        };
        std::vector<Engine::Rectangle> parts;
        for (const auto& part : hanging)
            if (part->IsActive()) parts.push_back(Engine::ScreenBounds(*part));
        for (const Engine::Rectangle& part : parts)
            if (meets(part))
                way.y = part.Center().y > free.Center().y ? part.Y - gap / 2 - place.Max().y
                                                          : part.Max().y + gap / 2 - place.Y;
        for (const Engine::Rectangle& part : parts)  // where one hangs above and another stands below
            if (meets(part))
                way.x = part.Center().x > free.Center().x ? part.X - gap / 2 - place.Max().x
                                                          : part.Max().x + gap / 2 - place.X;
        side->SetWorldPosition(side->WorldPosition() + Vector3(way, 0));
        left = std::min(left, place.X + way.x), right = std::max(right, place.Max().x + way.x);
    }
    if (frame->Children().size() == 2) KeepApart(*frame->Children().front(), *frame->Children().back(), free, gap / 2);
}

void PickedFrame::LetGoOnEmptySpace() {
    constexpr float TapReach = 12;  // pixels
    for (const Engine::InputEvent& event : Engine::Input::Events()) {
        if (!Engine::Input::IsMainPointer(event)) continue;
        // What it is pressed on may be gone when it is released.
        if (event.What == Engine::InputEvent::Kind::PointerDown)
            _pressed = Engine::Pointers::At(event.Place) ? Vector2(INFINITY) : event.Place;
        if (event.What == Engine::InputEvent::Kind::PointerUp && !PointerTaken::IsSo() &&
            glm::distance(_pressed, event.Place) < TapReach && !Engine::Pointers::At(event.Place))
            Selection::Pick(nullptr);
    }
}

}  // namespace Orvane2
