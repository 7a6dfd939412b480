#pragma once
#include "SharedModel/GameLogic/StoredBattle.h"

namespace SharedModel {

// Valid ships, crews and commands made up from a seed, of designs that cover every kind of room, shot, module and
// power.
struct BattleSize {
    int ShipDesignId = 1;  // 1 is small, 2 larger, 3 holds about 60 rooms
    int Crew = 6;
    int Frames = 400;
    int Commands = 12;
};
// Of every kind of room, shot, module and power.
void InstallBattleDesigns();
StoredBattle MakeRandomBattle(uint32_t seed, const BattleSize& size = {});

}  // namespace SharedModel
