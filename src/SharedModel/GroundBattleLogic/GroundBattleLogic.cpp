#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"

#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"
#include "SharedModel/GroundBattleLogic/Actions/CrewActions.h"
#include "SharedModel/GroundBattleLogic/Actions/EndActions.h"
#include "SharedModel/GroundBattleLogic/Actions/StartActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"

namespace SharedModel {

static GroundBattleState::PlayerGroup SidesOf(const std::vector<std::shared_ptr<BattleShipDetail>>& details,
                                              ShipGroupType group) {
    GroundBattleState::PlayerGroup players;
    for (const auto& detail : details)
        if (detail->BattleShip->GroupIndex == static_cast<int>(group))
            players.push_back(std::make_shared<GroundBattlePlayer>(detail, group));
    return players;
}

GroundBattleLogic::GroundBattleLogic(std::shared_ptr<Battle> battle,
                                     const std::vector<std::shared_ptr<BattleShipDetail>>& details) {
    const int seed = battle->RandomSeed;
    _state = std::make_unique<GroundBattleState>(std::move(battle), SidesOf(details, ShipGroupType::Attacking),
                                                 SidesOf(details, ShipGroupType::Defending), seed);
}

// The order of these steps is what client and server agree on. A frame always runs to its end.
void GroundBattleLogic::RunFrame() {
    GroundBattleState& state = *_state;
    const auto run = [&](auto&& action) { RunAction(state, action); };
    state.CallDeep = 0;
    if (state.FrameNumber++ == 0) run(GBGameStartAction(state));
    for (const auto& [key, player] : state.GamePlayers) {
        run(GBTryEscapeAction(state, *player));
        run(GBPlayerBuffDebuffCheckAction(state, *player));
        run(GBRunPlayerCharacterActionsAction(state, *player));
    }
    run(GBUpdateAfterEachFrameAction(state));
}

// Headless battles stop after three minutes, whatever their own limit is.
bool GroundBattleLogic::GoOn(int frames, const std::function<void()>& afterFrame) {
    while (!IsEnd() && _state->FrameNumber < Battle::DefaultMaxFrameLimit) {
        if (frames-- < 1) return true;
        RunFrame();
        if (afterFrame) afterFrame();
    }
    GBGameEndAction end(*_state, Winners());
    RunAction(*_state, end);
    return false;
}

}  // namespace SharedModel
