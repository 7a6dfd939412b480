#include "Orvane2/Social/Leaderboard.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Strings.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Widgets/Tabs.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::LeaderBoardType;

DESCRIBE_COMPONENT(StairStep, Engine::Component)
    MEMBERS(top, slope, step)
END

DESCRIBE_COMPONENT(LadderIndividualRankCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(_rootUIStateControllerEx, rankViewStateController, topUserRankProfileControllers, champions,
            monthUserProfileController, climber)
END

DESCRIBE_COMPONENT(LadderRankScrollViewController, TenvoEngine::RowDataDrivenPanel)
    MEMBER(topRankCellSize)
END

DESCRIBE_COMPONENT(LadderLeaderboardController, Engine::Component)
    MEMBERS(individualRankScrollViewController, dropDownIndividualRank, rankDataAvailableUiState, topRankDisplayBtn,
            snapRankOffsetExtra, shiftTarget, tabPanelController, dropdownUiGo)
    ACTION(OnTopRankExpandButtonClicked)
END

// ---- Steps ----

void StairStep::LateUpdate() {
    const auto* const view = Object().GetInParents<Engine::ScrollView>();
    if (!view) return;
    const Engine::Object& frame = view->Object();
    const float own = frame.ToLocal(Object().ToWorld({0, Object().Rectangle().Max().y, 0})).y;
    const float reach =
        std::min(top + slope * std::max(frame.Rectangle().Max().y - own, 0.0f), frame.Rectangle().Width);
    const Engine::Vector2 size = step->Placement().Size;
    if (size.x != reach) step->SetSize({reach, size.y});
}

void LadderIndividualRankCellController::UpdateUi(const LadderRankCellData& row) {
    const bool isPodium = !row.LeaderboardUserData;
    rankViewStateController->UpdateUIState(isPodium);
    _rootUIStateControllerEx->UpdateUIState(static_cast<int>(row.RankState));
    if (!isPodium) {
        monthUserProfileController->UpdateUI(row.LeaderboardUserData);
        if (row.RankState == RankState::CurrentUserRank) Climb(row);
        return;
    }
    for (size_t i = 0; i < topUserRankProfileControllers.size(); ++i) {
        const bool isThere = i < row.LeaderboardUserDatas.size();
        topUserRankProfileControllers[i]->Object().SetActive(isThere);
        champions[i]->Object().SetActive(isThere);
        if (!isThere) continue;
        topUserRankProfileControllers[i]->UpdateUI(row.LeaderboardUserDatas[i]);
        champions[i]->Show(LeaderOf(*row.LeaderboardUserDatas[i]));
    }
}

float LadderRankScrollViewController::PodiumHeight() const {
    constexpr float threeLines = 135;    // that can be touched
    constexpr float stageRatio = 2.44f;  // all of it is seen in upright windows, too
    constexpr float climber = 110;       // whoever is fourth stands beside it
    const Engine::Rectangle room = Object().Rectangle();
    const float stage = std::min(room.Height / 2, (room.Width - climber) / stageRatio);
    return std::min(topRankCellSize, std::max(stage, threeLines));
}

// From where the player stood when they last looked at that month.
void LadderIndividualRankCellController::Climb(const LadderRankCellData& own) {
    constexpr int most = 5;
    constexpr double time = 1;
    climber->Show(LeaderOf(*own.LeaderboardUserData));
    const std::string key = SharedModel::KeyOfPlayer(fmt::format("LadderStep{}-", own.Month));
    const int rank = own.LeaderboardUserData->GetRank(), before = TenvoEngine::SaveManager::GetInt(key, rank);
    TenvoEngine::SaveManager::SetInt(key, rank);
    const auto steps = static_cast<float>(std::clamp(before - rank, 0, most));
    if (steps == 0) return;
    _climb.Finish();  // that of another month
    Engine::Object& body = climber->Object();
    const Engine::Vector3 place = body.Placement().Position;
    const float height = Object().Rectangle().Height;
    body.SetPosition(place + Engine::Vector3(steps * height, -steps * height, 0));
    _climb = Engine::Tween::Position(body, place, time);
}

void LadderRankScrollViewController::OnRectangleChanged() {
    GenericDataDrivenController::OnRectangleChanged();
    if (Initialized()) scrollList->Reload(scrollList->ScrolledPart());
}

// ---- Months ----

std::vector<DropdownDataModel> LadderLeaderboardController::GetDropdownDataModel() {
    static constexpr const char* names[] = {"JANUARY", "FEBRUARY", "MARCH",     "APRIL",   "MAY",      "JUNE",
                                            "JULY",    "AUGUST",   "SEPTEMBER", "OCTOBER", "NOVEMBER", "DECEMBER"};
    std::vector<DropdownDataModel> months;
    const int present = SharedModel::DateTimeHelper::UtcNow().Month();
    for (const int before : {0, 1, 2}) {
        const int month = (present - before + 11) % 12;
        months.push_back({.TargetName = SharedModel::Translate(names[month]), .TargetId = month + 1});
    }
    return months;
}

void LadderLeaderboardController::UpdateSelectionItem(const DropdownDataModel& chosen) {
    _curLeaderboardMonthRank = chosen.TargetId;
    _asking.Stop();
    _asking = UpdateLeaderboardByMonthly(chosen.TargetId);
}

void LadderLeaderboardController::OnWake() {
    dropDownIndividualRank->RegisterDropdownDelegate(static_cast<IDropdownEntity*>(this));
    tabPanelController->OnTabPressed.Add([this](int tab) { dropdownUiGo->SetActive(tab != 0); });
}

// What was asked ends when the player looks elsewhere.
void LadderLeaderboardController::OnEnable() {
    if (_curLeaderboardMonthRank < 0) _curLeaderboardMonthRank = GetDropdownDataModel().front().TargetId;
    _asking = UpdateLeaderboardByMonthly(_curLeaderboardMonthRank);
}

// ---- Rows ----

std::pair<int, int> LadderLeaderboardController::CalculateRange(int rank, int size, float shift) {
    shift = std::clamp(shift, 0.0f, 1.0f);
    const auto center = static_cast<float>(rank), width = static_cast<float>(size);
    const int from = static_cast<int>(std::floor(center - shift * width));
    const int to = static_cast<int>(std::ceil((1 - shift) * width + center));
    const int missing = std::max(1 - from, 0);
    return {from + missing, to + missing};
}

Routine LadderLeaderboardController::UpdateLeaderboardByMonthly(int month) {
    constexpr int most = 100, podium = 3;
    DataController& data = *DataController::Instance();
    LadderRankScrollViewController& list = *individualRankScrollViewController;
    rankDataAvailableUiState->UpdateUIState(LoadingData, true);
    topRankDisplayBtn->SetActive(false);
    co_await Engine::Until([&list] { return list.Object().Rectangle().Height > 0; });

    const auto own = co_await data.GetCurrentUserRank(LeaderBoardType::GlobalMonthly, month, true);
    const auto top = co_await data.GetOtherUserRanks(LeaderBoardType::GlobalMonthly, 0, most, month, true);
    // What is known from before may be of another month.
    if (!top) co_return rankDataAvailableUiState->UpdateUIState(Unavailable, true);
    _curTopOneHundreDatasRanks = *top;
    std::ranges::stable_sort(_curTopOneHundreDatasRanks, {}, [](const BoardRow& row) { return row->Rank; });
    _curUserRanks = _curTopOneHundreDatasRanks;
    const int rank = own && *own ? (*own)->GetRank() : 0;
    if (rank > podium) {
        const float visible = (list.Object().Rectangle().Height - list.PodiumHeight()) / list.cellSize;
        const auto [from, to] =
            CalculateRange(rank, snapRankOffsetExtra + static_cast<int>(std::max(visible, 0.0f)) / 2, shiftTarget);
        const auto around = co_await data.GetOtherUserRanks(LeaderBoardType::GlobalMonthly, from, to, month, true);
        if (!around || around->empty()) co_return rankDataAvailableUiState->UpdateUIState(Unavailable, true);
        _curUserRanks.resize(std::min<size_t>(_curUserRanks.size(), podium));
        // Whoever fell behind the third between the two answers stands on the podium already.
        for (const BoardRow& row : *around)
            if (row->Rank > podium &&
                !std::ranges::count(_curUserRanks, row->UserId, &SharedModel::LeaderboardUserData::UserId))
                _curUserRanks.push_back(row);
        std::ranges::stable_sort(_curUserRanks, {}, [](const BoardRow& row) { return row->Rank; });
        topRankDisplayBtn->SetActive(true);
    }
    UpdateIndividualRankView();
    rankDataAvailableUiState->UpdateUIState(_curUserRanks.empty() ? Unavailable : Available, true);
}

void LadderLeaderboardController::OnTopRankExpandButtonClicked() {
    topRankDisplayBtn->SetActive(false);
    _curUserRanks = _curTopOneHundreDatasRanks;
    UpdateIndividualRankView();
}

void LadderLeaderboardController::UpdateIndividualRankView() {
    const size_t podium = std::min<size_t>(_curUserRanks.size(), 3);
    std::vector<LadderRankCellData> rows(1);
    rows.front().LeaderboardUserDatas.assign(_curUserRanks.begin(),
                                             _curUserRanks.begin() + static_cast<std::ptrdiff_t>(podium));
    for (size_t i = podium; i < _curUserRanks.size(); ++i)
        rows.push_back(
            {.LeaderboardUserData = _curUserRanks[i],
             .RankState = _curUserRanks[i]->UserId == Player().Id ? RankState::CurrentUserRank : RankState::OtherRank,
             .Month = _curLeaderboardMonthRank});
    individualRankScrollViewController->UpdateData(std::move(rows));
}

}  // namespace Orvane2
