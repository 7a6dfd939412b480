#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Asset;

// The four factions. Their numbers are not the ids of the races.
ENUM(RaceEnum, Pirate = 0, Federation = 1, Zelvari = 2, Gray = 3, None = 4)

// A playable race of ships.
struct Race : DesignBaseModel<Race> {
    Text RaceName = "";
    int Red = 0;
    int Green = 0;
    int Blue = 0;
    std::optional<int> StarSystemId;
    Text Description;
    std::optional<int> StartingPlanetId;

    RaceEnum FactionEnum() const;
    const Asset* IconAsset() const;
    // The tag of the faction's ship skins; "" without a faction.
    std::string GetShipFactionSkinTag() const;
    RECORD
};

}  // namespace SharedModel
