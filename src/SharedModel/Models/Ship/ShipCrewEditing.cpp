#include "SharedModel/Models/Ship/ShipCrewEditing.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

// ---- Crew ----

bool ShipCrewEditing::IsRoomCapacityValid(const RoomLayout& toRoomLayout) const {
    const Room* const room = FindById(Self().Rooms, toRoomLayout.Id);
    return room && static_cast<int>(toRoomLayout.CharacterLayouts.size()) < room->Design().Columns;
}

// The old commands, and the old items of which the ship still has one that nobody wears. Those of a guest are the
// owner's.
static std::shared_ptr<CharacterLayout> BackFromInventory(const Ship& ship, Character& character) {
    auto layout = std::make_shared<CharacterLayout>();
    if (!character.IsCharacterOwned() && character.PreviousCharacterLayoutJson) {
        *layout = *character.PreviousCharacterLayoutJson;
        layout->Id = character.Id;
        return layout;
    }
    layout->Id = character.Id;
    std::vector<const ItemDesign*> worn;
    if (const std::shared_ptr<CharacterLayout>& previous = character.PreviousCharacterLayoutJson) {
        layout->AILayouts = previous->AILayouts;
        for (const ItemLayout& entry : previous->ItemLayouts) {
            const Item* const item = ship.GetItem(entry.Id);
            const ItemDesign* const design = item ? item->ItemDesign() : entry.ItemDesign();
            const auto again = std::ranges::count(layout->ItemLayouts, entry.Id, &ItemLayout::Id);
            const int used = ship.GetNumberOfEquippedItem(entry.Id, *ship.ActiveLayout());
            if (item && item->Quantity - used - again >= 1) {
                layout->ItemLayouts.push_back(entry);
                if (design) worn.push_back(design);
            } else if (design) {
                character.UnequipAndUpdateCharacterLookJson(*design);
            }
        }
    }
    character.RefreshEquipmentCharacterLookJson(worn);
    return layout;
}

bool ShipCrewEditing::MoveCharacterLayout(int fromRoomId, int toRoomId, int characterId) {
    RoomLayout* const target = Self().FindRoomLayout(toRoomId);
    Character* const character = Self().GetCharacter(characterId);
    if (!target) {
        RoomLayout* const source = Self().FindRoomLayout(fromRoomId);
        const std::shared_ptr<CharacterLayout>* const entry =
            source ? source->CharacterLayouts.Find(characterId) : nullptr;
        if (!entry) return true;
        if (character) character->PreviousCharacterLayoutJson = *entry;
        return source->CharacterLayouts.Erase(characterId);
    }
    // Whatever the caller believes, a crew member leaves the room in which it really stands.
    RoomLayout* const present = GetCharacterRoomLayout(characterId);
    if (present == target) return true;
    if (!IsRoomCapacityValid(*target) || !character) return false;
    target->CharacterLayouts.Set(
        characterId, present ? present->CharacterLayouts.At(characterId) : BackFromInventory(Self(), *character));
    if (present) present->CharacterLayouts.Erase(characterId);
    return true;
}

RoomLayout* ShipCrewEditing::GetCharacterRoomLayout(int characterId) const {
    return Self().ActiveLayout() ? Self().ActiveLayout()->GetCharacterRoomLayout(characterId) : nullptr;
}

CharacterLayout* ShipCrewEditing::GetCharacterLayout(int characterId) const {
    RoomLayout* room;
    return GetCharacterLayout(characterId, room);
}

CharacterLayout* ShipCrewEditing::GetCharacterLayout(int characterId, RoomLayout*& roomLayout) const {
    roomLayout = GetCharacterRoomLayout(characterId);
    return roomLayout ? roomLayout->CharacterLayouts.At(characterId).get() : nullptr;
}

CharacterLayout* ShipCrewEditing::GetCharacterLayout(int roomId, int characterId, RoomLayout*& roomLayout) const {
    roomLayout = Self().FindRoomLayout(roomId);
    return roomLayout ? roomLayout->CharacterLayouts.Get(characterId).get() : nullptr;
}

std::vector<CharacterLayout*> ShipCrewEditing::GetCharacterLayouts() const {
    std::vector<CharacterLayout*> layouts;
    for (const std::shared_ptr<Character>& character : Each(Self().Characters))
        layouts.push_back(GetCharacterLayout(character->Id));
    return layouts;
}

// ---- Modules ----

int ShipCrewEditing::ModuleCapacityOf(const Room& room) const {
    return std::min(room.ModuleCapacity(), Self().HighestResearched(ResearchDesignType::ModuleCapacity));
}

bool ShipCrewEditing::MoveItemLayout(int fromRoomId, int toRoomId, int itemId) {
    const Item* const item = Self().GetItem(itemId);
    const RoomLayout* const source = Self().FindRoomLayout(fromRoomId);
    const RoomLayout* const target = Self().FindRoomLayout(toRoomId);
    if (!item) return false;
    if (source && !std::ranges::count(source->ItemLayouts, itemId, &ItemLayout::Id)) return false;
    if (target) {
        const Room* const room = FindById(Self().Rooms, toRoomId);
        if (!room || ModuleCapacityOf(*room) <= static_cast<int>(target->ItemLayouts.size())) return false;
        if (!source && item->GetAvailableQuantity(*Self().ActiveLayout()) < 1) return false;
    }
    return !Self().ActiveLayout() ||
           Self().ActiveLayout()->MoveItemLayout(fromRoomId, toRoomId, itemId, item->ItemDesignId);
}

bool ShipCrewEditing::AddItemToRoomLayout(int roomId, int itemId, int itemDesignId) {
    RoomLayout* const layout = Self().FindRoomLayout(roomId);
    if (layout) layout->AddToItemLayout(itemId, itemDesignId);
    return layout;
}

bool ShipCrewEditing::RemoveItemFromRoomLayout(int roomId, int itemId) {
    RoomLayout* const layout = Self().FindRoomLayout(roomId);
    if (layout) std::erase_if(layout->ItemLayouts, [&](const ItemLayout& entry) { return entry.Id == itemId; });
    return layout;
}

// ---- AI commands ----

// A list is null where its room or crew member is not placed; every change of such a list is refused.
using Commands = std::vector<AILayout>;

static Commands* CommandsOf(const Ship& ship, int roomId) {
    RoomLayout* const layout = ship.FindRoomLayout(roomId);
    return layout ? &layout->AILayouts : nullptr;
}
static Commands* CommandsOf(const Ship& ship, int roomId, int characterId) {
    RoomLayout* room;
    CharacterLayout* const layout = ship.GetCharacterLayout(roomId, characterId, room);
    return layout ? &layout->AILayouts : nullptr;
}
static bool Has(const Commands* commands, int index) {
    return commands && index >= 0 && index < static_cast<int>(commands->size());
}
static void Renumber(Commands& commands, int from) {
    for (size_t i = from; i < commands.size(); ++i) commands[i].ActionIndex = static_cast<int>(i);
}

static bool Append(Commands* commands, int conditionTypeId, int actionTypeId) {
    if (commands) commands->push_back({static_cast<int>(commands->size()), conditionTypeId, actionTypeId});
    return commands;
}
static bool Edit(Commands* commands, int index, int conditionTypeId, int actionTypeId) {
    if (!Has(commands, index)) return false;
    (*commands)[index].ConditionTypeId = conditionTypeId;
    (*commands)[index].ActionTypeId = actionTypeId;
    return true;
}
static bool Remove(Commands* commands, int index) {
    if (!Has(commands, index)) return false;
    commands->erase(commands->begin() + index);
    return true;
}
// Each command keeps its own number.
static bool Swap(Commands* commands, int index, int swapIndex) {
    if (!Has(commands, index) || !Has(commands, swapIndex)) return false;
    std::swap((*commands)[index], (*commands)[swapIndex]);
    return true;
}
static bool Move(Commands* commands, int fromIndex, int toIndex) {
    if (!Has(commands, fromIndex) || !Has(commands, toIndex)) return false;
    const auto from = commands->begin() + fromIndex, to = commands->begin() + toIndex;
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
    Renumber(*commands, 0);
    return true;
}

bool ShipCrewEditing::AddRoomLayoutAction(int roomId, int conditionTypeId, int actionTypeId) {
    return Append(CommandsOf(Self(), roomId), conditionTypeId, actionTypeId);
}
bool ShipCrewEditing::AddCharacterLayoutAction(int roomId, int characterId, int conditionTypeId, int actionTypeId) {
    return Append(CommandsOf(Self(), roomId, characterId), conditionTypeId, actionTypeId);
}

bool ShipCrewEditing::EditRoomLayoutAction(int roomId, int index, int conditionTypeId, int actionTypeId) {
    return Edit(CommandsOf(Self(), roomId), index, conditionTypeId, actionTypeId);
}
bool ShipCrewEditing::EditCharacterLayoutAction(int roomId, int characterId, int index, int conditionTypeId,
                                                int actionTypeId) {
    return Edit(CommandsOf(Self(), roomId, characterId), index, conditionTypeId, actionTypeId);
}

bool ShipCrewEditing::RemoveRoomLayoutAction(int roomId, int index) {
    Commands* const commands = CommandsOf(Self(), roomId);
    if (!Remove(commands, index)) return false;
    Renumber(*commands, index);
    return true;
}
// A crew member's other commands keep their numbers.
bool ShipCrewEditing::RemoveCharacterLayoutAction(int roomId, int characterId, int index) {
    return Remove(CommandsOf(Self(), roomId, characterId), index);
}

bool ShipCrewEditing::MoveRoomLayoutAction(int roomId, int fromIndex, int toIndex) {
    return Move(CommandsOf(Self(), roomId), fromIndex, toIndex);
}
bool ShipCrewEditing::MoveCharacterLayoutAction(int roomId, int characterId, int fromIndex, int toIndex) {
    return Move(CommandsOf(Self(), roomId, characterId), fromIndex, toIndex);
}

std::vector<AILayout> ShipCrewEditing::ListAILayoutsToCopy(int fromRoomId, int toRoomId) const {
    const Commands* const source = CommandsOf(Self(), fromRoomId);
    if (!source || !CommandsOf(Self(), toRoomId)) return {};
    Commands allowed;
    std::ranges::copy_if(*source, std::back_inserter(allowed), [&](const AILayout& command) {
        const auto actions =
            ActionType::ListAllowedRoomActionTypes(FindById(Self().Rooms, toRoomId), command.ConditionType(), Self());
        return std::ranges::count(actions, command.ActionTypeId, &ActionType::Id) > 0;
    });
    return allowed;
}

bool ShipCrewEditing::CopyRoomLayoutAction(int fromRoomId, int toRoomId) {
    Commands* const target = CommandsOf(Self(), toRoomId);
    if (!CommandsOf(Self(), fromRoomId) || !target) return false;
    *target = ListAILayoutsToCopy(fromRoomId, toRoomId);
    return true;
}

bool ShipCrewEditing::CopyCharacterLayoutAction(int fromRoomId, int fromCharacterId, int toRoomId, int toCharacterId) {
    const Commands* const source = CommandsOf(Self(), fromRoomId, fromCharacterId);
    Commands* const target = CommandsOf(Self(), toRoomId, toCharacterId);
    if (!source || !target) return false;
    *target = *source;
    return true;
}

// ---- Named, but read by nobody ----

OrderedMap<const Item*, OrderedMap<StatsEnhancementType, double>> ShipCrewEditing::ListCharacterEquipmentStats(
    const Character& character) const {
    return character.ListEquipmentStats(Self());
}

bool ShipCrewEditing::SwapRoomLayoutAction(int roomId, int index, int swapIndex) {
    return Swap(CommandsOf(Self(), roomId), index, swapIndex);
}

bool ShipCrewEditing::SwapCharacterLayoutAction(int roomId, int characterId, int index, int swapIndex) {
    return Swap(CommandsOf(Self(), roomId, characterId), index, swapIndex);
}

}  // namespace SharedModel
