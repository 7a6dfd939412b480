#pragma once
#include <functional>

#include "Engine/Routine.h"

namespace Orvane2 {

// Whether the ship has grown since the player last saw it, while they were away.
bool HasUnseenHull();
// Wherever the player looks; then the guide hears of it. Whoever waited for it reads first that it is done: `whenRead`
// follows on that.
Engine::Routine CelebrateHull(std::function<void()> whenRead = {});
// Nothing should cover the ship yet, nor speak.
bool IsCelebratingHull();

}  // namespace Orvane2
