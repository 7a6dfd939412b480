#include "LocalServer/Battles.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

static Room& RoomOf(Call& call, int roomId) { return Found(call.Ship().GetRoom(roomId), "You have no such room."); }

static RoomLayout& PlaceOf(Call& call, int roomId) {
    return Found(call.Ship().GetRoomLayout(roomId), "This room is not on your ship.");
}

// Not into the inventory: what is stored is asked for by itself.
static bool Place(Player& player, int roomId, int column, int row, bool& isNewOnBoard) {
    bool isStored;
    return column >= 0 && row >= 0 && Rearrange(player, [&] {
               return player.Ship().MoveAndValidateRoomLayout(roomId, column, row, isNewOnBoard, isStored);
           });
}

// ---- Construction ----

static void Buy(Call& call, const BuyRoomRequest& request, BuyRoomResponse& response) {
    const RoomDesign& design = Found(RoomDesign::FindById(request.RoomDesignId), "There is no such room.");
    Player& me = call.Me();
    Ship& ship = me.Ship();
    const RoomDesignPurchase* const offer = RoomDesignPurchase::FindValid(design.Id);
    Require(design.MinShipLevel <= ship.ShipLevel() && design.RequirementsMet() && offer && !offer->IsReachedBy(ship),
            "You cannot build more of these.");
    RequireDrone(ship);
    Pay(me, design.UpgradeCostParseObject(), request.UseKorrinConvert);
    auto room = std::make_shared<Room>();
    room->RoomDesignId = design.Id;
    me.Add(room);
    Require(Rearrange(me, [&] { return ship.BuildAndValidateRoomLayout(*room, request.Column, request.Row); }),
            "The room does not fit there.");
    room->ConstructionStartDate = Core::Clock::UtcNow();
    RoomLayout& place = me.Touch(*ship.FindRoomLayout(room->Id));
    place.AILayouts = RoomDesignAction::DefaultCommands(design.Id);
    if (design.ConstructionTime < 1) FinishConstruction(me, place);
    Progress(me, ObjectiveType::PurchaseRoomByRootDesignId, design.RootRoomDesignId);
    Progress(me, ObjectiveType::PutRoomOnShip, design.RootRoomDesignId);
    response.Room = CopyOf(*room);
}

static void Upgrade(Call& call, const UpgradeRoomRequest& request) {
    Player& me = call.Me();
    Room& room = RoomOf(call, request.RoomId);
    RoomLayout& place = PlaceOf(call, room.Id);
    const RoomDesign& next = Found(RoomDesign::FindById(request.UpgradeRoomDesignId), "There is no such room.");
    Require(!place.HasBuilders(), "This room is under construction.");
    Require(room.Design().CanBecome(next) && next.MinShipLevel <= me.Ship().ShipLevel() && next.RequirementsMet(),
            "This room cannot become that.");
    RequireDrone(me.Ship());
    Pay(me, room.CostToBecome(next), request.UseKorrinConvert);
    room.UpgradeRoomDesignId = next.Id;
    room.ConstructionStartDate = Core::Clock::UtcNow();
    me.Ship().UpgradeAndValidateRoomLayout(room);
    me.Touch(place), me.Touch(room);
    if (room.SecondsToBecome(next) < 1) FinishConstruction(me, place);
}

// Half of the cost comes back. A room that never stood is gone.
static void Cancel(Call& call, int roomId) {
    Player& me = call.Me();
    Room& room = RoomOf(call, roomId);
    RoomLayout& place = PlaceOf(call, roomId);
    Require(place.HasBuilders(), "This room is not under construction.");
    Require(place.RoomLayoutStatus != RoomStatus::Building || CharacterBLL::CanSpareCrewIn(me.Ship(), place),
            "You need to keep at least one character on your ship to keep it safe and running!");
    Receive(me, room.RefundForCancelling());
    if (place.RoomLayoutStatus == RoomStatus::Building) {
        StoreRoom(me, room);
        return me.Remove(room);
    }
    me.Ship().SetRoomLayoutStatus(roomId, RoomStatus::Normal, {});
    room.UpgradeRoomDesignId = {};
    room.ConstructionStartDate = {};
    me.Touch(place), me.Touch(room);
}

static void ServeConstruction(Router& router) {
    router.Serve<BuyRoomRequest>(Buy);
    router.Serve<UpgradeRoomRequest>([](Call& call, const auto& request, auto&) { Upgrade(call, request); });
    router.Serve<CancelRoomUpgradeRequest>([](Call& call, const auto& request, auto& response) {
        Cancel(call, request.RoomId);
        response.Success = true;
    });
    // What has run out was settled before; the answer tells how the room is now.
    router.Serve<RefreshRoomStateRequest>([](Call& call, const auto& request, auto&) {
        call.Touch(RoomOf(call, request.RoomId));
        if (RoomLayout* const place = call.Ship().FindRoomLayout(request.RoomId)) call.Touch(*place);
    });
    router.Serve<SpeedUpRoomConstructionUsingCreditsRequest>([](Call& call, const auto& request, auto& response) {
        RoomLayout& place = PlaceOf(call, request.RoomId);
        call.Touch(RoomOf(call, request.RoomId)), call.Touch(place);
        if (place.HasBuilders()) {  // or it was finished while the wish was on its way
            PayForTime(call.Me(), place.ConstructionTimeElapsed());
            FinishConstruction(call.Me(), place);
        }
        response.Success = true;
    });
}

// ---- Moving ----

static void RequireStorable(const Ship& ship, const Room& room) {
    if (const auto objection = ship.WhyNotStored(room)) throw Refusal(objection->Text);
}

static void Store(Call& call, int roomId) {
    Player& me = call.Me();
    Room& room = RoomOf(call, roomId);
    PlaceOf(call, roomId);  // or there is nothing to store
    RequireStorable(me.Ship(), room);
    Pay(me, me.Ship().StockLostWith(room));
    StoreRoom(me, room);
}

// A room begins to work when it comes on board.
static void Settled(Call& call, Room& room, bool isNewOnBoard) {
    if (isNewOnBoard && room.Design().ManufactureRate > 0) room.ManufactureStartDate = Core::Clock::UtcNow();
    if (isNewOnBoard) Progress(call.Me(), ObjectiveType::PutRoomOnShip, room.Design().RootRoomDesignId);
    call.Touch(room);
    call.Touch(PlaceOf(call, room.Id));
}

static void ServeMoving(Router& router) {
    router.Serve<MoveRoomRequest>([](Call& call, const auto& request, auto& response) {
        Room& room = RoomOf(call, request.RoomId);
        bool isNewOnBoard;
        Require(Place(call.Me(), room.Id, request.Column, request.Row, isNewOnBoard), "The room does not fit there.");
        Settled(call, room, isNewOnBoard);
        response.Room = CopyOf(room);
        response.RoomLayout = CopyOf(PlaceOf(call, room.Id));
    });
    router.Serve<SwapRoomRequest>([](Call& call, const auto& request, auto& response) {
        RequireFree(call);
        Room &room = RoomOf(call, request.RoomId), &other = RoomOf(call, request.NewRoomId);
        const Ship& ship = call.Ship();
        const bool wasOnBoard = ship.FindRoomLayout(room.Id), wasOtherOnBoard = ship.FindRoomLayout(other.Id);
        if (wasOnBoard != wasOtherOnBoard) {
            const Room& stored = wasOnBoard ? room : other;
            RequireStorable(ship, stored);
            Pay(call.Me(), ship.StockLostWith(stored));
        }
        Require(Rearrange(call.Me(), [&] { return call.Ship().SwapRoomLayout(room, other); }),
                "These rooms cannot change places.");
        for (Room* moved : {&room, &other}) {
            if (ship.FindRoomLayout(moved->Id)) {
                Settled(call, *moved, !(moved == &room ? wasOnBoard : wasOtherOnBoard));
            } else {
                call.Me().RemovePlace(moved->Id);
                call.Touch(*moved);
            }
        }
        for (const std::shared_ptr<Character>& member : Each(ship.Characters)) call.Touch(*member);
        response.Room = CopyOf(room);
        response.NewRoom = CopyOf(other);
    });
    router.Serve<RemoveRoomRequest>([](Call& call, const auto& request, auto& response) {
        RequireFree(call);
        Store(call, request.RoomId);
        response.Room = CopyOf(RoomOf(call, request.RoomId));
    });
    router.Serve<MoveItemToRoomRequest>([](Call& call, const auto& request, auto& response) {
        Require(request.ToRoomId < 0 || call.Ship().FindRoomLayout(request.ToRoomId), "This room is not on your ship.");
        Require(call.Ship().MoveItemLayout(request.RoomId, request.ToRoomId, request.ItemId),
                "The module does not fit there.");
        for (const int roomId : {request.RoomId, request.ToRoomId})
            if (RoomLayout* const place = call.Ship().FindRoomLayout(roomId)) call.Touch(*place);
        response.Success = true;
    });
}

// ---- Production ----

static std::shared_ptr<Item> Collected(Call& call, const RoomCollection& collected) {
    call.Touch(*collected.Room);
    const bool isGas = collected.ManufactureType == ItemType::Gas;
    if (collected.Quantity > 0)
        Progress(call.Me(),
                 isGas ? ObjectiveType::CollectGeneratedGasCount : ObjectiveType::CollectGeneratedMineralCount);
    return CopyOf(call.Touch(*collected.Item));
}

// The stack as it is afterwards; null where no room makes that.
static std::shared_ptr<Item> CollectAll(Call& call, ItemType type) {
    std::shared_ptr<Item> stack;
    for (const RoomCollection& collected :
         call.Ship().CollectAllResources(Services().Client->CurrentSettings().get(), Core::Clock::UtcNow(), true, type))
        stack = Collected(call, collected);
    return stack;
}

static void ServeProduction(Router& router) {
    router.Serve<CollectResourcesRequest>([](Call& call, const auto& request, auto& response) {
        Room& room = RoomOf(call, request.RoomId);
        Require(call.Ship().IsBuilt(room), "This room does not work.");
        const auto collected =
            room.CollectResource(*Services().Client->CurrentSettings(), call.Ship(), Core::Clock::UtcNow(), true);
        Require(collected.has_value(), "There is nothing to collect.");
        response.Item = Collected(call, *collected);
    });
    router.Serve<CollectAllRoomResourcesRequest>([](Call& call, const auto&, auto& response) {
        for (const ItemType type : {ItemType::Mineral, ItemType::Gas})
            if (const std::shared_ptr<Item> stack = CollectAll(call, type)) response.Items.push_back(stack);
    });
    router.Serve<CollectAllRoomResourcesByTypeRequest>([](Call& call, const auto& request, auto& response) {
        response.Item = CollectAll(call, request.ManufactureType);
    });
    router.Serve<SpeedUpRoomManufactureUsingCreditsRequest>([](Call& call, const auto& request, auto& response) {
        Room& room = RoomOf(call, request.RoomId);
        Require(room.Design().ManufactureRate > 0 && room.ManufactureStartDate, "This room produces nothing.");
        const int seconds = room.SecondsToFill();
        Require(seconds > 0, "This room is full.");
        PayKorrin(call.Me(), KorrinHelper::GetKorrinNeededForTime(seconds, call.Me().User().CurrentVipDesign()));
        room.Manufactured = room.Design().ManufactureCapacity;
        room.ManufactureStartDate = Core::Clock::UtcNow();
        call.Touch(room);
        response.Success = true;
    });
}

// ---- Stores and ammunition ----

static AmmoLayout& AmmoOf(Call& call, int roomId) {
    RoomLayout& place = call.Touch(PlaceOf(call, roomId));  // brought up to now by the look at it
    if (!place.AmmoLayout) place.AmmoLayout = AmmoLayout();
    return *place.AmmoLayout;
}

// The game names the whole queue that it wants of a design, as it saw the room when it asked: what was built since then
// is not ordered again. Only ammunition that is there at once is counted by itself.
static void BuyAmmo(Call& call, const BuyMissileRequest& request) {
    const RoomDesign& design = RoomOf(call, request.RoomId).Design();
    const RoomLayout& place = Found(call.Ship().FindRoomLayout(request.RoomId), "This room is not on your ship.");
    Require(design.CanManufactureAmmo() || design.IsCarryingSingleAmmo(), "This room cannot use that.");
    AmmoLayout seen = place.AmmoLayout.value_or(AmmoLayout());
    seen.UpdateBuiltAmmo(design, request.ClientDateTime.value_or(Core::Clock::UtcNow()));
    AmmoLayout& ammo = AmmoOf(call, request.RoomId);
    const std::vector<const ItemDesign*> allowed = design.AvailableItemDesigns(call.Ship().Researches);
    for (const ParseEntity& wanted : ParseObject::Parse(request.ItemDesignString.Value()).Items) {
        const auto item = std::ranges::find(allowed, wanted.designId, &ItemDesign::Id);
        Require(item != allowed.end(), "This room cannot use that.");
        const bool isAtOnce = design.IsCarryingSingleAmmo() && (*item)->BuildTime < 1;
        const int count = wanted.count - (isAtOnce ? 0 : seen.AmmoManufacture.ItemCount(wanted.designId));
        const int64_t space = int64_t{count} * (*item)->ItemSpace;
        Require(count > 0 && ammo.CapacityUsed() + space <= design.Capacity, "There is no room for more.");
        Pay(call.Me(), (*item)->ManufactureCostObject() * count, request.UseKorrinConvert);
        ammo.AddManufactureAmmo(wanted.designId, count);
        Progress(call.Me(), ObjectiveType::BuyMissile, wanted.designId, count);
    }
}

// The game names what is left of everything in the room.
static void DiscardAmmo(Call& call, const CancelMissileRequest& request) {
    AmmoLayout& ammo = AmmoOf(call, request.RoomId);
    const ParseObject left = ParseObject::Parse(request.ItemDesignString.Value());
    const ParseObject present = ammo.TotalAmmo();
    for (const ParseEntity& held : present.Items) {
        const ItemDesign* const design = ItemDesign::FindById(held.designId);
        const int gone = held.count - std::max(left.ItemCount(held.designId), 0);
        if (!design || gone < 1) continue;
        ammo.DeleteAmmo(*design, gone);
        Receive(call.Me(), design->ManufactureCostObject() * gone);
    }
}

static std::shared_ptr<Item> SharedStack(Player& player, int itemDesignId) {
    const Item& stack = StackOf(player, itemDesignId);
    return *std::ranges::find(*player.Ship().Items, stack.Id, &Item::Id);
}

// Runs one of the model's ways to rearm, with the stacks that pay for it.
static auto Rearm(Call& call, bool useKorrin, auto rearm) {
    Player& me = call.Me();
    const auto gas = SharedStack(me, Constant::GAS_ITEM_DESIGN_ID),
               mineral = SharedStack(me, Constant::MINERAL_ITEM_DESIGN_ID);
    const auto korrin = useKorrin ? SharedStack(me, Constant::KORRIN_ITEM_DESIGN_ID) : nullptr;
    return Trade(me, [&] { return rearm(*me.Ship().ActiveLayout(), gas, mineral, korrin); });
}

static void ServeStores(Router& router) {
    router.Serve<BuyMissileRequest>([](Call& call, const auto& request, auto&) { BuyAmmo(call, request); });
    router.Serve<CancelMissileRequest>([](Call& call, const auto& request, auto& response) {
        RequireFree(call);
        DiscardAmmo(call, request);
        response.Success = true;
    });
    router.Serve<SpeedUpBuildingMissilesUsingCreditsRequest>([](Call& call, const auto& request, auto&) {
        Room& room = RoomOf(call, request.RoomId);
        AmmoLayout& ammo = AmmoOf(call, request.RoomId);
        Require(ammo.ManufactureEndAt.has_value(), "Nothing is being built here.");
        if (room.IsFreeDailyAmmoRushValid()) call.Touch(room);
        else PayForTime(call.Me(), ammo.TimeRemaining());
        ammo.ForceBuiltAmmo();
    });
    router.Serve<RearmAmmoRequest>([](Call& call, const auto& request, auto&) {
        const int roomId = PlaceOf(call, request.RoomId).Id;
        Rearm(call, request.UseKorrinConvert, [&](ShipLayout& layout, auto gas, auto mineral, auto korrin) {
            return layout.RearmAmmoByRoom(roomId, gas, mineral, call.Ship(), korrin);
        });
        call.Touch(PlaceOf(call, roomId));
    });
    router.Serve<RearmAllAmmoRequest>([](Call& call, const auto& request, auto&) {
        const auto rearmed =
            Rearm(call, request.UseKorrinConvert, [&](ShipLayout& layout, auto gas, auto mineral, auto korrin) {
                return layout.RearmAllAmmo(gas, mineral, korrin, call.Ship());
            });
        for (const std::shared_ptr<RoomLayout>& place : rearmed.RoomLayouts) call.Touch(*place);
    });
    router.Serve<RefillRequest>([](Call& call, const auto& request, auto& response) {
        Room& room = call.Touch(RoomOf(call, request.RoomId));
        Pay(call.Me(), room.TotalRefillCost(), request.UseKorrinConvert);
        room.RefillRoomLocally();
        response.Success = true;
    });
    router.Serve<SpeedUpRoomCapacityUsingCreditsRequest>([](Call& call, const auto& request, auto& response) {
        Room& room = call.Touch(RoomOf(call, request.RoomId));
        PayKorrin(call.Me(), KorrinHelper::NeedKorrinFor(room.TotalRefillCost(), call.Me().User().CurrentVipDesign()));
        room.RefillRoomLocally();
        response.Success = true;
    });
}

void ServeRooms(Router& router) {
    ServeStores(router);
    ServeConstruction(router);
    ServeMoving(router);
    ServeProduction(router);
}

}  // namespace LocalServer
