/*
 * Works out what share rooms gain from their neighbours and their crew. The constructor gathers
 * the highlights of the active layout once, along with an index of the rooms they tie together.
 * The Recalculate methods turn highlights and crew into shares and store them in the room itself,
 * and GetBonusModifier reads those, working them out only where the room has none. Stored shares
 * do not follow later changes by themselves: whoever changes crew or a trigger room's power must
 * have them recalculated.
 */
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"

#include "Core/Format.h"
#include "Core/Strings.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

// The types for which crew shares are set, and the order in which ToLog writes them.
static constexpr BonusType types[] = {BonusType::DEFENSE, BonusType::EFFICIENCY, BonusType::DAMAGE,
                                      BonusType::MANUFACTURE};

// Without an active layout both maps stay empty, so no room gets a share from combos.
BattleShipRoomComboHelper::BattleShipRoomComboHelper(const Ship& ship) : _ship(ship) {
    if (!ship.ActiveLayout()) return;
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        LayoutCombos::Highlights active =
            ship.ActiveLayout()->GetActivatedRoomComboHighlightsByRoomId(room.get(), ship.Rooms);
        // Must come before the highlights are moved into the map below. A room is entered once for
        // each highlight, so it can stand in a list more than once.
        for (const ComboEffectHighlight& highlight : active)
            _affectedRooms[highlight.AffectedRoomId].push_back(room.get());
        _highlights.TryAdd(room->Id, std::move(active));
    }
}

bool BattleShipRoomComboHelper::IsHighlightValidInBattle(const ComboEffectHighlight& highlight) const {
    if (!highlight.TriggerRoomId) return true;
    // Looked up once and then kept in the highlight, even though the highlight is const here.
    if (!highlight.TriggerRoom) highlight.TriggerRoom = FindById(_ship.Rooms, *highlight.TriggerRoomId);
    const Room* const trigger = highlight.TriggerRoom;
    // A trigger that has no HP by its kind always counts; one that has needs BattleSystemPower
    // above 0. A trigger not found on the ship counts as invalid.
    return trigger && (!trigger->DoesHaveHp() || trigger->BattleSystemPower > 0);
}

auto BattleShipRoomComboHelper::RecalculateRoomComboOf(const Room& room) const -> const Shares& {
    Shares shares;
    if (const LayoutCombos::Highlights* const active = _highlights.Find(room.Id))
        for (const ComboEffectHighlight& highlight : *active)
            if (IsHighlightValidInBattle(highlight))
                shares[highlight.RoomComboDesign->BonusType] += highlight.BonusValue;
    // The bonus values are percentages: 10 and 15 of one type add up to 25 and become 0.25.
    for (auto& [type, share] : shares) share /= 100;
    return room.ComboShares.emplace(std::move(shares));
}

auto BattleShipRoomComboHelper::RecalculateCharacterComboOf(const Room& room) const -> const Shares& {
    std::vector<Character*> crew;
    crew.reserve(room.YourCurrentCharacters.size());
    for (const auto& [characterId, character] : room.YourCurrentCharacters) crew.push_back(character);
    // Shares already there are overwritten in place, type by type. Without an active layout they
    // stay as they are, or empty if new.
    Shares& shares = room.CrewShares ? *room.CrewShares : room.CrewShares.emplace();
    if (const std::shared_ptr<ShipLayout>& layout = _ship.ActiveLayout())
        for (BonusType type : types) shares.Set(type, layout->GetBonusModifierFromCharacters(type, _ship, crew));
    return shares;
}

double BattleShipRoomComboHelper::GetBonusModifier(const Room& room, BonusType type, double& characterModifier,
                                                   double& roomComboModifier) const {
    // Shares of 0.25 from combos and 0.1 from the crew give a modifier of 1.35.
    roomComboModifier = (room.ComboShares ? *room.ComboShares : RecalculateRoomComboOf(room)).Get(type);
    characterModifier = (room.CrewShares ? *room.CrewShares : RecalculateCharacterComboOf(room)).Get(type);
    return roomComboModifier + 1 + characterModifier;
}

double BattleShipRoomComboHelper::GetBonusModifier(const Room& room, BonusType type) const {
    double characterModifier, roomComboModifier;
    return GetBonusModifier(room, type, characterModifier, roomComboModifier);
}

const std::vector<Room*>& BattleShipRoomComboHelper::GetAffectedRooms(const Room& triggerRoom) const {
    // Shared by all rooms without an entry, since the method returns a reference that must outlive
    // the call.
    static const std::vector<Room*> none;
    const std::vector<Room*>* const rooms = _affectedRooms.Find(triggerRoom.Id);
    return rooms ? *rooms : none;
}

std::string BattleShipRoomComboHelper::ToLog(const Shares& shares) {
    std::vector<std::string> parts;
    for (BonusType type : types) parts.push_back(Core::FormatText("{0}={1}", Core::EnumName(type), shares.Get(type)));
    return Core::Join(parts, ";");
}

}  // namespace SharedModel
