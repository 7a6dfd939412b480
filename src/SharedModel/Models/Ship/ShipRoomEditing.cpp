#include "SharedModel/Models/Ship/ShipRoomEditing.h"

#include <algorithm>

#include "Core/Format.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// ---- The placement rule ----

static bool IsOnHull(const ShipDesign& hull, const RoomDesign& room, int row, int column) {
    if (row < 0 || column < 0 || row + room.Rows > hull.Rows || column + room.Columns > hull.Columns) return false;
    const std::string& mask = hull.Mask.Value();
    const auto isAvailable = [&](GridCell cell) {
        const size_t at = static_cast<size_t>(cell.Row) * hull.Columns + cell.Column;
        if (at >= mask.size()) return false;
        const auto type = static_cast<GridType>(mask[at] - '0');
        return type == GridType::Normal ||
               (type == GridType::Resource && room.SupportedGridTypes != static_cast<int>(GridType::Normal));
    };
    return std::ranges::all_of(LayoutRecord::BuildLayoutCoordinates(row, column, room.Rows, room.Columns), isAvailable);
}

static bool Overlap(int start, int length, int otherStart, int otherLength) {
    return start < otherStart + otherLength && otherStart < start + length;
}

bool ShipRoomEditing::CanPlaceIntoShip(int roomDesignId, int column, int row, std::optional<int> excludeRoomId) const {
    const RoomDesign* const design = RoomDesign::FindById(roomDesignId);
    const ShipDesign* const hull = Self().ShipDesign();
    if (!design || !hull || !Self().ActiveLayout() || !IsOnHull(*hull, *design, row, column)) return false;
    for (const std::shared_ptr<RoomLayout>& other : ActiveRoomLayoutsToList(excludeRoomId)) {
        const Room* const room = FindById(Self().Rooms, other->Id);
        if (!room) continue;
        const RoomDesign& size = room->Design();
        if (Overlap(row, design->Rows, other->Row, size.Rows) &&
            Overlap(column, design->Columns, other->Column, size.Columns))
            return false;
        // Lifts side by side would be no shafts.
        if (design->RoomType == RoomType::Lift && size.RoomType == RoomType::Lift && other->Row == row &&
            std::abs(other->Column - column) == 1)
            return false;
    }
    return true;
}

// ---- Moving ----

// What the room did when it last stood on the ship, else what its kind does from the start.
static std::vector<AILayout> FirstCommands(const Room& room) {
    return room.PreviousAILayoutsJson.empty() ? RoomDesignAction::DefaultCommands(room.RoomDesignId)
                                              : room.PreviousAILayoutsJson;
}

static std::shared_ptr<RoomLayout> MakeRoomLayout(const Room& room, int column, int row) {
    auto layout = std::make_shared<RoomLayout>();
    layout->Id = room.Id;
    layout->Row = row;
    layout->Column = column;
    return layout;
}

bool ShipRoomEditing::MoveAndValidateRoomLayout(int roomId, int column, int row, bool& isMoveIntoShip,
                                                bool& isMoveIntoInventory) {
    isMoveIntoShip = isMoveIntoInventory = false;
    const Room* const room = FindById(Self().Rooms, roomId);
    if (!room) return false;
    if (column == -1 && row == -1) {
        RemoveRoomLayout(roomId);
        return isMoveIntoInventory = true;
    }
    if (!CanPlaceIntoShip(room->RoomDesignId, column, row, roomId)) return false;
    // Servers also keep the corner of a place whose room the ship does not have.
    const RoomLayout* const present = Self().ActiveLayout()->GetRoomLayoutFromCoordinate(row, column);
    if (present && present->Id != roomId) return false;
    if (RoomLayout* const layout = Self().FindRoomLayout(roomId)) {
        layout->Row = row;
        layout->Column = column;
        return true;
    }
    const std::shared_ptr<RoomLayout> layout = MakeRoomLayout(*room, column, row);
    layout->AILayouts = FirstCommands(*room);
    return isMoveIntoShip = AddRoomLayout(layout);
}

bool ShipRoomEditing::SwapRoomLayout(const Room& room, const Room& swapRoom) {
    RoomLayout* const place = Self().FindRoomLayout(room.Id);
    RoomLayout* const swapPlace = Self().FindRoomLayout(swapRoom.Id);
    if (place && swapPlace) {
        const RoomDesign &size = room.Design(), &swapSize = swapRoom.Design();
        if (size.Columns != swapSize.Columns || size.Rows != swapSize.Rows) return false;
        const auto exchange = [&] {
            std::swap(place->Row, swapPlace->Row);
            std::swap(place->Column, swapPlace->Column);
        };
        exchange();
        const bool fit = CanPlaceIntoShip(size.Id, place->Column, place->Row, room.Id) &&
                         CanPlaceIntoShip(swapSize.Id, swapPlace->Column, swapPlace->Row, swapRoom.Id);
        if (!fit) exchange();
        return fit;
    }
    if (!place && !swapPlace) return false;
    const Room &placed = place ? room : swapRoom, &incoming = place ? swapRoom : room;
    const int row = (place ? place : swapPlace)->Row, column = (place ? place : swapPlace)->Column;
    // The room on the ship gives way only to one that fits.
    if (!FindById(Self().Rooms, incoming.Id) || !CanPlaceIntoShip(incoming.RoomDesignId, column, row, placed.Id))
        return false;
    RemoveRoomLayout(placed.Id);
    bool isMoveIntoShip, isMoveIntoInventory;
    return MoveAndValidateRoomLayout(incoming.Id, column, row, isMoveIntoShip, isMoveIntoInventory);
}

bool ShipRoomEditing::AddRoomLayout(std::shared_ptr<RoomLayout> roomLayout) {
    const int roomId = roomLayout->Id;
    Self().ActiveLayout()->RoomLayouts().Set(roomId, std::move(roomLayout));
    return true;
}

// The room and its crew keep what they did, made and wore, for the day on which they come back.
bool ShipRoomEditing::RemoveRoomLayout(int roomId) {
    const RoomLayout* const layout = Self().FindRoomLayout(roomId);
    if (!layout) return false;
    if (Room* const room = FindById(Self().Rooms, roomId)) {
        room->PreviousAILayoutsJson = layout->AILayouts;
        if (room->Design().ManufactureRate > 0) room->Manufactured = room->ManufacturedBy(Self().Now());
    }
    for (const auto& [characterId, entry] : layout->CharacterLayouts)
        if (Character* const character = Self().GetCharacter(characterId))
            character->PreviousCharacterLayoutJson = entry;
    return Self().ActiveLayout()->RoomLayouts().Erase(roomId);
}

// ---- Storing ----

using Objection = ShipRoomEditing::Objection;

static Objection Because(std::string_view title, std::string_view text) { return {Translate(title), Translate(text)}; }

static std::optional<Objection> WhyNoBedroomLess(const Ship& ship, const Room& room,
                                                 const std::vector<Character*>& crew) {
    const auto others = ship.TotalCrewInShip() - std::ranges::count_if(crew, &Character::IsOwnedByPlayer);
    if (ship.CountPlacedRoomsOfType(RoomType::Bedroom) == 1 || others > ship.CrewCapacity() - room.Design().Capacity)
        return Because("But where will we sleep?",
                       "There won't be enough bedroom space for the crew if we remove this!");
    if (!std::ranges::all_of(crew, &Character::IsAvailable))
        return Because("Error",
                       "You have crew in this room that are currently unavailable due to Prestige merging. Try again "
                       "when the merge is complete.");
    return {};
}

std::optional<Objection> ShipRoomEditing::WhyNotStored(const Room& room) const {
    const Ship& ship = Self();
    const RoomLayout* const place = ship.FindRoomLayout(room.Id);
    if (!place) return {};
    if (place->HasBuilders()) return Because("Error", "You can't store a room that is under construction.");
    std::vector<Character*> crew;
    for (const auto& [id, layout] : place->CharacterLayouts)
        if (Character* const member = ship.GetCharacter(id)) crew.push_back(member);
    const bool isOnStation = Services().Client->StationLogin();
    if (!isOnStation && !CharacterBLL::CanSpareCrewIn(ship, *place))
        return Because("Error", "You need to keep at least one character on your ship to keep it safe and running!");

    const RoomDesign& design = room.Design();
    const auto isInTraining = [](const Character* member) {
        return member->IsTraining() && member->TrainingTimeRemaining() > 0;
    };
    const int excess = design.Capacity + ship.TotalItemSpaceUsed() - ship.ItemCapacity();
    switch (design.RoomType) {
        case RoomType::Training:
            if (std::ranges::none_of(crew, isInTraining)) return {};
            return Because("Error",
                           "You can't remove this room as there is a character that is currently in training.");
        case RoomType::Research:
            if (!ResearchManager::GetFirstResearchingResearch()) return {};
            return Because("Oops", "You can't remove the Laboratory while it is researching.");
        case RoomType::Council:
            if (!OrBlank(ship.User).AllianceId.value_or(0)) return {};
            return Because("Error", "You can't remove the Fleet Council room while you are still in a Fleet.");
        case RoomType::Reactor:
            if (ship.TotalFunctioningReactors() > 1) return {};
            return Because("Error", "You need at least one functioning reactor to power the ship.");
        case RoomType::Bedroom: return isOnStation ? std::nullopt : WhyNoBedroomLess(ship, room, crew);
        case RoomType::Storage:
            if (design.ManufactureType != ItemType::Equipment || excess <= 0) return {};
            return Objection{Translate("Oops"),
                             Core::FormatText(Translate("You can't remove this room as you will exceed your item "
                                                        "storage capacity by {0}."),
                                              excess)};
        default: return {};
    }
}

ParseObject ShipRoomEditing::StockLostWith(const Room& room) const {
    const RoomDesign& design = room.Design();
    const auto lost = [&](int used, int total) {
        return std::clamp(used - total + design.Capacity, 0, design.Capacity);
    };
    if (design.RoomType != RoomType::Storage || !Self().IsBuilt(room)) return {};
    if (design.ManufactureType == ItemType::Mineral)
        return ParseObject().AddMineral(lost(Self().UsedMineralStorage(), Self().TotalMineralStorage()));
    if (design.ManufactureType == ItemType::Gas)
        return ParseObject().AddGas(lost(Self().UsedGasStorage(), Self().TotalGasStorage()));
    return {};
}

// ---- Construction ----

bool ShipRoomEditing::BuildAndValidateRoomLayout(const Room& purchasedRoom, int column, int row) {
    if (IsRoomDeployed(purchasedRoom.Id) ||
        !CanPlaceIntoShip(purchasedRoom.RoomDesignId, column, row, purchasedRoom.Id))
        return false;
    const std::shared_ptr<RoomLayout> layout = MakeRoomLayout(purchasedRoom, column, row);
    if (const int seconds = purchasedRoom.Design().ConstructionTime) {
        layout->RoomLayoutStatus = RoomStatus::Building;
        layout->ConstructionEndDate = DateTimeHelper::UtcNow().AddSeconds(seconds);
    }
    return AddRoomLayout(layout);
}

bool ShipRoomEditing::UpgradeAndValidateRoomLayout(const Room& upgradedRoom) {
    Self().GetRoomLayout(upgradedRoom.Id);  // what was built until now stays built
    const RoomDesign* const next =
        RoomDesign::FindById(upgradedRoom.UpgradeRoomDesignId.value_or(upgradedRoom.RoomDesignId));
    return SetRoomLayoutStatus(upgradedRoom.Id, RoomStatus::Upgrading,
                               DateTimeHelper::UtcNow().AddSeconds(upgradedRoom.SecondsToBecome(OrBlank(next))));
}

bool ShipRoomEditing::SetRoomLayoutStatus(int roomId, RoomStatus roomLayoutStatus,
                                          std::optional<DateTime> constructionEndDate) {
    RoomLayout* const layout = Self().FindRoomLayout(roomId);
    if (!layout) return false;
    layout->RoomLayoutStatus = roomLayoutStatus;
    layout->ConstructionEndDate = constructionEndDate;
    return true;
}

bool ShipRoomEditing::ResetAmmo(int roomId) {
    RoomLayout* const layout = Self().FindRoomLayout(roomId);
    if (layout && layout->AmmoLayout) layout->AmmoLayout->ResetAmmo();
    return layout;
}

// ---- Questions ----

bool ShipRoomEditing::IsRoomDeployed(int roomId) const { return Self().FindRoomLayout(roomId); }

std::vector<std::shared_ptr<RoomLayout>> ShipRoomEditing::ActiveRoomLayoutsToList(
    std::optional<int> excludeRoomId) const {
    std::vector<std::shared_ptr<RoomLayout>> layouts;
    if (Self().ActiveLayout()) layouts = Self().ActiveLayout()->DeployedRooms();
    std::erase_if(layouts, [&](const auto& layout) { return layout->Id == excludeRoomId; });
    return layouts;
}

bool ShipRoomEditing::HasRoomOfType(RoomType roomType) const {
    if (Self().User && Self().User->UserType == UserType::Mission) return true;
    return std::ranges::any_of(Each(Self().Rooms), [&](const std::shared_ptr<Room>& room) {
        return room->RoomType() == roomType && Self().IsBuilt(*room);
    });
}

std::vector<Room*> ShipRoomEditing::GetListConnectedRoomToOxygenFromTargetRoomLayout(
    const RoomLayout& roomLayout) const {
    Room* oxygenRoom = nullptr;
    ShipTopology::RoomGroup linkedRooms;
    if (!Self().IsRoomConnectedToOxygenRoom(roomLayout, oxygenRoom, linkedRooms)) return {};

    struct Step {
        Room* Room;
        size_t Before;
    };
    std::vector<Step> steps{{oxygenRoom, 0}};
    for (size_t i = 0; i < steps.size(); ++i) {
        Room* const last = steps[i].Room;
        if (last->Id == roomLayout.Id) {
            std::vector<Room*> path{last};
            for (size_t at = i; at; path.push_back(steps[at].Room)) at = steps[at].Before;
            std::ranges::reverse(path);
            return path;
        }
        for (const std::shared_ptr<Room>& next : linkedRooms)
            if (next->IsPhysicalAdjacentTo(*last) && !std::ranges::count(steps, next.get(), &Step::Room))
                steps.push_back({next.get(), i});
    }
    return {};
}

}  // namespace SharedModel
