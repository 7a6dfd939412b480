#include "Orvane2/Ships/PickedFrame.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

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
    MEMBERS(frame)
END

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
    constexpr float Gap = 24;  // between both sides and what is picked
    LetGoOnEmptySpace();
    const GameEntity* const picked = Selection::Picked();
    if (!picked || !frame->IsActiveSelf()) return;
    const auto place = PlaceOnDisplay(*picked, Object());
    if (!place) return;
    frame->SetSize(place->Size() + Gap);
    frame->SetPosition(Vector3(place->Center(), 0));
    KeepSidesInSight();
}

// Beside the display, at the edge of the screen rather than over it.
void PickedFrame::KeepSidesInSight() {
    const auto* const camera =
        dynamic_cast<const CameraControllerRig*>(GameSceneControllerExtension::CurrentCameraController());
    if (!camera) return;
    const Engine::Rectangle free = camera->FreeScreen();
    for (const auto& side : frame->Children()) {
        side->SetPosition(Vector3(0));
        const Engine::Rectangle bounds = Engine::ScreenBounds(*side);
        const Vector2 way = glm::max(free.Min() - bounds.Min(), 0.0f) - glm::max(bounds.Max() - free.Max(), 0.0f);
        side->SetWorldPosition(side->WorldPosition() + Vector3(way, 0));
    }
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
