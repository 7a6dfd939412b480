#include <fmt/format.h>

#include <algorithm>

#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Stage.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Home/Questions.h"
#include "Orvane2/Home/RoomActions.h"
#include "Orvane2/Home/RoomComboHandler.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"

namespace Orvane2::Home {

using Engine::Vector2;
using Engine::Vector3;
using SharedModel::Ship;

static ShipMainEntity* ShownShip() {
    MainSceneController* const home = MainSceneController::Instance();
    return home ? home->CurrentShipEntity() : nullptr;
}

// ---- In the hand ----

// Where a room was put down: its upper left cell, and the room of the same size that stands there.
struct Place {
    int Column = -1, Row = -1;
    std::optional<int> OccupantId;
};

// A room and its crew above the ship, which shows where it may stand. All is at rest again afterwards, also where the
// scene ends meanwhile.
class RoomInHand {
public:
    // A ship that grows would slip away under a finger that holds one of its rooms.
    RoomInHand(RoomEntity& room, ShipMainEntity& ship) : _room(&room), _ship(&ship), _isNew(!room.RoomLayout()) {
        for (const auto& person : room.friendlyCharactersInRoom) {
            if (!person) continue;
            person->EnableWanderAround(false);
            _crew.emplace_back(person, person->Position() - room.Object().Placement().Position);
        }
        Lift(1);
        room.IgnoreCollisionChecking = true;
        ship.RefreshGridRoomCollision();
        ship.gridEntity->EnableGridBlockPlaceHolder(false);
        ship.gridEntity->EnableGridRendrer(true, room.RoomDesign());
        for (const ShipGridCell* const cell : ship.GetAvailableOxygenSlot(room))
            ship.gridEntity->EnableHighlightCellEffect(cell->Column, cell->Row, true);
        ship.selectionEffect->HighlightRoomEntity(&room, RoomSelectionEffectState::Moving,
                                                  FadeSpriteStyleEnum::RoomSelected);
        EnableDisplay(false);
    }
    RoomInHand(const RoomInHand&) = delete;
    ~RoomInHand() {
        EnableDisplay(true);
        if (!_ship) return;
        _ship->gridEntity->DisableAllHighlightCellEffect();
        _ship->gridEntity->EnableGridRendrer(false);
        _ship->gridEntity->EnableGridBlockPlaceHolder(true);
        _ship->selectionEffect->Reset();
        if (!_room) return;
        Lift(0);
        _room->IgnoreCollisionChecking = false;
        if (_room->RoomLayout()) _ship->RefreshGridRoomCollision();
    }

    // Over the ship it snaps to the cells. None where it may not stand.
    std::optional<Place> MoveTo(Vector2 point) {
        const Vector2 toCorner(_room->Width() / 2 - ShipGridCell::GridHalfWidth,
                               ShipGridCell::GridHalfWidth - _room->Height() / 2);
        ShipGridCell* const cell = _ship->gridEntity->GetNearestGridAtPoint(Vector3(point - toCorner, 0));
        const Vector2 middle = cell ? cell->LocalPosition + toCorner : point;
        SetPosition({middle.x, middle.y, 0});
        const std::pair over = cell ? std::pair(cell->Column, cell->Row) : std::pair(-1, -1);
        if (std::exchange(_over, over) != over || !_hasLooked) Judge(cell);
        return _place;
    }

    void SetPosition(Vector3 position) {
        _room->Object().SetPosition(position);
        for (const auto& [person, offset] : _crew)
            if (person) person->SetPosition(position + offset);
        _ship->selectionEffect->SetPosition(_room->Object().WorldPosition());
    }

private:
    void EnableDisplay(bool enable) {
        auto* const display = MainSceneUIController::Instance();
        if (display && _isNew) display->ShowHud(enable);
        else if (display) display->EnableUiCanvas(enable);
    }
    void Lift(int layer) {
        Engine::SetSortingLayer(_room->Object(), layer);
        for (const auto& [person, offset] : _crew)
            if (person) Engine::SetSortingLayer(person->Object(), layer);
    }

    void Judge(const ShipGridCell* cell) {
        constexpr float Sunk = 35, AtHome = 15;
        _hasLooked = true;
        _place.reset();
        bool isValidForSwap = false;
        const SharedModel::RoomLayout* const own = _room->RoomLayout();
        const bool isOwnPlace = cell && own && own->Column == cell->Column && own->Row == cell->Row;
        bool isFree = cell && !_ship->gridEntity->IsAreaInvalid(*cell, SharedModel::OrBlank(_room->RoomDesign()),
                                                                own ? _room.TryGet() : nullptr, isValidForSwap);
        // One more in place of the same gains nothing; it may be the second tap of a hasty player.
        if (isFree && isValidForSwap && !own) isFree = cell->RoomEntity->RoomDesign() != _room->RoomDesign();
        if (isFree) {
            _place = Place{cell->Column, cell->Row, {}};
            if (isValidForSwap) _place->OccupantId = cell->RoomEntity->RoomId;
        }
        using enum FadeSpriteStyleEnum;
        _ship->selectionEffect->fadeSpriteAnimator->SelectStyle(isOwnPlace ? RoomNormal
                                                                : isFree   ? RoomPlaceValid
                                                                           : RoomPlaceInvalid,
                                                                true);
        _ship->selectionEffect->AnimateZ(isOwnPlace ? AtHome : isFree ? 0 : Sunk);
        _combos.ShowAt(*_ship, *_room, isFree ? cell : nullptr);
        if (cell && !isOwnPlace)
            Others().Sounds->Play(isFree ? AudioType::RoomMoveAllowed : AudioType::RoomMoveNotAllowed);
    }

    Engine::Handle<RoomEntity> _room;
    Engine::Handle<ShipMainEntity> _ship;
    std::vector<std::pair<Engine::Handle<CharacterEntityBase>, Vector3>> _crew;  // and where they stand in it
    RoomComboHandler _combos;
    std::optional<Place> _place;
    std::pair<int, int> _over{-1, -1};
    bool _isNew, _hasLooked = false;
};

static bool IsReleased() {
    return std::ranges::any_of(Engine::Input::Events(), [](const Engine::InputEvent& event) {
        return event.What == Engine::InputEvent::Kind::PointerUp && Engine::Input::IsMainPointer(event);
    });
}

// Nowhere to point at: with fingers, a room that was just bought waits in the middle of the ship for the first touch.
static bool IsHandAway() {
    using TenvoEngine::InputModeController;
    return InputModeController::CurrentInputMode() == InputModeController::TouchInputMode &&
           Engine::Input::Touches().empty() && !Engine::Input::IsPointerDown();
}

// Until the pointer is released. None where the room cannot stand.
static Engine::Operation<std::optional<Place>> Carry(Engine::Handle<RoomEntity> room,
                                                     std::optional<Vector2> grip = {}) {
    const PointerTaken taken;
    ShipMainEntity* const ship = ShownShip();
    RoomInHand hand(*room, *ship);
    std::optional<Place> place;
    const Engine::Handle<ShipMainEntity> below = ship;
    const auto pointAt = [&](Vector2 pixel) { return Engine::Pointers::PointOn(*below->roomLayer, pixel); };
    while (!grip && IsHandAway()) {
        hand.SetPosition(Vector3(0));
        co_await Engine::NextFrame();
    }
    const Vector2 toMiddle = grip ? Vector2(room->Object().Placement().Position) - pointAt(*grip) : Vector2(0);
    do {
        if (!room || !below) co_return std::nullopt;
        place = hand.MoveTo(pointAt(InputController::ScreenPosition()) + toMiddle);
        co_await Engine::NextFrame();
    } while (!IsReleased());
    co_return place;
}

// ---- A new room ----

// A cost that is set aside: it is free again unless a request takes it along.
class SetAside {
public:
    SetAside(const SharedModel::ParseObject& cost, std::string_view key)
        : _groups(ReserveManager::Instance()->ReserveOutgoingObjectsValue(cost, key, ReleaseMode::OnAnyAPIState)) {}
    SetAside(const SetAside&) = delete;
    ~SetAside() {
        if (ReserveManager* const manager = ReserveManager::Instance()) manager->ReleaseResource(_groups);
    }
    std::vector<int> HandOver() { return std::exchange(_groups, {}); }

private:
    std::vector<int> _groups;
};

// A view of a room that stands nowhere yet.
static RoomEntity& ShowLoose(ShipMainEntity& ship, std::shared_ptr<SharedModel::Room> room) {
    return CreateRoomEntityWithType(ship, std::move(room), RoomEntityType::MainSceneRoom);
}

static Engine::Routine Build(const SharedModel::RoomDesign* design, Place place, std::vector<int> reservations) {
    ShipMainEntity& ship = *ShownShip();
    RoomEntity& standIn = ship.CreateRoomMainEntityHolder(design->Id, place.Row, place.Column);
    ship.RefreshGridRoomCollision();
    ship.PlayRoomPlacementEffect(&standIn);
    Others().Sounds->Play(AudioType::RoomBuildConfirm);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::PlacePurchasedRoom);
    const auto answer =
        co_await Orvane2::BuyRoom(standIn.RoomId, design->Id, place.Column, place.Row, std::move(reservations));
    if (!answer.IsSuccess || !answer.Response->Room) co_return;
    co_await Engine::NextFrame();  // its view has come by then
    ShipMainEntity* const now = ShownShip();
    RoomEntity* const built = now ? now->GetRoomEntity(answer.Response->Room->Id) : nullptr;
    if (design->IsSingleGrid())  // it is ready at once
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::RoomConstructionEnd, built);
    else if (built && !PointerTaken::IsSo() && !Selection::Picked()) Selection::Pick(built);
}

static bool MayHaveAnother(const SharedModel::RoomDesign& design) {
    const DataController& data = *DataController::Instance();
    const SharedModel::RoomDesignPurchase* const entry =
        SharedModel::RoomDesignPurchase::FindValid(design.RootRoomDesignId);
    return entry && (data.User()->UserType == SharedModel::UserType::Mission ||
                     data.GetTotalRoomsWithRootRoomDesignId(entry->RoomDesignId) < entry->TotalQuantity());
}

Engine::Routine BuyRoom(const SharedModel::RoomDesign& design, SharedModel::ParseObject cost) {
    Selection::Pick(nullptr);
    co_await Engine::Until([] { return !Engine::Input::IsPointerDown(); });  // which pressed the shop's button
    for (;;) {
        static int rooms = 0;  // the first answer must not set free what the next room costs
        SetAside price(cost, fmt::format("BuyRoom-{}", ++rooms));
        const auto record = std::make_shared<SharedModel::Room>();
        record->RoomDesignId = design.Id;
        const Engine::Handle<RoomEntity> view = &ShowLoose(*ShownShip(), record);
        Others().Guide->PlayerActionIn(TutorialGuideActionType::ClickShopPurchase);
        const std::optional<Place> place = co_await Carry(view);
        if (view) view->Object().Destroy();
        if (!place || (place->OccupantId && !co_await StoreRoom(*place->OccupantId))) co_return;
        Build(&design, *place, price.HandOver());
        if (!design.IsSingleGrid() || !MayHaveAnother(design)) co_return;
        const SharedModel::PurchaseResult next = co_await PrePurchase(design.UpgradeCostParseObject(), true);
        if (!next.IsSuccess) co_return;
        cost = next.FinalCost;  // the player may pay this one in another way
    }
}

// ---- A room of the ship ----

// It is back at its place, or at the new one, when the view has followed.
static void SettleDown(int roomId) {
    ShipMainEntity* const ship = ShownShip();
    RoomEntity* const room = ship ? ship->GetRoomEntity(roomId) : nullptr;
    if (!room) return;
    room->SlideToItsPlace();
    room->ReorderCrewPositions();
}

static void Swap(int roomId, int otherId) {
    const auto swap = [=](Ship& ship) { ship.SwapRoomLayout(*ship.GetRoom(roomId), *ship.GetRoom(otherId)); };
    swap(PlayersShip());
    UndoIfRefused(SwapRoom(roomId, otherId), swap);
}

static void Move(int roomId, Place place) {
    const auto moveTo = [roomId](Ship& ship, int column, int row) {
        bool isMoveIntoShip, isMoveIntoInventory;
        return ship.MoveAndValidateRoomLayout(roomId, column, row, isMoveIntoShip, isMoveIntoInventory);
    };
    Ship& ship = PlayersShip();
    const SharedModel::RoomLayout* const layout = ship.FindRoomLayout(roomId);
    const int column = layout ? layout->Column : -1, row = layout ? layout->Row : -1;  // -1 is the inventory
    if (!moveTo(ship, place.Column, place.Row)) return;
    if (ship.GetRoom(roomId)->Design().RootRoomDesignId == MiningLaser)
        Others().Guide->PlayerActionIn(TutorialGuideActionType::PlacePurchasedRoom);
    UndoIfRefused(MoveRoom(roomId, place.Row, place.Column), [=](Ship& now) { moveTo(now, column, row); });
}

Engine::Routine CarryRoom(int roomId, Vector2 grip) {
    ShipMainEntity* const ship = ShownShip();
    RoomEntity* const room = ship ? ship->GetRoomEntity(roomId) : nullptr;
    if (!room || IsForbidden(&SharedModel::AlliancePermissions::canMoveRoom)) co_return;
    Selection::Pick(nullptr);
    Others().Sounds->Play(AudioType::RoomPickup);
    const std::optional<Place> place = co_await Carry(room, grip);
    if (place && place->OccupantId) Swap(roomId, *place->OccupantId);
    else if (place) Move(roomId, *place);
    SettleDown(roomId);
}

Engine::Operation<bool> PlaceStoredRoom(int roomId) {
    const std::vector<std::shared_ptr<SharedModel::Room>> stored = PlayersShip().InventoryRooms();
    const auto found = std::ranges::find(stored, roomId, &SharedModel::Room::Id);
    if (found == stored.end() || !ShownShip()) co_return false;
    Selection::Pick(nullptr);
    const Engine::Handle<RoomEntity> view = &ShowLoose(*ShownShip(), *found);
    const std::optional<Place> place = co_await Carry(view);
    if (view) view->Object().Destroy();
    if (!place || (place->OccupantId && !co_await StoreRoom(*place->OccupantId))) co_return false;
    Others().Sounds->Play(AudioType::RoomBuildConfirm);
    Move(roomId, *place);
    co_return true;
}

}  // namespace Orvane2::Home
