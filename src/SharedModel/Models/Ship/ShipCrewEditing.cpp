#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

CharacterLayout* ShipCrewEditing::GetCharacterLayout(int characterId) const {
    const std::shared_ptr<ShipLayout>& layout = static_cast<const Ship&>(*this).ActiveLayout();
    RoomLayout* room = nullptr;
    return layout ? layout->GetCharacterLayout(characterId, room) : nullptr;
}

}  // namespace SharedModel
