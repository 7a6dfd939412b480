/*
 * Matches the character ids in the active layout's rooms with the ship's crew list. The result
 * follows the order of the rooms, not that of the crew.
 */
#include "SharedModel/DesignManagers/CharacterManager.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

std::vector<std::shared_ptr<Character>> CharacterManager::GetDeployedCharacter() {
    std::vector<std::shared_ptr<Character>> crew;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    // Without a ship, an active layout or a crew list the answer is an empty list, not an error.
    if (!ship || !ship->ActiveLayout() || !ship->Characters) return crew;
    for (const auto& room : ship->ActiveLayout()->DeployedRooms())
        for (const auto& [characterId, layout] : room->CharacterLayouts)
            for (const std::shared_ptr<Character>& character : *ship->Characters)
                if (character->Id == characterId) crew.push_back(character);
    return crew;
}

}  // namespace SharedModel
