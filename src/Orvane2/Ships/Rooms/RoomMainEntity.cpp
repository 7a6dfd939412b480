#include "Orvane2/Ships/Rooms/RoomMainEntity.h"

#include "Engine/Effects/EffectPool.h"
#include "Engine/Effects/Particles.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Effects/RoomShaderController.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomAmmoRefillUiController.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/DesignManagers/RoomManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::RoomStatus;
using TenvoEngine::NotificationController;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(RoomMainEntity, RoomEntity)
    MEMBERS(timeStamp, progressBarUi, roomWarningBannerOverlayUi, oxygenOverlayController, roomAmmoRefillUiController)
    MEMBERS(resourceItem, collectFeedback)
END

// What the guide may point at.
static void Mark(RoomMainEntity& room) {
    using enum TutorialGuideActionType;
    const int kind = SharedModel::OrBlank(room.RoomDesign()).RootRoomDesignId;
    const GuideRequireObjectConfig followed{.OnUI = false, .CameraMoveToFocus = true, .IndicatorFollowObject = true};
    if (kind == SharedModel::Constant::BEDROOM_ROOT_DESIGN_ID) {
        AddGuideRequireObject(room.Object(), SelectBedroom, TargetPosition::Left,
                              GuideRequireObjectConfig::WorldCamMoveFollowConfig);
        AddGuideRequireObject(room.Object(), BedroomUpgradingHighlight, TargetPosition::Left, followed)
            .GenericActionIn = true;
    }
    if (kind == MiningLaser) {
        AddGuideRequireObject(room.Object(), DragCrewToMiningLaser, TargetPosition::Left,
                              {.OnUI = false, .InputGuideObject = InputGuideObject::ShipEmptySpace});
        AddGuideRequireObject(room.resourceItem->Object(), CollectMiningLaserMineral, TargetPosition::Left, followed);
    }
}

void RoomMainEntity::InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) {
    RoomEntity::InitializeRoom(std::move(room), ship);
    ArrangeModules();
    _shown = LookOfRecord();
    _modelUpdateTracker.AddTracker(Room, [this] { FollowRecord(); });
    _modelUpdateTracker.AddTracker(ship.ShipModel(), [this] { FollowRecord(); });  // which holds the layout
    for (const auto& item : SharedModel::Each(ship.ShipModel()->Items))
        if (item.get() == ship.ShipModel()->MineralOvItem() || item.get() == ship.ShipModel()->GasOvItem())
            _modelUpdateTracker.AddTracker(item, [this] { RefreshUpgradableIconDisplay(); });
    roomAmmoRefillUiController->ClickAction.Add([this] { Deeds::RushAmmoQueue(Room->Id); });
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::RoomHpBar);
    RefreshUpgradableIconDisplay();
    if (ConstructingState()) StartRoomConstructionTimer();
    Mark(*this);
}

// A hidden ship does nothing; its rooms go on from their records.
void RoomMainEntity::OnEnable() {
    if (auto* const bus = NotificationController::Instance()) bus->RegisterNotification(*this);
    if (!Room) return;
    if (ConstructingState()) StartRoomConstructionTimer();
    else CheckRoomResources();
}

void RoomMainEntity::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
    Others().Sounds->Stop(_sound);
}

std::span<const NotificationType> RoomMainEntity::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ResearchAdd, NotificationType::AmmoUpdate,
                                                 NotificationType::RearmAmmoUpdate, NotificationType::AmmoRushComplete};
    return types;
}

void RoomMainEntity::OnNotificationReceived(NotificationType type, const std::any&) {
    if (!Room) return;
    if (type == NotificationType::ResearchAdd) StartResearchValidation();
    else StartAmmoValidation();
}

// ---- The record ----

RoomMainEntity::Look RoomMainEntity::LookOfRecord() const {
    const SharedModel::RoomLayout* const place = RoomLayout();
    if (!place) return {Room->RoomDesignId};
    std::optional<Core::DateTime> ammoEnd;
    if (place->AmmoLayout) ammoEnd = place->AmmoLayout->ManufactureEndAt;
    std::vector<int> modules;
    for (const SharedModel::ItemLayout& module : place->ItemLayouts) modules.push_back(module.Id);
    return {Room->RoomDesignId,         place->Column, place->Row,      place->RoomLayoutStatus,
            place->ConstructionEndDate, ammoEnd,       BuiltAmmo() > 0, std::move(modules)};
}

void RoomMainEntity::FollowRecord() {
    if (!RoomLayout()) return;  // it left the ship, which takes its view away
    const Look now = LookOfRecord(), before = std::exchange(_shown, now);
    const bool isConstructing = ConstructingState(), wasConstructing = before.Status != RoomStatus::Normal;
    if (now.DesignId != before.DesignId || isConstructing != wasConstructing)
        builder->ChangeRoomModel(*this, SharedModel::OrBlank(RoomDesign()), isConstructing);
    const bool isMoved = now.Column != before.Column || now.Row != before.Row;
    if (isMoved || now.DesignId != before.DesignId) {
        Slide(isMoved);
        shipEntity->RefreshGridRoomCollision();
    }
    if (now.Modules != before.Modules || now.DesignId != before.DesignId) ArrangeModules();
    if (isConstructing) {
        if (!wasConstructing || now.ConstructionEnd != before.ConstructionEnd) StartRoomConstructionTimer();
    } else if (wasConstructing) {
        ConstructionFinished(before.Status == RoomStatus::Upgrading && now.DesignId == before.DesignId);
    } else if (now.AmmoEnd != before.AmmoEnd || (now.HasAmmo != before.HasAmmo && !_ammo.IsRunning())) {
        StartAmmoValidation();
    }
    if (!isConstructing && ResourceObject()) ShowResources();  // another device may have taken them
    if (Room->RoomType() == SharedModel::RoomType::Research && !_research.IsRunning() &&
        SharedModel::ResearchManager::GetFirstResearchingResearch())
        StartResearchValidation();  // it was begun on another device
    RefreshUpgradableIconDisplay();
}

// There is a better room of its kind, and the player could have it now.
void RoomMainEntity::RefreshUpgradableIconDisplay() {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    const SharedModel::RoomDesign* const next = design.NextUpgradeRoomDesign();
    const bool isOffered = next && IsFinished() &&
                           shipEntity->ShipModel()->HasEnoughItems(next->UpgradeCostParseObject()) &&
                           SharedModel::RoomManager::CanBeUpgraded(*Room);
    room3dOverlay->EnableUi(design, Room3dOverlayFlag::UpgradableIcon, isOffered && !design.IsSingleGrid());
}

void RoomMainEntity::PlayNonOxygenConnectedStateEffect() { oxygenOverlayController->AnimatePingPongTransparent(); }

// ---- In the player's hand ----

static ShipMainEntity& HomeShip(RoomEntity& room) { return dynamic_cast<ShipMainEntity&>(*room.shipEntity); }

void RoomMainEntity::SetSelected(bool selected) {
    RoomEntity::SetSelected(selected);
    HomeShip(*this).selectionEffect->HighlightRoomEntity(selected ? this : nullptr, RoomSelectionEffectState::Idle,
                                                         FadeSpriteStyleEnum::RoomSelected);
    HomeShip(*this).gridEntity->EnableGridBlockPlaceHolder(!selected);
    if (!selected && RoomLayout()) return SlideToItsPlace();
    for (const auto& person : friendlyCharactersInRoom)
        if (person) person->EnableWanderAround(!selected);
}

void RoomMainEntity::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    const bool wasPicked = Selection::Picked() == this;
    Carriable::OnPointer(action, event);
    if (action != Engine::PointerAction::BeginDrag && wasPicked && !Selection::Picked())
        TenvoEngine::Theme::PlaySound("error");
}

void RoomMainEntity::Carry(Engine::Vector2 grip) { Deeds::CarryRoom(RoomId, grip); }

void RoomMainEntity::SlideToItsPlace() { _slide.IsRunning() ? Settle() : Slide(false); }

// Everybody keeps their place in it, and its work begins anew.
void RoomMainEntity::Settle() {
    for (const auto& person : friendlyCharactersInRoom)
        if (person) person->UpdateOriginalTargetPosition(true, true, true);
    if (Object().IsActive()) CheckRoomResources();
}

// It rises over the others on its way, and comes down with a thud. Where it belonged before, it stands at once.
void RoomMainEntity::Slide(bool isMoved) {
    if (!RoomLayout()) return;  // taken away in this very frame: the view goes, too
    constexpr double Half = 0.15;
    constexpr float Height = 45;
    const Engine::Vector3 from = Object().Placement().Position, before = LocalPosition();
    UpdateRoomPositionBaseOnTargetShipLayout();
    const Engine::Vector3 to = LocalPosition();
    if (Selected()) HomeShip(*this).selectionEffect->SetPosition(Object().WorldPosition());
    Settle();
    if (before == to && !isMoved && !_slide.IsRunning()) return;
    Object().SetPosition(from);
    _slide.Stop();
    _slide = Engine::Tween::Position(Object(), to - Engine::Vector3(0, 0, Height), Half);
    _slide.Ease(Engine::Easing::StrongOut).OnComplete([this, to] {
        _slide = Engine::Tween::Position(Object(), to, Half);
        _slide.Ease(Engine::Easing::StrongIn).OnComplete([this] {
            HomeShip(*this).PlayRoomPlacementEffect(*this);
            Others().Sounds->Play(AudioType::RoomBuildConfirm);
            HomeShip(*this).SpawnRoomPlaceParticle(*this);
            NotificationController::Instance()->SendNotification(NotificationType::RoomMoveEnd,
                                                                 static_cast<RoomEntity*>(this));
        });
    });
}

void RoomMainEntity::MakeRoom() {
    _slide.Stop();
    _shown = LookOfRecord();
    UpdateRoomPositionBaseOnTargetShipLayout();
    Settle();
    shipEntity->ShipModel()->GenerateConnectedRooms(true);
    NotificationController::Instance()->SendNotification(NotificationType::RoomMoveEnd, static_cast<RoomEntity*>(this));
}

// ---- Construction ----

void RoomMainEntity::StartRoomConstructionTimer() {
    StopRoomConstructionTimer();
    for (Engine::Routine* const work : {&_resources, &_capacity, &_research, &_ammo}) work->Stop();
    progressBarUi->Object().SetActive(false);
    roomAmmoRefillUiController->UpdateState(RoomButtonDisplayState::None);
    HideWarningBanner();
    _construction = CountDown();
}

void RoomMainEntity::StopRoomConstructionTimer() {
    _construction.Stop();
    if (_dust) Engine::EffectPool::Release(*std::exchange(_dust, nullptr));
    Others().Sounds->Stop(_sound);
    room3dOverlay->RemoveUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::ConstructionBanner);
    timeStamp->Object().SetActive(false);
}

void RoomMainEntity::PlayDustLoopEffect() {
    _dust = &Engine::EffectPool::Take("Effects/RoomBuild", Object());
    _dust->Get<Engine::ParticleSystem>()->Area = {Width() * 0.8f, Height() * 0.3f, 0};
}

Engine::Routine RoomMainEntity::CountDown() {
    PlayDustLoopEffect();
    _sound = Others().Sounds->Play(AudioType::RoomBuildInProgress, true);
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::ConstructionBanner);
    timeStamp->Object().SetActive(!SharedModel::OrBlank(RoomDesign()).IsSingleGrid());
    const auto remaining = [this] { return Room->ConstructionTimeRemaining(*shipEntity->ShipModel()); };
    for (double seconds = remaining(); seconds > 0; seconds = remaining()) {
        timeStamp->UpdateUIWithString(SharedModel::SharedManager::ConvertTimeToString(
            static_cast<int>(seconds), SharedModel::TimeFormat::Suffix, true));
        co_await Engine::Wait(1);
    }
    timeStamp->Object().SetActive(false);
    if (Room->Id > 0) EndConstruction();  // the server does not know a room that is being bought
}

// The player need not wait for the server. Its clock may be a little behind: then its answer still has the builders.
Engine::Routine RoomMainEntity::EndConstruction() {
    TakeNewDesign();
    co_await RefreshRoomState(Room->Id);
    TakeNewDesign();
}

void RoomMainEntity::TakeNewDesign() {
    if (!ConstructingState() || Room->ConstructionTimeRemaining(*shipEntity->ShipModel()) > 0) return;
    if (const SharedModel::RoomDesign* const design = Room->UpgradeToRoomDesign()) Room->RoomDesignId = design->Id;
    Room->ManufactureStartDate = SharedModel::SharedManager::CurrentTime();
    shipEntity->ShipModel()->SetRoomLayoutStatus(Room->Id, RoomStatus::Normal, {});
    Room->RaiseVersion();
}

void RoomMainEntity::ConstructionFinished(bool isCancelled) {
    StopRoomConstructionTimer();
    if (isCancelled) Others().Sounds->Play(AudioType::RoomBuildDenied);
    Others().Sounds->Play(AudioType::RoomBuildComplete);
    if (Selected()) Selection::Pick(nullptr);
    CheckRoomResources();
    if (isCancelled) return;
    constexpr Engine::Color Lamplight(0.55f, 0.36f, 0.14f);
    if (Engine::Object* const shown = builder->Model())
        Object().Get<RoomShaderController>()->HighlightRoomWithColor(*shown, Lamplight);
    NotificationController::Instance()->SendNotification(NotificationType::RoomConstructionEnd,
                                                         static_cast<RoomEntity*>(this));
}

}  // namespace Orvane2
