#include "Orvane2/Ships/Rooms/Doors.h"

#include <algorithm>

#include "Orvane2/Assets/ConfigAsset.h"

namespace Orvane2 {

using SharedModel::DoorState;

DESCRIBE(DoorStateSet)
    MEMBERS(State, color, icon)
END
DESCRIBE(DoorStateAssets)
    MEMBERS(DoorStateSets)
END

DESCRIBE_COMPONENT(DoorOverlayController, Engine::Component)
    MEMBERS(doors, doorsBG, icons)
END

const DoorStateSet* DoorStateAssets::TryGetDoorStateSet(DoorState state) const {
    const auto found = std::ranges::find(DoorStateSets, state, &DoorStateSet::State);
    return found == DoorStateSets.end() ? nullptr : &*found;
}

void DoorOverlayController::UpdateDoorStatus(int side, DoorState state, bool isDestroyed) {
    constexpr float Veil = 0.3f;
    const auto index = static_cast<size_t>(side);
    const DoorStateSet* const set = ConfigAsset<DoorStateAssets>().TryGetDoorStateSet(state);
    if (!set || !doors.at(index)->Object().IsActiveSelf()) return;
    doors[index]->SetColor(set->color.WithAlpha(isDestroyed ? 0 : 1));
    doorsBG[index]->SetColor(set->color.WithAlpha(isDestroyed ? 0 : Veil));
    icons[index]->SetPicture(set->icon);
}

}  // namespace Orvane2
