#include "TenvoEngine/Controller/CameraPanningEventManager.h"

#include <algorithm>

#include "Engine/Platform/Input.h"
#include "Engine/Routine.h"

namespace TenvoEngine {

using Engine::Handle, Engine::PointerAction;

DESCRIBE_COMPONENT(ScrollEventCameraPanning, Engine::Component)
END

static std::vector<Handle<ICameraPanningEvent>> cameras;

void CameraPanningEventManager::Register(Handle<ICameraPanningEvent> camera) {
    std::erase_if(cameras, [&](const auto& known) { return !known || known == camera; });
    cameras.push_back(camera);
}

void CameraPanningEventManager::Unregister(const ICameraPanningEvent& camera) {
    std::erase_if(cameras, [&](const auto& known) { return known == &camera; });
}

void CameraPanningEventManager::OverrideCameraPanning(bool enabled) {
    for (const Handle<ICameraPanningEvent>& camera : std::vector(cameras))
        if (camera) camera->OverrideCameraPanning(enabled);
}

void ScrollEventCameraPanning::Hold(bool isHeld) {
    _isHeld = isHeld;
    CameraPanningEventManager::OverrideCameraPanning(!isHeld);
}

void ScrollEventCameraPanning::OnStart() {
    _eventTrigger = &Object().GetOrAdd<Engine::EventTrigger>();
    for (const PointerAction action : {PointerAction::BeginDrag, PointerAction::Drag, PointerAction::EndDrag,
                                       PointerAction::Down, PointerAction::Up})
        _eventTrigger->Add(action, [self = Handle<ScrollEventCameraPanning>(this), action](Engine::PointerEvent&) {
            if (self) self->Hold(action != PointerAction::EndDrag && action != PointerAction::Up);
        });
}

static Engine::Routine FreeCamerasAfterTouch() {
    co_await Engine::Until([] { return !Engine::Input::IsPointerDown(); });
    CameraPanningEventManager::OverrideCameraPanning(true);
}

// The object may go away under the finger, which may still scroll the list around it.
void ScrollEventCameraPanning::OnDisable() {
    if (std::exchange(_isHeld, false)) FreeCamerasAfterTouch();
}

void ScrollEventCameraPanning::OnDestroy() {
    if (_eventTrigger) _eventTrigger->Clear();
}

}  // namespace TenvoEngine
