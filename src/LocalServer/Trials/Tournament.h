#pragma once
#include "SharedModel/BaseModel.h"

// Ships fight each other without their players, as the server sends them into battle. This is how prices, strengths and
// plans are measured.
namespace LocalServer {

using namespace SharedModel;

// What the guns of a kind did in a fight.
struct GunTally {
    int Guns = 0, Fired = 0;
    double HullDamage = 0, Power = 0;
    RECORD
};

struct FightRecord {
    int Attacker = 0, Defender = 0;  // by their places among the entrants
    int Winner = -1;                 // the same; nobody below 0
    double Seconds = 0;
    bool IsFromBehind = false;       // the winner had less hull left at half-time
    int Choked = 0;                  // crew who died without air
    int Parcels = 0, Disarmed = 0;   // that were sent over
    OrderedMap<int, GunTally> Guns;  // by the first level of their room
    RECORD
};

// How a weapon of the crew fares on a ship that is boarded, and with those who board.
struct WeaponTally {
    int Fights = 0, WonBoarding = 0, WonBoarded = 0;
    RECORD
};

// How ships fare that obey one simple order always, against the same ships with the usual orders.
struct OrderTally {
    int ActionTypeId = 0;
    bool IsOfCrew = false;  // else of all rooms that can do it
    int Ship = 0;           // by its place among the entrants; the first stands for all plans
    int Fights = 0, Won = 0, Drawn = 0;
    RECORD
};

struct Tournament {
    // The plans by which neighbours are built, each as good as the hull allows; then the ships that try a kind of
    // ammunition, and the example accounts with that hull.
    std::vector<Text> Entrants;
    int Plans = 0;
    std::vector<FightRecord> Fights;
    OrderedMap<int, WeaponTally> Weapons;  // by their item; 0 are bare hands
    std::vector<OrderTally> Orders;

    // Of the plans among each other.
    struct Sum {
        int Fights = 0, Drawn = 0, FromBehind = 0, Choked = 0, Parcels = 0, Disarmed = 0, Guns = 0, Fired = 0;
        int EvenPlans = 0;  // that win between 30 and 70 percent
        double Seconds = 0;
    };
    Sum Total() const;
    RECORD
};

struct TournamentRules {
    int ShipLevel = 1;
    int Seeds = 1;                 // each entrant attacks its rivals so often
    int Rivals = 100;              // of all others, the next ones
    bool TriesAmmunition = false;  // by ships that load nothing else against all plans
    bool TriesWeapons = false;     // of the crew, in fights of each plan against boarders
    std::vector<int> Orders = {};  // that a captain can give: each by itself, to the rooms and to the crew
    bool HasGuns = true;           // else nobody shoots, and the fight shows who lives for three minutes
    int Processes = 3;
};

Tournament Compete(const TournamentRules& rules, const std::string& assets);

}  // namespace LocalServer
