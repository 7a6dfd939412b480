#pragma once
#include "Orvane2/Battle/EndPlayers.h"
#include "Orvane2/Battle/EndSpoils.h"

namespace Orvane2 {

class AdButton;

// Tells how a battle ended, as a small story: who won, how the ranking moves, how the crew comes in, what is in the
// parcels. A tap ends the present step, and leads home from the last one on.
class BattleEndScreen : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> resultPanel, tapToContinueButton;
    Engine::Handle<Engine::CanvasGroup> window;  // first one sees what is left of the loser
    Engine::Handle<Engine::Label> tapToContinueLabel, remark;
    Engine::Handle<TenvoEngine::MultiUIStateController> resultUIStateController;  // one look for each result
    Engine::Handle<EndScreenPlayerStatsController> userPlayerStatsController, opponentPlayerStatsController;
    Engine::Handle<EndScreenLeaderboardScrollController> endScreenLeaderboardController;
    Engine::Handle<BattleCharacterScrollPanelController> characterScrollPanelController;
    Engine::Handle<BattleEndResourceCellController> resourceCellController;
    Engine::Handle<EndTimeRankingController> timeRanking;
    Engine::Handle<AdButton> watchAdButton;  // brings the spoils of a victory once more

    void OnAnimationInput();  // a tap anywhere
    void OnStart() override;
    COMPONENT

protected:
    // It comes in where the display of the battle was.
    void ShowResult(ResultPanelType result, Engine::CanvasGroup& hud, ResultsAnimationController& step);
    void TellOfSilence();  // the server has not settled the battle
    void DisplayEndScreenLabel(std::string_view labelText);
    virtual bool CanLeave() const { return true; }  // the server has heard of the end

    Engine::Tween _step, _prompt;
    bool _isLastStep = false;

private:
    Engine::Routine DisplayEndScreen(BattleSceneController::Finalised end);
    void ShowPlayers(const BattleSceneController::Finalised& end, ResultsAnimationController& step);
    void ShowFeats(const BattleSceneController::Finalised& end, ResultsAnimationController& step);
    void ShowSpoils(const BattleSceneController::Finalised& end, ResultsAnimationController& crew,
                    ResultsAnimationController& loot);
    using FetchedRows = DataController::Fetched<EndScreenLeaderboardScrollController::Rows>;
    Engine::Operation<bool> TellRanks(EndScreenLeaderboardScrollController::Ranks ranks, FetchedRows fetched);

    bool _isLoadingMainScene = false;
};

}  // namespace Orvane2
