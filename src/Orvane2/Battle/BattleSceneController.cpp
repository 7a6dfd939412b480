#include "Orvane2/Battle/BattleSceneController.h"

#include <fmt/format.h>

#include "Engine/World.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleViews.h"
#include "Orvane2/Battle/Sides.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Effects/BattleEffectPool.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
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
bool BattleSceneController::IsDuel() const { return BattleManager::IsOnlinePVP; }
bool BattleSceneController::HasBegun() const { return !IsReplay() && !_prepared->Battle->Commands.IsNullOrEmpty(); }

bool BattleSceneController::IsForHonour() const {
    return GameState().Battle->BattleType == SharedModel::BattleType::OnlinePVP &&
           _userPlayer->BattleShipDetail->BattleShip->WinRewards.IsNullOrEmpty();
}

// The player's side stands on the left.
static auto SidesIn(const SharedModel::GameState& state) {
    return Sides<SharedModel::GameState::PlayerGroup>::SeenBy(Player().Id, state.AttackingPlayers,
                                                              state.DefendingPlayers);
}

void BattleSceneController::OnWake() {
    GameScene::OnWake();
    _prepared = DataController::Instance()->OfflineMatchMakingResponse;
    // The record of a battle that was fought knows its end, and whoever is in a decided battle cannot leave it.
    const auto battle = std::make_shared<SharedModel::Battle>(*_prepared->Battle);
    battle->OutcomeType = SharedModel::OutcomeType::Playing;
    _gameLogic = std::make_unique<SharedModel::GameLogic>(battle, _prepared->BattleShipDetails);
    _frames = std::make_unique<Orvane2::BattleFrameHandler>(*_gameLogic);
    _view = std::make_unique<BattleSceneView>(*this);
    MeetPlayers();
    if (IsReplay()) return;
    _orders = Core::Subscription(Pushes(WssMessageType::OnlineBattleManualCommand), [this](const Push& push) {
        if (push.Channel == std::to_string(_prepared->Battle->Id))
            UpdateConfirmedManualCommand(*push.Read<SharedModel::MakeManualCommandResponse>());
    });
    if (!IsDuel()) return;
    _frames->FrameByClock = [this] { return FrameByClock(); };
    _isOpponentAway = _prepared->Battle->OutcomeType == SharedModel::OutcomeType::Waiting;
    _presence = Core::Subscription(Pushes(WssMessageType::AllPlayersBattleSceneLoaded), [this](const Push& push) {
        const auto duel = push.Read<SharedModel::AllPlayersBattleSceneLoadedResponse>()->Battle;
        if (duel && duel->Id == _prepared->Battle->Id)
            _isOpponentAway = duel->OutcomeType == SharedModel::OutcomeType::Waiting;
    });
    _reconnected = Core::Subscription(ConnectionController::Instance()->Reconnected, [this] { Join(); });
}

void BattleSceneController::OnStart() {
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayBattleMusic();
    LogShipEvent("scene_pvp");
    DrawShips();
    GameState().View = _view.get();
    Others().Sounds->LoadSoundManagers({"soundmanager", "battlescene"});
    Others().Guide->AddWaitAction(SharedModel::WaitAction::PlayerEnterBattleScene, false);
    RunBattle();
}

// The next scene may have a battle of its own by now.
void BattleSceneController::OnDestroy() {
    _reconnected = {};
    DataController* const data = DataController::Instance();
    if (!data || data->OfflineMatchMakingResponse != _prepared) return;
    data->OfflineMatchMakingResponse = nullptr;
    BattleManager::IsOnlinePVP = false;
}

// Whose orders may come before the ships are drawn.
void BattleSceneController::MeetPlayers() {
    const auto sides = SidesIn(GameState());
    _userPlayer = &sides.User;
    _enemyPlayer = &sides.Enemy;
    for (const auto* const group : {&sides.Own, &sides.Others})
        for (const auto& player : *group) {
            const int shipId = player->Ship()->Id;
            const std::vector<SharedModel::Command>* const given = GameState().UserCommands.Find(shipId);
            _manualCommands.Set(shipId, given ? *given : std::vector<SharedModel::Command>());
        }
}

// ---- The ships ----

void BattleSceneController::DrawShips() {
    const SharedModel::GameState& state = GameState();
    const auto sides = SidesIn(state);
    for (const auto& player : sides.Own) GenerateShip(*player, *ownShipsContainer, false);
    for (const auto& player : sides.Others) GenerateShip(*player, *enemyShipsContainer, true);

    const float between = static_cast<float>(state.BattleLayoutHelper.Width);
    const float distance = UserShip()->Width() / 2 + between + EnemyShip()->Width() / 2;
    enemyShipsContainer->SetPosition({distance, 0, 0});
}

// The first of the crew.
static void MarkForGuide(const ShipBattleEntity& ship) {
    using enum SharedModel::TutorialGuideActionType;
    if (ship.CharacterEntities().empty()) return;
    Engine::Object& person = ship.CharacterEntities().front()->Object();
    for (const auto step : {PVPSelectPlayerCharacter, PVPSelectCharacterDestination})
        AddGuideRequireObject(person, step, TargetPosition::Left, GuideRequireObjectConfig::WorldCamMoveFollowConfig);
}

ShipBattleEntity& BattleSceneController::GenerateShip(GamePlayer& player, Engine::Object& container, bool isEnemy) {
    auto& view = dynamic_cast<ShipBattleEntity&>(
        CreateShipByType(ShipEntityType::Battle, player.BattleShipDetail->Ship, container, isEnemy));
    const int shipId = player.Ship()->Id;
    view.Object().Name = fmt::format("{}-Ship-{}", player.UserName().Value(), shipId);
    if (isEnemy) view.FlipAllRoomUiOverlay(true);  // it looks to the left, and its writing stays readable
    else MarkForGuide(view);
    _ships.Set(shipId, &view);
    BattleEffectPool::EvaluatePoolingObjectsForShip(*player.Ship());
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

// So that the first frame runs everywhere at the same time, with what comes before it. False when the other one does
// not come, or has left.
Engine::Operation<bool> BattleSceneController::WaitForOthers() {
    constexpr double Intro = 1.5, Patience = 60;
    const int battleId = _prepared->Battle->Id;
    bool isCalledOff = false;
    const Core::Subscription ready(Pushes(WssMessageType::AllPlayersBattleSceneLoaded), [&, this](const Push& push) {
        const auto battle = push.Read<SharedModel::AllPlayersBattleSceneLoadedResponse>()->Battle;
        if (!battle || battle->Id != battleId) return;
        if (battle->IsFinalized()) isCalledOff = true;
        else AllPlayersReadyForOnlinePVP(battle);
    });
    const auto loaded = BattleSceneLoaded(battleId);
    const double latest = Engine::World::Current().RealTime() + Patience;
    co_await Engine::Until([&, this] {
        isCalledOff |= loaded.IsComplete() && !loaded.await_resume().IsSuccess;  // while the scene was loading
        if (isCalledOff) return true;
        return _onlinePvpStartTime
                   ? SharedModel::DateTimeHelper::ExactUtcNow() >= _onlinePvpStartTime->AddSeconds(-Intro)
                   : Engine::World::Current().RealTime() > latest;
    });
    if (!_onlinePvpStartTime && !isCalledOff) RejectBattle(battleId);  // so that nobody begins without this player
    co_return _onlinePvpStartTime && !isCalledOff;
}

int BattleSceneController::FrameByClock() const {
    if (_prepared->Battle->IsFinalized()) return GameState().MaxFrameLimit();
    const SharedModel::TimeSpan passed = SharedModel::DateTimeHelper::ExactUtcNow() - GameState().StartedAt;
    return static_cast<int>(passed.TotalSeconds() * SharedModel::FramesPerSecond);
}

void BattleSceneController::CatchUp() {
    SharedModel::GameState& state = GameState();
    state.View = nullptr;
    for (const int present = FrameByClock(); state.FrameNumber < present && !_gameLogic->IsEnd();)
        _gameLogic->RunFrame();
    state.View = _view.get();
    _view->ShowPresent();
}

// The battle took another course than here: it is begun anew with all that was ordered.
Engine::Routine BattleSceneController::Join() {
    if (_isSettled || std::exchange(_isJoining, true)) co_return;
    const auto joined = JoinBattle(_prepared->Battle->Id);
    co_await Engine::Until([&joined] { return joined.IsComplete() || joined.IsGivenUp(); });
    _isJoining = false;  // the connection broke; once it is back there is another attempt
    if (!joined.IsComplete() || joined.await_resume()) co_return;
    co_await TenvoEngine::AlertController::ShowErrorAlert("Oops", "The harbour knows nothing of this battle any more.");
    GoBackMainScene();
}

Engine::Routine BattleSceneController::RunBattle() {
    constexpr double ViewTime = 1, ShieldTime = 0.5, BeforeExplosion = 1, ExplosionTime = 3;
    co_await Engine::NextFrame();  // all that shows the battle has seen its beginning
    if (HasBegun()) {
        CatchUp();
    } else {
        if (IsDuel() && !co_await WaitForOthers()) {
            co_await TenvoEngine::AlertController::ShowErrorAlert("Oops",
                                                                  "The other captain did not come to the battle.");
            GoBackMainScene();
            co_return;
        }
        EverybodyCame();
        co_await Engine::Wait(ViewTime);
    }
    ShipsShown();
    co_await Engine::Wait(ShieldTime);
    for (ShipBattleEntity* const ship : AllShips()) ship->ActivateShield();
    BattleStarted();
    // A stored ship waits for a game that stood still, until the server ends the battle.
    const bool hasClock = !IsReplay() && GameState().Battle->BattleType != SharedModel::BattleType::Mission;
    const int mostBehind = (IsDuel() ? 1 : 45) * SharedModel::FramesPerSecond;
    while (!_gameLogic->IsEnd()) {
        co_await Engine::NextStep();
        if (hasClock && FrameByClock() - GameState().FrameNumber > mostBehind) CatchUp();
        else _frames->Step();
        // Who has power can be seen before a guide halts the battle.
        if (GameState().FrameNumber > 1 && !IsReplay()) Others().Story->RunCachedGuide();
    }

    Finalised finalised{.Result = ResultFor(_userPlayer->GroupType, GameState().Battle->OutcomeType)};
    if (!IsReplay()) KeepEndOfBattle(_prepared->Battle->Id, _manualCommands);
    _view->EndFlights();
    BattleEnded(finalised.Result);
    co_await Engine::Wait(BeforeExplosion);
    if (finalised.Result == ResultPanelType::Defeat) GameScreen::Part<BattleViews>()->ShowShipExplosion(*UserShip());
    if (finalised.Result == ResultPanelType::Win) {
        GameScreen::Part<BattleViews>()->ShowShipExplosion(*EnemyShip());
        // A guide that comes later waits for a victory of its own.
        if (Others().Guide->RunningGuide())
            Others().Guide->AddWaitAction(SharedModel::WaitAction::EnemyShipDestroyed, false);
    }
    co_await Engine::Wait(ExplosionTime);
    if (!IsReplay()) {
        finalised.Response = co_await Settle<SharedModel::FinalizeBattleResponse>(
            [this] { return FinaliseBattle(_prepared->Battle->Id, _manualCommands); });
        if (finalised.Response) finalised.Result = ResultFor(_userPlayer->GroupType, finalised.Response->OutcomeType);
    }
    _isSettled = true;
    BattleFinalised(finalised);
}

}  // namespace Orvane2
