#include "Orvane2/Ships/ShipLifts.h"

#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using SharedModel::RoomType;

static RoomEntity* LiftAt(const ShipBaseEntity& ship, int column, int row) {
    const ShipGridCell* const cell = ship.gridEntity->GetGridCell(column, row);
    RoomEntity* const room = cell ? cell->RoomEntity.TryGet() : nullptr;
    return room && room->Room->RoomType() == RoomType::Lift ? room : nullptr;
}

static RoomEntity* LiftBelow(const ShipBaseEntity& ship, const RoomEntity& lift) {
    const SharedModel::RoomLayout& place = *lift.RoomLayout();
    return LiftAt(ship, place.Column, place.Row + lift.RoomDesign()->Rows);
}

// The child of that name moves the cage of the drawing, as far from its own place as the child is from the origin.
static Engine::Object* CageOf(const RoomEntity& lift) {
    static constexpr std::string_view name = "cage";
    Engine::Object* const model = lift.builder->Model();
    if (!model) return nullptr;
    for (const auto& child : model->Children())
        if (child->Name == name) return child.get();
    return &Engine::Object::Create(std::string(name), model);
}

void ShipLifts::Arrange(const ShipBaseEntity& ship) {
    _shafts.clear();
    for (RoomEntity* const room : ship.GetRoomEntityOfType(RoomType::Lift)) {
        const SharedModel::RoomLayout* const place = room->RoomLayout();
        if (!place || LiftAt(ship, place->Column, place->Row) != room) continue;  // in the inventory, or carried
        if (LiftAt(ship, place->Column, place->Row - 1)) continue;                // not the highest one
        Shaft shaft;
        for (RoomEntity* lift = room; lift; lift = LiftBelow(ship, *lift)) shaft.Rooms.push_back(lift);
        for (const auto& lift : shaft.Rooms)
            if (Engine::Object* const cage = CageOf(*lift)) {
                cage->SetPosition({0, 0, 0});
                cage->SetActive(shaft.Rooms.size() > 1 && lift == shaft.Rooms.back());
            }
        if (shaft.Rooms.size() > 1) _shafts.push_back(std::move(shaft));
    }
}

const ShipLifts::Shaft* ShipLifts::GetLiftShaftByLiftRoom(const RoomEntity& lift) const {
    for (const Shaft& shaft : _shafts)
        for (const auto& room : shaft.Rooms)
            if (room == &lift) return &shaft;
    return nullptr;
}

bool ShipLifts::MoveCage(const RoomEntity& lift, Engine::Vector2 place) const {
    const Shaft* const shaft = GetLiftShaftByLiftRoom(lift);
    const RoomEntity* const lowest = shaft ? shaft->Rooms.back().TryGet() : nullptr;
    Engine::Object* const cage = lowest ? CageOf(*lowest) : nullptr;
    if (!cage) return false;
    cage->SetPosition({place - Engine::Vector2(lowest->LocalPosition()), 0});
    return true;
}

}  // namespace Orvane2
