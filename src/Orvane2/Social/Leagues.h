#pragma once
#include "Orvane2/Social/Leaderboard.h"
#include "SharedModel/Models/League.h"
#include "TenvoEngine/Lists/GenericBasicPartialDataDrivenController.h"

namespace Orvane2 {

class ItemBasicGroupViewController;
class TimeStampView;

using Season = std::shared_ptr<SharedModel::LeagueSeason>;

// What a season is, how long it lasts, and what there is to win.
class LeagueSelectionSharedUiView : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> titleUiState;  // 1 with the player's own place
    Engine::Handle<Engine::Label> rankNumberTxt, playerNumberTxt, leagueDescriptionTxt, leagueNameTxt;
    Engine::Handle<TimeStampView> timeStampView;
    Engine::Handle<Engine::Image> leagueIconImg;
    Engine::Handle<ItemBasicGroupViewController> rewardItemBasicViews;
    void UpdateUi(const Season& season);
    COMPONENT

private:
    Engine::Routine ShowOwnRank(int seasonId);
    Engine::Routine ScheduleToUpdateRemainTime(SharedModel::DateTime end);
    Engine::Routine _rank, _countdown;
};

class LeagueRankCellController : public TenvoEngine::GenericBasicDataDrivenCellController<BoardRow> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cellStateController;  // 1 the player, 2 to 4 the first three
    Engine::Handle<UUserProfileController> userRankProfileController;
    Engine::Handle<Engine::Label> winLoseRecordTxt, rankTxt;
    COMPONENT

protected:
    void UpdateUi(const BoardRow& row, int index) override;
};

// The season as a race through one night: the moon sets when it ends, and the first boats are near the last buoys.
class LeagueRace : public Engine::Component {
public:
    Engine::Handle<Engine::Object> moon;
    Engine::Handle<Engine::Label> moonText;
    Engine::TemplateLink boat;
    std::vector<Engine::Handle<Engine::Object>> lanes;  // the farthest one first
    int mostBoats = 10;

    void Show(const SharedModel::LeagueSeason& season, const std::vector<BoardRow>& rows);
    void OnEnable() override;
    void OnRectangleChanged() override { FitBoats(); }
    COMPONENT

private:
    void FitBoats();
    Engine::Routine CountDown();
    std::vector<Engine::Handle<Engine::Object>> _boats;
    SharedModel::DateTime _end;
    Engine::Routine _countdown;
};

// On the sail is the face of its captain.
class RaceBoat : public Engine::Component {
public:
    Engine::Handle<UUserProfileController> captain;
    Engine::Handle<Engine::Label> rank;
    Engine::Handle<Engine::Object> flag;  // with the rank, on the first three and the player's own
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> looks;
    void Show(const BoardRow& row);
    COMPONENT
};

// The first ones, and more with each press.
class LeagueRankScrollController : public TenvoEngine::GenericBasicPartialDataDrivenController<BoardRow>,
                                   public TenvoEngine::IBasicPartialDataDriven {
public:
    Engine::Handle<LeagueRace> race;

    Engine::Routine StartLoadData(Season season);
    TenvoEngine::ItemList GetPartialSourceData() override { return _originalCellDatas; }
    void OnWake() override;
    COMPONENT

private:
    TenvoEngine::ItemList _originalCellDatas;
};

// A tap unfolds it, with its ranking, and a second one folds it again.
class LeagueSelectionCellController : public TenvoEngine::GenericBasicDataDrivenCellController<Season> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cellSelectionState;  // 1 for the player's own season
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cellExpandState;     // 1 while it is unfolded
    Engine::Handle<LeagueSelectionSharedUiView> sharedUiView;
    Engine::Handle<LeagueRankScrollController> rankController;

    void ToggleExpandUi();
    COMPONENT

protected:
    void UpdateUi(const Season& season, int index) override;

private:
    void LoadRanking();
    bool _isExpanded = false;
    Engine::Routine _ranking;
};

// The seasons that run, around the player's own.
class LeagueSelectionScrollController : public TenvoEngine::GenericBasicPartialDataDrivenController<Season>,
                                        public TenvoEngine::IBasicPartialDataDriven {
public:
    Engine::Handle<LeagueRankCellController>
        curUserLeagueRankCellController;  // floats while the own row is in a ranking and out of sight
    Engine::Handle<Engine::CanvasGroup> ownRow;

    TenvoEngine::ItemList GetPartialSourceData() override { return _leagueSeasons; }
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    void OnWake() override;
    void OnEnable() override { FollowTheSeasons(); }
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Routine FollowTheSeasons();
    Engine::Routine Fetch();
    bool IsOwnRowAway() const;
    TenvoEngine::ItemList _leagueSeasons;
    bool _hasUnfoldedOwn = false;
};

}  // namespace Orvane2
