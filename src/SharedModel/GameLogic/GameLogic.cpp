#include "SharedModel/GameLogic/GameLogic.h"

#include "SharedModel/GameLogic/Actions/BattleEndActions.h"
#include "SharedModel/GameLogic/Actions/BattleItemActions.h"
#include "SharedModel/GameLogic/Actions/BattleStartActions.h"
#include "SharedModel/GameLogic/Actions/CraftActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/DoorActions.h"
#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/LiftActions.h"
#include "SharedModel/GameLogic/Actions/MissileFlightActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

static GameState::PlayerGroup SidesOf(const std::vector<std::shared_ptr<BattleShipDetail>>& details,
                                      ShipGroupType group) {
    GameState::PlayerGroup players;
    for (const auto& detail : details)
        if (detail->BattleShip->GroupIndex == static_cast<int>(group))
            players.push_back(std::make_shared<GamePlayer>(detail, group));
    return players;
}

GameLogic::GameLogic(std::shared_ptr<Battle> battle, const std::vector<std::shared_ptr<BattleShipDetail>>& details) {
    const int seed = battle->RandomSeed;
    _state = std::make_unique<GameState>(std::move(battle), SidesOf(details, ShipGroupType::Attacking),
                                         SidesOf(details, ShipGroupType::Defending), seed);
}

// The order of these steps, and of the sides in each, is what client and server agree on.
void GameLogic::RunFrame() {
    GameState& state = *_state;
    const auto run = [&](auto&& action) { RunAction(state, action); };
    state.CallDeep = 0;
    if (state.FrameNumber++ == 0) {
        if (state.AttackingPlayers.empty()) throw Core::InvalidOperationError("A battle needs an attacker");
        run(GameStartAction(state));
    }
    const auto& players = state.GamePlayers;
    for (const auto& [key, player] : players) run(ShipPositionChangeAction(state, *player));
    for (const auto& [key, player] : players) run(DeductCloakValueAction(state, *player));
    for (const auto& [key, player] : players) {
        Ship& ship = *player->Ship();
        if (state.Battle->BattleType == BattleType::OnlinePVP || player->GroupType == ShipGroupType::Attacking)
            run(TryStartEscapeSequenceAction(state, *player));
        run(PlayerUseItemCommandAction(state, *player));
        run(CheckUpdateVulnerableStateAction(state, *player));
        run(RunPlayerRoomActionsAction(state, *player));
        run(RunPlayerCharacterActionsAction(state, *player));
        run(ShipCheckDoorAction(state, ship));
        for (const std::shared_ptr<Lift>& lift : ship.Lifts)
            if (!lift->Characters.empty()) run(RunLiftMovingAction(state, *player, *lift));
        if (player->IsProcessingEscape() && state.IsSecondFrame()) run(EscapeTimeCountDownAction(state, *player));
    }
    if (const List<Room>& station = state.Battle->StationShipRooms())
        for (const std::shared_ptr<Room>& room : *station) run(CreateMissileFromStationShipAction(state, *room));
    run(RunCraftsAction(state));
    run(RunMissile2Action(state));
    run(UpdateAfterEachFrameAction(state));
}

bool GameLogic::GoOn(int frames, const std::function<void()>& afterFrame) {
    while (!IsEnd()) {
        if (frames-- < 1) return true;
        RunFrame();
        if (afterFrame) afterFrame();
        if (_state->FrameNumber < _state->MaxFrameLimit()) continue;
        UpdateAfterEachFrameAction last(*_state);
        RunAction(*_state, last);
    }
    GameEndAction end(*_state);
    RunAction(*_state, end);
    return false;
}

}  // namespace SharedModel
