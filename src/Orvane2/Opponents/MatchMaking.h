#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/FixedIds.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct Battle;
struct BattleShipDetail;
struct OfflineMatchMakingResponse;
enum class BattleSceneMode : int;
}  // namespace SharedModel

namespace Orvane2 {

class UUserProfileController;

// What the player wants of the other ship.
ENUM(MatchMakingMode, None = 0, BattlePvP = 1, BattleReplay = 2, Inspect = 3)

// The road from home into a battle. The player's ship sets out and looks for another one; what is found comes into view
// with its stakes, and the player attacks, goes on looking, or sails home. Battles of the past and the ships of others
// are looked at in the same way.
class MatchMakingMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "MatchMakingMenuPanel";
    static constexpr int XRAY_RESEARCH_REQUIREMENT = SharedModel::FixedIds::ShipScanResearch;

    // ---- Of the template ----
    Engine::Handle<Engine::Object> searchingView, searchingTitle, opponentView, lootView, defeatView, scanningEffect;
    Engine::Handle<Engine::CanvasGroup> radar, buttons;
    Engine::Handle<Engine::Label> timerText, opponentShipNameText, opponentTrophyText, attackButtonText,
        cancelButtonText;
    Engine::Handle<Engine::Button> scanButton, keepLookingButton, attackButton;
    Engine::Handle<UUserProfileController> profileController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> lootCosts, defeatCosts, scanCost, keepLookingCost;

    // Before it starts: whose ship is inspected, or which battle is seen again.
    int CurInspectUserId = 0;
    void SetMatchMakingMode(MatchMakingMode mode, std::shared_ptr<SharedModel::Battle> replay = nullptr);

    Engine::Routine OnKeepLookingClicked();
    Engine::Routine OnScanClicked();
    Engine::Routine OnAttackClicked();
    void CloseMenu() override;  // home again; whoever was found is left in peace
    void OnStart() override;
    COMPONENT

private:
    using Match = std::shared_ptr<SharedModel::OfflineMatchMakingResponse>;

    Engine::Routine LookAround();
    Engine::Routine WaitForPlayer();
    Engine::Routine LookForPlayerAgain();
    void StopWaitingForPlayer();
    Engine::Operation<Match> Search();
    Engine::Routine CallIntoTheNight(std::optional<int> seconds = {});
    Engine::Routine Fail(std::string text);
    Engine::Routine ShowOpponent();
    void ShowStakes();
    void ShowShip(std::shared_ptr<SharedModel::Ship> ship);
    void LeaveOpponent();
    void EndFlight();
    void StartBattleScene(Match match, SharedModel::BattleSceneMode mode);

    MatchMakingMode _curMatchMakingMode = MatchMakingMode::BattlePvP;
    std::shared_ptr<SharedModel::Battle> _replayBattleRecord;
    Match _matchMakingResponse;
    std::shared_ptr<SharedModel::BattleShipDetail> _opponent;
    Engine::Handle<ShipBaseEntity> _curTargetShip;
    Engine::Handle<CameraControllerTarget> _ownCamera, _targetCamera;
    Engine::Routine _call, _arrival;
    std::optional<Engine::Operation<bool>> _flight, _joining;
    Engine::Vector3 _place;  // where the hull stands between flights
    Core::Subscription _playerFound, _lineMended;
};

// What a battle brings or costs: gas, minerals and the like, and trophies, also none. The list hides where that is
// nothing at all. Once the battle is over, what it brought has a plus, and trophies are told in any case.
void ShowStake(TenvoEngine::ResourcesCostUIController& list, const Core::Text& rewards, bool isGain,
               bool isOver = false);

// The ways to battles, on the home screen.
class BattleEntrance : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<TenvoEngine::ResourcesCostUIController> matchCost;

    void UpdateUI() override;
    Engine::Routine OnPvPClicked();
    void OnOnlinePvPClicked();
    COMPONENT
};

}  // namespace Orvane2
