#pragma once
#include "Engine/Canvas/Widgets.h"

namespace TenvoEngine {

// A camera that the player moves with the same finger that scrolls lists.
struct ICameraPanningEvent {
    virtual ~ICameraPanningEvent() = default;
    virtual void OverrideCameraPanning(bool enabled) = 0;  // false: it does not react to touches
};

// Knows the cameras that can be moved now.
class CameraPanningEventManager {
public:
    static void Register(Engine::Handle<ICameraPanningEvent> camera);
    static void Unregister(const ICameraPanningEvent& camera);
    static void OverrideCameraPanning(bool enabled);  // of all of them
};

// On something that is dragged over a view of the world: meanwhile the cameras stand still.
class ScrollEventCameraPanning : public Engine::Component {
public:
    void OnStart() override;
    void OnDisable() override;
    void OnDestroy() override;
    COMPONENT

private:
    void Hold(bool isHeld);
    Engine::Handle<Engine::EventTrigger> _eventTrigger;
    bool _isHeld = false;
};

}  // namespace TenvoEngine
