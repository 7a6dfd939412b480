#pragma once
#include "Engine/Object.h"

namespace TenvoEngine {

// A button of the scene that slides off the screen while a panel is open.
struct MoveUIElement {
    Engine::Handle<Engine::Object> MoveUIObject;
    Engine::Vector2 MoveUIDirection{0};  // in sizes of the screen
    RECORD
};

// From where to where buttons were moved beside their anchors, by the instance id of their objects.
struct MoveAway {
    Engine::Vector3 From, To;
};
using SavedPositions = Core::OrderedMap<int64_t, MoveAway>;

// Moves the buttons off the screen, or back to where they were. One that was placed anew meanwhile belongs there.
void ToggleButtonVisibility(const std::vector<MoveUIElement>& elements, bool setVisible, SavedPositions& saved,
                            bool animate);
// Whether it is near the middle of the screen on at least one axis: buttons that slid away along one are.
bool ValidateElementOnScreen(const Engine::Object& element);

}  // namespace TenvoEngine
