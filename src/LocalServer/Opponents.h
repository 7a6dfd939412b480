#pragma once
#include "LocalServer/Player.h"

// Ships that are worth meeting: each follows a plan that one can see and beat. Plans are data, and rules make the
// ships, so that a new room or another limit needs no new ships.
namespace LocalServer {

// What a ship fights with. Rooms are named by their first level.
struct OpponentPlan {
    Text Name;
    std::vector<int> Guns;        // from the most important one
    std::vector<int> Rooms;       // that help them
    std::vector<int> Ammunition;  // for rooms that would load the plainest otherwise
    std::vector<int> Boarders;    // crew who go to the enemy's guns
    std::optional<int> Paint;     // so that one knows them from afar
    int WeakestGrade = 0;         // for guns that break rooms, but sink nobody without others beside them
    RECORD
};

struct OpponentHull {
    int ShipDesignId = 0;
    int LowestTrophy = 0, HighestTrophy = 0;
    int Minerals = 0, Gas = 0;
    int CrewLevel = 0;
    int WeakestGrade = 0;         // two large hulls with hardly a gun would fight until the time is over
    std::vector<int> OtherGuns;   // take what power a plan leaves
    std::vector<int> SpareRooms;  // with which the best ships fill what is left
    RECORD
};

// How much is made of a plan.
struct OpponentGrade {
    int PowerOfGuns = 0;   // in percent of all that the boilers give
    int LevelsBehind = 0;  // of all rooms, behind the hull's
    bool HasShield = true;
    bool IsFilled = false;
    RECORD
};

struct Opponents {
    std::vector<OpponentHull> Hulls;    // from the smallest
    std::vector<OpponentGrade> Grades;  // from the weakest
    std::vector<OpponentPlan> Plans;
    std::vector<int> FirstRooms;  // of every ship, in front of the guns: power goes from the first room to the last
    std::vector<int> LastRooms;   // as many as the hull may have and hold
    std::vector<int> Crew;
    std::vector<AILayout> CrewOrders, BoarderOrders;
    RECORD

    static std::shared_ptr<Opponents> Read(const std::string& assets);
};

// The room's own ammunition, or the first of these that it takes, or else the plainest.
void LoadGun(Ship& ship, const Room& room, const std::vector<int>& wanted = {});
// Gives the player that ship in place of what stood there before.
void Outfit(Player& player, const Opponents& opponents, const OpponentPlan& plan, const OpponentHull& hull,
            const OpponentGrade& grade);

}  // namespace LocalServer
