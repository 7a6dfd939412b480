#include "Orvane2/Ships/ShipLifts.h"

#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using SharedModel::RoomType;

// The cells still know a room that was stored a moment ago.
static RoomEntity* ShaftAt(const ShipBaseEntity& ship, int column, int row) {
    const ShipGridCell* const cell = ship.gridEntity->GetGridCell(column, row);
    RoomEntity* const room = cell ? cell->RoomEntity.TryGet() : nullptr;
    return room && room->Room->RoomType() == RoomType::Lift && room->RoomLayout() ? room : nullptr;
}

static RoomEntity* ShaftBelow(const ShipBaseEntity& ship, const RoomEntity& room) {
    const SharedModel::RoomLayout& place = *room.RoomLayout();
    RoomEntity* const below = ShaftAt(ship, place.Column, place.Row + room.RoomDesign()->Rows);
    return below && below->RoomLayout()->Row > place.Row ? below : nullptr;  // it may just have moved above this one
}

// The child of that name moves the lift of the drawing, as far from its own place as the child is from the origin.
static Engine::Object* LiftIn(const RoomEntity& room) {
    static constexpr std::string_view name = "lift";
    Engine::Object* const model = room.builder->Model();
    if (!model) return nullptr;
    for (const auto& child : model->Children())
        if (child->Name == name) return child.get();
    return &Engine::Object::Create(std::string(name), model);
}

void ShipLifts::Arrange(const ShipBaseEntity& ship) {
    _shafts.clear();
    for (RoomEntity* const room : ship.GetRoomEntityOfType(RoomType::Lift)) {
        const SharedModel::RoomLayout* const place = room->RoomLayout();
        if (!place || ShaftAt(ship, place->Column, place->Row) != room) continue;  // in the inventory, or carried
        if (ShaftAt(ship, place->Column, place->Row - 1)) continue;                // not the highest one
        Shaft shaft;
        for (RoomEntity* part = room; part; part = ShaftBelow(ship, *part)) {
            shaft.Rooms.push_back(part);
            if (!part->ConstructingState()) shaft.Home = part;
        }
        const Engine::Vector3 lowest = shaft.Rooms.back()->LocalPosition();
        for (const auto& part : shaft.Rooms)
            if (Engine::Object* const lift = LiftIn(*part)) {
                lift->SetPosition(lowest - part->LocalPosition());
                lift->SetActive(shaft.Rooms.size() > 1 && part == shaft.Home);
            }
        if (shaft.Rooms.size() > 1) _shafts.push_back(std::move(shaft));
    }
}

const ShipLifts::Shaft* ShipLifts::GetLiftShaftByLiftRoom(const RoomEntity& room) const {
    for (const Shaft& shaft : _shafts)
        for (const auto& part : shaft.Rooms)
            if (part == &room) return &shaft;
    return nullptr;
}

bool ShipLifts::MoveLift(const RoomEntity& room, Engine::Vector2 place) const {
    const Shaft* const shaft = GetLiftShaftByLiftRoom(room);
    const RoomEntity* const home = shaft ? shaft->Home.TryGet() : nullptr;
    Engine::Object* const lift = home ? LiftIn(*home) : nullptr;
    if (!lift) return false;
    lift->SetPosition({place - Engine::Vector2(home->LocalPosition()), 0});
    return true;
}

}  // namespace Orvane2
