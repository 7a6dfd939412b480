#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

std::string AtomGroundBattleActionBase::Shown(const Character& character) { return character.ToLogName(); }

}  // namespace SharedModel
