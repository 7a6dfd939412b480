#include "Orvane2/Api/ItemOperations.h"

#include "SharedModel/Helpers/DateTimeHelper.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<MoveItemToRoomRequest> MoveItemToRoom(int fromRoomId, int toRoomId, int itemId) {
    MoveItemToRoomRequest request;
    request.RoomId = fromRoomId;
    request.ToRoomId = toRoomId;
    request.ItemId = itemId;
    return Send(std::move(request));
}

AnswerTo<RepairBrokenModulesRequest> RepairBrokenModules(int roomId, int itemId, int quantity,
                                                         std::vector<int> reservations, bool useConversion) {
    RepairBrokenModulesRequest request;
    request.RoomId = roomId;
    request.DestroyedItemId = itemId;
    request.Quantity = quantity;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<CraftingItemRequest> CraftingItem(int craftRecipeDesignId, int quantity) {
    CraftingItemRequest request;
    request.CraftRecipeDesignId = craftRecipeDesignId;
    request.Quantity = quantity;
    return Send(std::move(request));
}

AnswerTo<ActivateItemRequest> ActivateItem(int itemId, int targetId) {
    ActivateItemRequest request;
    request.ItemId = itemId;
    request.TargetId = targetId;
    request.ClientDateTime = DateTimeHelper::UtcNow();
    return Send(std::move(request));
}

AnswerTo<DeleteItemRequest> DeleteItem(int itemId, int remainingQuantity) {
    DeleteItemRequest request;
    request.ItemId = itemId;
    request.RemainingQuantity = remainingQuantity;
    return Send(std::move(request));
}

AnswerTo<ConvertKorrinToItemRequest> ConvertKorrinToItem(int itemDesignId, int quantity,
                                                         std::vector<int> reservations) {
    ConvertKorrinToItemRequest request;
    request.ItemDesignId = itemDesignId;
    request.Quantity = quantity;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<ConvertKorrinToSupplyRequest> ConvertKorrinToSupply(int quantity) {
    ConvertKorrinToSupplyRequest request;
    request.Quantity = quantity;
    return Send(std::move(request));
}

}  // namespace Orvane2
