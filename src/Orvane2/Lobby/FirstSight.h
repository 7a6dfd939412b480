#pragma once
#include "Engine/Routine.h"

namespace Orvane2 {

// Until the first view of a scene is drawn; nobody waits long for it.
Engine::Routine SceneDrawn();

}  // namespace Orvane2
