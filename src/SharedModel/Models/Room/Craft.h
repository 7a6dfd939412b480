#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct CraftDesign;
struct GamePlayer;
struct MissileDesign;
struct Room;
struct Ship;

// A fighter that a room launched in a ship battle.
struct Craft : BaseModel {
    SharedModel::GamePlayer* GamePlayer = nullptr;  // the side that launched it
    int CraftDesignId = 0;
    Text CraftName;
    double FlightSpeed = 0;  // units for each frame
    int Reload = 0, MissileDesignId = 0, Volley = 0, VolleyDelay = 0, Hp = 0;
    const SharedModel::MissileDesign* MissileDesign = nullptr;  // its weapon
    int ShipId = 0, TargetShipId = 0;
    int BattleHp = 0;
    double Progress = 0;
    Room* AttackingRoom = nullptr;  // from which it was launched
    Room* TargetRoom = nullptr;
    Ship* TargetShip = nullptr;
    bool ReachTargetRoom = false;
    Point CurrentPosition, TargetPositionPhase1;
    int FireFrame = 0, ItemDesignId = 0, ArrivedFrame = 0;

    const SharedModel::CraftDesign* CraftDesign() const;
    int TargetRoomId() const;
    // One frame further on the way to TargetPositionPhase1, and beyond it.
    Point CalculatePosition() const;
    RECORD
};

}  // namespace SharedModel
