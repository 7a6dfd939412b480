#pragma once
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/Room/Door.h"

namespace Orvane2 {

// How the settings of doors are shown.
struct DoorStateSet {
    SharedModel::DoorState State{};
    Engine::Color color;
    Core::Text icon;
    RECORD
};
struct DoorStateAssets {
    std::vector<DoorStateSet> DoorStateSets;
    const DoorStateSet* TryGetDoorStateSet(SharedModel::DoorState state) const;
    RECORD
};

// What lies over the doors of a room in a battle: bars in the colours of their settings, with signs. Side 0
// is the left one, side 1 the right one.
class DoorOverlayController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Image>> doors, doorsBG, icons;  // by side; a background lies below its bar

    void SetSideDoor(int side) { doors.at(static_cast<size_t>(side))->Object().SetActive(true); }
    // Of a side that is shown.
    void UpdateDoorStatus(int side, SharedModel::DoorState state, bool isDestroyed);
    COMPONENT
};

}  // namespace Orvane2
