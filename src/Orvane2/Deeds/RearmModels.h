#pragma once
#include <optional>
#include <vector>

#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

namespace SharedModel {
struct Room;
struct Ship;
}  // namespace SharedModel

namespace Orvane2 {

// What a room has of one kind of ammunition, and how much it would have with all that was used in battles.
struct RearmAmmoDataModel {
    const SharedModel::ItemDesign* ItemDesign = nullptr;
    int CurrentBuildQuantity = 0, MaxBuildQuantity = 0;  // the first with what is ordered
    bool SingleAmmo = false;                             // the only one that the room fires
    int MissingQuantity() const { return MaxBuildQuantity - CurrentBuildQuantity; }
};

// A room that can be rearmed, as it stands at the moment.
struct RearmDataModel {
    int RoomId = 0;
    std::vector<RearmAmmoDataModel> RearmAmmoDataModels;
    SharedModel::ParseObject RearmCostObject;  // of all that is missing

    int MissingQuantity() const;

    // None for a room that holds no ammunition.
    static std::optional<RearmDataModel> Of(const SharedModel::Room& room, SharedModel::AmmoLayout held);
    static std::optional<RearmDataModel> GetRearmDataModelForRoomId(const SharedModel::Ship& ship, int roomId);
    // Of all rooms on board, in the order of the layout.
    static std::vector<RearmDataModel> GetAll(const SharedModel::Ship& ship);
};

}  // namespace Orvane2
