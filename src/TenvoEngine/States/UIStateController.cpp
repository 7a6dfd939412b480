/*
 * Remembers the last type asked for and applies the matching set of looks when it changes; None is
 * stored but applies neither set.
 */
#include "TenvoEngine/States/UIStateController.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(UIStateController, Engine::Component)
    MEMBERS(highlightStateElement, nonHighlightStateElement, curType)
END

void UIStateController::UpdateUIState(UIStateType type) {
    if (std::exchange(curType, type) == type) return;
    if (type == UIStateType::Highlight) highlightStateElement.UpdateUI();
    if (type == UIStateType::Normal) nonHighlightStateElement.UpdateUI();
}

}  // namespace TenvoEngine
