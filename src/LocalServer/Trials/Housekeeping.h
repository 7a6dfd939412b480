#pragma once
#include "LocalServer/Trials/TrialServer.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {
struct RoomDesign;
}

// How captains who are played by a program live by their own work.
namespace LocalServer {

// What they get first. The idle ones only take what is there, and fight. Whoever likes small ships keeps the first
// hull.
enum class Taste { Guns, Shields, Crew, Idleness, SmallShips };

struct Housework {
    struct Wish {
        std::string Name;
        ParseObject Missing;  // what the purse lacks; nothing where money is of no help
        std::string Obstacle;
    };
    std::vector<std::string> Did;        // that lasts: "Boiler Lv2"
    std::vector<std::string> WaitsFor;   // what is being built, learnt or trained
    std::vector<Wish> Lacks;             // the most wanted first
    std::map<std::string, int> Refused;  // what a game would have shown as an error
};

// All that a sensible captain does for the ship in one sitting, through the requests that a game sends. Who comes back
// between two fights finds more to do. So much korrin is kept for something else.
Housework KeepHouse(TrialGame& game, Taste taste, int savings = 0);

// The column and row on the floor of a deck that are nearest to the lifts; lifts go on with their shaft. None where the
// room fits nowhere.
std::optional<std::pair<int, int>> PlaceFor(const SharedModel::RoomDesign& room, SharedModel::Ship& ship);

}  // namespace LocalServer
