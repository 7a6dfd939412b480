#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Asset;
struct MissileDesign;

// A drone that a carrier room launches: it flies to a room, fires its own missile and can be shot down.
struct CraftDesign : DesignBaseModel<CraftDesign> {
    Text CraftName = "";
    double FlightSpeed = 0;  // distance for each frame of a battle
    int Reload = 0;
    int MissileDesignId = 0;
    int Volley = 0;       // crafts of one launch
    int VolleyDelay = 0;  // frames
    int Hp = 0;
    std::optional<int> AssetId;

    const SharedModel::MissileDesign* MissileDesign() const;
    // The model as the race of the player's ship builds it.
    const Asset* CraftModelAssetBaseRace() const;
    // The art of the player's race that goes by the name of a common piece, or that piece itself.
    static const Asset& OfPlayersRace(const Asset& common);
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
