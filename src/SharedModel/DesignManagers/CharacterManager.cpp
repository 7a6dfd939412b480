#include "SharedModel/DesignManagers/CharacterManager.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

std::vector<Character*> CharacterManager::GetDeployedCharacter() {
    std::vector<Character*> crew;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship || !ship->ActiveLayout()) return crew;
    for (const auto& room : ship->ActiveLayout()->DeployedRooms())
        for (const auto& [characterId, layout] : room->CharacterLayouts)
            if (Character* character = ship->GetCharacter(characterId)) crew.push_back(character);
    return crew;
}

}  // namespace SharedModel
