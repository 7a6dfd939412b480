#include "SharedModel/Models/ShipLayout/LayoutBonuses.h"

#include "Core/Numbers.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

double LayoutBonuses::GetBonusModifierFromCombo(BonusType type, const BonusTotals& bonuses) {
    const double* const total = bonuses.Find(type);
    return total ? Core::RoundDouble(*total / 100, 2) : 0;
}

double LayoutBonuses::GetBonusModifierFromCharacters(BonusType type, const Ship& ship,
                                                     const std::vector<Character*>& inRoomCharacters) const {
    double sum = 0;
    for (const Character* character : inRoomCharacters) {
        if (!character || (type != BonusType::EFFICIENCY && type != BonusType::DAMAGE)) continue;
        const CharacterStatus status(*character, &ship);
        if (type == BonusType::DAMAGE) {
            sum += status.CalculatedWeaponRaw();
            continue;
        }
        const Room* room = character->CurrentGridRoom;
        if (!room) {
            const RoomLayout* const place = Self().GetCharacterRoomLayout(character->Id);
            room = place ? FindById(ship.Rooms, place->Id) : nullptr;
        }
        if (!room) return sum;  // not rounded, as servers have it
        const EnhancementType skill = room->Design().EnhancementType;
        if (skill == EnhancementType::Pilot) sum += status.CalculatedPilotRaw();
        if (skill == EnhancementType::Science) sum += status.CalculatedScienceRaw();
    }
    return Core::RoundDouble(sum, 2);
}

double LayoutBonuses::GetFullBonusModifier(BonusType type, const Ship& ship,
                                           const std::vector<Character*>& inRoomCharacters,
                                           const BonusTotals& bonuses) const {
    return Core::RoundDouble(
        1 + GetBonusModifierFromCombo(type, bonuses) + GetBonusModifierFromCharacters(type, ship, inRoomCharacters), 2);
}

// Whoever is lent to the fleet fights elsewhere.
std::vector<Character*> LayoutBonuses::CrewOf(int roomId, const Ship& ship) const {
    std::vector<Character*> crew;
    if (const RoomLayout* const layout = Self().GetRoomLayout(roomId))
        for (const auto& [characterId, entry] : layout->CharacterLayouts)
            if (Character* const member = ship.GetCharacter(characterId); member && !member->IsOwnCrewDonatedToFleet())
                crew.push_back(member);
    return crew;
}

double LayoutBonuses::GetFullBonusModifier(int roomId, BonusType type, const Ship& ship) const {
    return GetFullBonusModifier(type, ship, CrewOf(roomId, ship), Self().GetActiveRoomComboTotal(roomId, ship.Rooms));
}

LayoutBonuses::BonusTotals LayoutBonuses::GetAllBonusModifier(int roomId, const Ship& ship) const {
    const std::vector<Character*> crew = CrewOf(roomId, ship);
    const BonusTotals combos = Self().GetActiveRoomComboTotal(roomId, ship.Rooms);
    BonusTotals modifiers;
    for (BonusType type : Core::EnumValues<BonusType>())
        modifiers.Set(type, GetFullBonusModifier(type, ship, crew, combos));
    return modifiers;
}

LayoutBonuses::BonusTotals LayoutBonuses::GetTotalRoomComboBonusModifier(int roomId, const Ship& ship) const {
    const BonusTotals combos = Self().GetActiveRoomComboTotal(roomId, ship.Rooms);
    BonusTotals modifiers;
    for (BonusType type : Core::EnumValues<BonusType>())
        modifiers.Set(type, 1 + GetBonusModifierFromCombo(type, combos));
    return modifiers;
}

LayoutBonuses::BonusTotals LayoutBonuses::GetTotalRoomCharacterBonusModifier(int roomId, const Ship& ship) const {
    BonusTotals modifiers;
    if (!Self().GetRoomLayout(roomId)) return modifiers;
    const std::vector<Character*> crew = CrewOf(roomId, ship);
    for (BonusType type : Core::EnumValues<BonusType>())
        modifiers.Set(type, 1 + GetBonusModifierFromCharacters(type, ship, crew));
    return modifiers;
}

}  // namespace SharedModel
