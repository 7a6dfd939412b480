#include "Orvane2/Ships/ShipBaseEntity.h"

#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE_COMPONENT(ShipBaseEntity, GameEntity)
    MEMBERS(model, gridEntity, roomLayer, characterLayer, exteriorLayer, clickDetector, shipCameraFollowTransform)
END

ShipBaseEntity& CreateShipByType(ShipEntityType type, std::shared_ptr<SharedModel::Ship> ship,
                                 Engine::Object& container) {
    static constexpr std::string_view templates[] = {"Base", "Main", "Battle", "Lobby", "Inspect", "ShipLayoutCapture"};
    const std::string name = "Ships/" + std::string(templates[static_cast<size_t>(type)]);
    ShipBaseEntity& view = *Engine::Template::Load(name)->Instantiate(&container).Get<ShipBaseEntity>();
    view.InitializeWithShipData(std::move(ship));
    return view;
}

void ShipBaseEntity::InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy) {
    _shipModel = std::move(ship);
    _isEnemy = isEnemy;
    _modelUpdateTracker.AddTracker(_shipModel, [this] { OnShipModelUpdated(); });
    LoadShipModel();
    gridEntity->InitialiseGrid(*this);
    LoadRoom();
    LoadCharacter();
}

void ShipBaseEntity::LoadShipModel() {
    const SharedModel::Asset* const hull = SharedModel::OrBlank(_shipModel->ShipDesign()).AssetDesign();
    model->SetPicture(SharedModel::OrBlank(hull).AssetDesignName);
    const float half = ShipGridCell::GridHalfWidth;  // cells lie around a point beside the middle
    model->Object().SetPosition({half - Width() / 2, Height() / 2 - half, 0});
}

void ShipBaseEntity::LoadRooms(RoomEntityType type) {
    for (RoomEntity* room : RoomEntities()) room->Object().Destroy();
    _roomEntitiesDic.clear();
    for (const std::shared_ptr<SharedModel::Room>& room : SharedModel::Each(_shipModel->Rooms))
        if (_shipModel->FindRoomLayout(room->Id)) AddRoomEntity(CreateRoomEntityWithType(*this, room, type));
    RefreshGridRoomCollision();
    _shipModel->GenerateConnectedRooms(false);
}

void ShipBaseEntity::OnShipModelUpdated() {}

bool ShipBaseEntity::NotOwnedByPlayer() const {
    const auto& own = DataController::Instance()->Ship();
    return !own || own->Id != _shipModel->Id;
}

float ShipBaseEntity::Width() const {
    return ShipGridCell::GridWidth * static_cast<float>(SharedModel::OrBlank(_shipModel->ShipDesign()).Columns);
}
float ShipBaseEntity::Height() const {
    return ShipGridCell::GridWidth * static_cast<float>(SharedModel::OrBlank(_shipModel->ShipDesign()).Rows);
}

Vector3 ShipBaseEntity::ShipForward() const { return Vector3(Object().WorldMatrix()[0]); }

void ShipBaseEntity::SetSideAlpha(float alpha) {
    _sideAlpha = alpha;
    model->SetExterior(alpha);
}

// ---- Rooms and crew ----

template <class T>
static std::vector<T*> Living(const Core::OrderedMap<int, Engine::Handle<T>>& views) {
    std::vector<T*> living;
    for (const auto& [id, view] : views)
        if (T* const found = view.TryGet()) living.push_back(found);
    return living;
}

std::vector<RoomEntity*> ShipBaseEntity::RoomEntities() const { return Living(_roomEntitiesDic); }
RoomEntity* ShipBaseEntity::GetRoomEntity(int roomId) const { return _roomEntitiesDic.Get(roomId).TryGet(); }

std::vector<RoomEntity*> ShipBaseEntity::GetRoomEntityOfType(SharedModel::RoomType type) const {
    std::vector<RoomEntity*> rooms = RoomEntities();
    std::erase_if(rooms, [&](RoomEntity* room) { return SharedModel::OrBlank(room->RoomDesign()).RoomType != type; });
    return rooms;
}

void ShipBaseEntity::AddRoomEntity(RoomEntity& room) { _roomEntitiesDic.Set(room.Room->Id, &room); }

std::vector<CharacterEntityBase*> ShipBaseEntity::CharacterEntities() const { return Living(_characterEntityDic); }
CharacterEntityBase* ShipBaseEntity::GetCharacterEntity(int characterId) const {
    return _characterEntityDic.Get(characterId).TryGet();
}
void ShipBaseEntity::AddCharacterEntity(CharacterEntityBase& character) {
    _characterEntityDic.Set(character.CharacterModel()->Id, &character);
}

RoomEntity* ShipBaseEntity::GetRoomEntityBaseGridPoint(Vector3 gridPoint) const {
    const ShipGridCell* const cell = gridEntity->GetNearestGridAtPoint(gridPoint);
    return cell ? cell->RoomEntity.TryGet() : nullptr;
}

}  // namespace Orvane2
