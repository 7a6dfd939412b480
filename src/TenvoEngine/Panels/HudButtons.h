#pragma once
#include "Engine/Object.h"

namespace TenvoEngine {

// A button of the scene that slides off the screen while a panel is open.
struct MoveUIElement {
    Engine::Handle<Engine::Object> MoveUIObject;
    Engine::Vector2 MoveUIDirection{0};  // in sizes of the screen
    RECORD
};

// The places beside their anchors from which buttons were moved away, by the instance id of their objects.
using SavedPositions = Core::OrderedMap<int64_t, Engine::Vector3>;

// Moves the buttons off the screen, or back to where they were.
void ToggleButtonVisibility(const std::vector<MoveUIElement>& elements, bool setVisible, SavedPositions& saved,
                            bool animate);
// Whether it is near the middle of the screen on at least one axis: buttons that slid away along one are.
bool ValidateElementOnScreen(const Engine::Object& element);

}  // namespace TenvoEngine
