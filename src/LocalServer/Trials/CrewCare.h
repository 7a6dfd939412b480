#pragma once
#include "LocalServer/Trials/Sitting.h"

// What captains who are played by a program do for their crew.
namespace LocalServer {

// Drinks for newcomers while there is a free bed, lessons, and time in the gym.
void WishForCrew(Sitting& sitting, bool isFondOfThem, Wishes& wishes);
void EndTrainings(Sitting& sitting);
// Somebody for each gun first, then for all other rooms that need hands.
void PlaceCrew(Sitting& sitting);
void DressCrew(Sitting& sitting);
// Whether this member of the crew wears nothing of that kind yet, and can.
bool Lacks(const Ship& ship, Character& member, const ItemDesign& design);

}  // namespace LocalServer
