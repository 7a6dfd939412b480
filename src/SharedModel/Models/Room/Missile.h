#pragma once
#include "SharedModel/Models/Point.h"

namespace SharedModel {

enum class ExplosionType : int;
enum class FlightType : int;
enum class MissileType : int;
struct Craft;
struct GameStateBase;
struct MissileDesign;
struct Room;

// A projectile of a ship battle. Its damage counts hundredths of hit points.
struct Missile : BaseModel {
    const SharedModel::MissileDesign* MissileDesign = nullptr;
    Text MissileDesignName;
    int RawPhysicalDamage = 0, RawHullDamage = 0;  // before the target's defence
    int HullPercentageDamage = 0;
    double FreezeDamage = 0, EMPDamage = 0, FireDamage = 0, BiologicalDamage = 0, ShieldDamage = 0;
    double BreachChance = 0;
    SharedModel::MissileType MissileType{};
    SharedModel::FlightType FlightType{};
    SharedModel::ExplosionType ExplosionType{};
    int ExplosionRadius = 0;
    double Speed = 0;
    int Volley = 0, VolleyDelay = 0;
    std::optional<int> ItemDesignId;  // the module or craft that it came from

    Room* AttackingRoom = nullptr;
    Room* TargetRoom = nullptr;
    Craft* TargetCraft = nullptr;
    bool ReachTargetRoom = false;
    Point CurrentPosition, TargetLocation, StartLocation;
    int FireFrame = 0, ReloadTime = 0, FrameReachDestination = 0;
    int xth = 0, yth = 0, xthFrame = 0, ythFrame = 0, StartFrame = 0, FrameCost = 0;
    bool MissileFired = false;

    // Takes the values of the design, strengthened by the modifier, and the next number of the battle.
    void PropertyFromDesign(const SharedModel::MissileDesign& design, GameStateBase& state, double roomAttackModifier);
    // The same for a missile of a room, which also gets its speed.
    void PropertyFromDesign(const SharedModel::MissileDesign& design, Room& attackingRoom, GameStateBase& state);
    void PropertyFromDesign(const SharedModel::MissileDesign& design, Craft& targetCraft, GameStateBase& state);

    int CalculateDamage(int rawDamage) const;
    int CalculateHullDamageWithoutDefence() const;
    // After the defence of the target room as it stood at the first call.
    int CalculatePhysicalDamage();
    int CalculateHullDamage();
    double TotalDamage();
    bool CanHitCraft() const;
    int TargetRoomId() const;
    std::string ToLogName() const;
    RECORD

private:
    double TargetDefence() const;

    std::optional<int> _physicalDamage, _hullDamage;
};

}  // namespace SharedModel
