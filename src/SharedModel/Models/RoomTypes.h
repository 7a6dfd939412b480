#pragma once
#include "Core/Enum.h"

// The kinds of rooms, of what they aim at and of what they show.
namespace SharedModel {

ENUM(RoomType, None = 0, Bridge = 2, Engine = 3, Lift = 4, Bedroom = 5, Shield = 6, Storage = 7, Reactor = 8,
     Teleport = 10, Mineral = 11, Gas = 12, Command = 13, Research = 14, Wall = 15, Council = 16, Carrier = 17,
     AntiCraft = 18, Medical = 19, Trap = 20, Radar = 21, Stealth = 22, Training = 23, Corridor = 25,
     StationMissile = 26, Android = 27, Printer = 28, Supply = 29, Recycling = 31, Hull = 32, Oxygen = 33, Weapon = 35,
     Hyperspace = 36)
ENUM(CategoryType, Weapon = 0, Defence = 1, Support = 2, Resources = 3, Any = 4)
ENUM(TargetType, None = 0, SingleRoom = 1, RandomRoom = 2, Craft = 3)
// The crew skill that a room enhances.
ENUM(EnhancementType, None = 0, Health = 1, Damage = 2, Pilot = 3, Repair = 4, Weapon = 5, Science = 6, Engine = 7,
     Stamina = 8, Ability = 9, FireResistance = 10, SharpShooterSkill = 11, InstantKillSkill = 12, ResurrectSkill = 13,
     FreezeAttackSkill = 14, EmpSkill = 15, BloodThirstSkill = 16, MedicalSkill = 17)
// The bits of RoomDesign::Flags.
ENUM(RoomFlags, None = 0, RequirePower = 1, RequireTarget = 2, RequireItem = 4, AllowDesignSwitch = 8,
     DisplayWhenMissingRequirements = 16, DontAllowUpgrade = 32)
// The rows of a room's weapon panel and of its info panel.
ENUM(RoomWeaponStat, HullDamage = 0, PhysicalDamage = 1, ShieldDamage = 2, APDamage = 3, HullPercentageDamage = 4,
     Volley = 5, VolleyDelay = 6, EmpDamage = 7, FireDamage = 8, FreezeDamage = 9, BreachChance = 10,
     ExplosionRadius = 11, Speed = 12)
ENUM(RoomInfoStat, Defence = 1, UnitPrice = 2, Capacity = 3, Range = 4, ManCapacity = 5, ManRate = 6, PowerOutput = 7,
     MaxPower = 8, ReloadTime = 9, CooldownTime = 10, EnhancementType = 11)

// The tags that rules ask for by name.
namespace RoomTags {
inline constexpr std::string_view Laser = "laser", Missile = "missile", Cannon = "cannon", SuperWeapon = "superweapon",
                                  Turret = "turret", Armor = "armor", Engine = "engine", Bedroom = "bedroom",
                                  Shield = "shield", AllRoom = "allroom";

// ---- Named, but read by nobody ----
inline constexpr std::string_view Hangar = "hangar";
}  // namespace RoomTags

}  // namespace SharedModel
