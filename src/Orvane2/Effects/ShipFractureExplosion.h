#pragma once
#include "Engine/Routine.h"
#include "Engine/Stage/LayeredPicture.h"

namespace Orvane2 {

// The end of a ship, on its closed hull: bursts all over it, then the lamps go out from the stern to the bow, and after
// a moment of dark the last blast tears it apart.
class ShipFractureExplosion : public Engine::Component {
public:
    std::string explosion = "Effects/Explosion", bigExplosion = "Effects/HullBlast", crack = "Effects/Crack";

    Core::Event<> HasBurst;  // for each one, also the last
    // Complete once the hull is torn.
    Engine::Operation<bool> StartExplosion(int shipLevel);
    COMPONENT

private:
    void PutOutLamps();
};

}  // namespace Orvane2
