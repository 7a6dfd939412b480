#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct AStarNode2D;
struct GoToPlanetResult;
struct GoToResponse;
struct Planet;
struct RecalculateFromStarSystemIdResult;
struct Ship;
struct StarSystem;

// The leg of a trip: to the gate of the star system, between systems, or from the last gate to the planet.
ENUM(TravelState, None = 0, StarTravel = 1, PlanetTravel = 2, Destination = 3)

// Travel between planets and star systems. Nothing moves: where the ship is follows from the dates of its order.
struct ShipTravel {
    // Explored shares in percent, by star system.
    using Exploration = OrderedMap<int, int>;

    std::shared_ptr<SharedModel::GoToResponse> GoToResponse;  // the server's last answer to an order

    const SharedModel::StarSystem* StarSystem() const;
    // Orders the trip. A jump to another system takes a unit of the hyperspace core's charge for each link. A refused
    // order changes nothing.
    GoToPlanetResult GoToPlanet(int planetId);

    // Brings FromStarSystemId and NextStarSystemId to the leg that the ship flies now; `elapsed` counts its seconds.
    RecalculateFromStarSystemIdResult RecalculateFromStarSystemId();
    RecalculateFromStarSystemIdResult RecalculateFromStarSystemId(DateTime now, double& elapsed);

    bool IsTravelling() const;
    bool IsTravelling(const Planet*& fromPlanet, const Planet*& targetPlanet) const;
    int GetRemainingTimeToArrive() const;        // whole seconds, never below 0
    float GetRemainTimeToArrivePercent() const;  // the share of the trip that is done

    // The galaxy map's own reckoning, by what the player has explored until now. It gives the route ahead, if there is
    // more than the present leg.
    std::vector<std::shared_ptr<AStarNode2D>> RecalculateFromStarSystemId(DateTime now, double& elapsed,
                                                                          const Exploration& explored);
    DateTime NextStarSystemArrivalDate() const { return _nextStarSystemArrivalDate; }
    void SetNextStarSystemArrivalDate(DateTime date);  // to the second

    // ---- Named, but read by nobody ----
    // The links of the way there; -1 where there is none.
    int CalculateFTLJump(int starSystemId) const;
    TravelState CurrentTravelState() const;
    double ExitHyperGateTimeRemaining() const;
    double NextStarSystemTravelTimeRemaining() const;
    double StarSystemTravelTime(const Exploration& explored) const;
    double StarSystemTravelElapsedTime(const Exploration& explored) const;

private:
    DateTime _nextStarSystemArrivalDate;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
