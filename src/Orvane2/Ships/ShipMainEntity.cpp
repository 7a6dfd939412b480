#include "Orvane2/Ships/ShipMainEntity.h"

#include "Orvane2/Ships/Rooms/RoomEntity.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ShipMainEntity, ShipBaseEntity)
END

void ShipMainEntity::LoadRoom() { LoadRooms(RoomEntityType::MainSceneRoom); }

}  // namespace Orvane2
