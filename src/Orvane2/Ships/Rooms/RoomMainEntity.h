#pragma once
#include "Engine/Effects/Feedback.h"
#include "Engine/Effects/Particles.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Ships/Carriable.h"
#include "Orvane2/Ships/Rooms/ItemResourceEntity.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomWidgets.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
struct Research;
}

namespace Orvane2 {

class OxygenOverlayController;
class RoomAmmoRefillUiController;

// A room of the player's ship at home. It follows its record by itself: whoever changes that has nothing to tell.
class RoomMainEntity : public RoomEntity, public Carriable, public TenvoEngine::INotification {
public:
    // ---- Of the template ----
    Engine::Handle<TimeStampView> timeStamp;  // until it is built
    Engine::Handle<RoomProgressBarUi> progressBarUi;
    Engine::Handle<RoomWarningOverlayUi> roomWarningBannerOverlayUi;
    Engine::Handle<OxygenOverlayController> oxygenOverlayController;
    Engine::Handle<RoomAmmoRefillUiController> roomAmmoRefillUiController;
    Engine::Handle<ItemResourceEntity> resourceItem;
    Engine::Handle<Engine::FeedbackPlayer> collectFeedback;

    void InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) override;

    bool HasExterior() const override { return !ConstructingState(); }
    void PlayNonOxygenConnectedStateEffect() override;
    void SetSelected(bool selected) override;
    void SlideToItsPlace() override;
    void Slide(bool isMoved);  // from where it is seen
    void MakeRoom();           // for another one, which comes down here: it is at its new place at once

    // ---- What it makes ----
    void CheckRoomResources() override;  // begins all that a finished room does, as its record stands
    Engine::Object* ResourceObject() const override;
    // The ship has it at once; the server is told unless somebody else tells it.
    void CollectResources(bool animate, bool notifyServer) override;

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    GameEntity& Picked() override { return *this; }
    bool CanBePicked() const override { return Room && !Room->Locked(); }
    bool CanBeCarried() const override { return RoomLayout(); }
    bool DragLetsGoOfOthers() const override { return true; }
    void Carry(Engine::Vector2 grip) override;

    // What its record says of its place, its picture and its timers.
    struct Look {
        int DesignId = 0, Column = 0, Row = 0;
        SharedModel::RoomStatus Status{};
        std::optional<Core::DateTime> ConstructionEnd, AmmoEnd;
        bool HasAmmo = false;
        std::vector<int> Modules;
        bool operator==(const Look&) const = default;
    };
    Look LookOfRecord() const;
    void FollowRecord();
    void Settle();  // it was put down, or let go
    void RefreshUpgradableIconDisplay();

    // ---- Construction ----
    void StartRoomConstructionTimer();
    void StopRoomConstructionTimer();
    void PlayDustLoopEffect();
    Engine::Routine CountDown();
    Engine::Routine EndConstruction();
    void TakeNewDesign();
    void ConstructionFinished(bool isCancelled);

    // ---- Production ----
    bool IsFinished() const { return RoomLayout() && !ConstructingState(); }
    Engine::Routine GenerateResources();
    void ShowResources();
    void ShowCollected(SharedModel::ItemType type, int quantity, bool animate);
    Engine::Routine ManufactureCapacity();

    // ---- Research ----
    void StartResearchValidation();
    Engine::Routine FollowResearch(std::shared_ptr<SharedModel::Research> research);
    void HideWarningBanner() { roomWarningBannerOverlayUi->Object().SetActive(false); }

    // ---- Ammunition ----
    int BuiltAmmo() const;
    void StartAmmoValidation();
    Engine::Routine FollowAmmo();

    Look _shown;
    ModelUpdateTracker _modelUpdateTracker{*this};
    Engine::Routine _construction, _resources, _capacity, _research, _ammo;
    Engine::Tween _slide;
    int _sound = 0;  // of the work in it
    Engine::Handle<Engine::Object> _dust;
    bool _hasCollectedResourceOnce = false;
};

}  // namespace Orvane2
