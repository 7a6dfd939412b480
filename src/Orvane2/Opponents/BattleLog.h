#pragma once
#include "Orvane2/Battle/Result.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

// The battles of the past: against whom, when, and what came of them. Each can be seen again.
namespace SharedModel {
struct Battle;
}

namespace Engine {
class LayeredImage;
}

namespace TenvoEngine {
class DisabledReason;
}

namespace Orvane2 {

class UUserProfileController;

struct LadderStarlogCellData {
    std::shared_ptr<SharedModel::Battle> Battle;
    SharedModel::ShipGroupType CurrentUserShipGroupType{};
    ResultPanelType StarlogState = ResultPanelType::Draw;
    Core::Text ResultReward;  // won or lost; none for a draw
    std::shared_ptr<SharedModel::ORVSharedUser> PartialOpponentUser;
};
// As the player sees that battle; nothing where it tells too little.
std::optional<LadderStarlogCellData> EvaluateBattleLog(std::shared_ptr<SharedModel::Battle> battle, int userId);
// All since the player last signed in, the latest first.
Engine::Operation<std::vector<LadderStarlogCellData>> QueryBattlesSinceLogin();

class LadderStarlogCellController : public TenvoEngine::GenericBasicDataDrivenCellController<LadderStarlogCellData> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateController> resultState;
    Engine::Handle<UUserProfileController> opponentProfileController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> batResultCostUIController;
    Engine::Handle<Engine::Label> batLogTimeStamp, battleTypeTxt;
    Engine::Handle<Engine::LayeredImage> ownShip, otherShip;
    Engine::Handle<TenvoEngine::DisabledReason> replay;  // of older rules, today's would show another battle

    void OnReplayClicked();
    COMPONENT

protected:
    void UpdateUi(const LadderStarlogCellData& entry, int) override;

private:
    Engine::Routine Age();
    Engine::Routine ShowSides();
    Engine::Routine _aging, _sides;
    int _battleId = 0;
};

class LadderStarlogScrollviewController : public TenvoEngine::GenericBasicDataDrivenController<LadderStarlogCellData> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

class LadderStarlogController : public Engine::Component {
public:
    Engine::Handle<LadderStarlogScrollviewController> recentStarlogScrollController, whileAwayStarlogScrollController,
        lastLoginStarlogScrollController;
    Engine::Handle<Engine::Object> emptyView;
    Engine::Handle<Engine::Label> lastHourText;            // since the player last signed in
    void OnEnable() override { Fill(), TellLastLogin(); }  // which end when the player looks elsewhere
    void OnRectangleChanged() override { StretchRows(); }
    COMPONENT

private:
    Engine::Routine Fill();
    Engine::Routine TellLastLogin();
    void Show(const std::vector<std::shared_ptr<SharedModel::Battle>>& battles);
    void StretchRows();

    bool _isAlone = false;  // the battle
};

}  // namespace Orvane2
