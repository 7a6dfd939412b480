#include "Orvane2/Ships/ShipLifts.h"

#include <algorithm>

#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using SharedModel::RoomType;

// The child of that name moves the lift of the drawing, as far from its own place as the child is from the origin.
static Engine::Object* LiftIn(const RoomEntity& room) {
    static constexpr std::string_view name = "lift";
    Engine::Object* const model = room.builder->Model();
    if (!model) return nullptr;
    for (const auto& child : model->Children())
        if (child->Name == name) return child.get();
    return &Engine::Object::Create(std::string(name), model);
}

static void ShowLift(const ShipLifts::Shaft& shaft) {
    const Engine::Vector3 lowest = shaft.Rooms.back()->LocalPosition();
    for (const auto& part : shaft.Rooms)
        if (Engine::Object* const lift = LiftIn(*part)) {
            lift->SetPosition(lowest - part->LocalPosition());
            lift->SetActive(shaft.Rooms.size() > 1 && part == shaft.Home);
        }
}

// By their layouts: a room that is carried leaves its shaft only when it is put down elsewhere.
void ShipLifts::Arrange(const ShipBaseEntity& ship) {
    std::vector<RoomEntity*> rooms = ship.GetRoomEntityOfType(RoomType::Lift);
    std::erase_if(rooms, [](const RoomEntity* room) { return room->SurroundingGrids().empty(); });  // just stored
    std::ranges::sort(rooms, {}, [](const RoomEntity* room) {
        return std::pair(room->RoomLayout()->Column, room->RoomLayout()->Row);
    });
    _shafts.clear();
    std::pair<int, int> below;
    for (RoomEntity* const room : rooms) {
        const SharedModel::RoomLayout& place = *room->RoomLayout();
        if (_shafts.empty() || below != std::pair(place.Column, place.Row)) _shafts.emplace_back();
        below = {place.Column, place.Row + room->RoomDesign()->Rows};
        Shaft& shaft = _shafts.back();
        shaft.Rooms.push_back(room);
        if (!room->ConstructingState() && !room->IgnoreCollisionChecking) shaft.Home = room;
    }
    for (const Shaft& shaft : _shafts) ShowLift(shaft);
    std::erase_if(_shafts, [](const Shaft& shaft) { return shaft.Rooms.size() < 2; });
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
