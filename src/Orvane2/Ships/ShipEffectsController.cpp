#include "Orvane2/Ships/ShipEffectsController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ShipEffectsController, Engine::Component)
    MEMBERS(engine)
END

void ShipEffectsController::EngineBoostEffect(float engineScale, double duration) {
    _boost.Stop();
    _boost = Engine::Tween::Scale(*engine, Engine::Vector3(engineScale), duration).Ease(Engine::Easing::Linear);
}

}  // namespace Orvane2
