#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"

namespace TenvoEngine {
class HighlightTabPanelController;
}

namespace Orvane2 {

class CharacterEntityUI;
class UUserProfileController;

using BoardRow = std::shared_ptr<SharedModel::LeaderboardUserData>;

ENUM(RankState, OtherRank = 0, CurrentUserRank = 1)

// One step of the stair: a player, or the first three at its top.
struct LadderRankCellData {
    BoardRow LeaderboardUserData;  // null for the podium
    std::vector<BoardRow> LeaderboardUserDatas;
    Orvane2::RankState RankState = Orvane2::RankState::OtherRank;
    int Month = 0;  // in which they stand there
};

// A step reaches out the farther, the lower it is on the screen: what scrolls slides under the stair.
class StairStep : public Engine::Component {
public:
    float top = 0, slope = 1;  // how far the highest one reaches, and how much more each unit below
    Engine::Handle<Engine::Object> step;
    void LateUpdate() override;
    COMPONENT
};

class LadderIndividualRankCellController : public TenvoEngine::GenericDataDrivenCellController<LadderRankCellData> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> _rootUIStateControllerEx;  // by RankState
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> rankViewStateController;   // 1 for the podium
    std::vector<Engine::Handle<UUserProfileController>> topUserRankProfileControllers;
    std::vector<Engine::Handle<CharacterEntityUI>> champions;  // the first three as they stand there
    Engine::Handle<UUserProfileController> monthUserProfileController;
    Engine::Handle<CharacterEntityUI> climber;  // the player, with a lantern
    void CellClicked() override {}
    COMPONENT

protected:
    void UpdateUi(const LadderRankCellData& row) override;

private:
    void Climb(const LadderRankCellData& own);
    Engine::Tween _climb;
};

class LadderRankScrollViewController : public TenvoEngine::GenericDataDrivenController<LadderRankCellData> {
public:
    float topRankCellSize = 165;  // of the first three, where there is room
    float PodiumHeight() const;   // which leaves half of the list to the others
    void OnRectangleChanged() override;
    COMPONENT

protected:
    float GetCellViewSize(int index) override { return index == 0 ? PodiumHeight() : cellSize; }
};

// The players by their trophies, this month and in the two before it: the first three, and those around the player.
class LadderLeaderboardController : public Engine::Component, public IDropdownEntity, public IDropdownCustomEntity {
public:
    enum RankDataAvailableState { Available, Unavailable, LoadingData };

    Engine::Handle<LadderRankScrollViewController> individualRankScrollViewController;
    Engine::Handle<DropdownEntityController> dropDownIndividualRank;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> rankDataAvailableUiState;
    Engine::Handle<Engine::Object> topRankDisplayBtn;  // shows the first hundred
    int snapRankOffsetExtra = 2;
    float shiftTarget = 0.25f;  // the part of the window above the player
    Engine::Handle<TenvoEngine::HighlightTabPanelController> tabPanelController;
    Engine::Handle<Engine::Object> dropdownUiGo;  // the months: leagues have none

    // The ranks of a window of that size around one of them; it never begins above the first.
    static std::pair<int, int> CalculateRange(int rank, int size, float shift);

    void OnTopRankExpandButtonClicked();
    std::vector<DropdownDataModel> GetDropdownDataModel() override;
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    void OnWake() override;
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine UpdateLeaderboardByMonthly(int month);
    void UpdateIndividualRankView();

    std::vector<BoardRow> _curUserRanks, _curTopOneHundreDatasRanks;
    int _curLeaderboardMonthRank = -1;
    Engine::Routine _asking;  // the last choice counts
};

}  // namespace Orvane2
