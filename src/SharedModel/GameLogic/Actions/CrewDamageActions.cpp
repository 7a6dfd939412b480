#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- Blows ----

// Among people, light feet are the luck of a blow.
CharacterTakeCharacterPhysicalDamageAction::CharacterTakeCharacterPhysicalDamageAction(GameState& state,
                                                                                       Character& victim,
                                                                                       Character& attacker)
    : CharacterTakePhysicalDamageAction(state, victim,
                                        {.RawDamage = attacker.BattlePhysicalDamage(),
                                         .Accuracy = attacker.BattleAccuracy(),
                                         .Luck = attacker.BattleDodge(),
                                         .HoldsUp = true}) {}

CharacterTakeMissilePhysicalDamageAction::CharacterTakeMissilePhysicalDamageAction(GameState& state, Character& victim,
                                                                                   Missile& missile)
    : CharacterTakePhysicalDamageAction(state, victim,
                                        {.RawDamage = missile.CalculatePhysicalDamage(),
                                         .Accuracy = OrBlank(missile.MissileDesign).Accuracy / 100.0}) {}

void CharacterTakePhysicalDamageAction::Execute() {
    const int damage = gameState.CalculateCharacterDamageTo(_blow.Accuracy, _blow.Luck, _character.BattleDodge(),
                                                            _blow.RawDamage, true, _isDodged);
    if (_isDodged) Run(CharacterDodgeDamageAction(gameState, _character));
    else Run(CharacterTakeDamageAction(gameState, _character, damage));
    if (_blow.HoldsUp && gameState.FrameNumber < _character.FrameToAction)
        Run(CharacterDelayAttackRepairAction(gameState, _character));
}
void CharacterTakePhysicalDamageAction::ActionEnd(BattleView& view) {
    if (!_isDodged) view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::PhysicalDamage);
}

// Fire, frost, shock and poison come with the blow, even with one that was dodged, for who is left standing.
void CharacterTakeCharacterDamageAction::Execute() {
    if (_character.BattleCharacterHp < 1 || _attacker.BattleCharacterHp < 1) return;
    if (_attacker.BattlePhysicalDamage() >= 1) Strike();
    const auto stands = [this] { return _character.BattleCharacterHp >= 1 && _character.CurrentGridRoom; };
    if (stands() && _attacker.BattleFireDamage() > 0)
        Run(RoomAddFireAction(gameState, *_character.CurrentGridRoom, _attacker.BattleFireDamage()));
    if (stands() && _attacker.BattleFreezeDamage() > 0)
        Run(CharacterTakeCharacterFreezeDamageAction(gameState, _character, _attacker.BattleFreezeDamage()));
    if (stands() && _attacker.BattleEmpDamage() > 0)
        Run(CharacterAddEmpAction(gameState, _character, _attacker.BattleEmpDamage()));
    if (stands() && _attacker.BattleBioDamage() > 0)
        Run(RoomBioToCharactersAction(gameState, *_character.CurrentGridRoom, _attacker.BattleBioDamage(), &_attacker));
    --_attacker.CurrentStatus().Volley;
}

// ---- Skills of crew collections ----

// They take the place of the bare blow, but for frost, which comes with it.
void CharacterTakeCharacterDamageAction::Strike() {
    switch (_attacker.CollectionEnhancementType) {
        case EnhancementType::SharpShooterSkill:
            return Run(CharacterTakeCharacterSharpShooterDamageAction(gameState, _character, _attacker));
        case EnhancementType::InstantKillSkill:
            return Run(CharacterTakeCharacterInstantKillDamageAction(gameState, _character, _attacker));
        case EnhancementType::BloodThirstSkill:
            return Run(CharacterTakeCharacterBloodThirstDamageAction(gameState, _character, _attacker));
        case EnhancementType::FreezeAttackSkill:
            Run(CharacterTakeCharacterFreezeDamageAction(
                gameState, _character,
                std::max(_character.FreezeFrame, Core::ToInt32(_attacker.CollectionEnhancementValue))));
            break;
        default: break;
    }
    Run(CharacterTakeCharacterPhysicalDamageAction(gameState, _character, _attacker));
}

void CharacterTakeCharacterSharpShooterDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attacker, _character, false, isDodged);
    const bool isDoubled = _attacker.CollectionEnhancementValue > gameState.GetRandomInt(100);
    Run(CharacterTakeDamageAction(gameState, _character, isDoubled ? damage * 2 : damage));
}

void CharacterTakeCharacterInstantKillDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attacker, _character, true, isDodged);
    if (_attacker.CollectionEnhancementValue > gameState.GetRandomInt(100))
        Run(CharacterTakeDamageAction(gameState, _character, _character.BattleCharacterHp));
    else if (isDodged) Run(CharacterDodgeDamageAction(gameState, _character));
    else Run(CharacterTakeDamageAction(gameState, _character, damage));
}

void CharacterTakeCharacterBloodThirstDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attacker, _character, false, isDodged);
    const int healed = Core::ConvertDoubleToInt(_attacker.CollectionEnhancementValue *
                                                std::min(_character.BattleCharacterHp, damage) / 100);
    Run(UpdateCharacterBattleHpAction(
        gameState, _attacker,
        std::min(_attacker.BattleCharacterHp + healed, Core::ConvertDoubleToInt(_attacker.Hp() * 100))));
    Run(CharacterTakeDamageAction(gameState, _character, damage));
}

// ---- Frost, and what hurts once a second ----

void CharacterTakeCharacterFreezeDamageAction::Execute() {
    if (_character.InvulnerabilityFrame >= 1) return;
    Run(CharacterAddFreezeAction(gameState, _character, _freezeFrames));
    const bool isAttacker = _character.GamePlayer->GroupType == ShipGroupType::Attacking;
    _character.ResetAttackOrRepairFrame(gameState, isAttacker ? _character.FreezeFrame : _character.FreezeFrame - 1);
    Run(CharacterTakeFreezeDamageAction(gameState, _character));
}
void CharacterTakeCharacterFreezeDamageAction::ActionStart(BattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::FreezeDamage);
}

void CharacterTakeBioDamageAction::Execute() {
    if (gameState.Log.IsEnable) LogDebug("{0} takes bio damage [{1}]", _character.ToLogName(), _character.Bio);
    Run(CharacterTakeDamageAction(gameState, _character, Core::ConvertDoubleToInt(_character.Bio)));
}
void CharacterTakeEmpDamageAction::Execute() {
    if (gameState.Log.IsEnable) LogDebug("{0} takes emp damage [{1}]", _character.ToLogName(), _character.Emp);
    Run(CharacterTakeDamageAction(gameState, _character, Core::ConvertDoubleToInt(_character.Emp)));
}
void CharacterTakeFreezeDamageAction::Execute() {
    if (gameState.Log.IsEnable) LogDebug("{0} takes freeze damage [{1}]", _character.ToLogName(), _character.Freeze);
    Run(CharacterTakeDamageAction(gameState, _character, Core::ConvertDoubleToInt(_character.Freeze)));
}

// The fireproof grow stronger in it.
void CharacterTakeFireDamageAction::Execute() {
    if (!_character.CurrentGridRoom) return;
    const double raw = _character.CurrentGridRoom->Fire * 0.1;
    const int damage = _character.CalculateFireDamage(raw);
    if (gameState.Log.IsEnable) LogDebug("{0} takes fire damage [{1}](raw:{2})", _character.ToLogName(), damage, raw);
    Run(CharacterTakeDamageAction(gameState, _character, damage));
}
void CharacterTakeFireDamageAction::ActionStart(BattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::FireDamage);
}

// ---- Hit points ----

void CharacterTakeDamageAction::Execute() {
    if (_character.BattleCharacterHp <= 0 || _character.InvulnerabilityFrame >= 1) return;
    LogDebug("{0} -Character {1}: Take damage {2}", _character.GamePlayer->Ship()->Id, _character.Id, _damage);
    Run(UpdateCharacterBattleHpAction(gameState, _character, _character.BattleCharacterHp - _damage));
}
void CharacterTakeDamageAction::ActionStart(BattleView& view) { view.CharacterDamageBattleLabel(_character, _damage); }

void UpdateCharacterBattleHpAction::Execute() {
    double hp = std::min<double>(_hp, Core::FloorToInt(_character.Hp() * 100));
    if (hp < 0.00001) hp = 0;
    _character.BattleCharacterHp = Core::ConvertDoubleToInt(hp);
    if (_character.BattleCharacterHp < 1)
        Run(CharacterDeadCheckAction(gameState, _character, _character.CurrentGridRoom));
}
void UpdateCharacterBattleHpAction::ActionEnd(BattleView& view) {
    _character.RaiseVersion();
    view.UpdateCharacterAni(_character);
}

void CharacterDodgeDamageAction::Execute() {}
void CharacterDodgeDamageAction::ActionEnd(BattleView& view) { view.CharacterDodge(_character); }

// ---- Death ----

void CharacterDeadCheckAction::Execute() {
    if (_character.BattleCharacterHp > 0) return;
    if (_character.CollectionEnhancementType == EnhancementType::ResurrectSkill &&
        _character.CollectionEnhancementValue > gameState.GetRandomInt(100)) {
        _character.CollectionEnhancementValue = 0;  // once in a battle
        Run(UpdateCharacterBattleHpAction(gameState, _character,
                                          std::min(100, Core::FloorToInt(_character.Hp() * 100))));
        // Where nothing comes back, the update above has seen to the death already.
        return;
    }
    Run(WhenCharacterDiesAction(gameState, _character, _room));
    Run(RemoveCharacterFromLiftAction(gameState, _character));
    Run(RemoveCharacterFromTeleportListAction(gameState, _character));
}

void WhenCharacterDiesAction::Execute() {
    Run(UpdateCharacterPositionWhenAnotherCharacterChangesTargetRoomAction(gameState, _character));
    if (_room) Run(RemoveDeadCharacterFromRoomAction(gameState, _character, *_room));
    _character.CurrentGridRoom = nullptr;
    _character.SetTargetRoomId(0);
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Die));
    _character.FrameToAction = 0;
    _character.FrameCharacterDied = gameState.FrameNumber;

    Ship& ship = *_character.GamePlayer->Ship();
    const auto isThis = [&](const std::shared_ptr<Character>& member) { return member.get() == &_character; };
    const auto found = std::ranges::find_if(*ship.Characters, isThis);
    if (found != ship.Characters->end()) {
        ship.DeadCharacters.push_back(*found);
        ship.Characters->erase(found);
    }
    for (const std::shared_ptr<Room>& room : Each(ship.RoomsWithHp))
        std::erase_if(room->AndroidCharacters,
                      [](const Character* android) { return android->BattleCharacterHp <= 0; });
}
void WhenCharacterDiesAction::ActionEnd(BattleView& view) {
    view.UpdateCharacterPathRenderer(PathLine::Die, _character);
}

void RemoveDeadCharacterFromRoomAction::Execute() {
    LogDebug("Remove dead character {0} from YourCurrentCharacters room {1} and target room {2}", _character.Id,
             _room.Id, _character.TargetRoomId());
    RemoveFrom(_room);
    Run(RoomCharacterBonusChangedAction(gameState, _room));
    if (Room* target = gameState.GetTargetRoom(_character)) RemoveFrom(*target);
}

// The traps that may go off are always those of the room where it died.
void RemoveDeadCharacterFromRoomAction::RemoveFrom(Room& room) {
    const int id = _character.Id;
    room.YourBothCurrentTargetCharacters.Erase(id);
    room.YourCurrentCharacters.Erase(id);
    room.RemoveTargetCharacter(id, true);
    room.EnemyBothCurrentTargetCharacters.Erase(id);
    if (room.EnemyCurrentCharacters.Erase(id) && _room.ShouldAssignTriggeredFrame())
        Run(RoomModuleTriggeredAction(gameState, _room));
    room.RemoveTargetCharacter(id, false);
}

}  // namespace SharedModel
