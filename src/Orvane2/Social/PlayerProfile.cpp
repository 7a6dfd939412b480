#include "Orvane2/Social/PlayerProfile.h"

#include <algorithm>

#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/PlayerDealings.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::Translate;

DESCRIBE(PlayerProfileStatsContainer, Engine::Component)
END

DESCRIBE_COMPONENT(PlayerProfileBanner, PlayerProfileStatsContainer)
    MEMBERS(userProfileController, trophiesCount, rank, fleetRank, league, leagueIcon)
END

DESCRIBE_COMPONENT(PlayerProfileCaptainView, PlayerProfileStatsContainer)
    MEMBERS(captainCharacterEntity)
END

DESCRIBE_COMPONENT(PVPStatsController, Engine::Component)
    MEMBERS(pvpStatsWonCount, pvpStatsLoseCount, pvpStatsDrawnCount, wonPart, undefeatedPart)
END

DESCRIBE_COMPONENT(PlayerProfilePVPStatsController, PlayerProfileStatsContainer)
    MEMBERS(attackStatsController, defenceStatsController)
END

DESCRIBE_COMPONENT(PlayerProfileMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(profileStatsContainers, ownButtons, dealings)
    ACTION(OnTenvoButtonClick)
    ACTION(OnLogOutButtonClick)
    ACTION(OnSettingsButtonClick)
END

// ---- Ways in ----

static void Open(const Profile& user) {
    GameScreen::Current()->OpenMenuPanel<PlayerProfileMenuPanel>(
        [&](PlayerProfileMenuPanel& panel) { panel.InitPanel(user); });
}

Routine OpenInspectPanelWithUserId(int userId) {
    const Engine::Handle<GameScreen> screen = GameScreen::Current();
    const auto answer = co_await GetUser(userId, true);
    if (answer.IsSuccess && screen) Open(answer.Response->User);  // not over a battle that has begun meanwhile
}

void OpenPlayerProfile(int userId) {
    if (userId == Player().Id) Open(DataController::Instance()->User());
    else OpenInspectPanelWithUserId(userId);
}

void PlayerProfileMenuPanel::InitPanel(const Profile& user) {
    const bool isOwn = UserIdOf(*user) == Player().Id;
    ownButtons->SetActive(isOwn);
    dealings->Object().SetActive(!isOwn);
    dealings->Init(user);
    for (const auto& container : profileStatsContainers) container->InitProfileStatsContainer(user);
}

// ---- What it tells ----

void PlayerProfileBanner::InitProfileStatsContainer(const Profile& user) {
    userProfileController->UpdateUI(user);
    trophiesCount->SetText(std::to_string(user->GetTrophy()));
    fleetRank->SetText(Translate(Core::EnumName(user->GetAllianceMembership())));
    if (const auto* const other = dynamic_cast<const SharedModel::ORVSharedUser*>(user.get())) ShowStanding(*other);
    else ShowOwnStanding();
}

// The own record does not have it.
Routine PlayerProfileBanner::ShowOwnStanding() {
    const auto answer = co_await GetUser(Player().Id, false);
    if (answer.IsSuccess) ShowStanding(*answer.Response->User);
}

void PlayerProfileBanner::ShowStanding(const SharedModel::ORVSharedUser& user) {
    rank->SetText(user.Rank ? std::to_string(user.Rank) : "---");
    const auto* const design = SharedModel::LeagueDesign::FindById(user.LeagueDesignId);
    leagueIcon->Object().SetActive(design);
    league->Object().SetActive(design);
    if (!design) return;
    league->SetText(design->Name);
    LoadAsset(*leagueIcon, Asset::FindById(design->LogoAssetId));
}

void PlayerProfileCaptainView::InitProfileStatsContainer(const Profile& user) {
    const auto captain = LeaderOf(*user);
    captainCharacterEntity->Object().SetActive(captain != nullptr);
    if (captain) captainCharacterEntity->Show(captain);
}

void PVPStatsController::InitPVPStats(const PVPStatsContainer& stats) {
    pvpStatsWonCount->SetText(std::to_string(stats.Wins));
    pvpStatsLoseCount->SetText(std::to_string(stats.Losses));
    pvpStatsDrawnCount->SetText(std::to_string(stats.Draws));
    const auto all = static_cast<float>(std::max(stats.Wins + stats.Losses + stats.Draws, 1));
    wonPart->SetFillAmount(static_cast<float>(stats.Wins) / all);
    undefeatedPart->SetFillAmount(static_cast<float>(stats.Wins + stats.Draws) / all);
}

void PlayerProfilePVPStatsController::InitProfileStatsContainer(const Profile& user) {
    attackStatsController->InitPVPStats(
        {user->GetPvpAttackWins(), user->GetPvpAttackLosses(), user->GetPvpAttackDraws()});
    defenceStatsController->InitPVPStats(
        {user->GetPvpDefenceWins(), user->GetPvpDefenceLosses(), user->GetPvpDefenceDraws()});
}

// ---- Accounts ----

Routine PlayerProfileMenuPanel::OnTenvoButtonClick() { _loginUsers = co_await OpenAccounts(_loginUsers); }
void PlayerProfileMenuPanel::OnLogOutButtonClick() { StartNewAccount(); }
void PlayerProfileMenuPanel::OnSettingsButtonClick() { ShowSettingsPanel(); }

}  // namespace Orvane2
