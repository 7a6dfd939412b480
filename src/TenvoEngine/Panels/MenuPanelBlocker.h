#pragma once
#include "TenvoEngine/Panels/MenuPanel.h"

namespace TenvoEngine {

// Keeps a dark layer right below the highest panel that wants one. A tap on it closes the panel that is tracked.
class MenuPanelBlocker : public Engine::Component {
public:
    Engine::Handle<Engine::Object> blockerObject;  // a sibling of the panels, with a button

    bool IsTracking() const { return isTracking; }
    void SetTrackingObject(MenuPanel* panel);  // null ends it
    void Update() override { Order(); }
    void OnDestroy() override;
    COMPONENT

private:
    void Order();
    Engine::Handle<MenuPanel> _trackingObject;
    bool isTracking = false;
};

}  // namespace TenvoEngine
