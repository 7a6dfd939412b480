#pragma once
#include "SharedModel/Models/Designs/ConditionType.h"

namespace SharedModel {

struct Character;
struct Room;

ENUM(ActionTypeCategory, SetPower = 0, Target = 1, SetItem = 2, UseSpecialPower = 3, SetDoorState = 4,
     SetGroundBattlePosition = 5)
ENUM(ActionTypeParameterRelativity, None = 0, Relative = 1, Absolute = 2, Percentage = 3, Highest = 4, Lowest = 5)
// A move in a ground battle.
ENUM(GBChangePositionType, None = 0, Forward = 1, Backward = 2, Stay = 3)

// The action keys that the battles know by name.
namespace ActionTypeKeys {
inline constexpr std::string_view TargetConditionRoom = "TargetConditionRoom",
                                  TargetCurrentTarget = "TargetCurrentTarget", TargetLaserRoom = "TargetLaserRoom",
                                  TargetMissileRoom = "TargetMissileRoom", TargetCannonRoom = "TargetCannonRoom",
                                  TargetSuperWeaponRoom = "TargetSuperWeaponRoom",
                                  TargetTurretRoom = "TargetTurretRoom", TargetRandomRoom = "TargetRandomRoom",
                                  GBMoveForward = "GBMoveForward", GBMoveBackward = "GBMoveBackward",
                                  GBMoveStay = "GBMoveStay";
// The keys that aim at rooms with a tag, or at any room.
inline constexpr std::pair<std::string_view, std::string_view> ByTag[] = {
    {TargetLaserRoom, RoomTags::Laser},     {TargetCannonRoom, RoomTags::Cannon},
    {TargetMissileRoom, RoomTags::Missile}, {TargetSuperWeaponRoom, RoomTags::SuperWeapon},
    {TargetTurretRoom, RoomTags::Turret},   {TargetRandomRoom, ""}};
}  // namespace ActionTypeKeys

// What an AI command does.
struct ActionType : DesignBaseModel<ActionType> {
    Text ActionTypeName = "";
    SharedModel::RoomType RoomType = SharedModel::RoomType::None;
    SharedModel::ActionTypeCategory ActionTypeCategory = SharedModel::ActionTypeCategory::SetPower;
    Text ActionTypeKey = "";
    int ActionTypeParameterValue = 0;
    Text ActionTypeDescription = "";
    SharedModel::ActionTypeParameterRelativity ActionTypeParameterRelativity =
        SharedModel::ActionTypeParameterRelativity::None;
    // Where a targeting action looks for its target.
    SharedModel::ConditionTypeCategory ConditionTypeCategory = SharedModel::ConditionTypeCategory::YourShip;
    std::optional<int> RequiredResearchDesignId;
    SharedModel::ConditionTypeParameter ConditionTypeParameter = SharedModel::ConditionTypeParameter::None;
    Text ColorString = "";
    int OrderIndex = 0;
    std::optional<int> IconAssetId;
    Text PrefixDescription;
    int TargetTag = 0;  // the bit of its key in RoomDesign::TargetTags; 0 for a key that names no rooms

    void OnInstall();

    // Whether the ship has finished the research that unlocks the action.
    bool IsAvailable(const Ship& ship) const;
    // What a room's, or a crew member's, command may do under a condition. Without a condition that is nothing.
    static std::vector<const ActionType*> ListAllowedRoomActionTypes(const Room* targetRoom,
                                                                     const ConditionType* conditionType,
                                                                     const Ship& ship);
    static GBChangePositionType GetChangePositionTypeFromActionKey(std::string_view key);
    RECORD

    // ---- Named, but read by nobody ----
    static std::vector<const ActionType*> ListAllowedCharacterActionTypes(const Character* targetCharacter,
                                                                          const ConditionType* conditionType,
                                                                          const Ship& ship);
};

}  // namespace SharedModel
