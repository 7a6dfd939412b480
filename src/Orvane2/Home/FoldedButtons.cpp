#include "Orvane2/Home/FoldedButtons.h"

#include <algorithm>

#include "Engine/Canvas/Sides.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/Inventory.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Ships/Selection.h"

namespace Orvane2 {

DESCRIBE(ButtonGroup)
    MEMBERS(buttons, columns, phoneColumns)
END

DESCRIBE_COMPONENT(FoldedButtons, Engine::Component)
    MEMBERS(buttons, menu, looks, shelf, groups, wideEdges, phoneEdges)
    ACTION(Unfold)
END

void FoldedButtons::OnStart() {
    _picked = Selection::Follow(*this, [this] {
        if (_isPhone && Selection::Picked()) CloseShelf();
    });
}

// It leaves hardly anything of the ship there, and would lie over what can be done with a room.
void FoldedButtons::CloseShelf() {
    if (shelf && shelf->IsOpen()) shelf->Toggle();
}

void FoldedButtons::OnRectangleChanged() {
    constexpr float LeastHeight = 600, RoomForAll = 910;  // also for the one that rearms the ship
    constexpr Engine::Vector2 WithName(64, 80), Alone(50, 50);
    _isPhone = Object().Rectangle().Height < LeastHeight;
    const Engine::Vector2 apart(Object().Rectangle().Width < RoomForAll ? 8 : 16, 8);
    looks->UpdateUIState(_isPhone ? 1 : 0);
    for (const ButtonGroup& group : groups) {
        group.buttons->CellSize = _isPhone ? Alone : WithName;
        group.buttons->Spacing = _isPhone ? Engine::Vector2(0) : apart;
        group.buttons->Columns = _isPhone ? group.phoneColumns : group.columns;
        group.buttons->Refresh();
    }
}

void FoldedButtons::Update() {
    constexpr float Near = 0.8f;
    auto* const camera = MainSceneUIController::Part<CameraControllerMain>();
    if (!camera) return;
    const bool isShelfOpen = shelf && shelf->IsOpen();
    if (_isPhone && isShelfOpen && Selection::Picked()) Selection::Pick(nullptr);  // the shelf came later
    camera->ShowRoomsAlone(_isPhone);
    Engine::Vector4 edges = _isPhone ? phoneEdges : wideEdges;
    // On a small screen it covers the ship: whoever opens it wants to see what lies there.
    if (shelf && !_isPhone) edges.y = std::max(edges.y, shelf->Height() + edges.x);
    if (Engine::IsMirrored(Object())) std::swap(edges.x, edges.z);
    camera->displayEdges = edges;
    const bool isNear = _isPhone && camera->Zoom() < Near;
    if (std::exchange(_isNear, isNear) != isNear) Fold(isNear);
}

void FoldedButtons::Fold(bool fold) {
    if (fold) CloseShelf();
    menu->SetActive(fold);
    buttons->IsInteractable = buttons->BlocksTouches = !fold;
    _fade.Stop();
    _fade = Engine::Tween::Value(
        buttons->Alpha(), fold ? 0 : 1, 0.2, [this](float alpha) { buttons->SetAlpha(alpha); }, &Object());
}

}  // namespace Orvane2
