#pragma once
#include "Core/Enum.h"

namespace SharedModel {

// What a player gets for seeing an advertisement to its end. The name goes to the network and from there to the server.
ENUM(RewardVideoIntention, None = 0, Korrin = 1, RushRoomConstruction = 2, RushRoomManufacture = 3, RushResearch = 4,
     RushShipUpgrade = 5, MiningBoost = 6, BoostGauge = 7, DoubleRewardForBattle = 8)

}  // namespace SharedModel
