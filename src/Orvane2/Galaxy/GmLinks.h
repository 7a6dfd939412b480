#pragma once
#include "Engine/Object.h"
#include "Engine/Tween.h"

namespace Orvane2 {

class GmOrbitWay;
class GmPlanetNode;
class GmStarNode;
class StarSystemLinkNode;

// A line on the ground of the map.
class GmConnectorLink : public Engine::Component {
public:
    // Behind the ship, which has come that far here, only a trace stays.
    void ShowSailed(float part);
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    // Lamps go out towards an end that is not lit. A fine way is drawn that much smaller.
    void SetPoints(std::vector<Engine::Vector3> points, bool isFromLit, bool isToLit, float fineness = 1);
    // Dashes of light run from the first end to the other, or back; 0 shows the lamps.
    void Run(int direction);

    std::vector<Engine::Vector3> _points;
    int _direction = 0;
};

// The way between two stars.
class GmStarConnectionLink : public GmConnectorLink {
public:
    const StarSystemLinkNode& LinkNode() const { return *_starSystemLinkNode; }
    void SetSystemLink(const StarSystemLinkNode& link, GmStarNode& from, GmStarNode& to);
    // The ship takes it, in that direction.
    void EnableStarLinkAnimation(GmStarNode* from, GmStarNode* to, bool enable);
    void ShowShip(Engine::Vector3 ship);
    void ShowExplored();  // the lamps, as its stars are now
    // They catch fire one by one, away from a star that was lit.
    void Kindle(const GmStarNode& star, double delay, double seconds);
    COMPONENT

private:
    const StarSystemLinkNode* _starSystemLinkNode = nullptr;
    Engine::Tween _kindling;
};

// The way to a planet or a gate.
class GmPlanetConnectionLink : public GmConnectorLink {
public:
    void SetPlanetLink(const GmOrbitWay& way);                    // around the star
    void SetGateLink(GmPlanetNode& gate, GmStarNode& neighbour);  // to another star
    void EnableLinkAnimation(bool enable, bool backwards = false);
    COMPONENT
};

}  // namespace Orvane2
