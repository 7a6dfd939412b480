#include "Orvane2/Battle/BattleSceneController.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/World.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::BattleManager;
using SharedModel::GamePlayer;
using SharedModel::WssMessageType;

DESCRIBE_COMPONENT(BattleSceneController, GameScene)
    MEMBERS(ownShipsContainer, enemyShipsContainer, frontLayer)
END

BattleSceneController::BattleSceneController() = default;
BattleSceneController::~BattleSceneController() = default;

BattleSceneController* BattleSceneController::Instance() {
    return dynamic_cast<BattleSceneController*>(TenvoEngine::GameSceneController::CurrentSceneController());
}

bool BattleSceneController::IsReplay() const {
    return BattleManager::CurrentBattleSceneMode == SharedModel::BattleSceneMode::BattleReplay;
}

void BattleSceneController::OnWake() {
    GameScene::OnWake();
    _prepared = DataController::Instance()->OfflineMatchMakingResponse;
    _gameLogic = std::make_unique<SharedModel::GameLogic>(_prepared->Battle, _prepared->BattleShipDetails);
    _frames = std::make_unique<Orvane2::BattleFrameHandler>(*_gameLogic);
    _view = std::make_unique<BattleSceneView>(*this);
}

void BattleSceneController::OnStart() {
    DrawShips();
    GameState().View = _view.get();
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayBattleMusic();
    Others().Sounds->LoadSoundManagers({"soundmanager", "battlescene"});
    RunBattle();
}

void BattleSceneController::OnDestroy() {
    if (DataController* const data = DataController::Instance()) data->OfflineMatchMakingResponse = nullptr;
    BattleManager::IsOnlinePVP = false;
}

// ---- The ships ----

// The player's side stands on the left, whoever attacked. Of a battle between others it is the attackers'.
void BattleSceneController::DrawShips() {
    const int userId = Player().Id;
    const auto isOwn = [&](const auto& player) { return player->Ship()->UserId == userId; };
    const SharedModel::GameState& state = GameState();
    const bool isDefender = std::ranges::any_of(state.DefendingPlayers, isOwn);
    const auto& own = isDefender ? state.DefendingPlayers : state.AttackingPlayers;
    const auto& others = isDefender ? state.AttackingPlayers : state.DefendingPlayers;
    const auto user = std::ranges::find_if(own, isOwn);
    _userPlayer = user == own.end() ? own.front().get() : user->get();
    _enemyPlayer = others.front().get();
    for (const auto& player : own) GenerateShip(*player, *ownShipsContainer, false);
    for (const auto& player : others) GenerateShip(*player, *enemyShipsContainer, true);

    const float between = static_cast<float>(state.BattleLayoutHelper.Width);
    const float distance = UserShip()->Width() / 2 + between + EnemyShip()->Width() / 2;
    enemyShipsContainer->SetPosition({distance, 0, 0});
}

ShipBattleEntity& BattleSceneController::GenerateShip(GamePlayer& player, Engine::Object& container, bool isEnemy) {
    auto& view = dynamic_cast<ShipBattleEntity&>(
        CreateShipByType(ShipEntityType::Battle, player.BattleShipDetail->Ship, container, isEnemy));
    const int shipId = player.Ship()->Id;
    view.Object().Name = fmt::format("{}-Ship-{}", player.UserName().Value(), shipId);
    if (isEnemy) view.FlipAllRoomUiOverlay(true);  // it looks to the left, and its writing stays readable
    _ships.Set(shipId, &view);
    _manualCommands.Set(shipId, {});
    return view;
}

ShipBattleEntity* BattleSceneController::UserShip() const { return GetShipEntityByShipId(_userPlayer->Ship()->Id); }
ShipBattleEntity* BattleSceneController::EnemyShip() const { return GetShipEntityByShipId(_enemyPlayer->Ship()->Id); }

std::vector<ShipBattleEntity*> BattleSceneController::AllShips() const {
    std::vector<ShipBattleEntity*> ships;
    for (const auto& [id, ship] : _ships)
        if (ship) ships.push_back(ship.TryGet());
    return ships;
}

RoomBattleEntity* BattleSceneController::GetRoomEntity(int roomId) const {
    for (ShipBattleEntity* const ship : AllShips())
        if (RoomEntity* const room = ship->GetRoomEntity(roomId)) return dynamic_cast<RoomBattleEntity*>(room);
    return nullptr;
}

CharacterEntityShipBattle* BattleSceneController::GetCharacterEntity(int characterId) const {
    for (ShipBattleEntity* const ship : AllShips())
        if (CharacterEntityBase* const person = ship->GetCharacterEntity(characterId))
            return dynamic_cast<CharacterEntityShipBattle*>(person);
    return nullptr;
}

// ---- Its course ----

// Until then the crews go on mending their ships, also for the server.
void BattleSceneController::AllPlayersReadyForOnlinePVP(std::shared_ptr<SharedModel::Battle> battle) {
    _onlinePvpStartTime = battle->BattleDate;
    SharedModel::GameState& state = GameState();
    state.Battle->BattleDate = state.StartedAt = battle->BattleDate;
    for (const SharedModel::GameState::PlayerGroup& group : state.PlayersInGroup)
        for (const auto& player : group) player->Ship()->UpdateShipHp(battle->BattleDate);
}

// So that the first frame runs everywhere at the same time, with what comes before it. False when nobody comes.
Engine::Operation<bool> BattleSceneController::WaitForOthers() {
    constexpr double Intro = 1.5, Patience = 60;
    const int battleId = _prepared->Battle->Id;
    const Core::Subscription ready(Pushes(WssMessageType::AllPlayersBattleSceneLoaded), [=, this](const Push& push) {
        const auto battle = push.Read<SharedModel::AllPlayersBattleSceneLoadedResponse>()->Battle;
        if (battle && battle->Id == battleId) AllPlayersReadyForOnlinePVP(battle);
    });
    _orders = Core::Subscription(Pushes(WssMessageType::OnlineBattleManualCommand), [this](const Push& push) {
        UpdateConfirmedManualCommand(*push.Read<SharedModel::MakeManualCommandResponse>());
    });
    BattleSceneLoaded(battleId);
    const double latest = Engine::World::Current().RealTime() + Patience;
    co_await Engine::Until([=, this] {
        return _onlinePvpStartTime
                   ? SharedModel::SharedManager::CurrentTime() >= _onlinePvpStartTime->AddSeconds(-Intro)
                   : Engine::World::Current().RealTime() > latest;
    });
    co_return _onlinePvpStartTime.has_value();
}

Engine::Routine BattleSceneController::RunBattle() {
    constexpr double ViewTime = 1, ShieldTime = 0.5, BeforeExplosion = 1, ExplosionTime = 3;
    const bool isOnline = _prepared->Battle->BattleType == SharedModel::BattleType::OnlinePVP && !IsReplay();
    if (isOnline && !co_await WaitForOthers()) {
        co_await TenvoEngine::AlertController::ShowErrorAlert(
            SharedModel::Translate("Oops"), SharedModel::Translate("The other captain did not come to the battle."));
        GoBackMainScene();
        co_return;
    }
    co_await Engine::Wait(ViewTime);
    ShipsShown();
    co_await Engine::Wait(ShieldTime);
    for (ShipBattleEntity* const ship : AllShips()) ship->ActivateShield();
    BattleStarted();
    while (!_gameLogic->IsEnd()) {
        co_await Engine::NextStep();
        _frames->Step();
    }

    Finalised finalised{.Result = ResultFor(_userPlayer->GroupType, GameState().Battle->OutcomeType)};
    BattleEnded(finalised.Result);
    co_await Engine::Wait(BeforeExplosion);
    if (finalised.Result == ResultPanelType::Defeat) UserShip()->StartExplosion();
    if (finalised.Result == ResultPanelType::Win) EnemyShip()->StartExplosion();
    co_await Engine::Wait(ExplosionTime);
    if (!IsReplay()) {
        const auto answer = co_await FinaliseBattle(_prepared->Battle->Id, _manualCommands);
        if (answer.IsSuccess) finalised.Response = answer.Response;
    }
    BattleFinalised(finalised);
}

}  // namespace Orvane2
