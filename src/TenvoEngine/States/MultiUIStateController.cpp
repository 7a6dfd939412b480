/*
 * Applies one of several stored looks by index and remembers the last one applied, so that asking
 * for it again does nothing unless forced.
 */
#include "TenvoEngine/States/MultiUIStateController.h"

namespace TenvoEngine {

DESCRIBE(MultiUIStateController, Engine::Component)
END

DESCRIBE_COMPONENT(MultiUIStateControllerEx, MultiUIStateController)
    MEMBERS(UIStates, targetObjects, currentStateIndex)
    ACTION(SwitchState)
    ACTION(OnUpdateStateClicked)
END

void MultiUIStateControllerEx::UpdateUIState(int index, bool force) {
    // _preStateIndex starts at -1, so state 0 can be applied although currentStateIndex is 0 from
    // the start.
    if (index < 0 || index >= static_cast<int>(UIStates.size()) || (index == _preStateIndex && !force)) return;
    currentStateIndex = _preStateIndex = index;  // first, in case that a state leads back here
    UIStates[static_cast<size_t>(index)].UpdateUI();
}

void MultiUIStateControllerEx::SwitchState() {
    if (UIStates.empty()) return;
    const int next = currentStateIndex + 1;
    // With three states, 2 + 1 = 3 wraps to 0. _preStateIndex still holds the old index here, so
    // UpdateUIState does not take the new one for a repeat.
    currentStateIndex = next < static_cast<int>(UIStates.size()) ? next : 0;
    UpdateUIState(currentStateIndex);
}

void MultiUIStateControllerEx::UpdateCurrentState() {
    // Applies even a repeat, and leaves _preStateIndex alone.
    if (currentStateIndex >= 0 && currentStateIndex < static_cast<int>(UIStates.size()))
        UIStates[static_cast<size_t>(currentStateIndex)].UpdateUI();
}

void MultiUIStateControllerEx::SaveCurrentState() {
    if (currentStateIndex >= 0 && currentStateIndex < static_cast<int>(UIStates.size()))
        UIStates[static_cast<size_t>(currentStateIndex)].LoadDefaultState(targetObjects);
}

}  // namespace TenvoEngine
