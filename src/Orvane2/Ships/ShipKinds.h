#pragma once
#include "Engine/Physics/Physics.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"

// Ships of the smaller scenes.
namespace Orvane2 {

// Another player's ship, with its rooms and its crew.
class ShipInspectEntity : public ShipBaseEntity {
public:
    COMPONENT

protected:
    void LoadRoom() override;
    void LoadCharacter() override;
};

// Builders are seen there while they work, but never in a room that stands at once where it is new.
class RoomInspectEntity : public RoomEntity {
public:
    bool ConstructingState() const override;
    COMPONENT
};

// One that stands for its picture: its rooms, without crew and without the lines of its cells.
class ShipLayoutCaptureEntity : public ShipBaseEntity {
public:
    COMPONENT

protected:
    void LoadRoom() override;
};

class RoomCaptureEntity : public RoomEntity {
public:
    void InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) override;
    COMPONENT
};

// A hull that can be had, without anything in it: its free cells are open.
class ShipYardEntity : public ShipBaseEntity {
public:
    void InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy = false) override;
    COMPONENT
};

// The first ships that a new player can choose from. The numbers are hull designs.
ENUM(DefaultShipEnum, Pirate = 5, Federation = 6, Zelvari = 7, Gray = 8)

// One of them, as it lies in the harbour: closed, and in the colours of its people.
class ShipLobbyEntity : public ShipBaseEntity {
public:
    DefaultShipEnum shipType = DefaultShipEnum::Federation;
    Engine::Handle<Engine::Object> zoomInTransform;  // where the camera goes when it is chosen
    Engine::Handle<Engine::Collider> zone;           // before it, on the pier; only the player counts

    void UpdateShipAlpha(float alpha);
    Core::Event<const std::shared_ptr<SharedModel::Ship>&> LocalPlayerEnterZoneDelegate;
    Core::Event<> LocalPlayerExitZoneDelegate;

    void OnStart() override;
    COMPONENT

protected:
    void LoadShipSkinTextures() override;
};

}  // namespace Orvane2
