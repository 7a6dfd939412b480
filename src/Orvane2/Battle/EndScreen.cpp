#include "Orvane2/Battle/EndScreen.h"

#include "Engine/World.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Sound/SoundManager.h"
#include "Orvane2/Widgets/AdButton.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using Engine::Routine;

DESCRIBE_COMPONENT(BattleEndScreen, Engine::Component)
    MEMBERS(resultPanel, window, tapToContinueButton, tapToContinueLabel, remark, resultUIStateController)
    MEMBERS(userPlayerStatsController, opponentPlayerStatsController, endScreenLeaderboardController)
    MEMBERS(characterScrollPanelController, resourceCellController, timeRanking, watchAdButton)
    ACTION(OnAnimationInput)
END

void BattleEndScreen::OnStart() {
    window->SetAlpha(0);
    BattleSceneController& scene = *BattleSceneController::Instance();
    userPlayerStatsController->UpdateUI(*scene.CurrentUserPlayer().BattleShipDetail);
    opponentPlayerStatsController->UpdateUI(*scene.CurrentEnemyPlayer().BattleShipDetail);
    scene.BattleEnded.Add([](ResultPanelType) {
        if (auto* const sounds = SoundManager::Instance()) sounds->PlayVictorySound();  // whatever the result
        Engine::CanvasGroup& hud = *BattleSceneUIController::Instance()->hud;
        hud.IsInteractable = hud.BlocksTouches = false;
    });
    if (watchAdButton) watchAdButton->Rewarded.Add([this] { resourceCellController->CountUpToDouble(); });
    scene.BattleFinalised.Add([this](const BattleSceneController::Finalised& end) { DisplayEndScreen(end); });
}

void BattleEndScreen::ShowResult(ResultPanelType result, Engine::CanvasGroup& hud, ResultsAnimationController& step) {
    constexpr double FadeTime = 1;
    resultPanel->Object().SetActive(true);
    resultUIStateController->UpdateUIState(static_cast<int>(result), true);
    tapToContinueButton->SetAlpha(0);
    // One after the other, since both have words in the same places. The display may be dimmed or hidden already.
    step.AddAnimation(0, FadeTime, [this, &hud, before = hud.Alpha()](float part) {
        hud.SetAlpha(before * std::max(1 - 2 * part, 0.0f));
        resultPanel->SetAlpha(std::max(2 * part - 1, 0.0f));
    });
    resultPanel->IsInteractable = false;
    step.AddEvent(FadeTime, [this] { resultPanel->IsInteractable = true; });
}

void BattleEndScreen::TellOfSilence() {
    remark->SetText(
        SharedModel::Translate("The harbour has not heard of it yet. It will settle this when you are home."));
}

Routine BattleEndScreen::DisplayEndScreen(BattleSceneController::Finalised end) {
    constexpr double WindowOpens = 2;
    ResultsAnimationController standing, crew, loot;
    ShowResult(end.Result, *BattleSceneUIController::Instance()->hud, standing);
    standing.AddAnimationAlpha(*window, WindowOpens, 0.6);
    endScreenLeaderboardController->strip->SetAlpha(0);
    ShowPlayers(end, standing);
    ShowFeats(end, standing);
    ShowSpoils(end, crew, loot);
    EndScreenLeaderboardScrollController::Ranks ranks;  // a draw moves nobody
    if (end.Response && end.Result != ResultPanelType::Draw)
        ranks = {static_cast<int>(end.Response->PreRank), static_cast<int>(end.Response->AfterRank)};
    const auto rows = EndScreenLeaderboardScrollController::FetchRows(ranks);

    co_await (_step = standing.PlayAnimation(Object()));
    if (ranks.HasMoved()) co_await TellRanks(ranks, rows);
    _isLastStep = loot.IsEmpty();  // what was lost is not wrapped
    co_await (_step = crew.PlayAnimation(Object()));
    _isLastStep = true;
    co_await (_step = loot.PlayAnimation(Object()));
    const SharedModel::Battle& battle = *BattleSceneController::Instance()->GameState().Battle;
    const bool hasSpoils = end.Response && end.Result == ResultPanelType::Win &&
                           !BattleSceneController::Instance()->IsForHonour() &&
                           battle.BattleType != SharedModel::BattleType::Mission && FeatureManager::Flags.ShowAds;
    if (watchAdButton && hasSpoils) {
        watchAdButton->TargetId = battle.Id;
        watchAdButton->Object().SetActive(true);
    }
    DisplayEndScreenLabel("Tap to continue");
}

// What the server has not settled is not handed out yet.
void BattleEndScreen::ShowSpoils(const BattleSceneController::Finalised& end, ResultsAnimationController& crew,
                                 ResultsAnimationController& loot) {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    const SharedModel::GamePlayer& player = scene.CurrentUserPlayer();
    SharedModel::ParseObject spoils;
    const bool isSettled = end.Response || scene.IsReplay();
    if (isSettled) spoils = SpoilsOf(*player.BattleShipDetail->BattleShip, end.Result);
    else TellOfSilence();
    if (end.Response && scene.IsForHonour())
        remark->SetText(SharedModel::Translate("You fought for honour alone. Nothing was won or lost."));
    const SharedModel::Ship& ship = *player.Ship();
    const auto aboard = [&](std::vector<std::shared_ptr<SharedModel::Character>> people) {
        std::erase_if(people, [&](const auto& one) { return !ship.GetCharacterRoomLayout(one->Id); });
        return people;
    };
    characterScrollPanelController->DisplayCharacters(
        aboard(SharedModel::Each(ship.Characters)), aboard({ship.DeadCharacters.begin(), ship.DeadCharacters.end()}),
        end.Result, spoils.Xp(), scene.GameState().ShouldAddXpToDeadCharacters(), crew);
    if (isSettled) resourceCellController->DisplayEndResources(spoils, end.Result, loot);
}

// What this battle gave or took: others may have been fought since it began.
static int TrophiesFrom(const SharedModel::GamePlayer& player, ResultPanelType result) {
    const int stake = SpoilsOf(*player.BattleShipDetail->BattleShip, result).Trophy();
    const bool isAtStake = player.User()->UserType != SharedModel::UserType::Mission;
    return isAtStake ? result == ResultPanelType::Defeat ? -stake : stake : 0;
}

// Trophies are at stake between players, when they fight.
void BattleEndScreen::ShowPlayers(const BattleSceneController::Finalised& end, ResultsAnimationController& step) {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    const SharedModel::GamePlayer &own = scene.CurrentUserPlayer(), &other = scene.CurrentEnemyPlayer();
    if (scene.IsReplay() || scene.GameState().Battle->BattleType == SharedModel::BattleType::Mission) return;
    const auto show = [&](EndScreenPlayerStatsController& stats, const SharedModel::GamePlayer& player, int now,
                          bool isTold, ResultPanelType result) {
        stats.ShowTrophies(now - (isTold ? TrophiesFrom(player, result) : 0), now, step);
    };
    show(*userPlayerStatsController, own, Player().Trophy, end.Response != nullptr, end.Result);
    const int* const theirs = end.Response ? end.Response->OtherShipTrophies.Find(other.Ship()->Id) : nullptr;
    show(*opponentPlayerStatsController, other, theirs ? *theirs : other.User()->Trophy, theirs,
         end.Result == ResultPanelType::Draw  ? ResultPanelType::Draw
         : end.Result == ResultPanelType::Win ? ResultPanelType::Defeat
                                              : ResultPanelType::Win);
}

// Only a victory over another captain, and not one of the past, is one more in the row.
void BattleEndScreen::ShowFeats(const BattleSceneController::Finalised& end, ResultsAnimationController& step) {
    timeRanking->Object().SetActive(end.Result == ResultPanelType::Win);
    if (end.Result != ResultPanelType::Win) return;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    timeRanking->AssignRanking(scene.BattleFrameHandler().CurrentFrame() / SharedModel::FramesPerSecond, step);
    const bool isInTheRow = end.Response && scene.GameState().Battle->BattleType != SharedModel::BattleType::Mission;
    timeRanking->UpdateWinStreak(isInTheRow ? Player().WinStreak : 0);
}

// A server that takes too long costs the ranking, and nothing else.
Engine::Operation<bool> BattleEndScreen::TellRanks(EndScreenLeaderboardScrollController::Ranks ranks,
                                                   FetchedRows fetched) {
    constexpr double Patience = 5;
    const double deadline = Engine::World::Current().Time() + Patience;
    const auto isKnown = [&] { return fetched.IsComplete() || fetched.IsGivenUp(); };
    if (!isKnown()) DisplayEndScreenLabel("Waiting For Server...");
    co_await Engine::Until([&] { return isKnown() || Engine::World::Current().Time() > deadline; });
    _prompt.Stop();
    tapToContinueButton->SetAlpha(0);
    if (!fetched.IsComplete()) co_return false;
    auto players = co_await fetched;
    if (!players) co_return false;
    ResultsAnimationController step;
    endScreenLeaderboardController->UpdateEndScreenLeaderboard(
        std::move(*players), ranks, BattleSceneController::Instance()->CurrentUserPlayer().User()->Trophy, step);
    co_await (_step = step.PlayAnimation(Object()));
    co_return true;
}

void BattleEndScreen::DisplayEndScreenLabel(std::string_view labelText) {
    constexpr double FadeTime = 0.5;
    tapToContinueLabel->SetText(SharedModel::Translate(labelText));
    _prompt = Engine::Tween::Value(
        tapToContinueButton->Alpha(), 1, FadeTime,
        [prompt = tapToContinueButton](float part) { prompt->SetAlpha(part); }, &tapToContinueButton->Object());
}

void BattleEndScreen::OnAnimationInput() {
    if (!_isLastStep) {
        if (_step.IsRunning()) _step.Finish();
        return;
    }
    if (!CanLeave() || _isLoadingMainScene) return;
    _isLoadingMainScene = true;
    TenvoEngine::GameSceneController::CurrentSceneController()->LoadNextScene("MainScene");
}

}  // namespace Orvane2
