#include "Orvane2/Battle/Aiming.h"

#include <cmath>
#include <glm/common.hpp>
#include <utility>

#include "Engine/Physics/Physics.h"
#include "Engine/Stage/CameraView.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/PickedFrame.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::PointerAction;
using Engine::Vector2;
using Engine::Vector3;
using SharedModel::TutorialGuideActionType;
using TenvoEngine::Theme;

DESCRIBE_COMPONENT(BattleAim, Engine::Component)
    MEMBERS(line, reticle)
END

DESCRIBE_COMPONENT(BtMinicamRayCaster, Engine::Component)
END

DESCRIBE_COMPONENT(BattleTargetCellController, Engine::Component)
    MEMBERS(highlight)
END

DESCRIBE_COMPONENT(SelectionMenuBattle, Engine::Component)
    MEMBERS(roomMenuPanel, MenuItems)
    ACTION(OnRoomSelectionClicked)
END

// ---- The room below the pointer ----

// A small picture of the scene, which lies there over all else.
static const Engine::CameraView* PictureAt(Vector2 place) {
    const Engine::Object* const top = Engine::Pointers::At(place);
    return top ? top->Get<Engine::CameraView>() : nullptr;
}

// The point between the ships that is seen there, in the scene or in a small picture of it.
static Vector3 PointAt(Vector2 place) {
    const Engine::Object* const top = Engine::Pointers::At(place);
    if (const auto* const picture = PictureAt(place)) {
        const Engine::Ray ray = picture->ScreenPointToRay(place);
        return ray.Origin - ray.Direction * (ray.Origin.z / ray.Direction.z);
    }
    if (top && Engine::Canvas::Of(*top)) return Vector3(INFINITY);  // the display lies over them
    return Vector3(Engine::Pointers::PointOn(*BattleSceneController::Instance()->frontLayer, place), 0);
}

static RoomBattleEntity* TargetAt(Vector2 place) {
    const Vector3 point = PointAt(place);
    for (const ShipBattleEntity* const ship : BattleSceneController::Instance()->AllShips())
        for (RoomEntity* const room : ship->RoomEntities())
            if (room->Room->CanBeTargeted() &&
                room->Object().Rectangle().Contains(Vector2(room->Object().ToLocal(point))))
                return dynamic_cast<RoomBattleEntity*>(room);
    return nullptr;
}

// Framed as long as the pointer is on it, and in a small picture also when it slips off the ship.
struct AimedRoom {
    AimedRoom() = default;
    AimedRoom(const AimedRoom&) = delete;
    ~AimedRoom() { MoveTo(nullptr); }
    void Follow(Vector2 place) {
        const auto* const picture = PictureAt(place);
        const bool wasInPicture = std::exchange(IsInPicture, picture != nullptr);
        const bool isBesideShip = picture && !Engine::Physics::Cast(picture->ScreenPointToRay(place), INFINITY,
                                                                    Engine::LayerMask::Of({"GridLayer"}));
        if (!wasInPicture || !isBesideShip) MoveTo(TargetAt(place));
    }
    void MoveTo(RoomBattleEntity* room) {
        if (room == View.TryGet()) return;
        if (View) View->ShowFrame(0);
        View = room;
        if (room) room->ShowFrame();
    }
    Engine::Handle<RoomBattleEntity> View;
    bool IsInPicture = false;
};

// ---- Orders ----

// Whoever has fallen cannot be picked any more.
static bool CanBePicked(const GameEntity& entity) {
    const auto* const carriable = dynamic_cast<const Carriable*>(&entity);
    return carriable && carriable->CanBePicked();
}

// Weapons do, and the crew.
static bool TakesTarget(const GameEntity& source) {
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(&source);
    return !room || room->Room->CategoryType() == SharedModel::CategoryType::Weapon;
}

bool BattleAim::CanAim(const GameEntity& source) const {
    return BattleSceneController::Instance()->TakesOrders() && TakesTarget(source);
}

static constexpr int Reactor = SharedModel::Constant::REACTOR_ROOT_DESIGN_ID;
static bool IsA(int kind, const RoomEntity& room) { return room.Room->Design().RootRoomDesignId == kind; }

static void Order(const RoomBattleEntity& weapon, const RoomBattleEntity& target) {
    BattleSceneController::Instance()->SetRoomTargetAction(weapon.RoomId, target.RoomId);
    if (IsA(MiningLaser, weapon) && IsA(Reactor, target))
        Others().Guide->PlayerActionIn(TutorialGuideActionType::ChooseTargetForMiningLaser);
}

static void Order(const CharacterEntityBase& person, const RoomBattleEntity& target) {
    BattleSceneController::Instance()->SetCharacterTargetAction(person.CharacterModel()->Id, target.RoomId);
    if (!target.shipEntity->IsEnemy() && IsA(Reactor, target))
        Others().Guide->PlayerActionIn(TutorialGuideActionType::PVPSelectCharacterDestination);
}

static void AimedTargetRoom(const GameEntity& source, RoomBattleEntity& target) {
    constexpr double Shown = 0.5;
    if (!target.Room->CanBeTargeted()) return;
    const auto* const weapon = dynamic_cast<const RoomBattleEntity*>(&source);
    const bool isInReach = !weapon || (target.shipEntity->IsEnemy() && target.Room->DisableCount < 1);
    if (!isInReach) return void(Theme::PlaySound("error"));
    if (weapon) Order(*weapon, target);
    else Order(dynamic_cast<const CharacterEntityBase&>(source), target);
    target.ShowFrame(Shown);
    Theme::PlaySound("locked");
}

void BattleAim::AimPickedAt(RoomBattleEntity& room) {
    const GameEntity* const source = Selection::Picked();
    if (!source || source == &room || PointerTaken::IsSo() || !TakesTarget(*source)) return;
    Selection::Pick(nullptr);
    if (BattleSceneController::Instance()->TakesOrders()) AimedTargetRoom(*source, room);
}

void BtMinicamRayCaster::OnPointer(PointerAction, Engine::PointerEvent& event) {
    if (RoomBattleEntity* const room = TargetAt(event.Place)) GameScreen::Part<IBattleAim>()->AimPickedAt(*room);
}

// ---- A drag ----

void BattleAim::ShowLine(bool isShown) {
    line->Object().SetActive(isShown);
    reticle->SetActive(isShown);
}

// A quick hand moves on after the last frame, and with the mouse also after it has let go.
static Vector2 PlaceOfRelease() {
    for (const Engine::InputEvent& event : Engine::Input::Events())
        if (event.What == Engine::InputEvent::Kind::PointerUp && event.Pointer == 0 && event.Button == 0)
            return glm::clamp(event.Place, Vector2(0), Engine::Canvas::Screen() - 1.0f);
    return InputController::ScreenPosition();
}

Engine::Routine BattleAim::Follow(Engine::Handle<GameEntity> source, Vector2 from) {
    const PointerTaken taken;
    AimedRoom aimed;
    const Engine::Object* const top = Engine::Pointers::At(from);
    const bool isOnShip = !top || !Engine::Canvas::Of(*top);
    ShowLine(true);
    while (Engine::Input::IsPointerDown() && source) {
        const Vector2 place = InputController::ScreenPosition();
        aimed.Follow(place);
        const Vector3 end = Object().ToLocal({place, 0});
        const auto seen = isOnShip ? PlaceOnDisplay(*source, Object()) : std::nullopt;
        line->SetPoints({seen ? seen->Center() : Vector2(Object().ToLocal({from, 0})), Vector2(end)});
        reticle->SetPosition(end);
        co_await Engine::NextFrame();
    }
    ShowLine(false);
    aimed.Follow(PlaceOfRelease());
    const Engine::Handle<RoomBattleEntity> target = aimed.View;
    aimed.MoveTo(nullptr);
    Selection::Pick(nullptr);
    if (source && target && CanBePicked(*source)) AimedTargetRoom(*source, *target);
}

void BattleAim::OnStart() {
    ShowLine(false);
    _picked = Selection::Follow(*this, [] {
        if (dynamic_cast<const CharacterEntityBase*>(Selection::Picked()))
            Others().Guide->PlayerActionIn(TutorialGuideActionType::PVPSelectPlayerCharacter);
    });
    BattleSceneController::Instance()->BattleEnded.Add([](ResultPanelType) { Selection::Pick(nullptr); });
}

// Who falls is let go of.
void BattleAim::Update() {
    const GameEntity* const picked = Selection::Picked();
    if (picked && !CanBePicked(*picked)) Selection::Pick(nullptr);
}

// ---- The cells of the display ----

void BattleTargetCellController::RegisterAimTargetController(BattleTargetAimType aimType, int aimObjectId) {
    _aimType = aimType;
    _aimObjectId = aimObjectId;
}

GameEntity* BattleTargetCellController::Aimed() const {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    if (_aimType == BattleTargetAimType::Character) return scene.GetCharacterEntity(_aimObjectId);
    return scene.GetRoomEntity(_aimObjectId);
}

bool BattleTargetCellController::IsPicked() const {
    const GameEntity* const picked = Selection::Picked();
    return picked && picked == Aimed();
}

bool BattleTargetCellController::IsOn() const {
    return IsPicked() && (_isAiming || _aimType == BattleTargetAimType::Character);
}

void BattleTargetCellController::Update() {
    _isAiming &= IsPicked();
    highlight->SetActive(IsOn());
}

unsigned BattleTargetCellController::HandledActions() const {
    using enum PointerAction;
    return Down | Click | BeginDrag | Drag;
}

void BattleTargetCellController::OnPointer(PointerAction action, Engine::PointerEvent& event) {
    const bool isDragged = action == PointerAction::BeginDrag;
    if ((!isDragged && action != PointerAction::Click) || PointerTaken::IsSo()) return;
    // While the guide speaks, it wants a line drawn from here.
    if (!isDragged && _aimType == BattleTargetAimType::Room && Others().Guide->GuideShowing()) return;
    GameEntity* const aimed = Aimed();
    if (!aimed || !CanBePicked(*aimed)) return;
    _isAiming = isDragged || !IsOn();
    Selection::Pick(_isAiming ? aimed : nullptr);
    IBattleAim& aim = *GameScreen::Part<IBattleAim>();
    if (isDragged && aim.CanAim(*aimed)) aim.Drag(*aimed, event.Start);
}

// ---- Doors ----

static bool HasLearnedToGuardDoors() {
    return SharedModel::RoomDesign::IsResearchFinished(PlayersShip().Researches,
                                                       ConfigAsset<GameConfig>().researchBasicSecurityAccessLevel);
}

// By the sight on its cell.
static bool IsAimed(const RoomBattleEntity& room) {
    const RoomCell* const cell = BattleActionPanelController::OnScreen()->GetRoomSelectionCell(room.RoomId);
    return cell && cell->aim->IsOn();
}

void SelectionMenuBattle::Update() {
    constexpr float HalfClosed = 0.5f;
    GameEntity* const picked = Selection::Picked();
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(picked);
    const bool isInSight = room && BattleSceneUIController::Instance()->IsViewingOwnShip() &&
                           room->shipEntity->SideAlpha() < HalfClosed &&  // it is one of the own ship
                           !IsAimed(*room);
    _isOpen = isInSight && (_isOpen || _seen != picked);
    _seen = picked;
    const bool isShown = _isOpen && !PointerTaken::IsSo() && HasLearnedToGuardDoors();
    roomMenuPanel->SetActive(isShown);
    if (!isShown) return;
    const int current = static_cast<int>(room->Room->OriginalDoorState) - 1;
    for (int i = 0; i < static_cast<int>(MenuItems.size()); ++i) MenuItems[i]->Activate(i == current);
}

void SelectionMenuBattle::OnRoomSelectionClicked(int doorState) {
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(Selection::Picked());
    if (!room) return;
    BattleSceneController::Instance()->SetRoomDoorStateAction(room->RoomId,
                                                              static_cast<SharedModel::DoorState>(doorState));
    Selection::Pick(nullptr);
}

}  // namespace Orvane2
