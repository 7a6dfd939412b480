#pragma once
#include "Core/Event.h"
#include "Core/OrderedMap.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Routine.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Ships/GameEntity.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "Orvane2/Ships/ShipLifts.h"
#include "Orvane2/Ships/ShipSkins.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/RoomTypes.h"

namespace Engine {
class LayeredPicture;
}

namespace SharedModel {
struct Character;
struct Room;
struct Ship;
struct ShipSkinDesign;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityBase;
class RoomEntity;
class ShipDoors;
class ShipEffectsController;
enum class RoomEntityType;

// A ship in a scene, made from its record: the hull, the grid, a view for each room and each of the crew. Each scene
// has a kind of its own, which says what stands in it.
class ShipBaseEntity : public GameEntity {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::LayeredPicture> model;  // the hull; its upper left cell begins at the picture's origin
    Engine::Handle<ShipGridEntity> gridEntity;
    Engine::Handle<ShipDoors> doors;
    Engine::Handle<Engine::Object> roomLayer, characterLayer, exteriorLayer;
    Engine::Handle<Engine::BoxCollider> clickDetector;         // before the rooms, while the hull is closed
    Engine::Handle<Engine::Object> shipCameraFollowTransform;  // what cameras look at

    // Everything stands when it returns. The event comes later, so that whoever made the ship can still listen.
    virtual void InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy = false);
    Core::Event<ShipBaseEntity&> ShipLoadedCompletelyDelegate;

    const std::shared_ptr<SharedModel::Ship>& ShipModel() const { return _shipModel; }
    // Another record of the same ship; nothing is built anew.
    void UpdateShipModel(std::shared_ptr<SharedModel::Ship> ship);
    bool IsEnemy() const { return _isEnemy; }
    float Width() const override;
    float Height() const override;
    Engine::Vector3 ShipForward() const;  // a mirrored ship points the other way

    // ---- The hull ----
    // All that is drawn of it, below the ship.
    const Engine::Rectangle& HullFrame() const { return _hullFrame; }
    // How far its outside is closed over the rooms, from 0 to 1, with what stands there. The camera fades it.
    float SideAlpha() const { return _sideAlpha; }
    void SetSideAlpha(float alpha);
    // Rooms and crew are not drawn while nobody could see them. They live on.
    void EnableOptimiseSceneObjectVisualOnShip(bool enable);
    // Paints the ship, or takes the paint off for null; with an animation a light brings the new look.
    void UpdateShipSkin(const SharedModel::ShipSkinDesign* skin, bool animation = false);
    void ShowOwnSkin();  // after another one was tried out
    const SharedModel::ShipSkinDesign* ShownSkin() const { return _skin; }
    // How a thing on the ship is painted; null as it is drawn.
    std::shared_ptr<Engine::Material> SkinFor(TileableObjectType type) const { return SkinMaterial(_skin, type); }
    Orvane2::ShipEffectsController* ShipEffectsController() const;  // its engine
    // The hull flies in from the left and opens its rooms. False for a ship without a hull.
    Engine::Operation<bool> Ani_PlayForwardsAnimation(double duration, float distance);

    // ---- Rooms and crew, in the order in which they came ----
    std::vector<RoomEntity*> RoomEntities() const;
    RoomEntity* GetRoomEntity(int roomId) const;
    std::vector<RoomEntity*> GetRoomEntityOfType(SharedModel::RoomType type) const;
    void AddRoomEntity(RoomEntity& room);
    void RemoveRoomEntity(int roomId) { _roomEntitiesDic.Erase(roomId); }
    std::vector<CharacterEntityBase*> CharacterEntities() const;
    CharacterEntityBase* GetCharacterEntity(int characterId) const;
    void AddCharacterEntity(CharacterEntityBase& character);  // takes the place of the same character's older view
    void RemoveCharacterEntity(int characterId) { _characterEntityDic.Erase(characterId); }

    // Tells the grid which cells are covered, after rooms were placed, moved or taken. The lifts and doors follow.
    void RefreshGridRoomCollision();
    RoomEntity* GetRoomEntityBaseTouchOrMousePosition() const;  // below the pointer
    RoomEntity* GetRoomEntityBaseGridPoint(Engine::Vector3 gridPoint) const;

    // ---- What all rooms do at once ----
    // With force, first finds out anew which rooms touch. Those without air also darken for a moment.
    void RefreshOxygenWarningForAllRoomEntities(bool pureRefresh, bool withEffect = true);
    void EnableRoomFadeOverlaySprite(bool enable);
    void FlipAllRoomUiOverlay(bool enable);

    // ---- Stores and lifts ----
    // How full the ship's stock of minerals or gas is, from 0 to 1; rooms that store it show that.
    float StorageFill(SharedModel::ItemType resource) const;
    Core::Event<SharedModel::ItemType> StorageChanged;
    // A room has another picture: it gets the ship's paint, and a shaft its lift.
    void OnRoomModelSpawned(RoomEntity& room);
    // Where a battle sees the lift, from the lower left corner of the ship. False when the room is in no shaft.
    bool CallElevatorToRoom(const RoomEntity& liftRoom, Engine::Vector2 position) const;

    void OnStart() override { ShipLoadedCompletelyDelegate(*this); }
    COMPONENT

    // ---- Named, but read by nobody ----
    const ShipLifts& LiftShafts() const { return _lifts; }

protected:
    void LoadAll();  // the hull and everything in it, anew
    virtual void LoadShipModel();
    virtual void LoadRoom() {}
    virtual void LoadCharacter() {}
    virtual void LoadShipSkinTextures();
    virtual void OnShipModelUpdated();                                    // the record has changed
    std::vector<std::shared_ptr<SharedModel::Room>> PlacedRooms() const;  // those within the hull
    void LoadRooms(RoomEntityType type);                                  // a view for each of them

    std::shared_ptr<SharedModel::Ship> _shipModel;
    bool _isEnemy = false;
    ModelUpdateTracker _modelUpdateTracker{*this};

private:
    Engine::Vector3 HullPosition() const;
    void ShowRooms();
    void WatchStock();
    void Paint();
    void Paint(RoomEntity& room);

    Core::OrderedMap<int, Engine::Handle<RoomEntity>> _roomEntitiesDic;
    Core::OrderedMap<int, Engine::Handle<CharacterEntityBase>> _characterEntityDic;
    ShipLifts _lifts;
    // What it shows, which may be a paint that the player tries out, and what its record says.
    const SharedModel::ShipSkinDesign *_skin = nullptr, *_ownSkin = nullptr;
    float _sideAlpha = 0;
    bool _visualOptimisationEnabled = false;
    Engine::Rectangle _hullFrame;
};

enum class ShipEntityType { Base, Main, Battle, Lobby, Inspect, ShipLayoutCapture };

// From the template of its kind, "Ships/Main" for the first scene.
ShipBaseEntity& CreateShipByType(ShipEntityType type, std::shared_ptr<SharedModel::Ship> ship,
                                 Engine::Object& container, bool isEnemy = false);

}  // namespace Orvane2
