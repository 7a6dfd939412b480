#pragma once
#include <any>
#include <span>

#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace TenvoEngine {

ENUM(NotificationType, UserMissionDataUpdate = 0, ResearchAdd = 1, ResearchComplete = 2, AmmoUpdate = 3,
     RearmAmmoUpdate = 4, AmmoRushComplete = 5, RoomMoveStart = 6, RoomMoveEnd = 7, RoomConstructionEnd = 8,
     RoomRemove = 9, BattleGraphicMirroredOn = 10, BattleGraphicMirroredOff = 11, BattleMissileSelectionPanelOpen = 12,
     BattleMissileSelectionPanelClose = 13, BattleAmmoAssignedByAI = 14, BattleAmmoAssignedByUser = 15,
     BattleAmmoConsumed = 16, BattleSplitScreenOn = 17, BattleSplitScreenOff = 18, PaintShopShipSkinSelected = 19,
     PaintShopShipSkinSaved = 20, PaintShopShipSkinBuy = 21, PaintShopShipSkinBuyComplete = 22,
     PaintShopShipSkinApplied = 23, BattleAimTargetUpdate = 24, ShipUpgradeComplete = 25, ItemRemoved = 26,
     NewItemAdded = 27, CurrentItemUpdated = 28, ItemSoldSuccessfully = 29, IAPProcessing = 30, IAPIdle = 31,
     PlanetMissionContentShow = 32, PlanetMissionContentClose = 33, FullScreenPanelOpen = 34, FullScreenPanelClose = 35,
     SocialPanelOpen = 36, SocialPanelClose = 37, ShipTravelRequestComplete = 38, ShipStartTravelling = 39,
     ShipFinishTravelling = 40, GalaxyPreStateChange = 41, GalaxyPostStateChange = 42, SystemMissionClicked = 43,
     SystemTaskMissionIndicatorClicked = 44, SystemMissionIndicatorClicked = 45, GalaxyMissionClicked = 46,
     TrainingFinish = 47, TrainingStart = 48, SaleBuySuccessfully = 49, AllianceUpdate = 50, GameSettingUpdate = 51,
     BattleFilterShown = 52, BattleFilterHidden = 53, FriendUpdate = 54, FriendRejectFriend = 55,
     FriendAcceptFriend = 56, BattleRoomActionControlFocusOn = 57, BattleRoomActionControlFocusOff = 58,
     BattleOutOfPower = 59)

struct INotification {
    virtual ~INotification() = default;
    // The same ones at every call: they are asked for again when the listener leaves.
    virtual std::span<const NotificationType> ListenNotificationTypes() const = 0;
    // The payload is a pointer to a record or an object, or a value; its kind follows from the type.
    virtual void OnNotificationReceived(NotificationType type, const std::any& payload) = 0;
};

// Tells listeners of a type at once what happened. A failure of a listener reaches the sender, and those after it are
// not told.
class NotificationController : public SingletonBehaviour<NotificationController> {
public:
    void RegisterNotification(INotification& listener);
    void UnregisterNotification(INotification& listener);
    void UnregisterAllNotification() { _listeners.clear(); }
    void SendNotification(NotificationType type, const std::any& payload = {});
    COMPONENT

private:
    Core::OrderedMap<NotificationType, std::vector<Engine::Handle<INotification>>> _listeners;
};

// A component that listens while it is enabled.
class TenvoBehaviour : public Engine::Component, public INotification {
public:
    std::span<const NotificationType> ListenNotificationTypes() const override { return {}; }
    void OnNotificationReceived(NotificationType type, const std::any& payload) override {}
    void OnEnable() override;
    void OnDisable() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

}  // namespace TenvoEngine
