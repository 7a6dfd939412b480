#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct GoToPlanetResult;
struct GoToResponse;
struct Planet;
struct RecalculateFromStarSystemIdResult;
struct Ship;
struct StarRoute;
struct StarSystem;

// The leg of a trip: to the gate of the star system, between systems, or from the last gate to the planet.
ENUM(TravelState, None = 0, StarTravel = 1, PlanetTravel = 2, Destination = 3)

// Travel between planets and star systems. Nothing moves: where the ship is follows from the dates of its order.
struct ShipTravel {
    std::shared_ptr<SharedModel::GoToResponse> GoToResponse;  // the server's last answer to an order

    const SharedModel::StarSystem* StarSystem() const;
    // Orders the trip. A jump to another system takes a unit of the hyperspace core's charge for each link. A refused
    // order changes nothing.
    GoToPlanetResult GoToPlanet(int planetId);
    // The links of the way there; -1 where there is none.
    int CalculateFTLJump(int starSystemId) const;

    // How much of a star system the player has explored, in percent. It grows while the ship stays there, and everybody
    // knows the home of their own people.
    double ExploredPercentage(int starSystemId) const;
    // Whole percents by star system.
    OrderedMap<int, int> ExploredSystems() const;
    // The quickest way that the ship may take: each step begins or ends in a star system that is explored in full.
    StarRoute FindRoute(int fromStarSystemId, int toStarSystemId) const;

    // Brings FromStarSystemId and NextStarSystemId to the leg that the ship flies now; `elapsed` counts its seconds.
    RecalculateFromStarSystemIdResult RecalculateFromStarSystemId();
    RecalculateFromStarSystemIdResult RecalculateFromStarSystemId(DateTime now, double& elapsed);

    TravelState CurrentTravelState() const;
    bool IsTravelling() const;
    bool IsTravelling(const Planet*& fromPlanet, const Planet*& targetPlanet) const;
    double ExitHyperGateTimeRemaining() const;
    int GetRemainingTimeToArrive() const;        // whole seconds, never below 0
    float GetRemainTimeToArrivePercent() const;  // the share of the trip that is done

    // The end of the journey between stars as the galaxy map last drew it, to the second.
    DateTime NextStarSystemArrivalDate() const { return _nextStarSystemArrivalDate; }
    void SetNextStarSystemArrivalDate(DateTime date);
    double NextStarSystemTravelTimeRemaining() const;
    double StarSystemTravelTime() const;
    double StarSystemTravelElapsedTime() const;

private:
    DateTime _nextStarSystemArrivalDate;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
