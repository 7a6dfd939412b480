/*
 * Answers questions about a room by following its links: to its design, looked up by id, to the
 * GamePlayer of its battle and to its place in a layout. Where a link is missing, the methods fall
 * back on a blank design, another clock, zeros or null, so callers can ask without checking first.
 * Ownership is not stored in the room: it is asked of the client's ship by the room's id.
 */
#include "Core/Format.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

const RoomDesign& RoomRecord::Design() const { return OrBlank(RoomDesign()); }
RoomType RoomRecord::RoomType() const { return Design().RoomType; }
CategoryType RoomRecord::CategoryType() const { return Design().CategoryType; }
Text RoomRecord::RoomName() const { return Design().RoomName; }
int RoomRecord::Level() const { return Design().Level; }
bool RoomRecord::CanEquipItems() const { return Design().CanEquipItems(); }
bool RoomRecord::IsTrainingRoom() const { return RoomType() == SharedModel::RoomType::Training; }
int RoomRecord::ModuleCapacity() const { return Design().Columns; }

DateTime RoomRecord::Now() const { return GamePlayer ? GamePlayer->Now() : Core::Clock::UtcNow(); }
DateTime RoomRecord::ServerNow() const { return GamePlayer ? GamePlayer->Now() : DateTimeHelper::UtcNow(); }

std::string RoomRecord::ToLogName() const {
    const ORVUser* user = GamePlayer ? GamePlayer->User() : nullptr;
    // Without a layout the place is written as (0,0), just like that of a room that stands in cell
    // 0,0. Room 12 at column 3, row 4 ends in "-(3,4)".
    return Core::FormatText("[{0}]{1}-{2}-{3}-({4},{5})", user ? user->UserName : Text(), Id, RoomName(),
                            Core::EnumName(RoomType()), RoomLayout ? RoomLayout->Column : 0,
                            RoomLayout ? RoomLayout->Row : 0);
}

AssetIdSet RoomRecord::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    // The pointer is tested here instead of using Design(), so a room without a design adds
    // nothing.
    if (const SharedModel::RoomDesign* design = RoomDesign()) assets.Add(design->GetPreloadAssetIdSet());
    if (const SharedModel::RoomDesign* upgrade = Self().UpgradeToRoomDesign())
        assets.Add(upgrade->GetPreloadAssetIdSet());
    if (RoomLayout) assets.Add(RoomLayout->GetPreloadAssetIdSet());
    return assets;
}

bool RoomRecord::IsOwnedByUser() const {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    return ship && ship->FindRoomLayout(Id);
}

SharedModel::RoomLayout* RoomRecord::UserRoomLayout() const {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    // The result does not own the layout, and the local hold on the ship ends with this call.
    return ship ? ship->GetRoomLayout(Id) : nullptr;
}

// ---- Named, but read by nobody ----

int RoomRecord::TotalDefenceBonus() const { return defenceEnhance + Design().DefaultDefenceBonus; }

}  // namespace SharedModel
