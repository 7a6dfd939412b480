#include "Orvane2/Social/Leagues.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Alerts/Prizes.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserProfileController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Helpers/RectangleHelpers.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::DateTimeHelper, SharedModel::LeaderBoardType, SharedModel::Translate;

DESCRIBE_COMPONENT(LeagueSelectionSharedUiView, Engine::Component)
    MEMBERS(titleUiState, rankNumberTxt, playerNumberTxt, leagueDescriptionTxt, leagueNameTxt, timeStampView,
            leagueIconImg, rewardItemBasicViews)
END

DESCRIBE_COMPONENT(LeagueSelectionCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellSelectionState, cellExpandState, sharedUiView, rankController)
END

DESCRIBE_COMPONENT(LeagueRankCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellStateController, userRankProfileController, winLoseRecordTxt, rankTxt)
END

DESCRIBE_COMPONENT(LeagueRace, Engine::Component)
    MEMBERS(moon, moonText, boat, lanes, mostBoats)
END

DESCRIBE_COMPONENT(RaceBoat, Engine::Component)
    MEMBERS(captain, rank, flag, looks)
END

DESCRIBE_COMPONENT(LeagueRankScrollController, TenvoEngine::PartialDataDrivenPanel)
    MEMBER(race)
END

DESCRIBE_COMPONENT(LeagueSelectionScrollController, TenvoEngine::PartialDataDrivenPanel)
    MEMBERS(curUserLeagueRankCellController, ownRow)
END

static bool IsOwn(const SharedModel::LeagueSeason& season) {
    const auto own = DataController::Instance()->UserLeague();
    return own && own->LeagueSeasonId == season.Id;
}

static std::string TimeLeft(SharedModel::DateTime end) {
    const double left = (end - DateTimeHelper::UtcNow()).TotalSeconds();
    return left > 0 ? Core::FormatText(Translate("{0} left"), DateTimeHelper::ToReadableDateString(left))
                    : Translate("Ended");
}

// ---- A season ----

void LeagueSelectionSharedUiView::UpdateUi(const Season& season) {
    const SharedModel::LeagueDesign& design = SharedModel::OrBlank(season->LeagueDesign());
    titleUiState->UpdateUIState(0);
    _rank.Stop();
    if (IsOwn(*season)) _rank = ShowOwnRank(season->Id);
    playerNumberTxt->SetText(std::to_string(season->UserCount));
    leagueNameTxt->SetText(fmt::format("{} - {}", design.Name.Value(), season->Id));
    leagueDescriptionTxt->SetText(design.Description);
    LoadAsset(*leagueIconImg, Asset::FindById(design.LogoAssetId));
    rewardItemBasicViews->UpdateItemGroupViewWithParseObjects(design.FinalPriceObjects());
    _countdown.Stop();
    _countdown = ScheduleToUpdateRemainTime(season->EndDate);
}

Routine LeagueSelectionSharedUiView::ShowOwnRank(int seasonId) {
    const auto own =
        co_await DataController::Instance()->GetCurrentUserRank(LeaderBoardType::LeagueSeason, seasonId, true);
    if (!own || !*own) co_return;
    rankNumberTxt->SetText(std::to_string((*own)->Rank));
    titleUiState->UpdateUIState(1);
}

Routine LeagueSelectionSharedUiView::ScheduleToUpdateRemainTime(SharedModel::DateTime end) {
    for (;; co_await Engine::Wait(1)) {
        timeStampView->UpdateUIWithString(TimeLeft(end));
        if (end <= DateTimeHelper::UtcNow()) co_return;
    }
}

void LeagueSelectionCellController::UpdateUi(const Season& season, int) {
    cellSelectionState->UpdateUIState(IsOwn(*season));
    sharedUiView->UpdateUi(season);
    if (_isExpanded) LoadRanking();
}

void LeagueSelectionCellController::ToggleExpandUi() {
    _isExpanded = !_isExpanded;
    cellExpandState->UpdateUIState(_isExpanded, true);
    if (_isExpanded) LoadRanking();
    else if (IsOwn(*Data())) Object().GetInParents<LeagueSelectionScrollController>()->ownRow->SetAlpha(0);
}

void LeagueSelectionCellController::LoadRanking() {
    rankController->targetScrollRect = Object().GetInParents<Engine::ScrollView>();
    _ranking.Stop();
    _ranking = rankController->StartLoadData(Data());
}

// ---- Its ranking ----

void LeagueRankCellController::UpdateUi(const BoardRow& row, int) {
    userRankProfileController->UpdateUI(row);
    rankTxt->SetText(std::to_string(row->Rank));
    const std::string won = std::to_string(row->Win.value_or(0)), lost = std::to_string(row->Lose.value_or(0));
    const auto loud = [](const std::string& text) { return ColorHelper::ColorUiString(text, 14); };
    winLoseRecordTxt->SetText(won == "0" && lost == "0"
                                  ? Translate("No Record")
                                  : Translate("Win") + "/" + loud(Translate("Lose")) + ": " + won + "/" + loud(lost));
    constexpr int own = 1, first = 2, prizes = 3;
    const bool isPlaced = row->Rank >= 1 && row->Rank <= prizes;
    cellStateController->UpdateUIState(row->UserId == Player().Id ? own
                                       : isPlaced                 ? first + static_cast<int>(row->Rank) - 1
                                                                  : 0);
}

void LeagueRankScrollController::OnWake() {
    GenericBasicPartialDataDrivenController::OnWake();
    RegisterPartialDataHandler(this);
}

Routine LeagueRankScrollController::StartLoadData(Season season) {
    ClearAllCells();
    const auto rows =
        co_await DataController::Instance()->GetOtherUserRanks(LeaderBoardType::LeagueSeason, 0, 100, season->Id, true);
    if (!rows) co_return;
    race->Show(*season, *rows);
    const auto own = std::ranges::find(*rows, Player().Id, &SharedModel::LeaderboardUserData::UserId);
    if (own != rows->end())
        Object().GetInParents<LeagueSelectionScrollController>()->curUserLeagueRankCellController->UpdateCell(
            TenvoEngine::ItemList(std::vector{*own})[0], 0);
    _originalCellDatas = *rows;
    UpdatePartialData(0);
}

// ---- The race ----

void RaceBoat::Show(const BoardRow& row) {
    const bool isOwn = row->UserId == Player().Id;
    captain->UpdateUI(row);
    rank->SetText(std::to_string(row->Rank));
    flag->SetActive(isOwn || row->Rank <= 3);
    looks->UpdateUIState(isOwn, true);
}

// Those before and behind the player, and always the first three.
static std::vector<BoardRow> RacersOf(const std::vector<BoardRow>& rows, int most) {
    std::vector<BoardRow> racers = rows;
    const auto own = std::ranges::find(rows, Player().Id, &SharedModel::LeaderboardUserData::UserId);
    const int64_t near = own == rows.end() ? 1 : (*own)->Rank;
    std::ranges::stable_sort(
        racers, {}, [near](const BoardRow& row) { return row->Rank <= 3 ? 0 : std::abs(row->Rank - near) + 1; });
    racers.resize(std::min(racers.size(), static_cast<size_t>(most)));
    std::ranges::sort(racers, std::greater(), [](const BoardRow& row) { return row->Rank; });
    return racers;
}

void LeagueRace::Show(const SharedModel::LeagueSeason& season, const std::vector<BoardRow>& rows) {
    for (const auto& known : std::exchange(_boats, {}))
        if (known) known->Destroy();
    moon->SetActive(true);
    const std::vector<BoardRow> racers = RacersOf(rows, mostBoats);
    for (size_t i = 0; i < racers.size(); ++i) {
        Engine::Object& lane = *lanes[static_cast<size_t>(racers[i]->Rank) % lanes.size()];
        RaceBoat& racer = boat->Instantiate<RaceBoat>(&lane);
        const float way = (static_cast<float>(i) + 0.5f) / static_cast<float>(racers.size());
        racer.Object().SetAnchors({way, 0}, {way, 0});
        racer.Show(racers[i]);
        _boats.push_back(&racer.Object());
    }
    FitBoats();
    const double whole = (season.EndDate - season.StartDate).TotalSeconds();
    const double passed = (DateTimeHelper::UtcNow() - season.StartDate).TotalSeconds();
    const float part = whole > 0 ? static_cast<float>(std::clamp(passed / whole, 0.0, 1.0)) : 1;
    const float height = 0.72f + 0.14f * (1 - std::pow(2 * part - 1, 2.0f));  // above the boats, also on a low screen
    moon->SetAnchors({0.08f + 0.84f * part, height}, {0.08f + 0.84f * part, height});
    // On the side where there is more sky; below it are the boats.
    Engine::Object& sign = *moonText->Object().Parent();
    const float side = part < 0.5f ? 1 : 0;
    sign.SetAnchors({side, 0.7f}, {side, 0.7f});
    sign.SetPivot({1 - side, 0.5f});
    _end = season.EndDate;
    OnEnable();
}

Routine LeagueRace::CountDown() {
    for (;; co_await Engine::Wait(1)) moonText->SetText(TimeLeft(_end));
}

// A narrow window hides the sea, and time passes meanwhile.
void LeagueRace::OnEnable() {
    _countdown.Stop();
    _countdown = CountDown();
}

// On a small sea, all of them are smaller.
void LeagueRace::FitBoats() {
    constexpr Engine::Vector2 openSea(950, 330);
    const Engine::Vector2 room = Object().Rectangle().Size() / openSea;
    for (const auto& racer : _boats)
        if (racer) racer->SetScale(Engine::Vector3(std::min({1.0f, room.x, room.y})));
}

// ---- All of them ----

void LeagueSelectionScrollController::OnWake() {
    GenericBasicPartialDataDrivenController::OnWake();
    RegisterPartialDataHandler(this);
}

// When they end while somebody looks, the next ones are shown once the player has entered theirs.
Routine LeagueSelectionScrollController::FollowTheSeasons() {
    constexpr double Pause = 5;
    const auto runs = [](const auto& season) { return season->EndDate > DateTimeHelper::UtcNow(); };
    for (Fetch();;) {
        co_await Engine::Wait(Pause);
        const auto own = DataController::Instance()->UserLeague();
        if (own && runs(own) && !std::ranges::all_of(CellDatas(), runs)) Fetch();
    }
}

Routine LeagueSelectionScrollController::Fetch() {
    auto seasons = co_await DataController::Instance()->FetchActiveLeagueSeasons();
    if (!seasons) co_return;
    std::ranges::stable_sort(*seasons, std::greater(), [](const Season& season) {
        return SharedModel::OrBlank(season->LeagueDesign()).OrderIndex;
    });
    const auto isOwn = [](const Season& season) { return IsOwn(*season); };
    const auto own = std::ranges::find_if(*seasons, isOwn);
    _leagueSeasons = *seasons;
    UpdatePartialData(own == seasons->end() ? 0 : static_cast<int>(own - seasons->begin()));
    if (own == seasons->end() || _hasUnfoldedOwn) co_return;
    co_await Engine::Until([&] { return !allCells.empty() && std::ranges::any_of(CellDatas(), isOwn); });
    const int place = static_cast<int>(std::ranges::find_if(CellDatas(), isOwn) - CellDatas().begin());
    GetCellAtDataIndex(place)->Get<LeagueSelectionCellController>()->ToggleExpandUi();
    _hasUnfoldedOwn = true;
    co_await Engine::NextFrame();  // when the card has its size
    JumpToDataIndex(place);
}

void LeagueSelectionScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    dynamic_cast<LeagueSelectionCellController&>(cell).ToggleExpandUi();
}

bool LeagueSelectionScrollController::IsOwnRowAway() const {
    for (const auto& cell : Object().GetAllInChildren<LeagueRankCellController>())
        if (cell->Data() && cell->Data()->UserId == Player().Id)
            return !TenvoEngine::IsElementInViewport(ScrollRect(), &cell->Object());
    return false;
}

void LeagueSelectionScrollController::LateUpdate() {
    constexpr float fadeTime = 0.15f;
    const float wanted = IsOwnRowAway() ? 1.0f : 0.0f;
    const float step = static_cast<float>(Engine::World::Current().FrameTime()) / fadeTime;
    ownRow->SetAlpha(std::clamp(wanted, ownRow->Alpha() - step, ownRow->Alpha() + step));
    ownRow->Object().SetActive(ownRow->Alpha() > 0);
    // The list ends above it, or nobody could read the last ones.
    const float room = ownRow->Alpha() * ownRow->Object().Rectangle().Height;
    if (Object().Placement().Size.y == -room) return;
    Object().SetSize({0, -room});
    Object().SetPosition({0, room / 2, 0});
}

}  // namespace Orvane2
