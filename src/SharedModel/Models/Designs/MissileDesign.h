#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Asset;
struct ItemDesign;

ENUM(MissileType, Laser = 0, Rocket = 1, LongDistanceMissile = 2, TurretBullet = 3, Bomb = 4, Projectile = 5)
// What sets the kinds of shots apart. A new kind has a line in TraitsOf: without one it does not compile.
struct MissileTraits {
    bool LeavesRoom = true;     // flies from the room that fires; all others are thrown by hand
    bool IsBeam = false;        // goes where the firing room aims, and can strike all rooms at once
    bool IsRocket = false;      // passes shields, and can be evaded
    bool IsOfStation = false;   // has its speed by the second, and strikes the ship as a whole
    bool BreaksRooms = false;   // by its chance for a breach
    bool ReachesCraft = false;  // also when it comes from a room
};
constexpr MissileTraits TraitsOf(MissileType type) {
    switch (type) {
        case MissileType::Laser: return {.IsBeam = true, .ReachesCraft = true};
        case MissileType::Rocket: return {.IsRocket = true, .BreaksRooms = true, .ReachesCraft = true};
        case MissileType::LongDistanceMissile: return {.IsRocket = true, .IsOfStation = true, .ReachesCraft = true};
        case MissileType::TurretBullet: return {};
        case MissileType::Bomb:
        case MissileType::Projectile: return {.LeavesRoom = false};
    }
    return {};
}
ENUM(FlightType, Immediate = 0, Linear = 1, Ion = 2, Homing = 3)
ENUM(ExplosionType, Single = 0, Radius = 1, Line = 2, All = 3, Random = 4)

// A kind of shot that a room, a craft or a piece of equipment fires. Damages are in hit points.
struct MissileDesign : DesignBaseModel<MissileDesign> {
    Text MissileDesignName = "";
    double HullDamage = 0;
    double BreachChance = 0;
    SharedModel::MissileType MissileType = SharedModel::MissileType::Laser;
    SharedModel::FlightType FlightType = SharedModel::FlightType::Immediate;
    SharedModel::ExplosionType ExplosionType = SharedModel::ExplosionType::Single;
    int ExplosionRadius = 0;
    double Speed = 0;     // for each frame; of a LongDistanceMissile for each second
    int Volley = 0;       // shots of one firing
    int VolleyDelay = 0;  // frames between them
    std::optional<int> LaunchAnimationId;
    std::optional<int> HitAnimationId;
    std::optional<int> AnimationId;
    int HullPercentageDamage = 0;
    int FlightArgumentX = 0;
    int FlightArgumentY = 0;
    double ShieldDamage = 0;
    std::optional<int> MaskLaunchAnimationId;
    std::optional<int> MaskHitAnimationId;
    std::optional<int> MaskAnimationId;
    Text Metadata = "";
    Text Tags;
    double PhysicalDamage = 0;    // to rooms
    double BiologicalDamage = 0;  // to crew
    double FireDamage = 0;
    double EMPDamage = 0;
    double FreezeDamage = 0;
    std::optional<int> LaunchSoundAssetId;
    std::optional<int> HitSoundAssetId;
    std::optional<int> ImpactEffectAssetId;
    std::optional<int> AssetId;
    int Accuracy = 0;  // percent, before the target's evasion
    std::optional<int> SoundAssetId;

    const Asset* MissileModelAsset() const;
    // The first item that carries this missile.
    const SharedModel::ItemDesign* ItemDesign() const;
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
