#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

DESCRIBE(Room, RoomRecord)
END

}  // namespace SharedModel
