#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/RoomMessages.h"

// What the player does with the rooms of the ship. What the server changed is merged before these end. Reservations are
// the groups of ReserveManager that stand for the cost.
namespace Orvane2 {

// ---- Building ----

// Where the server refuses a room that was bought, stored or taken off the shelf, the game begins anew once the player
// has read why.

// The ship holds a stand-in for the room meanwhile, which goes when the server has answered.
AnswerTo<SharedModel::BuyRoomRequest> BuyRoom(int standInId, int roomDesignId, int column, int row,
                                              std::vector<int> reservations);
AnswerTo<SharedModel::UpgradeRoomRequest> UpgradeRoom(int roomId, int upgradeRoomDesignId,
                                                      std::vector<int> reservations, bool useConversion);
AnswerTo<SharedModel::CancelRoomUpgradeRequest> CancelRoomUpgrade(int roomId);
AnswerTo<SharedModel::SpeedUpRoomConstructionUsingCreditsRequest> SpeedUpRoomConstructionUsingCredits(
    int roomId, std::vector<int> reservations);
// Once a timer of the room has run out.
AnswerTo<SharedModel::RefreshRoomStateRequest> RefreshRoomState(int roomId);

AnswerTo<SharedModel::MoveRoomRequest> MoveRoom(int roomId, int row, int column, bool wasStored);
AnswerTo<SharedModel::SwapRoomRequest> SwapRoom(int roomId, int newRoomId);
AnswerTo<SharedModel::RemoveRoomRequest> RemoveRoom(int shipId, int roomId);  // into the inventory

// ---- Resources ----

AnswerTo<SharedModel::CollectResourcesRequest> CollectResources(int roomId);
AnswerTo<SharedModel::CollectAllRoomResourcesRequest> CollectAllResources();
AnswerTo<SharedModel::CollectAllRoomResourcesByTypeRequest> CollectAllResourcesOfType(SharedModel::ItemType type);
AnswerTo<SharedModel::SpeedUpRoomManufactureUsingCreditsRequest> SpeedUpRoomManufactureUsingCredits(
    int roomId, std::vector<int> reservations);
AnswerTo<SharedModel::RefillRequest> RefillRoom(int roomId, bool useConversion);

// ---- Ammunition. It is written in the form of a cost ----

// `wanted` is the whole queue of a design.
AnswerTo<SharedModel::BuyMissileRequest> BuyAmmo(int roomId, SharedModel::Text wanted, std::vector<int> reservations,
                                                 bool useConversion);
AnswerTo<SharedModel::CancelMissileRequest> DeleteAmmo(int roomId, SharedModel::Text remaining,
                                                       std::vector<int> reservations);
AnswerTo<SharedModel::SpeedUpBuildingMissilesUsingCreditsRequest> RushAmmo(int roomId, std::vector<int> reservations);
AnswerTo<SharedModel::RearmAmmoRequest> RearmAmmo(int roomId, bool useConversion);
AnswerTo<SharedModel::RearmAllAmmoRequest> RearmAllAmmo(bool useConversion);

// ---- Named, but read by nobody ----

AnswerTo<SharedModel::SpeedUpRoomCapacityUsingCreditsRequest> SpeedUpRoomCapacityUsingCredits(int roomId);

}  // namespace Orvane2
