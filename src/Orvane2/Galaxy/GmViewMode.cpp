#include "Orvane2/Galaxy/GmViewMode.h"

#include <algorithm>

#include "Orvane2/Galaxy/GmController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmElementViewController, Engine::Component)
    MEMBERS(actionState, showOnState, activeOnStateList)
END

void GmElementViewController::OnWake() {
    GmController& map = *GmController::Instance();
    map.RegisterElementByState(this);
    GalaxyViewModeUpdate(map.curGmViewState, map.gmViewModeAction);
}

void GmElementViewController::GalaxyViewModeUpdate(GalaxyViewState view, ViewModeAction phase) {
    if (phase == actionState)
        Object().SetActive(view == showOnState || std::ranges::count(activeOnStateList, view) > 0);
}

}  // namespace Orvane2
