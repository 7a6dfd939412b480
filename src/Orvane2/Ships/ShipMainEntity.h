#pragma once
#include <set>

#include "Engine/Effects/Feedback.h"
#include "Orvane2/Ships/ConstructionDrones.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "Orvane2/Ships/ShipUpgradeProgressBar.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
struct RoomLayout;
enum class ResourceType : int;
}  // namespace SharedModel

namespace Orvane2 {

class RoomPathOverlayEffect;
class RoomSelectionEffectController;

// The signed-in player's own ship, at home: rooms are built, moved and emptied here.
class ShipMainEntity : public ShipBaseEntity, public TenvoEngine::INotification {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::FeedbackPlayer> feedbackRoomPlacementFeedback;
    Engine::Handle<Orvane2::DroneEntityController> droneEntityController;
    Engine::Handle<ShipUpgradeProgressBar> upgradeProgressBar;
    Engine::Handle<RoomPathOverlayEffect> oxygenPathEffect;
    Engine::Handle<RoomSelectionEffectController> selectionEffect;  // around the room in the player's hand

    static ShipMainEntity* OnStage() { return _onStage.TryGet(); }  // null where the player is not at home
    void InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy = false) override;
    Orvane2::DroneEntityController* DroneEntityController() const { return droneEntityController.TryGet(); }

    // ---- Building ----
    // The view of a room that came into the ship, once.
    RoomEntity& CreateRoomMainEntity(std::shared_ptr<SharedModel::Room> room);
    // A stand-in for a room that is being bought, with its view.
    RoomEntity& CreateRoomMainEntityHolder(int roomDesignId, int row, int column);
    // What one feels and sees where a room was put down.
    void PlayRoomPlacementEffect(const RoomEntity& room);
    void SpawnRoomPlaceParticle(const RoomEntity& room);
    RoomEntity* GetRoomWithShortestConstructionTime() const;  // null when nothing is built

    // ---- Oxygen ----
    // Cells by which a room would touch those that have oxygen; a cell may come more than once.
    std::vector<ShipGridCell*> GetAvailableOxygenSlot(const RoomEntity& target) const;
    // Those that the room would cover beside a free cell, the upper left one first; none where it does not fit.
    std::vector<ShipGridCell*> IsPositionFitTheRoom(const ShipGridCell& cell, bool isLeft,
                                                    const RoomEntity& target) const;
    // In the next frame: the way that the oxygen takes to the room, or its warning.
    void DisplayOxygenRoomPath(const SharedModel::RoomLayout& layout);

    // ---- What the rooms have produced ----
    void CollectAllResources(bool animate, bool serverCall);
    void CollectAllResources(SharedModel::ResourceType resource, bool animate);

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnWake() override;
    void OnDestroy() override;
    COMPONENT

protected:
    void LoadRoom() override;
    void LoadCharacter() override;
    void OnShipModelUpdated() override;

private:
    struct Place {
        int RoomId, DesignId, Column, Row;
        bool operator==(const Place&) const = default;
    };

    std::vector<Place> Places() const;
    void FollowLayout();
    void FollowCrew();
    void TellWhatIsCutOff();
    void ShowOxygenRoomPath(int roomId);
    void RefreshOxygenAfter(const RoomEntity& room, TenvoEngine::NotificationType type);
    Engine::Routine UpdateCharactersOxygenConnected();
    void ShowUpgrade();

    inline static Engine::Handle<ShipMainEntity> _onStage;
    int _shownDesignId = 0;
    std::vector<Place> _placedRooms;              // when it last followed
    std::set<int> _openRooms;                     // that the crew could walk into by then
    std::optional<Core::DateTime> _shownUpgrade;  // when the one that is shown began
};

}  // namespace Orvane2
