#pragma once
#include "Engine/Component.h"
#include "Orvane2/Services/Galaxy.h"

namespace Orvane2 {

// Each change of the view has two: it begins, and its flight has ended.
ENUM(ViewModeAction, PreState = 0, PostState = 1)

struct IGmViewMode {
    virtual ~IGmViewMode() = default;
    virtual void GalaxyViewModeUpdate(GalaxyViewState view, ViewModeAction phase) = 0;
};

// Shows its object in some views only.
class GmElementViewController : public Engine::Component, public IGmViewMode {
public:
    ViewModeAction actionState = ViewModeAction::PreState;  // when it looks
    GalaxyViewState showOnState = GalaxyViewState::Galaxy;
    std::vector<GalaxyViewState> activeOnStateList;  // also shown there

    void UpdateViewMode(GalaxyViewState view, ViewModeAction phase) { showOnState = view, actionState = phase; }
    void GalaxyViewModeUpdate(GalaxyViewState view, ViewModeAction phase) override;
    void OnWake() override;
    COMPONENT
};

}  // namespace Orvane2
