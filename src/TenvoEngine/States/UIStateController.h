#pragma once
#include "TenvoEngine/States/StateElements.h"

namespace TenvoEngine {

ENUM(UIStateType, None = 0, Normal = 1, Highlight = 2)

// Switches between two whole looks that a template describes.
class UIStateController : public Engine::Component {
public:
    UIStateElements highlightStateElement, nonHighlightStateElement;
    UIStateType curType = UIStateType::None;  // asked for last

    // Asking for the present type does nothing, even when the looks were changed meanwhile.
    void UpdateUIState(UIStateType type);
    COMPONENT
};

// Switches between any number of looks, by their index. The look of the template stands until somebody asks for
// another.
class MultiUIStateControllerEx : public Engine::Component {
public:
    std::vector<UIStateElements> UIStates;

    int CurrentStateIndex() const { return currentStateIndex; }
    // An index without a state is ignored, and so is the present one unless it is forced.
    void UpdateUIState(int index, bool force = false);
    void SwitchState();  // to the next one; the first follows the last
    void UpdateCurrentState();
    void OnUpdateStateClicked(int index) { UpdateUIState(index); }
    COMPONENT

private:
    int currentStateIndex = 0;
    int _preStateIndex = -1;
};

}  // namespace TenvoEngine
