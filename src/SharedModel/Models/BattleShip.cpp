#include "SharedModel/Models/BattleShip.h"

#include "Core/Strings.h"
#include "SharedModel/Helpers/IdList.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(BattleShip, BaseModel)
    MEMBERS(BattleId, ShipId, UserId, UserName, GroupIndex, AllianceId, WinRewards, LoseRewards, AllianceName, Commands,
            GroundBattleCharacterIds, AllianceSpriteId, IsRewardDoubled)
    // Unlisted: WinParseObject, LoseParseObject
END

static constexpr size_t LongestUserName = 16;

BattleShip::BattleShip(const Ship& ship, ShipGroupType group)
    : ShipId(ship.Id),
      UserId(ship.UserId),
      UserName(""),
      GroupIndex(static_cast<int>(group)),
      WinParseObject(ParseObject()),
      LoseParseObject(ParseObject()) {
    ORVUser* user = ship.User;
    if (!user) return;
    if (user->UserName.IsNull()) user->UserName = "";
    UserName = Core::CutToUtf16Length(user->UserName, LongestUserName);
    // Players of other ships may come without their fleet's record.
    if (!user->AllianceId || !user->Alliance) return;
    AllianceId = user->Alliance->Id;
    AllianceName = user->Alliance->AllianceName;
    AllianceSpriteId = user->Alliance->AllianceSpriteId;
}

BattleShip::BattleShip(const Ship& ship, const std::vector<std::vector<std::shared_ptr<Character>>>& waves,
                       ShipGroupType group)
    : BattleShip(ship, group) {
    std::vector<int> ids;
    for (const auto& wave : waves)
        for (const std::shared_ptr<Character>& character : wave) ids.push_back(character->Id);
    GroundBattleCharacterIds = JoinIds(ids);
}

}  // namespace SharedModel
