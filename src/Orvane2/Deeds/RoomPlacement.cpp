#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Stage/Stage.h"
#include "Engine/World.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Deeds/PlacingHint.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Effects/RoomSwapEffectController.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Orvane2/Ships/Rooms/RoomComboHandler.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/BLLs/WalkingBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

namespace Orvane2::Deeds {

using Engine::Vector2;
using Engine::Vector3;
using SharedModel::Ship;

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
        if (IsBought()) {
            ship.EnableRoomFadeOverlaySprite(true);
            room.EnableFadeOverlaySprite(false);
        }
        for (const ShipGridCell* const cell : ship.GetAvailableOxygenSlot(room))
            ship.gridEntity->EnableHighlightCellEffect(cell->Column, cell->Row, true);
        ship.selectionEffect->HighlightRoomEntity(&room, RoomSelectionEffectState::Moving,
                                                  FadeSpriteStyleEnum::RoomSelected);
        // A ship that grows would slip away under a finger that holds one of its rooms.
        if (auto* const display = GameScreen::Current()) display->shipGrows = _isNew;
        if (_isNew) MarkForGuide();
    }
    RoomInHand(const RoomInHand&) = delete;
    ~RoomInHand() {
        if (_freePlace) _freePlace->Destroy();
        if (_mark) _mark->Destroy();
        if (!_ship) return;
        _ship->gridEntity->DisableAllHighlightCellEffect();
        _ship->gridEntity->EnableGridBlockPlaceHolder(true);
        _ship->EnableRoomFadeOverlaySprite(false);
        _ship->selectionEffect->Reset();
        if (!_room) return;
        Lift(0);
        _room->IgnoreCollisionChecking = false;
        if (_room->RoomLayout()) _ship->RefreshGridRoomCollision();
    }

    bool IsThere() const { return _room && _ship; }
    bool IsNew() const { return _isNew; }
    const std::optional<Place>& Found() const { return _place; }  // none where it may not stand
    bool IsMisplaced() const { return _isNew && !_place && _over.first >= 0; }
    bool IsCutOff() const { return _isCutOff; }  // nobody could walk into it
    // Where it is now, if it may stand there. Whoever gains or makes room shows it.
    std::optional<Place> PutDown() {
        if (!_place) return {};
        _combos.StartRoomComboShiningEffect(*_ship, *_room,
                                            *_ship->gridEntity->GetGridCell(_place->Column, _place->Row));
        if (_place->OccupantId) _swap.Swap();
        return _place;
    }

    Vector2 PointAt(Vector2 pixel) const { return Engine::Pointers::PointOn(*_ship->roomLayer, pixel); }
    Vector2 Middle() const { return Vector2(_room->Object().Placement().Position); }
    Vector2 Half() const { return Vector2(_room->Width(), _room->Height()) / 2.0f; }

    // Over the ship it snaps to the cells.
    void MoveTo(Vector2 point) {
        ShipGridCell* const cell = _ship->gridEntity->GetNearestGridAtPoint(Vector3(point - ToCorner(), 0));
        const Vector2 middle = cell ? cell->LocalPosition + ToCorner() : point;
        SetPosition({middle.x, middle.y, 0});
        const std::pair over = cell ? std::pair(cell->Column, cell->Row) : std::pair(-1, -1);
        if (std::exchange(_over, over) != over || !_hasLooked) Judge(cell);
    }

    void WaitInTheMiddle() { SetPosition(Vector3(0)); }  // of the ship
    bool IsGuided() const { return _freePlace.TryGet(); }
    bool HasFreePlace() const { return FreePlace().has_value(); }

private:
    bool IsBought() const { return !_room->RoomId; }  // rather than moved, or taken off the shelf

    // Where it has air before all others.
    std::optional<Vector2> FreePlace() const {
        std::vector<ShipGridCell*> cells = _ship->GetAvailableOxygenSlot(*_room);
        for (int row = 0; row < _ship->gridEntity->Rows(); ++row)
            for (int column = 0; column < _ship->gridEntity->Columns(); ++column)
                cells.push_back(_ship->gridEntity->GetGridCell(column, row));
        const auto free = std::ranges::find_if(cells, [&](const ShipGridCell* cell) {
            bool isTaken = false;
            return cell && cell->IsActive() && !IsInvalid(*cell, isTaken) && !isTaken;
        });
        if (free == cells.end()) return {};
        return (*free)->LocalPosition + ToCorner();
    }

    void MarkForGuide() {
        constexpr auto Step = TutorialGuideActionType::PlacePurchasedRoom;
        const SharedModel::TaskGuideBlock* const asked = Others().Guide->CurrentTaskGuideBlock();
        const bool isAsked = SharedModel::OrBlank(_room->RoomDesign()).RootRoomDesignId == MiningLaser && asked &&
                             asked->GuideActionType == Step;
        const std::optional<Vector2> place = isAsked ? FreePlace() : std::nullopt;
        if (!place) return;
        _mark = &AddGuideRequireObject(_room->Object(), Step, TargetPosition::Right,
                                       {.OnUI = false,
                                        .IndicatorFollowObject = true,
                                        .WorldBlockerExceptionPriority = 1,
                                        .InputGuideObject = InputGuideObject::MiningLaser});
        _freePlace = &Engine::Object::Create("EmptyRoomPlacementHighlight", &*_ship->roomLayer);
        _freePlace->SetPosition({*place, 0});
        _freePlace->SetSize(Half() * 2.0f);
        AddGuideRequireObject(*_freePlace, Step, TargetPosition::Right,
                              {.OnUI = false,
                               .CameraMoveToFocus = true,
                               .IndicatorFollowObject = true,
                               .InputGuideObject = InputGuideObject::ShipEmptySpace});
    }

    Vector2 ToCorner() const { return (Half() - ShipGridCell::GridHalfWidth) * Vector2(1, -1); }
    void SetPosition(Vector3 position) {
        _room->Object().SetPosition(position);
        for (const auto& [person, offset] : _crew)
            if (person) person->SetPosition(position + offset);
        _ship->selectionEffect->SetPosition(_room->Object().WorldPosition());
    }
    void Lift(int layer) {
        Engine::SetSortingLayer(_room->Object(), layer);
        Engine::SetSortingLayer(_ship->selectionEffect->Object(), layer);
        for (const auto& [person, offset] : _crew)
            if (person) Engine::SetSortingLayer(person->Object(), layer);
    }
    bool IsInvalid(const ShipGridCell& corner, bool& isValidForSwap) const {
        return _ship->gridEntity->IsAreaInvalid(corner, SharedModel::OrBlank(_room->RoomDesign()), _room.TryGet(),
                                                isValidForSwap);
    }

    void Judge(const ShipGridCell* cell) {
        constexpr float Sunk = 35, AtHome = 15;
        _hasLooked = true;
        _place.reset();
        bool isValidForSwap = false;
        const SharedModel::RoomLayout* const own = _room->RoomLayout();
        const bool isOwnPlace = cell && own && own->Column == cell->Column && own->Row == cell->Row;
        bool isFree = cell && !IsInvalid(*cell, isValidForSwap);
        // Buying one in place of the same gains nothing; it may be the second tap of a hasty player.
        if (isFree && isValidForSwap && IsBought()) isFree = cell->RoomEntity->RoomDesign() != _room->RoomDesign();
        _isCutOff = (isFree || isOwnPlace) &&
                    !SharedModel::WalkingBLL::CanEnter(*_ship->ShipModel(), *_room->Room, cell->Column, cell->Row);
        if (isFree && !isOwnPlace) {
            _place = Place{cell->Column, cell->Row, {}};
            if (isValidForSwap) _place->OccupantId = cell->RoomEntity->RoomId;
        }
        using enum FadeSpriteStyleEnum;
        RoomSelectionEffectController& effect = *_ship->selectionEffect;
        effect.fadeSpriteAnimator->SelectStyle(isOwnPlace ? RoomNormal
                                               : isFree   ? RoomPlaceValid
                                                          : RoomPlaceInvalid,
                                               true);
        _swap.CleanCurrentSwapRoomEffect();
        if (_occupant) _occupant->EnableFadeOverlaySprite(IsBought());
        _occupant = _place && _place->OccupantId ? cell->RoomEntity : nullptr;
        if (_occupant) {
            _occupant->EnableFadeOverlaySprite(false);
            _swap.CreateSwapRoomEffect(*_room, effect.Object(), *_occupant);
        }
        effect.AnimateZ(isOwnPlace ? AtHome : isFree ? 0 : Sunk);
        _combos.CheckingRoomComboAtCoordinates(*_ship, *_room, isFree ? cell : nullptr);
        if (cell && !isOwnPlace)
            Others().Sounds->Play(isFree ? AudioType::RoomMoveAllowed : AudioType::RoomMoveNotAllowed);
    }

    Engine::Handle<RoomEntity> _room;
    Engine::Handle<ShipMainEntity> _ship;
    std::vector<std::pair<Engine::Handle<CharacterEntityBase>, Vector3>> _crew;  // and where they stand in it
    RoomComboHandler _combos;
    RoomSwapEffectController _swap;
    Engine::Handle<RoomEntity> _occupant;  // that would make room for it
    std::optional<Place> _place;
    std::pair<int, int> _over{-1, -1};
    bool _isNew, _hasLooked = false, _isCutOff = false;
    Engine::Handle<GuideRequireObject> _mark;
    Engine::Handle<Engine::Object> _freePlace;  // while the guide shows it
};

// ---- The hand ----

// What moves a room: a press that holds it, a mouse that it hangs on, or a finger that has yet to come.
class Hand {
public:
    Hand(RoomInHand& room, std::optional<Vector2> grip, bool isNext)
        : _room(room),
          _start(grip.value_or(InputController::ScreenPosition())),
          _isNext(isNext),
          _isHolding(grip || (!isNext && Engine::Input::IsPointerDown())),
          _isResting(!_isHolding && !IsTouch()) {
        if (IsAwaited()) room.WaitInTheMiddle();
        else Follow();
    }

    // Of one frame. Gives whether the player has put the room down, or away.
    bool Move(PointerTaken& taken) {
        // An alert takes whatever is pressed, and two fingers zoom unless the first one holds the room.
        if (TenvoEngine::AlertController::IsAlertShown() || (IsAwaited() && Engine::Input::Touches().size() > 1)) {
            taken.Wait(true);
            return LetGo();
        }
        _isResting &= (_isNext || IsHasty()) &&
                      glm::distance(_start, InputController::ScreenPosition()) < Engine::Pointers::DragThreshold();
        for (const Engine::InputEvent& event : Engine::Input::Events())
            if (Engine::Input::IsMainPointer(event) && Take(event)) return true;
        taken.Wait(IsAwaited());
        if (!IsAwaited()) Follow();
        return false;
    }
    bool IsAway() const { return _isAway; }

    // A mouse and the pad's cursor are always somewhere; a finger is not.
    bool IsAwaited() const { return !_isHolding && IsTouch(); }

private:
    static bool IsTouch() {
        using TenvoEngine::InputModeController;
        return InputModeController::CurrentInputMode() == InputModeController::TouchInputMode;
    }
    // A new room stays where it is; another one goes back.
    bool LetGo() {
        _isHolding = _isPressed = false;
        return _isAway = !_room.IsNew();
    }

    bool Take(const Engine::InputEvent& event) {
        using Kind = Engine::InputEvent::Kind;
        if (event.What == Kind::PointerDown) Press(event.Place);
        if (event.What == Kind::PointerCancel) return LetGo();
        if (event.What != Kind::PointerUp) return false;
        const bool wasAwaited = IsAwaited(), wasPressed = std::exchange(_isPressed, false) || _isHolding;
        const bool isTap = glm::distance(_start, event.Place) < Engine::Pointers::DragThreshold();
        if (wasAwaited) return _isAway = wasPressed && isTap && !IsHasty() && !Engine::Pointers::At(event.Place);
        if (!wasPressed || _isResting) return false;  // that was a widget's, or a second click
        Follow();
        return !_isHolding || !isTap || LetGo();
    }
    // Then a tap was the second one on the shop's button.
    bool IsHasty() const {
        constexpr double HastyTime = 0.5;
        return Engine::World::Current().RealTime() - _begin < HastyTime;
    }

    void Press(Vector2 place) {
        const Engine::Object* const below = Engine::Pointers::At(place);
        _isPressed = !below || !Engine::Canvas::Of(*below);
        if (!_isPressed) return;
        _start = place;
        if (!IsAwaited()) return;
        const Vector2 away = glm::abs(_room.PointAt(place) - _room.Middle());
        _isHolding = glm::all(glm::lessThan(away, glm::max(_room.Half(), FingerWidth(place) / 2)));
        if (_isHolding) Others().Sounds->Play(AudioType::RoomPickup);
    }

    void Follow() { _room.MoveTo(_room.PointAt(InputController::ScreenPosition())); }
    float FingerWidth(Vector2 pixel) const {  // on the ship
        const float width = 4 * Engine::Pointers::DragThreshold();
        return glm::distance(_room.PointAt(pixel + Vector2(width, 0)), _room.PointAt(pixel));
    }

    RoomInHand& _room;
    const double _begin = Engine::World::Current().RealTime();
    Vector2 _start;
    const bool _isNext;  // of a series
    bool _isHolding, _isPressed = false, _isAway = false;
    // A second click says nothing until the mouse leaves the shop's button, or the place of the room before.
    bool _isResting;
};

static const char* HintFor(const RoomInHand& room, const Hand& hand) {
    if (!room.HasFreePlace()) return "No place is free: drag it onto a room of its size";
    return hand.IsAwaited() ? "Drag it to its place" : "Put it where it shall stand";
}

// Until the player has put it down. None where it cannot stand.
static Engine::Operation<std::optional<Place>> Carry(Engine::Handle<RoomEntity> room, std::optional<Vector2> grip = {},
                                                     bool isNext = false) {
    PointerTaken taken;
    RoomInHand carried(*room, *ShipMainEntity::OnStage());
    Hand hand(carried, grip, isNext);
    std::optional<PlacingHint> hint;
    const char* const usual = carried.IsNew() && !carried.IsGuided() ? HintFor(carried, hand) : nullptr;
    const char* said = nullptr;
    do {
        const char* const words =
            carried.IsCutOff() ? "Nobody can walk there. It needs a Dumbwaiter or a Passage." : usual;
        if (std::exchange(said, words) != words) {
            hint.reset();
            if (words) hint.emplace(words);
        }
        co_await Engine::NextFrame();
        if (!carried.IsThere() || PointerTaken::IsGivenUp()) co_return std::nullopt;
    } while (!hand.Move(taken));
    if (carried.IsMisplaced() && !hand.IsAway())
        if (auto* const notice = GameScreen::Part<TenvoEngine::NotificationMsgController>())
            notice->ShowMessage(SharedModel::Translate("This room does not fit there."));
    co_return hand.IsAway() ? std::nullopt : carried.PutDown();
}

// ---- A new room ----

// While the guide shows where the first room goes, it has to find its place: it hangs on the pointer again.
static bool MustBePlaced(const SharedModel::RoomDesign& design, const std::optional<Place>& place) {
    return design.RootRoomDesignId == MiningLaser && Others().Guide->GuideShowing() && (!place || place->OccupantId);
}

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
    return CreateRoomEntityWithType(ship, std::move(room), RoomEntityType::BaseRoom);
}

static void Move(int roomId, Place place);

static Engine::Routine Build(const SharedModel::RoomDesign* design, Place place, std::vector<int> reservations) {
    ShipMainEntity& ship = *ShipMainEntity::OnStage();
    RoomEntity& standIn = ship.CreateRoomMainEntityHolder(design->Id, place.Row, place.Column);
    ship.RefreshGridRoomCollision();
    ship.SpawnRoomPlaceParticle(standIn);
    Others().Sounds->Play(AudioType::RoomBuildConfirm);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::PlacePurchasedRoom);
    const auto answer =
        co_await Orvane2::BuyRoom(standIn.RoomId, design->Id, place.Column, place.Row, std::move(reservations));
    if (!answer.IsSuccess && place.OccupantId) Move(*place.OccupantId, place);  // what gave way comes back
    if (!answer.IsSuccess || !answer.Response->Room) co_return;
    co_await Engine::NextFrame();  // its view has come by then
    ShipMainEntity* const now = ShipMainEntity::OnStage();
    RoomEntity* const built = now ? now->GetRoomEntity(answer.Response->Room->Id) : nullptr;
    if (design->IsSingleGrid())  // it is ready at once
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::RoomConstructionEnd, built);
    else if (built && !PointerTaken::IsSo() && !Selection::Picked() && !GameScreen::Current()->HasMenuPanelOpen())
        Selection::Pick(built);
}

static bool MayHaveAnother(const SharedModel::RoomDesign& design) {
    const auto* const entry = SharedModel::RoomDesignPurchase::FindValid(design.RootRoomDesignId);
    return entry && (Player().UserType == SharedModel::UserType::Mission || !entry->IsReachedBy(PlayersShip()));
}

Engine::Routine BuyRoom(const SharedModel::RoomDesign& design, SharedModel::ParseObject cost) {
    TenvoEngine::Theme::PlaySound("Click");
    Selection::Pick(nullptr);
    co_await Engine::Until([] { return !Engine::Input::IsPointerDown(); });  // which pressed the shop's button
    for (bool isFirst = true;; isFirst = false) {
        if (!ShipMainEntity::OnStage()) co_return;  // another scene has come meanwhile
        if (auto* const camera = GameScreen::Part<CameraControllerMain>()) camera->ShowWholeShip();
        static int rooms = 0;  // the first answer must not set free what the next room costs
        SetAside price(cost, fmt::format("BuyRoom-{}", ++rooms));
        const auto record = std::make_shared<SharedModel::Room>();
        record->RoomDesignId = design.Id;
        const Engine::Handle<RoomEntity> view = &ShowLoose(*ShipMainEntity::OnStage(), record);
        Others().Guide->PlayerActionIn(TutorialGuideActionType::ClickShopPurchase);
        std::optional<Place> place;
        do place = co_await Carry(view, {}, !isFirst);
        while (view && MustBePlaced(design, place));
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
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    RoomEntity* const room = ship ? ship->GetRoomEntity(roomId) : nullptr;
    if (room) room->SlideToItsPlace();
}

static void Swap(int roomId, int otherId) {
    const auto swap = [=](Ship& ship) {
        const SharedModel::Room *const room = ship.GetRoom(roomId), *const other = ship.GetRoom(otherId);
        const bool areThere = room && other && ship.FindRoomLayout(roomId) && ship.FindRoomLayout(otherId);
        return areThere && ship.SwapRoomLayout(*room, *other);  // another device may have taken one away
    };
    if (!swap(PlayersShip())) return;
    Others().Sounds->Play(AudioType::RoomBuildConfirm);
    if (auto* const other = dynamic_cast<RoomMainEntity*>(ShipMainEntity::OnStage()->GetRoomEntity(otherId)))
        other->MakeRoom();
    UndoIfRefused(SwapRoom(roomId, otherId), swap, {roomId, otherId});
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
    UndoIfRefused(MoveRoom(roomId, place.Row, place.Column, !layout), [=](Ship& now) { moveTo(now, column, row); },
                  {roomId});
}

Engine::Routine CarryRoom(int roomId, Vector2 grip) {
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    RoomEntity* const room = ship ? ship->GetRoomEntity(roomId) : nullptr;
    if (!room || IsForbidden(&SharedModel::AlliancePermissions::canMoveRoom)) co_return;
    Selection::Pick(nullptr);
    TenvoEngine::Theme::PlaySound("RoomSelection");
    const std::optional<Place> place = co_await Carry(room, grip);
    if (place && place->OccupantId) Swap(roomId, *place->OccupantId);
    else if (place) Move(roomId, *place);
    SettleDown(roomId);
}

Engine::Operation<bool> PlaceStoredRoom(int roomId) {
    const std::vector<std::shared_ptr<SharedModel::Room>> stored = PlayersShip().InventoryRooms();
    const auto found = std::ranges::find(stored, roomId, &SharedModel::Room::Id);
    if (found == stored.end() || !ShipMainEntity::OnStage()) co_return false;
    Selection::Pick(nullptr);
    TenvoEngine::Theme::PlaySound("RoomSelection");
    const Engine::Handle<RoomEntity> view = &ShowLoose(*ShipMainEntity::OnStage(), *found);
    const std::optional<Place> place = co_await Carry(view);
    if (view) view->Object().Destroy();
    if (!place || (place->OccupantId && !co_await StoreRoom(*place->OccupantId))) co_return false;
    Move(roomId, *place);
    co_await Engine::NextFrame();  // its view has come by then
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (auto* const room = dynamic_cast<RoomMainEntity*>(ship ? ship->GetRoomEntity(roomId) : nullptr))
        room->Slide(true);
    co_return true;
}

}  // namespace Orvane2::Deeds
