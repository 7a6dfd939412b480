#pragma once
#include "LocalServer/Realm.h"

// Whoever plays alone meets people all the same: opponents of every strength, their fleets, their offers on the market
// and what they say. They are made at the first start, and go on trading; where their plans have changed since, a world
// gets their new ships.
namespace LocalServer {

struct NamedFleet {
    Text Name, Description;
    int MinTrophyRequired = 0;
    bool RequiresApproval = false;
    RECORD
};

// The assets are the folder with their names and the accounts that they are made from.
void InviteNeighbours(Realm& realm, const std::string& assets);
bool IsNeighbour(const ORVUser& user);
// Whether somebody plays this ship: nobody does with those of neighbours and of stories.
bool IsPerson(const ORVUser& user);
// Puts new things on the market where neighbours offer less than that.
inline constexpr size_t FewestOffers = 12;
void FillMarket(Realm& realm);

}  // namespace LocalServer
