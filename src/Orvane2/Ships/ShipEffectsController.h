#pragma once
#include "Engine/Object.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// The engine of a hull, behind its stern. It is the moving group `engine` of the drawing, which turns and grows about
// the point where it is fixed.
class ShipEffectsController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> engine;

    // From its present size to the given one: 1 is as drawn, and 0 is out.
    void EngineBoostEffect(float engineScale, double duration);
    void EngineThrushEnable(bool enable) { engine->SetActive(enable); }
    COMPONENT

private:
    Engine::Tween _boost;
};

}  // namespace Orvane2
