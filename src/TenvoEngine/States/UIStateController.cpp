#include "TenvoEngine/States/UIStateController.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(UIStateController, Engine::Component)
MEMBERS(highlightStateElement, nonHighlightStateElement, curType)
END

DESCRIBE_COMPONENT(MultiUIStateControllerEx, Engine::Component)
MEMBERS(UIStates, currentStateIndex)
ACTION(SwitchState)
ACTION(OnUpdateStateClicked)
END

void UIStateController::UpdateUIState(UIStateType type) {
    if (std::exchange(curType, type) == type) return;
    if (type == UIStateType::Highlight) highlightStateElement.UpdateUI();
    if (type == UIStateType::Normal) nonHighlightStateElement.UpdateUI();
}

void MultiUIStateControllerEx::UpdateUIState(int index, bool force) {
    if (index < 0 || index >= static_cast<int>(UIStates.size()) || (index == _preStateIndex && !force)) return;
    currentStateIndex = _preStateIndex = index;  // first, in case that a state leads back here
    UIStates[static_cast<size_t>(index)].UpdateUI();
}

void MultiUIStateControllerEx::SwitchState() {
    if (UIStates.empty()) return;
    const int next = currentStateIndex + 1;
    currentStateIndex = next < static_cast<int>(UIStates.size()) ? next : 0;
    UpdateUIState(currentStateIndex);
}

void MultiUIStateControllerEx::UpdateCurrentState() {
    if (currentStateIndex >= 0 && currentStateIndex < static_cast<int>(UIStates.size()))
        UIStates[static_cast<size_t>(currentStateIndex)].UpdateUI();
}

}  // namespace TenvoEngine
