#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2 {

DESCRIBE(GameEntity, Engine::Component)
END

}  // namespace Orvane2
