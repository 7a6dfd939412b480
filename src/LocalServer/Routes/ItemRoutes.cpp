#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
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

// Who has learnt to take things apart keeps something of them.
static void Discard(Call& call, const DeleteItemRequest& request, DeleteItemResponse& response) {
    Player& me = call.Me();
    Ship& ship = me.Ship();
    Item& item = Found(ship.GetItem(request.ItemId), "You have no such item.");
    const int discarded = item.Quantity - request.RemainingQuantity;
    Require(request.RemainingQuantity >= 0 && discarded > 0 && discarded <= item.QuantityAvailable(),
            "You do not have so many.");
    response.Item = CopyOf(item);
    response.Item->Quantity = request.RemainingQuantity;
    const ParseObject dust = Recycled(OrBlank(item.ItemDesign())) * discarded;
    TakeFrom(me, item, discarded);
    if (!ship.HighestResearched(ResearchDesignType::ItemRecycling)) return;
    Receive(me, dust);
    for (const auto& part : dust.GetAllCostRewards()) {
        response.DustItems.push_back(CopyOf(StackOf(me, part->ResourceId())));
        response.DustItems.back()->Quantity = part->Quantity();
    }
}

// ---- What is used up ----

static void Fill(Player& me, int room, ParseObject cargo) {
    Require(room > 0, "This store is full already.");
    Receive(me, cargo);
}

// Of the room that the player chose, or else of the one that takes longest.
static std::string HastenConstruction(Player& me, double seconds, int roomId) {
    RoomLayout* chosen = nullptr;
    for (const auto& [id, place] : me.Ship().ActiveLayout()->RoomLayouts())
        if (place->ConstructionEndDate && (roomId == 0 || roomId == id) &&
            (!chosen || *chosen->ConstructionEndDate < *place->ConstructionEndDate))
            chosen = place.get();
    RoomLayout& place = Found(chosen, roomId ? "This room is ready." : "Nothing is being built.");
    place.ConstructionEndDate = place.ConstructionEndDate->AddSeconds(-seconds);
    if (place.ConstructionTimeElapsed() <= 0) {
        FinishConstruction(me, place);
        return "This room is ready.";
    }
    me.Touch(place);
    return "Many hands: the room is ready sooner.";
}

static std::string HastenResearch(Player& me, double seconds) {
    Research& research = Found(ResearchManager::GetFirstResearchingResearch().get(), "Nobody is finding out anything.");
    research.ResearchStartDate = research.ResearchStartDate.AddSeconds(-seconds);
    if (research.ResearchTimeRemaining() <= 0) Complete(me, research);
    else me.Touch(research);
    return "The Lamp Study does not sleep tonight.";
}

// Gives what the player is told.
static std::string Use(Player& me, const ItemDesign& design, int targetId) {
    Ship& ship = me.Ship();
    switch (design.ItemSubType) {
        case ItemSubType::GasPack:
        case ItemSubType::MineralPack:
        case ItemSubType::Scratchy:
            return Receive(me, ParseObject::Parse(design.Content))
                       ? "It is aboard."
                       : "It is aboard. What found no room waits in your mail.";
        case ItemSubType::FillMineralStorage:
            Fill(me, ship.AvailableMineralStorage(), ParseObject().AddMineral(ship.AvailableMineralStorage()));
            return "Full to the brim.";
        case ItemSubType::FillGasStorage:
            Fill(me, ship.AvailableGasStorage(), ParseObject().AddGas(ship.AvailableGasStorage()));
            return "Full to the brim.";
        case ItemSubType::Immunity:
            me.Touch(ship).ImmunityDate =
                std::max(ship.ImmunityDate, Core::Clock::UtcNow()).AddSeconds(design.EnhancementValue);
            return "Nobody attacks you until the pass runs out.";
        case ItemSubType::SpeedUpConstruction: return HastenConstruction(me, design.EnhancementValue, targetId);
        case ItemSubType::SpeedUpResearch: return HastenResearch(me, design.EnhancementValue);
        default: throw Refusal("Nobody knows yet what this is good for.");
    }
}

void ServeItems(Router& router) {
    router.Serve<ActivateItemRequest>([](Call& call, const auto& request, auto& response) {
        Player& me = call.Me();
        Item& item = Found(me.Ship().GetItem(request.ItemId), "You have no such item.");
        Require(item.QuantityAvailable() > 0, "You do not have so many.");
        response.Result = Use(me, OrBlank(item.ItemDesign()), request.TargetId);
        response.Success = true;
        TakeFrom(me, item, 1);
    });
    router.Serve<DeleteItemRequest>(Discard);
    router.Serve<RepairBrokenModulesRequest>([](Call& call, const auto& request, auto&) { Repair(call, request); });
    router.Serve<CraftingItemRequest>([](Call& call, const auto& request, auto&) {
        constexpr int most = 9999;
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
