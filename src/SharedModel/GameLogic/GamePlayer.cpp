#include "SharedModel/GameLogic/GamePlayer.h"

#include "SharedModel/GameLogic/GameStateBase.h"

namespace SharedModel {

DateTime GamePlayerBase::Now() const { return State ? State->Now() : Core::Clock::UtcNow(); }

}  // namespace SharedModel
