#include "Orvane2/Ships/ShipMainEntity.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Engine/Effects/EffectPool.h"
#include "Engine/Schedule.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/ItemResourceEntity.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomPathOverlayEffect.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/Stock.h"
#include "SharedModel/BLLs/WalkingBLL.h"
#include "SharedModel/DesignManagers/CharacterManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

namespace Orvane2 {

using SharedModel::RoomType;
using TenvoEngine::NotificationController;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(ShipMainEntity, ShipBaseEntity)
    MEMBERS(feedbackRoomPlacementFeedback, droneEntityController, upgradeProgressBar, oxygenPathEffect, selectionEffect)
END

void ShipMainEntity::InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy) {
    ShipBaseEntity::InitializeWithShipData(std::move(ship), isEnemy);
    _shownDesignId = _shipModel->ShipDesignId;
    droneEntityController->Initialise(*this);
    TellWhatIsCutOff();  // later, only what is new
    ShowUpgrade();
}

void ShipMainEntity::OnShipModelUpdated() {
    ShipBaseEntity::OnShipModelUpdated();
    if (std::exchange(_shownDesignId, _shipModel->ShipDesignId) != _shipModel->ShipDesignId) {  // a new hull
        LoadAll();
        droneEntityController->UpdateDrones();
    }
    FollowLayout();
    droneEntityController->SendDrones();
    ShowUpgrade();
}

std::vector<ShipMainEntity::Place> ShipMainEntity::Places() const {
    std::vector<Place> places;
    for (const std::shared_ptr<SharedModel::Room>& room : PlacedRooms())
        places.push_back({room->Id, room->RoomDesignId, room->RoomLayout->Column, room->RoomLayout->Row});
    return places;
}

// Whatever changed the layout, the player, an answer or a refusal: rooms and crew come and go with it.
void ShipMainEntity::FollowLayout() {
    for (RoomEntity* const room : RoomEntities())
        if (!room->RoomLayout()) {
            if (room->Selected()) Selection::Pick(nullptr);
            RemoveRoomEntity(room->RoomId);
            room->Object().Destroy();
        }
    for (const std::shared_ptr<SharedModel::Room>& room : PlacedRooms())
        if (!GetRoomEntity(room->Id)) CreateRoomMainEntity(room).CheckRoomResources();
    const std::vector<Place> now = Places(), before = std::exchange(_placedRooms, now);
    const bool hasChanged = now != before;
    if (hasChanged) {
        // Those that come, move or are finished tell of it themselves.
        const bool isOneGone = std::ranges::any_of(before, [this](const Place& place) {
            return place.RoomId > 0 && !_shipModel->FindRoomLayout(place.RoomId);
        });
        _shipModel->GenerateConnectedRooms(true);
        RefreshGridRoomCollision();
        RefreshOxygenWarningForAllRoomEntities(false, isOneGone);
    }
    FollowCrew();
    if (!hasChanged) return;
    UpdateCharactersOxygenConnected();
    TellWhatIsCutOff();
}

// Whoever stores a passage may not think of the room behind it.
void ShipMainEntity::TellWhatIsCutOff() {
    std::set<int> open;
    for (const std::shared_ptr<SharedModel::Room>& room : PlacedRooms()) {
        const SharedModel::RoomLayout& place = *room->RoomLayout;
        if (SharedModel::WalkingBLL::CanEnter(*_shipModel, *room, place.Column, place.Row)) open.insert(room->Id);
        else if (auto* const notice = GameScreen::Part<TenvoEngine::NotificationMsgController>();
                 notice && _openRooms.contains(room->Id) && !room->IsRoadRoom())
            notice->ShowMessage(
                fmt::format("{}: {}", room->Design().RoomShortName.Value(),
                            SharedModel::Translate("Nobody can walk there. It needs a Dumbwaiter or a Passage.")),
                5.0f);
    }
    _openRooms = std::move(open);
}

void ShipMainEntity::FollowCrew() {
    for (CharacterEntityBase* const view : CharacterEntities()) {
        const int id = view->CharacterModel()->Id;
        if (_shipModel->GetCharacterRoomLayout(id)) continue;
        view->SetTargetRoomEntity(nullptr);
        RemoveCharacterEntity(id);
        view->Object().Destroy();
    }
    for (const std::shared_ptr<SharedModel::Character>& character : SharedModel::Each(_shipModel->Characters)) {
        const SharedModel::RoomLayout* const place = _shipModel->GetCharacterRoomLayout(character->Id);
        RoomEntity* const room = place ? GetRoomEntity(place->Id) : nullptr;
        if (!room) continue;
        CharacterEntityBase* const view = GetCharacterEntity(character->Id);
        if (!view) CharacterController::InitCharacter(CharacterEntityType::MainSceneCharacter, character, *this, room);
        else if (view->TargetRoomEntity() != room) CharacterController::EnterRoom(*view, *room);
    }
}

void ShipMainEntity::ShowUpgrade() {
    std::optional<Core::DateTime> begun;
    if (_shipModel->UpgradeShipDesignId) begun = _shipModel->UpgradeStartDate;
    if (begun == std::exchange(_shownUpgrade, begun) || !begun) return;
    upgradeProgressBar->UpdateShipUpgradeView(*this);
}

void ShipMainEntity::LoadRoom() {
    _shipModel->GenerateConnectedRooms(true);  // another device may have built while nobody was at home
    LoadRooms(RoomEntityType::MainSceneRoom);
    _placedRooms = Places();
}
void ShipMainEntity::LoadCharacter() {
    CharacterController::InitOnboardCharactersForShip(CharacterEntityType::MainSceneCharacter, *this);
}

// ---- Building ----

RoomEntity& ShipMainEntity::CreateRoomMainEntity(std::shared_ptr<SharedModel::Room> room) {
    RoomEntity* view = GetRoomEntity(room->Id);
    if (!view) {
        view = &CreateRoomEntityWithType(*this, std::move(room), RoomEntityType::MainSceneRoom);
        AddRoomEntity(*view);
    }
    _shipModel->GenerateConnectedRooms(true);
    return *view;
}

RoomEntity& ShipMainEntity::CreateRoomMainEntityHolder(int roomDesignId, int row, int column) {
    constexpr int MostColumns = 256, First = -2;  // -1 is the inventory
    const auto room = std::make_shared<SharedModel::Room>();
    room->Id = First - (column + row * MostColumns);  // until the server gives it one
    room->SetLocked(Player().UserType != SharedModel::UserType::Mission);
    room->RoomDesignId = roomDesignId;
    room->ShipId = PlayersShip().Id;
    room->ConstructionStartDate = room->ManufactureStartDate = SharedModel::SharedManager::CurrentTime();

    const auto place = std::make_shared<SharedModel::RoomLayout>();
    place->Id = room->Id;
    place->Column = column, place->Row = row;
    if (const int time = room->Design().ConstructionTime; time >= 1) {
        place->RoomLayoutStatus = SharedModel::RoomStatus::Building;
        place->ConstructionEndDate = room->ConstructionStartDate->AddSeconds(time);
    }
    room->RoomLayout = place;
    _shipModel->AddRoomLayout(place);
    _shipModel->AddRoomHolder(room);
    return CreateRoomMainEntity(room);
}

// Low at both sides. The room may get another view meanwhile.
void ShipMainEntity::SpawnRoomPlaceParticle(const RoomEntity& room) {
    for (const float side : {-1.0f, 1.0f})
        Engine::EffectPool::PlayOnce(
            "Effects/RoomPlace", *roomLayer,
            room.LocalPosition() + Engine::Vector3(side * room.Width() / 2, -room.Height() / 2, 0), {side, 1, 1});
}

void ShipMainEntity::PlayRoomPlacementEffect(const RoomEntity& room) {
    Engine::Feedback* const shake =
        feedbackRoomPlacementFeedback ? feedbackRoomPlacementFeedback->Find(Engine::FeedbackKind::Shake) : nullptr;
    if (!shake) return;
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(room.RoomDesign());
    const GeneralEffectConfig& config = ConfigAsset<GeneralEffectConfig>();
    const float size = std::pow(static_cast<float>(design.Columns * design.Rows), config.roomPlacementShakerIntensity);
    shake->Speed = config.roomPlacementShakerSpeedMultiply * size;
    shake->Range = Engine::Vector3(Engine::Vector2(config.roomPlacementShakerRangeMultiply * size), 0);
    feedbackRoomPlacementFeedback->Play();
}

RoomEntity* ShipMainEntity::GetRoomWithShortestConstructionTime() const {
    RoomEntity* first = nullptr;
    double shortest = INFINITY;
    for (RoomEntity* const room : RoomEntities())
        if (const double time = room->Room->ConstructionTimeRemaining(*_shipModel); time > 0 && time < shortest)
            first = room, shortest = time;
    return first;
}

// ---- Oxygen ----

std::vector<ShipGridCell*> ShipMainEntity::IsPositionFitTheRoom(const ShipGridCell& cell, bool isLeft,
                                                                const RoomEntity& target) const {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(target.RoomDesign());
    // People walk on the lowest row, so that one must meet the neighbour.
    ShipGridCell* const corner =
        gridEntity->GetGridCell(isLeft ? cell.Column - design.Columns + 1 : cell.Column, cell.Row - design.Rows + 1);
    bool isValidForSwap;
    if (!corner || gridEntity->IsAreaInvalid(*corner, design, &target, isValidForSwap)) return {};
    std::vector<ShipGridCell*> cells{corner};
    for (int column = 0; column < design.Columns; ++column)
        for (int row = 0; row < design.Rows; ++row)
            cells.push_back(gridEntity->GetGridCell(corner->Column + column, corner->Row + row));
    return cells;
}

// The first group of rooms that hang together with an oxygen room.
static SharedModel::ShipTopology::RoomGroup OxygenGroup(const SharedModel::Ship& ship) {
    for (const SharedModel::Room* const oxygen : ship.OxygenRooms())
        for (const auto& group : ship.PhysicalLinkedRooms)
            if (std::ranges::any_of(group, [&](const auto& room) { return room->Id == oxygen->Id; })) return group;
    return {};
}

std::vector<ShipGridCell*> ShipMainEntity::GetAvailableOxygenSlot(const RoomEntity& target) const {
    std::vector<ShipGridCell*> cells;
    const RoomType type = target.Room->RoomType();
    if (type == RoomType::Oxygen || type == RoomType::Wall) return cells;
    const auto freeCell = [this](int column, int row) {
        ShipGridCell* const cell = gridEntity->GetGridCell(column, row);
        return cell && !cell->RoomEntity ? cell : nullptr;
    };
    for (const std::shared_ptr<SharedModel::Room>& room : OxygenGroup(*_shipModel)) {
        const SharedModel::RoomLayout* const place = _shipModel->FindRoomLayout(room->Id);
        if (room->Id == target.RoomId || !place) continue;
        const SharedModel::RoomDesign& design = room->Design();
        const bool isWay = design.RoomType == RoomType::Corridor || design.RoomType == RoomType::Lift;
        const int row = isWay ? place->Row : place->Row + design.Rows - 1;
        for (const bool isLeft : {true, false})
            if (const ShipGridCell* cell = freeCell(isLeft ? place->Column - 1 : place->Column + design.Columns, row))
                std::ranges::copy(IsPositionFitTheRoom(*cell, isLeft, target), std::back_inserter(cells));
        if (type != RoomType::Lift || !isWay) continue;
        for (const int beside : {place->Row - 1, place->Row + 1}) {
            ShipGridCell* const cell = freeCell(place->Column, beside);
            bool isValidForSwap;
            if (cell && !gridEntity->IsAreaInvalid(*cell, *target.RoomDesign(), &target, isValidForSwap))
                cells.push_back(cell);
        }
    }
    return cells;
}

void ShipMainEntity::DisplayOxygenRoomPath(const SharedModel::RoomLayout& layout) {
    Engine::Schedule::CallLater(0, [this, id = layout.Id] { ShowOxygenRoomPath(id); }, {.Owner = &Object()});
}

void ShipMainEntity::ShowOxygenRoomPath(int roomId) {
    RoomEntity* const target = GetRoomEntity(roomId);
    const SharedModel::RoomLayout* const layout = _shipModel->FindRoomLayout(roomId);
    if (!target || !layout) return;
    std::vector<RoomEntity*> path;
    for (const SharedModel::Room* const room : _shipModel->GetListConnectedRoomToOxygenFromTargetRoomLayout(*layout))
        if (RoomEntity* const view = GetRoomEntity(room->Id)) path.push_back(view);
    target->EnableOxygenWarningIcon(path.empty());
    oxygenPathEffect->ShowRoomOxygenPathEffect(path);
}

// Those who are short of breath notice one after the other.
Engine::Routine ShipMainEntity::UpdateCharactersOxygenConnected() {
    for (const auto& character : SharedModel::CharacterManager::GetDeployedCharacter()) {
        if (CharacterEntityBase* const view = GetCharacterEntity(character->Id)) view->UpdateCharacterHp();
        co_await Engine::NextFrame();
    }
}

// ---- What the rooms have produced ----

void ShipMainEntity::CollectAllResources(bool animate, bool serverCall) {
    const Stock before(*_shipModel);
    for (RoomEntity* const room : RoomEntities()) {
        Engine::Object* const shown = room->ResourceObject();
        if (shown && room->Room->RoomType() == RoomType::Bridge) shown->Get<ItemResourceEntity>()->SetQuantity(0);
        else room->CollectResources(animate, false);
    }
    if (serverCall)
        UndoIfRefused(Orvane2::CollectAllResources(), [undo = before.Undo()](SharedModel::Ship&) { undo(); });
}

void ShipMainEntity::CollectAllResources(SharedModel::ResourceType resource, bool animate) {
    const auto* const currency = SharedModel::FindCurrency(&SharedModel::CurrencyItem::ResourceType, resource);
    const SharedModel::ItemType made = currency ? currency->ItemType : SharedModel::ItemType::None;
    const Stock before(*_shipModel);
    for (RoomEntity* const room : RoomEntities())
        if (SharedModel::OrBlank(room->RoomDesign()).ManufactureType == made) room->CollectResources(animate, false);
    UndoIfRefused(CollectAllResourcesOfType(made), [undo = before.Undo()](SharedModel::Ship&) { undo(); });
}

// ---- What happens at home ----

void ShipMainEntity::OnWake() {
    _onStage = this;
    if (auto* const bus = NotificationController::Instance()) bus->RegisterNotification(*this);
}
void ShipMainEntity::OnDestroy() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
}

std::span<const NotificationType> ShipMainEntity::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::RoomMoveStart, NotificationType::RoomMoveEnd, NotificationType::RoomConstructionEnd,
        NotificationType::FullScreenPanelOpen, NotificationType::FullScreenPanelClose};
    return types;
}

void ShipMainEntity::OnNotificationReceived(NotificationType type, const std::any& payload) {
    if (type == NotificationType::FullScreenPanelOpen || type == NotificationType::FullScreenPanelClose)
        EnableOptimiseSceneObjectVisualOnShip(!FeatureManager::Flags.UsePerformanceMode &&
                                              TenvoEngine::MenuPanelController::IsWorldCovered());
    else if (type == NotificationType::RoomMoveStart) _shipModel->GenerateConnectedRooms(true);
    else if (RoomEntity* const* const room = std::any_cast<RoomEntity*>(&payload); room && *room)
        RefreshOxygenAfter(**room, type);
}

void ShipMainEntity::RefreshOxygenAfter(const RoomEntity& room, NotificationType type) {
    const SharedModel::RoomLayout* const place = room.RoomLayout();
    const bool isMove = type == NotificationType::RoomMoveEnd;
    if (isMove && (!place || place->HasBuilders())) return;
    const bool isFinished = type == NotificationType::RoomConstructionEnd;
    RefreshOxygenWarningForAllRoomEntities(isFinished);
    if (place && (isMove || (isFinished && room.Room->RoomType() != RoomType::Oxygen))) DisplayOxygenRoomPath(*place);
    UpdateCharactersOxygenConnected();
    droneEntityController->SendDrones();
}

}  // namespace Orvane2
