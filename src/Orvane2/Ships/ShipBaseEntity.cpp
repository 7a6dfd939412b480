#include "Orvane2/Ships/ShipBaseEntity.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Log.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Effects/ShipSkinChangeEffect.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipDoors.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using Engine::Vector3;
using SharedModel::ItemType;
using SharedModel::RoomType;

DESCRIBE_COMPONENT(ShipBaseEntity, GameEntity)
    MEMBERS(model, gridEntity, doors, roomLayer, characterLayer, exteriorLayer, clickDetector,
            shipCameraFollowTransform)
END

static bool IsFinished(const RoomEntity& room) {
    const SharedModel::RoomLayout* const place = room.RoomLayout();
    return place && !place->HasBuilders();
}

ShipBaseEntity& CreateShipByType(ShipEntityType type, std::shared_ptr<SharedModel::Ship> ship,
                                 Engine::Object& container, bool isEnemy) {
    static constexpr std::string_view templates[] = {"Base", "Main", "Battle", "Lobby", "Inspect", "ShipLayoutCapture"};
    const std::string name = "Ships/" + std::string(templates[static_cast<size_t>(type)]);
    ShipBaseEntity& view = Engine::TemplateLink(name)->Instantiate<ShipBaseEntity>(&container);
    view.InitializeWithShipData(std::move(ship), isEnemy);
    return view;
}

void ShipBaseEntity::InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy) {
    _isEnemy = isEnemy;
    UpdateShipModel(std::move(ship));
    LoadAll();
}

void ShipBaseEntity::UpdateShipModel(std::shared_ptr<SharedModel::Ship> ship) {
    _shipModel = std::move(ship);
    _modelUpdateTracker.AddTracker(_shipModel, [this] { OnShipModelUpdated(); });
    WatchStock();
}

void ShipBaseEntity::LoadAll() {
    LoadShipModel();
    LoadShipSkinTextures();
    gridEntity->InitialiseGrid(*this);
    gridEntity->EnableGridRendrer(true);
    gridEntity->EnableGridBlockPlaceHolder(false);  // after another hull it is closed
    gridEntity->EnableGridBlockPlaceHolder(true);
    LoadRoom();
    LoadCharacter();
}

void ShipBaseEntity::LoadShipModel() {
    const SharedModel::Asset* const hull = SharedModel::OrBlank(_shipModel->ShipDesign()).AssetDesign();
    model->SetPicture(SharedModel::OrBlank(hull).AssetDesignName);
    const Vector3 corner = HullPosition();
    model->Object().SetPosition(corner);
    _hullFrame = model->Frame();
    _hullFrame.X += corner.x, _hullFrame.Y += corner.y;
    if (_hullFrame.Width <= 0 || _hullFrame.Height <= 0)  // nothing is drawn of it
        _hullFrame = {-Width() / 2, -Height() / 2, Width(), Height()};
    clickDetector->Size = {Width(), Height(), 1};
}

// Cells lie around a point beside the middle.
Vector3 ShipBaseEntity::HullPosition() const {
    const float half = ShipGridCell::GridHalfWidth;
    return {half - Width() / 2, Height() / 2 - half, 0};
}

std::vector<std::shared_ptr<SharedModel::Room>> ShipBaseEntity::PlacedRooms() const {
    std::vector<std::shared_ptr<SharedModel::Room>> rooms = _shipModel->PlacedRooms();
    std::erase_if(rooms, [](const auto& room) { return room->RoomLayout->Column < 0 || room->RoomLayout->Row < 0; });
    return rooms;
}

void ShipBaseEntity::LoadRooms(RoomEntityType type) {
    for (RoomEntity* room : RoomEntities()) room->Object().Destroy();
    _roomEntitiesDic.clear();
    for (const std::shared_ptr<SharedModel::Room>& room : PlacedRooms())
        AddRoomEntity(CreateRoomEntityWithType(*this, room, type));
    RefreshGridRoomCollision();
    _shipModel->GenerateConnectedRooms(false);
    for (RoomEntity* room : RoomEntities())
        if (IsFinished(*room)) room->CheckRoomResources();
    RefreshOxygenWarningForAllRoomEntities(false);
}

void ShipBaseEntity::OnShipModelUpdated() {
    const SharedModel::ShipSkinDesign* const skin = SkinOf(*_shipModel);
    if (std::exchange(_ownSkin, skin) != skin && _skin != skin) UpdateShipSkin(skin, true);
    for (const ItemType resource : {ItemType::Mineral, ItemType::Gas}) StorageChanged(resource);  // or its stores
    // A room that was bought gets its real id later.
    const std::vector<RoomEntity*> rooms = RoomEntities();
    _roomEntitiesDic.clear();
    for (RoomEntity* room : rooms) AddRoomEntity(*room);
}

float ShipBaseEntity::Width() const {
    return ShipGridCell::GridWidth * static_cast<float>(SharedModel::OrBlank(_shipModel->ShipDesign()).Columns);
}
float ShipBaseEntity::Height() const {
    return ShipGridCell::GridWidth * static_cast<float>(SharedModel::OrBlank(_shipModel->ShipDesign()).Rows);
}

Vector3 ShipBaseEntity::ShipForward() const { return Vector3(Object().WorldMatrix()[0]); }

void ShipBaseEntity::SetSideAlpha(float alpha) {
    constexpr float Closed = 0.5f;
    _sideAlpha = alpha;
    clickDetector->Object().SetActive(alpha > Closed);
    ShowRooms();
    model->SetExterior(alpha);
    for (const auto& outside : exteriorLayer->GetAllInChildren<Engine::LayeredPicture>(true))
        outside->SetExterior(alpha);
}

void ShipBaseEntity::EnableOptimiseSceneObjectVisualOnShip(bool enable) {
    if (std::exchange(_visualOptimisationEnabled, enable) != enable) ShowRooms();
}

void ShipBaseEntity::ShowRooms() {
    const float most = _visualOptimisationEnabled ? 0 : 1;
    for (const auto& inside : {roomLayer, characterLayer})
        inside->Get<Engine::CanvasGroup>()->SetAlpha(most * (1 - _sideAlpha));
    exteriorLayer->Get<Engine::CanvasGroup>()->SetAlpha(most * model->Color().A);  // it pales with the hull
}

Orvane2::ShipEffectsController* ShipBaseEntity::ShipEffectsController() const {
    return model->Object().Get<Orvane2::ShipEffectsController>();
}

void ShipBaseEntity::LoadShipSkinTextures() {
    _ownSkin = SkinOf(*_shipModel);
    ShowOwnSkin();
    const auto& layout = _shipModel->ActiveLayout();
    const std::optional<int> chosen = layout ? layout->CurrentShipSkinDesignId : std::nullopt;
    if (chosen && !SharedModel::ShipSkinDesign::FindById(chosen))
        Core::LogError(fmt::format("The ship {} is painted with {}, which is unknown.", _shipModel->Id, *chosen));
}

void ShipBaseEntity::ShowOwnSkin() {
    if (std::exchange(_skin, _ownSkin) != _ownSkin) model->Object().Get<ShipSkinChangeEffect>()->FinishEffect();
    Paint();
}

void ShipBaseEntity::UpdateShipSkin(const SharedModel::ShipSkinDesign* skin, bool animation) {
    _skin = skin;
    if (!animation) return Paint();
    model->Object().Get<ShipSkinChangeEffect>()->PlayEffect(SkinFor(TileableObjectType::ShipExterior),
                                                            [this] { Paint(); });
}

void ShipBaseEntity::Paint() {
    const std::shared_ptr<Engine::Material> hull = SkinFor(TileableObjectType::ShipExterior);
    for (const char* const sheet : {"interior", "exterior"}) model->SetPaint(sheet, hull);
    for (RoomEntity* const room : RoomEntities()) Paint(*room);
}

void ShipBaseEntity::Paint(RoomEntity& room) {
    Engine::Object* const shown = room.builder->Model();
    auto* const picture = shown ? shown->Get<Engine::LayeredPicture>() : nullptr;
    if (picture) picture->SetPaint("back", SkinFor(TileableObjectType::Room));
    if (room.exterior) room.exterior->base->SetPaint("exterior", SkinFor(TileableObjectType::ExteriorWeapon));
}

void ShipBaseEntity::OnRoomModelSpawned(RoomEntity& room) {
    room.ShowSigns();
    const bool isThere = room.exterior || room.HasExterior();
    if (room.exterior) room.exterior->Object().Destroy();
    room.exterior = isThere ? BuildExteriorWeapon(room) : nullptr;
    Paint(room);
    if (room.Room->RoomType() == RoomType::Lift) _lifts.Arrange(*this);
}

Engine::Operation<bool> ShipBaseEntity::Ani_PlayForwardsAnimation(double duration, float distance) {
    constexpr double Delay = 0.4;
    if (model->Picture().IsNullOrEmpty()) co_return false;
    const auto showInside = [this](bool show) {
        for (const auto& layer :
             {Engine::Handle<Engine::Object>(&gridEntity->Object()), roomLayer, characterLayer, exteriorLayer})
            layer->SetActive(show);
    };
    showInside(false);
    Engine::Object& hull = model->Object();
    hull.SetPosition(HullPosition() - Vector3(distance, 0, 0));
    const auto move = [this](float way) { model->Object().SetPosition(HullPosition() - Vector3(way, 0, 0)); };
    co_await Engine::Tween::Value(distance, 0, duration, move, exteriorLayer.TryGet())
        .Delay(Delay)
        .Ease(Engine::Easing::InOut);
    showInside(true);
    co_return true;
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

std::vector<RoomEntity*> ShipBaseEntity::GetRoomEntityOfType(RoomType type) const {
    std::vector<RoomEntity*> rooms = RoomEntities();
    std::erase_if(rooms, [&](RoomEntity* room) { return room->Room->RoomType() != type; });
    return rooms;
}

void ShipBaseEntity::AddRoomEntity(RoomEntity& room) {
    room.RoomId = room.Room->Id;
    _roomEntitiesDic.Set(room.RoomId, &room);
}

std::vector<CharacterEntityBase*> ShipBaseEntity::CharacterEntities() const { return Living(_characterEntityDic); }
CharacterEntityBase* ShipBaseEntity::GetCharacterEntity(int characterId) const {
    return _characterEntityDic.Get(characterId).TryGet();
}
void ShipBaseEntity::AddCharacterEntity(CharacterEntityBase& character) {
    _characterEntityDic.Set(character.CharacterModel()->Id, &character);
}

void ShipBaseEntity::RefreshGridRoomCollision() {
    gridEntity->InitialiseGrid(*this);
    _lifts.Arrange(*this);
    doors->Arrange(*this);
}

// Not the controller's last point on the grid: that stays where it was while the pointer is beside the ship.
RoomEntity* ShipBaseEntity::GetRoomEntityBaseTouchOrMousePosition() const {
    return GetRoomEntityBaseGridPoint({Engine::Pointers::PointOn(*roomLayer, InputController::ScreenPosition()), 0});
}

RoomEntity* ShipBaseEntity::GetRoomEntityBaseGridPoint(Vector3 gridPoint) const {
    const ShipGridCell* const cell = gridEntity->GetNearestGridAtPoint(gridPoint);
    return cell ? cell->RoomEntity.TryGet() : nullptr;
}

// ---- What all rooms do at once ----

void ShipBaseEntity::RefreshOxygenWarningForAllRoomEntities(bool pureRefresh, bool withEffect) {
    if (pureRefresh) _shipModel->GenerateConnectedRooms(true);
    for (RoomEntity* room : RoomEntities()) {
        const RoomType type = room->Room->RoomType();
        if (!IsFinished(*room) || type == RoomType::Wall || type == RoomType::Oxygen) continue;
        SharedModel::Room* oxygenRoom;
        SharedModel::ShipTopology::RoomGroup linked;
        const bool isConnected = _shipModel->IsRoomConnectedToOxygenRoom(*room->RoomLayout(), oxygenRoom, linked);
        room->EnableOxygenWarningIcon(!isConnected);
        if (!isConnected && withEffect) room->PlayNonOxygenConnectedStateEffect();
    }
}

void ShipBaseEntity::EnableRoomFadeOverlaySprite(bool enable) {
    for (RoomEntity* room : RoomEntities()) room->EnableFadeOverlaySprite(enable);
}
void ShipBaseEntity::FlipAllRoomUiOverlay(bool enable) {
    for (RoomEntity* room : RoomEntities()) room->FlipRoomOverlayUi(enable);
}

// ---- Stores and lifts ----

void ShipBaseEntity::WatchStock() {
    for (const auto& item : SharedModel::Each(_shipModel->Items)) {
        ItemType resource = ItemType::None;
        if (item.get() == _shipModel->MineralOvItem()) resource = ItemType::Mineral;
        if (item.get() == _shipModel->GasOvItem()) resource = ItemType::Gas;
        if (resource != ItemType::None)
            _modelUpdateTracker.AddTracker(item, [this, resource] { StorageChanged(resource); });
    }
}

float ShipBaseEntity::StorageFill(ItemType resource) const {
    const bool isMineral = resource == ItemType::Mineral;
    if (!isMineral && resource != ItemType::Gas) return 0;
    const auto stock = static_cast<float>(isMineral ? _shipModel->TotalMinerals() : _shipModel->TotalGas());
    const int capacity = isMineral ? _shipModel->MineralCapacity() : _shipModel->GasCapacity();
    return capacity > 0 ? std::clamp(stock / static_cast<float>(capacity), 0.0f, 1.0f) : 0;
}

bool ShipBaseEntity::CallElevatorToRoom(const RoomEntity& liftRoom, Engine::Vector2 position) const {
    const float half = ShipGridCell::GridHalfWidth;
    return _lifts.MoveLift(liftRoom, position + Engine::Vector2(half - Width() / 2, -half - Height() / 2));
}

}  // namespace Orvane2
