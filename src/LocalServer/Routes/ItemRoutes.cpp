#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"

namespace LocalServer {

// A broken module is an item of its own, and its parent is what it was.
static void Repair(Call& call, const RepairBrokenModulesRequest& request) {
    Player& me = call.Me();
    Item& broken = Found(me.Ship().GetItem(request.DestroyedItemId), "You have no such module.");
    const ItemDesign* const whole =
        broken.IsBrokenModule() ? ItemDesign::FindById(OrBlank(broken.ItemDesign()).ParentItemDesignId) : nullptr;
    Require(whole, "This needs no repair.");
    RoomLayout* const place = request.RoomId > 0 ? me.Ship().FindRoomLayout(request.RoomId) : nullptr;
    const auto isBroken = [&](const ItemLayout& entry) { return entry.Id == broken.Id; };
    Require(request.RoomId < 1 || (place && request.Quantity == 1 && std::ranges::any_of(place->ItemLayouts, isBroken)),
            "The module is not in this room.");
    Require(request.Quantity <= (place ? broken.Quantity : broken.QuantityAvailable()), "You do not have so many.");

    Pay(me, OrBlank(broken.ItemDesign()).ManufactureCostObject() * request.Quantity, request.UseKorrinConvert);
    Item& stack = StackOf(me, whole->Id);
    me.Touch(stack).Quantity += request.Quantity;
    if (place) {
        *std::ranges::find_if(place->ItemLayouts, isBroken) = {stack.Id, whole->Id};
        me.Touch(*place);
    }
    TakeFrom(me, broken, request.Quantity);
}

static void Discard(Call& call, const DeleteItemRequest& request, DeleteItemResponse& response) {
    Ship& ship = call.Ship();
    Item& item = Found(ship.GetItem(request.ItemId), "You have no such item.");
    const int discarded = item.Quantity - request.RemainingQuantity;
    Require(request.RemainingQuantity >= 0 && discarded > 0 && discarded <= item.QuantityAvailable(),
            "You do not have so many.");
    response.Item = CopyOf(item);
    response.Item->Quantity = request.RemainingQuantity;
    TakeFrom(call.Me(), item, discarded);
}

void ServeItems(Router& router) {
    router.Serve<DeleteItemRequest>(Discard);
    router.Serve<RepairBrokenModulesRequest>([](Call& call, const auto& request, auto&) { Repair(call, request); });
    router.Serve<CraftingItemRequest>([](Call& call, const auto& request, auto&) {
        constexpr int most = 1000;
        const CraftRecipeDesign& recipe =
            Found(CraftRecipeDesign::FindById(request.CraftRecipeDesignId), "There is no such recipe.");
        Require(request.Quantity > 0 && request.Quantity <= most, "So many cannot be made at once.");
        Require(call.Ship().CheckRequirementString(recipe.RequirementString.Value()),
                "This recipe is not open to you.");
        Pay(call.Me(), recipe.Ingredient() * request.Quantity);
        Receive(call.Me(), recipe.RewardItem() * request.Quantity);
        Progress(call.Me(), ObjectiveType::CraftItemCount, OrBlank(recipe.RewardItemDesign()).Id, request.Quantity);
    });
}

}  // namespace LocalServer
