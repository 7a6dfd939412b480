#pragma once
#include "Core/Enum.h"

// The kinds of things and of currencies. Large headers only declare these enumerations, so that a new value compiles
// few files anew.
namespace SharedModel {

ENUM(ItemType, None = 0, Mineral = 1, Gas = 2, Ammunition = 3, Craft = 4, Equipment = 5, Android = 6, Capacity = 7,
     Korrin = 8, Dove = 9, Module = 11)

// What costs and rewards are paid in.
ENUM(CurrencyType, Unknown = 0, Gas = 1, Mineral = 2, Korrin = 3, Item = 4, Supply = 5, Character = 6, Room = 7,
     Points = 8, Score = 9, Research = 10, AI = 11, Event = 12, Mission = 13, System = 14, CharacterId = 15,
     RoomId = 16, BackgroundId = 17, XP = 18, PurchasePoints = 19, Marker = 20, Promotion = 21, Situation = 22,
     SecondsSinceLastPurchase = 23, AllRooms = 24, PassPoints = 25, AllItems = 26, AllCharacters = 27, Dove = 28,
     Trophy = 29, CrewsOnBoard = 30, ResearchPoint = 31, TrainingPoint = 32, FtlPoint = 33)

// What displays and stores show.
ENUM(ResourceType, None = 0, Gas = 1, Mineral = 2, Korrin = 3, Item = 4, Character = 5, Supply = 6, Dove = 7,
     Trophy = 8, ConstructionDrone = 9, ResearchPoint = 10, TrainingPoint = 11, FleetDonation = 12, Ftl = 13)

ENUM(ItemSubType, None = 0, EquipmentHead = 1, EquipmentBody = 2, EquipmentLeg = 4, EquipmentWeapon = 8,
     EquipmentDrone = 16, EquipmentPet = 32, GasPack = 64, MineralPack = 65, Immunity = 66, Artifact = 67, Revive = 68,
     Scratchy = 69, Consumable = 70, InstantPrize = 71, Module = 72, Rename = 73, Sticker = 74, Skin = 75,
     InstantTraining = 76, ReduceFatigue = 77, ReducePrestige = 78, ResetTraining = 79, AIBook = 80,
     FillMineralStorage = 81, FillGasStorage = 82, BoostMineralPercentage = 83, BoostGasPercentage = 84,
     SpeedUpConstruction = 85, IncreaseXPReward = 86, IncreaseMineralReward = 87, IncreaseGasReward = 88,
     IncreaseLootReward = 89, Rearm = 90, Situation = 91, BlueprintShip = 92, BlueprintRoom = 93, SpeedUpResearch = 94,
     EquipmentAccessory = 95)
ENUM(Rarity, None = -1, Common = 0, Elite = 1, Unique = 2, Epic = 3, Hero = 4, Special = 5, Legendary = 6)
ENUM(StatsEnhancementType, None = 0, Health = 1, Damage = 2, Pilot = 3, Engineering = 4, Weapon = 5, Science = 6,
     Stamina = 7, Ability = 8, FireResistance = 9, BiologicalDamageResistance = 11, EMPResistance = 12,
     ColdResistance = 13)
ENUM(ModuleType, None = 0, Trap = 1, Armor = 2, Enhancement = 3, Sandbag = 4, WaterSprinkler = 5, Turret = 6, Bomb = 7)
ENUM(WeaponDamageRangeType, Single = 0, AOE = 1)
ENUM(WeaponTargetPreferenceType, Forward = 0, Midfield = 1, Rear = 2)
ENUM(WeaponAttackDistanceType, Melee = 0, Remote = 1)
ENUM(WeaponHandedness, None = 0, OneHandedRanged = 1, OneHandedMelee = 2, DoubleHanded = 3, Rifle = 4)
// The bits of ItemDesign::Flags.
ENUM(ItemDesignFlagType, None = 0, AllowTrading = 1, DropshipReward = 2, ChallengeReward = 4, PvpReward = 8,
     InstantReward = 16, MissionReward = 32, Consumable = 64, AlignToTop = 128, AllowDonation = 256, Giftable = 512,
     UseOnCrew = 1024, RecyclingBuild = 2048, UsedItem = 4096, AllowManufacture = 8192, TaskPrize = 16384,
     UniqueContentReward = 32768, UseOnRoom = 65536)

}  // namespace SharedModel
