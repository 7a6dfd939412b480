#include "Orvane2/GroundBattle/GroundBattleSceneController.h"

#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Battle/Sides.h"
#include "Orvane2/GroundBattle/GroundBattleSceneView.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using SharedModel::GroundBattleState;

DESCRIBE_COMPONENT(GroundBattleSceneController, GameScene)
    MEMBERS(ownCharacterContainers, enemyCharacterContainers, defaultAnimationDuration, characterAnimationSpeed)
END

GroundBattleSceneController::GroundBattleSceneController() = default;
GroundBattleSceneController::~GroundBattleSceneController() = default;

GroundBattleSceneController* GroundBattleSceneController::Instance() {
    return dynamic_cast<GroundBattleSceneController*>(TenvoEngine::GameSceneController::CurrentSceneController());
}

void GroundBattleSceneController::OnWake() {
    GameScene::OnWake();
    const auto& prepared = *DataController::Instance()->GroundBattleResponse;
    _gameLogic = std::make_unique<SharedModel::GroundBattleLogic>(prepared.Battle, prepared.BattleShipDetails);
    _frames = std::make_unique<Orvane2::BattleFrameHandler>(*_gameLogic);
    const GroundBattleState& state = _gameLogic->State();
    const auto sides =
        Sides<GroundBattleState::PlayerGroup>::SeenBy(Player().Id, state.AttackingPlayers, state.DefendingPlayers);
    _userPlayer = &sides.User;
    _enemyPlayer = &sides.Enemy;
    _view = std::make_unique<GroundBattleSceneView>(*this);
    _gameLogic->State().View = _view.get();
    _gameLogic->State().WaitForAnimation = [this](float seconds) { _view->Pause(seconds); };
}

void GroundBattleSceneController::OnStart() {
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayBattleMusic();
    Others().Sounds->LoadSoundManagers({"soundmanager", "battlescene"});
    RunBattle();
}

Engine::Routine GroundBattleSceneController::RunBattle() {
    while (!_gameLogic->IsEnd()) {
        co_await Engine::NextStep();
        _frames->Step();
        while (const std::optional<float> pause = _view->Play()) co_await Engine::Wait(*pause);
    }
    KeepEndOfBattle(_gameLogic->State().Battle->Id, _manualCommands);
    BattleEnded(ResultFor(_userPlayer->GroupType, _gameLogic->State().Battle->OutcomeType));
    const auto settlement = co_await Settle<SharedModel::FinalizeGroundBattleResponse>(
        [this] { return FinaliseGroundBattle(_gameLogic->State().Battle->Id, _manualCommands); });
    _isSettled = true;
    BattleFinalised(settlement != nullptr);
}

CharacterEntityGroundBattle* GroundBattleSceneController::GetCharacterEntity(int characterId) const {
    return _view->GetCharacterEntity(characterId);
}

void GroundBattleSceneController::SetCharacterPosition(int characterId, SharedModel::GBChangePositionType move) {
    Order({.CommandType = SharedModel::BattleCommandType::ChangeGroundBattlePosition,
           .Parameter = static_cast<int>(move),
           .CharacterId = characterId});
}

void GroundBattleSceneController::AddEscapeManualCommand() {
    Order({.CommandType = SharedModel::BattleCommandType::Escape});
    _view->DropSteps();
}

void GroundBattleSceneController::Order(SharedModel::Command command) {
    if (_gameLogic->IsEnd()) return;
    command = _userPlayer->AddCommand(command);
    _manualCommands[_userPlayer->BattleShipDetail->BattleShip->ShipId].push_back(command);
    TellServer(_gameLogic->State().Battle->Id, command);
}

}  // namespace Orvane2
