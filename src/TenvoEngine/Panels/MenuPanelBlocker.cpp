/*
 * Keeps a blocker object directly behind the panel that needs it, and turns a click on it into
 * closing the tracked panel. SetTrackingObject picks the panel and calls Order, which sets the
 * place among the siblings.
 */
#include "TenvoEngine/Panels/MenuPanelBlocker.h"

#include <algorithm>
#include <ranges>

#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(MenuPanelBlocker, Engine::Component)
    MEMBERS(blockerObject)
END

void MenuPanelBlocker::SetTrackingObject(MenuPanel* panel) {
    _trackingObject = panel;
    isTracking = panel != nullptr;
    if (!panel) return;
    Order();
    auto* const button = blockerObject ? blockerObject->Get<Engine::Button>() : nullptr;
    if (!button) return;
    // The button outlives a single panel, so the action for the previous one has to go first.
    button->Clicked.RemoveAll();
    button->Clicked.Add([tracked = _trackingObject] {
        if (tracked) tracked->HandleClose();
    });
}

void MenuPanelBlocker::OnDestroy() {
    if (auto* button = blockerObject ? blockerObject->Get<Engine::Button>() : nullptr) button->Clicked.RemoveAll();
}

void MenuPanelBlocker::Order() {
    if (!isTracking || !blockerObject) return;
    Engine::Handle<MenuPanel> above;
    if (_trackingObject && _trackingObject->shouldShowBlocker) above = _trackingObject;
    else if (_trackingObject)
        for (const auto& panel : HierarchyController::GetHierarchyElements<MenuPanel>())
            if (panel->shouldShowBlocker) above = panel;
    if (!above) {
        isTracking = false;
        return;
    }
    // A panel in the safe area has an object of its own around it.
    const Engine::Object* ordered = &above->Object();
    while (ordered->Parent() && ordered->Parent() != blockerObject->Parent()) ordered = ordered->Parent();
    const int place = ordered->SiblingIndex(), own = blockerObject->SiblingIndex();
    // Taking the blocker out shifts those after it: from 1 with the panel at 4 it goes to 3, and
    // from 5 with the panel at 2 it goes to 2.
    if (own != place - 1) blockerObject->SetSiblingIndex(own < place ? place - 1 : place);
}

}  // namespace TenvoEngine
