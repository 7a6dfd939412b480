#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/UserMessages.h"

// Items, and the modules among them. A room of -1 is the inventory.
namespace Orvane2 {

AnswerTo<SharedModel::MoveItemToRoomRequest> MoveItemToRoom(int fromRoomId, int toRoomId, int itemId);
AnswerTo<SharedModel::RepairBrokenModulesRequest> RepairBrokenModules(int roomId, int itemId, int quantity,
                                                                      std::vector<int> reservations,
                                                                      bool useConversion);
AnswerTo<SharedModel::CraftingItemRequest> CraftingItem(int craftRecipeDesignId, int quantity);
AnswerTo<SharedModel::ActivateItemRequest> ActivateItem(int itemId, int targetId = 0);  // uses one of them up
AnswerTo<SharedModel::DeleteItemRequest> DeleteItem(int itemId, int remainingQuantity);

AnswerTo<SharedModel::ConvertKorrinToItemRequest> ConvertKorrinToItem(int itemDesignId, int quantity,
                                                                      std::vector<int> reservations);
AnswerTo<SharedModel::ConvertKorrinToSupplyRequest> ConvertKorrinToSupply(int quantity);  // of the fleet

}  // namespace Orvane2
