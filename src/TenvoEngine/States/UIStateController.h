#pragma once
#include "TenvoEngine/States/MultiUIStateController.h"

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

}  // namespace TenvoEngine
