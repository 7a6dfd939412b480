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

}  // namespace SharedModel
