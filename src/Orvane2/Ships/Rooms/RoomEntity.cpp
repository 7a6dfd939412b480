#include "Orvane2/Ships/Rooms/RoomEntity.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Vector3;
using SharedModel::RoomType;

DESCRIBE_COMPONENT(RoomEntity, GameEntity)
    MEMBERS(builder, stateManager, moduleContainer, comboTemplate)
END

RoomEntity& CreateRoomEntityWithType(ShipBaseEntity& ship, std::shared_ptr<SharedModel::Room> room,
                                     RoomEntityType type) {
    static constexpr std::string_view templates[] = {"Base", "Main", "Battle", "UI", "Inspect", "Capture"};
    const std::string name = "Ships/Rooms/" + std::string(templates[static_cast<size_t>(type)]);
    RoomEntity& view = Engine::TemplateLink(name)->Instantiate<RoomEntity>(ship.roomLayer.TryGet());
    view.InitializeRoom(std::move(room), ship);
    return view;
}

void RoomEntity::InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) {
    Room = std::move(room);
    RoomId = Room->Id;
    shipEntity = &ship;
    builder->BuildBaseRoomView(*this);
    if (!InInventory()) UpdateRoomPositionBaseOnTargetShipLayout();
}

void RoomEntity::UpdateRoomPositionBaseOnTargetShipLayout() {
    const SharedModel::RoomLayout& place = *RoomLayout();
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    SetPosition(Vector3(shipEntity->gridEntity->GetCellWithin(place.Column, place.Row).LocalPosition, 0));
    Object().SetPosition(LocalPosition());
    Object().Name = fmt::format("{}{}-{}", shipEntity->Object().Name, design.RoomName.Value(), Room->Id);
    for (ShipGridCell* cell : SurroundingGrids()) cell->RoomEntity = this;
}

const SharedModel::RoomDesign* RoomEntity::RoomDesign() const { return Room ? Room->RoomDesign() : nullptr; }

SharedModel::RoomLayout* RoomEntity::RoomLayout() const {
    return Room && shipEntity ? shipEntity->ShipModel()->GetRoomLayout(Room->Id) : nullptr;
}

bool RoomEntity::ConstructingState() const {
    const SharedModel::RoomLayout* const place = RoomLayout();
    return place && (place->RoomLayoutStatus == SharedModel::RoomStatus::Building ||
                     place->RoomLayoutStatus == SharedModel::RoomStatus::Upgrading);
}

bool RoomEntity::HasExterior() const {
    const SharedModel::RoomLayout* const place = RoomLayout();
    return !place || place->RoomLayoutStatus != SharedModel::RoomStatus::Building;
}

bool RoomEntity::IsDestroyed() const { return Room && (Room->BattleSystemPower == 0 || Room->DisableCount > 0); }

Vector3 RoomEntity::LocalPosition() const {
    const float half = ShipGridCell::GridHalfWidth;
    return {Position().x + Width() / 2 - half, Position().y - (Height() / 2 - half), 0};
}

std::vector<ShipGridCell*> RoomEntity::SurroundingGrids() const {
    std::vector<ShipGridCell*> cells;
    const SharedModel::RoomLayout* const place = RoomLayout();
    if (!place || place->Column < 0 || place->Row < 0) return cells;
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    for (int column = 0; column < design.Columns; ++column)
        for (int row = 0; row < design.Rows; ++row)
            cells.push_back(&shipEntity->gridEntity->GetCellWithin(place->Column + column, place->Row + row));
    return cells;
}

std::string RoomEntity::GetModuleTemplate(SharedModel::ModuleType) const { return "Ships/Modules/Main"; }

// ---- What it gains ----

void RoomEntity::EnableComboEffect(RoomComboEffectDirection direction, const Bonuses& totals) {
    if (!_comboEffect) _comboEffect = &comboTemplate->Instantiate<RoomComboEffectController>(&Object());
    _comboEffect->Object().SetActive(true);
    _comboEffect->StartEffect({Width(), Height()}, direction, totals);
}

void RoomEntity::DisableCombo() {
    if (_comboEffect) _comboEffect->Object().SetActive(false);
}

// A room that was just put down may get another view meanwhile.
Engine::Object& RoomEntity::ShowOnItsPlace(std::string_view name) {
    Engine::Object& shown = Engine::TemplateLink(std::string(name))->Instantiate(shipEntity->roomLayer.TryGet());
    shown.SetPosition(Object().Placement().Position);
    shown.SetSize({Width(), Height()});
    return shown;
}

void RoomEntity::StartComboShineEffect(RoomComboEffectDirection direction, const Bonuses& totals) {
    ShowOnItsPlace("Ships/Rooms/ComboShine")
        .Get<RoomComboEffectController>()
        ->StartEffect({Width(), Height()}, direction, totals);
}

void RoomEntity::StartComboAffectEffect() { ShowOnItsPlace("Ships/Rooms/ComboAffect"); }

// ---- Where the crew stands ----

static std::vector<CharacterEntityBase*> Living(const std::vector<Engine::Handle<CharacterEntityBase>>& crew) {
    std::vector<CharacterEntityBase*> living;
    for (const auto& character : crew)
        if (character) living.push_back(&*character);
    return living;
}

std::vector<int> RoomEntity::GetAvailableGridPositionNums(
    const std::vector<CharacterEntityBase*>& excludeCharacters) const {
    std::vector<int> free;
    const std::vector<CharacterEntityBase*> crew = Living(friendlyCharactersInRoom);
    for (int position = 0; position < SharedModel::OrBlank(RoomDesign()).Columns; ++position)
        if (std::ranges::none_of(crew, [&](CharacterEntityBase* character) {
                return character->currentGridPosition == position &&
                       std::ranges::find(excludeCharacters, character) == excludeCharacters.end();
            }))
            free.push_back(position);
    return free;
}

int RoomEntity::GetOrderedGridPositionOfCrew(int characterId) const {
    const std::vector<CharacterEntityBase*> crew = Living(friendlyCharactersInRoom);
    const auto idOf = [](const CharacterEntityBase* character) { return character->CharacterModel()->Id; };
    if (std::ranges::find(crew, characterId, idOf) == crew.end()) return 0;
    return static_cast<int>(std::ranges::count_if(crew, [&](int id) { return id < characterId; }, idOf));
}

ShipGridCell* RoomEntity::GetGridByPositionNum(int positionNum) const {
    const SharedModel::RoomLayout* const place = RoomLayout();
    if (!place) return nullptr;
    return &shipEntity->gridEntity->GetCellWithin(place->Column + positionNum,
                                                  place->Row + SharedModel::OrBlank(RoomDesign()).Rows - 1);
}

bool RoomEntity::CheckGridPositionOccupied(const CharacterEntityBase& character) const {
    const int position = character.currentGridPosition;
    if (position < 0 || position >= SharedModel::OrBlank(RoomDesign()).Columns) return true;
    return std::ranges::any_of(Living(friendlyCharactersInRoom), [&](const CharacterEntityBase* other) {
        return other->CharacterModel()->Id != character.CharacterModel()->Id && other->currentGridPosition == position;
    });
}

RoomCrewPlaceValidFailReason RoomEntity::GetCrewValidPlacement() const {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    // The server knows nothing yet of a room that was just bought.
    if (design.Columns * design.Rows <= 1 || Room->Id < 1) return RoomCrewPlaceValidFailReason::SingleGridRoom;
    const bool hasPlace = design.RoomType == RoomType::Council ||
                          static_cast<int>(Living(friendlyCharactersInRoom).size()) < design.Columns;
    return hasPlace ? RoomCrewPlaceValidFailReason::None : RoomCrewPlaceValidFailReason::RoomAtCapacity;
}

void RoomEntity::ReorderCrewPositions() {
    for (CharacterEntityBase* character : Living(friendlyCharactersInRoom)) {
        character->SetToAvailableGridPosition(true);
        character->UpdateOriginalTargetPosition(true, true, true);
    }
}

// ---- Named, but read by nobody ----

std::vector<CharacterEntityBase*> RoomEntity::OwnedFriendlyCharactersInRoom() const {
    std::vector<CharacterEntityBase*> crew = Living(friendlyCharactersInRoom);
    std::erase_if(crew, [](const CharacterEntityBase* view) { return !view->CharacterModel()->IsOwnedByPlayer(); });
    return crew;
}

}  // namespace Orvane2
