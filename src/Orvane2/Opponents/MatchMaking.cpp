#include "Orvane2/Opponents/MatchMaking.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/FileStore.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Battle/BattleStart.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Operation, Engine::Routine, Engine::Tween, Engine::Vector3;
using SharedModel::BattleManager, SharedModel::BattleSceneMode, SharedModel::BattleShipDetail, SharedModel::ParseObject,
    SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::ResourcesCostUIConfig, TenvoEngine::Theme;

DESCRIBE_COMPONENT(MatchMakingMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(searchingView, searchingTitle, opponentView, lootView, defeatView, scanningEffect, radar, buttons,
            timerText, opponentShipNameText, opponentTrophyText, attackButtonText, cancelButtonText, scanButton,
            keepLookingButton, attackButton, profileController, lootCosts, defeatCosts, scanCost, keepLookingCost)
    ACTION(OnKeepLookingClicked)
    ACTION(OnScanClicked)
    ACTION(OnAttackClicked)
END

DESCRIBE_COMPONENT(BattleEntrance, Engine::Component)
    MEMBERS(matchCost)
    ACTION(OnPvPClicked)
    ACTION(OnOnlinePvPClicked)
END

static constexpr float FlightDistance = 4000;

static ParseObject ScanPrice() { return ParseObject().AddKorrin(SharedModel::Constant::ScanShipKorrinCost); }

// What a league asks for each search; the server takes it.
static ParseObject MatchCost() {
    const auto league = DataController::Instance()->UserLeague();
    return league ? SharedModel::OrBlank(league->LeagueDesign()).MatchCostObject() : ParseObject();
}

static void ShowMatchCost(TenvoEngine::ResourcesCostUIController& price) {
    price.Object().SetActive(MatchCost().Quantity() > 0);
    price.UpdateUI(MatchCost(), &ResourcesCostUIConfig::ResoucesCheck);
}

// ---- The ways here ----

// From anywhere on the map it leads to the ship. Only whoever wants to see another one waits until they are there.
static void OpenMatchMaking(MatchMakingMode mode, int userId, std::shared_ptr<SharedModel::Battle> replay,
                            bool isOnline) {
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    BattleManager::IsOnlinePVP = isOnline;  // a search that was just closed has ended its own
    const auto open = [=] {
        TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<MatchMakingMenuPanel>(
            [&](MatchMakingMenuPanel& panel) {
                panel.CurInspectUserId = userId;
                panel.SetMatchMakingMode(mode, replay);
            });
    };
    GmController* const map = GmController::Instance();
    if (map && mode == MatchMakingMode::Inspect) return map->WarpToShipViewImmediatelyWithAction(open);
    if (map && map->curGmViewState != GalaxyViewState::Ship) map->WarpToShipView();
    open();
}

void DoPvP(std::shared_ptr<SharedModel::Battle> replay, bool isOnline) {
    Others().Guide->HideGuide();
    const MatchMakingMode mode = replay ? MatchMakingMode::BattleReplay : MatchMakingMode::BattlePvP;
    OpenMatchMaking(mode, 0, std::move(replay), isOnline);
}

void ShowInspectShip(int userId) { OpenMatchMaking(MatchMakingMode::Inspect, userId, nullptr, false); }

void BattleEntrance::UpdateUI() { ShowMatchCost(*matchCost); }

Routine BattleEntrance::OnPvPClicked() {
    if (!(co_await Deeds::PrePurchase(MatchCost(), false)).IsSuccess) co_return;
    Others().Guide->PlayerActionIn(SharedModel::TutorialGuideActionType::HighlightPVPUI);
    DoPvP(nullptr, false);
}

void BattleEntrance::OnOnlinePvPClicked() { DoPvP(nullptr, true); }

// ---- The search ----

static CameraControllerTarget& AddCamera(const std::string& name) {
    return Engine::TemplateLink("Cameras/" + name)
        ->Instantiate<CameraControllerTarget>(&GameScene::Current()->Object());
}

void MatchMakingMenuPanel::SetMatchMakingMode(MatchMakingMode mode, std::shared_ptr<SharedModel::Battle> replay) {
    _curMatchMakingMode = mode;
    _replayBattleRecord = std::move(replay);
}

// Neighbours and missions would stand around the opponent.
static void ShowWhoElseIsHere(bool show) {
    GmController* const map = GmController::Instance();
    if (!map) return;
    map->EnableNearbyShipVisual(show);
    map->gmUiController->EnableCurDepartPlanetNodeUi(show);
}

void MatchMakingMenuPanel::OnStart() {
    const bool isPvp = _curMatchMakingMode == MatchMakingMode::BattlePvP;
    attackButtonText->SetText(Translate(isPvp ? "Attack" : "Replay"));
    cancelButtonText->SetText(Translate(isPvp ? "Ship" : "Cancel"));
    if (_curMatchMakingMode == MatchMakingMode::BattleReplay) {  // nothing can be won any more
        lootView->Find("Title")->Get<Engine::Label>()->SetText(Translate("Victory"));
        defeatView->Find("Title")->Get<Engine::Label>()->SetText(Translate("Defeat"));
    }
    attackButton->Object().SetActive(_curMatchMakingMode != MatchMakingMode::Inspect);
    keepLookingButton->Object().SetActive(isPvp);
    scanButton->Object().SetActive(
        _curMatchMakingMode != MatchMakingMode::BattleReplay &&
        SharedModel::RoomDesign::IsResearchFinished(PlayersShip().Researches, XRAY_RESEARCH_REQUIREMENT));
    scanCost->UpdateUI(ScanPrice(), &ResourcesCostUIConfig::ResoucesCheck);

    GameScreen::Current()->EnableGalaxyHideElements(false, Object());
    ShowWhoElseIsHere(false);
    _ownCamera = &AddCamera("OneShip");
    _ownCamera->LockShipTarget(*ShipMainEntity::OnStage());
    _ownCamera->AllowZoomAction(false);
    LookAround();
}

// Nobody leaves in the moment in which somebody is found, while a scan runs, or once a battle has been accepted.
static void AllowLeaving(MatchMakingMenuPanel& panel, bool allow) {
    panel.buttons->IsInteractable = panel.ShouldEscClose = allow;
    panel.cancelButtonText->Object().GetInParents<Engine::Button>()->SetInteractable(allow);
}

Routine MatchMakingMenuPanel::LookAround() {
    constexpr double SetOut = 1, BeforeAsking = 2, Alarm = 0.5;
    opponentView->SetActive(false);
    for (const auto& shown : {searchingView, searchingTitle}) shown->SetActive(true);
    buttons->Object().SetActive(false);
    _call.Stop();
    _call = CallIntoTheNight();
    ShipBaseEntity& ship = *_ownCamera->CurrentTargetShip();
    _place = ship.model->Object().Placement().Position;
    _flight = ship.Ani_PlayForwardsAnimation(SetOut, FlightDistance);  // into waters where others are
    co_await Engine::Wait(BeforeAsking);
    if (_curMatchMakingMode == MatchMakingMode::BattlePvP && BattleManager::IsOnlinePVP) {
        WaitForPlayer();
        co_return;
    }
    const Match found = co_await Search();
    co_await *_flight;
    if (found->BattleShipDetails.empty()) {
        using enum MatchMakingMode;
        Fail(_curMatchMakingMode == BattleReplay ? "No battle history found!"
             : _curMatchMakingMode == Inspect    ? "Can't find user ship around!"
                                                 : "Can't find any enemy ships around!");
        co_return;
    }
    _matchMakingResponse = found;
    searchingTitle->SetActive(false);
    Theme::PlaySound("found");
    AllowLeaving(*this, false);
    co_await Engine::Wait(Alarm);
    AllowLeaving(*this, true);
    _arrival = ShowOpponent();
}

// Counts the time, and every other second a signal goes out. With a number of seconds it counts down, and ends.
Routine MatchMakingMenuPanel::CallIntoTheNight(std::optional<int> seconds) {
    constexpr double SignalTime = 1.9;
    for (int passed = 0; !seconds || passed <= *seconds; ++passed) {
        timerText->SetText(seconds ? SharedModel::DateTimeHelper::ToReadableDateString(
                                         *seconds - passed, {.FullDate = true, .UseAcronyms = true})
                                   : fmt::format("{:02}:{:02}", passed / 60, passed % 60));
        if (passed % 2 == 0) {
            Theme::PlaySound("Radar");
            const auto spread = [this](float part) {
                radar->Object().SetScale(Vector3(part));
                radar->SetAlpha(1 - part);
            };
            Tween::Value(0, 1, SignalTime, spread, &Object());
        }
        co_await Engine::Wait(1);
    }
}

// The ships of a battle, or only the one that the player wants to see. None where there are none.
Operation<MatchMakingMenuPanel::Match> MatchMakingMenuPanel::Search() {
    Match match = std::make_shared<SharedModel::OfflineMatchMakingResponse>();
    if (_curMatchMakingMode == MatchMakingMode::BattlePvP) {
        const auto league = DataController::Instance()->UserLeague();
        const auto answer = co_await MatchMaking(league ? std::optional(league->LeagueSeasonId) : std::nullopt);
        if (answer.IsSuccess) match = answer.Response;
    } else if (_curMatchMakingMode == MatchMakingMode::BattleReplay) {
        match->Battle = _replayBattleRecord;
        match->BattleShipDetails = co_await DownloadBattleDetail(_replayBattleRecord);
        const auto isWhole = [](const auto& side) { return side && side->BattleShip && side->User; };
        if (!std::ranges::all_of(match->BattleShipDetails, isWhole)) match->BattleShipDetails.clear();
    } else {
        const auto answer = co_await InspectShip(CurInspectUserId);
        if (!answer.IsSuccess) co_return match;
        auto side = std::make_shared<BattleShipDetail>();
        side->Ship = answer.Response->Ship;
        side->User = answer.Response->User;
        match->BattleShipDetails = {side};
    }
    co_return match;
}

// The server forgets whose connection broke, but for a battle that was found meanwhile.
Routine MatchMakingMenuPanel::LookForPlayerAgain() {
    if (const std::optional<int> found = std::exchange(DataController::Instance()->OpenBattleId, {})) {
        _joining = JoinBattle(*found);
        if (co_await *_joining) co_return;
    }
    OnlineMatchMaking();
}

// Somebody who plays now. The server tells when there is one, and then the battle begins.
Routine MatchMakingMenuPanel::WaitForPlayer() {
    _playerFound =
        Core::Subscription(Pushes(SharedModel::WssMessageType::One2OneOnlineReady), [this](const Push& push) {
            if (push.ErrorCode != SharedModel::ORVErrorCode::NoError) return;
            Routine::StopAll(*this);
            if (_joining) _joining->Stop();
            _lineMended = {};
            StartBattleScene(push.Read<SharedModel::One2OneMatchmakingReadyResponse>(), BattleSceneMode::BattlePvP);
        });
    _lineMended = Core::Subscription(ConnectionController::Instance()->Reconnected, [this] { LookForPlayerAgain(); });
    if (!(co_await OnlineMatchMaking()).IsSuccess) {  // the player was told
        CloseMenu();
        co_return;
    }
    _call.Stop();
    _call = CallIntoTheNight(DataController::Instance()->CurrentSettings()->OnlineMatchmakingTimeout);
    co_await _call;
    StopWaitingForPlayer();
    co_await AlertController::ShowErrorAlert("No Match Found",
                                             "Sorry, we couldn't find any available players to match you with right "
                                             "now. Please try again later.");
    CloseMenu();
}

void MatchMakingMenuPanel::StopWaitingForPlayer() {
    if (std::exchange(BattleManager::IsOnlinePVP, false)) CancelOnlineMatchMaking();
    _playerFound = {}, _lineMended = {};
    if (_joining) _joining->Stop();
}

Routine MatchMakingMenuPanel::Fail(std::string text) {
    co_await AlertController::ShowBasicAlert("Oops", text);
    CloseMenu();
}

// ---- Who was found ----

// Of the side on which the player does not stand; without a battle, whoever is looked at.
static std::shared_ptr<BattleShipDetail> OpponentIn(const SharedModel::OfflineMatchMakingResponse& match) {
    const auto& sides = match.BattleShipDetails;
    const int userId = Player().Id;
    const auto found = std::ranges::find_if(
        sides, [&](const auto& side) { return !match.Battle || (side->User && side->User->Id != userId); });
    return found == sides.end() ? nullptr : *found;
}

Routine MatchMakingMenuPanel::ShowOpponent() {
    constexpr double FlyIn = 0.3;
    static const ResourcesCostUIConfig orNothing{.UserResourceSufficentCheck = true, .NoCostLabelText = "0"};
    _opponent = OpponentIn(*_matchMakingResponse);
    const auto isWhole = [this](const BattleShipDetail& side) {
        const bool isBattle = _curMatchMakingMode != MatchMakingMode::Inspect;
        return side.User && side.Ship && (side.BattleShip || !isBattle) &&
               side.Ship->ShipDesign();  // the host may have newer hulls than this game knows
    };
    if (!_opponent || !isWhole(*_opponent)) {
        Fail("Data is missing user or ship!");
        co_return;
    }
    _call.Stop();
    searchingView->SetActive(false);
    opponentView->SetActive(true);
    buttons->Object().SetActive(true);
    const SharedModel::ShipDesign& hull = *_opponent->Ship->ShipDesign();
    profileController->UpdateUI(*_opponent);
    opponentShipNameText->SetText(fmt::format("{} {}{}", hull.ShipDesignName.Value(),
                                              ColorHelper::ColorUiString(SharedModel::Translate("Lv"), 1),
                                              hull.ShipLevel));
    opponentTrophyText->SetText(std::to_string(_opponent->User->Trophy));
    ShowStakes();
    keepLookingCost->UpdateUI(MatchCost(), &orNothing);
    Others().Guide->PlayerActionIn(SharedModel::TutorialGuideActionType::StartPVPMatchmaking);

    // Whoever has made up their mind does not wait for it.
    ShowShip(_opponent->Ship);
    scanButton->SetInteractable(false);
    co_await _curTargetShip->Ani_PlayForwardsAnimation(FlyIn, FlightDistance);
    scanButton->SetInteractable(true);
}

void ShowStake(TenvoEngine::ResourcesCostUIController& list, const Core::Text& rewards, bool isGain, bool isOver) {
    static const ResourcesCostUIConfig gain{.CustomQuantityColor = Engine::Color::Parse("Glass")};
    static const ResourcesCostUIConfig gained{.PostFixStr = "+", .CustomQuantityColor = Engine::Color::Parse("Glass")};
    static const ResourcesCostUIConfig loss{.PostFixStr = "-", .CustomQuantityColor = Engine::Color::Parse("Coral")};
    const ParseObject stake = ParseObject::Parse(rewards);
    TenvoEngine::ResourcesCostUIController::Costs parts;
    for (const SharedModel::OVResourceGroup& part : stake.GetOVResourceItems())
        if (part.Quantity() > 0) parts.push_back(std::make_shared<SharedModel::OVResourceGroup>(part));
    if (stake.Trophy() > 0)
        parts.push_back(std::make_shared<SharedModel::OVResourceGroup>(
            SharedModel::OVResourceGroupExtensions::ToTrophyObject(stake.Trophy())));
    const bool tellsNone = stake.Trophy() <= 0 && (isOver || !parts.empty());
    list.Object().SetActive(!parts.empty() || tellsNone);
    list.Object().DestroyChildren();
    if (!parts.empty()) list.UpdateRewards(parts, !isGain ? &loss : isOver ? &gained : &gain);
    if (tellsNone)
        list.resourcesCostPref->Instantiate<TenvoEngine::ResourcesCostUI>(&list.Object())
            .UpdateUI(SharedModel::OVResourceGroupExtensions::ToTrophyObject(0));
}

void MatchMakingMenuPanel::ShowStakes() {
    const int userId = Player().Id;
    const auto& sides = _matchMakingResponse->BattleShipDetails;
    const auto own = std::ranges::find_if(
        sides, [&](const auto& side) { return side->BattleShip && side->User && side->User->Id == userId; });
    const SharedModel::BattleShip stakes = own == sides.end() ? SharedModel::BattleShip() : *(*own)->BattleShip;
    ShowStake(*lootCosts, stakes.WinRewards, true);
    ShowStake(*defeatCosts, stakes.LoseRewards, false);
    lootView->SetActive(lootCosts->Object().IsActiveSelf());
    defeatView->SetActive(defeatCosts->Object().IsActiveSelf());
}

// It lies far off the player's own ship, and looks the other way, as it will in battle.
void MatchMakingMenuPanel::ShowShip(std::shared_ptr<SharedModel::Ship> ship) {
    constexpr float Away = 10000;
    const Engine::Handle<ShipBaseEntity> before = _curTargetShip;
    _curTargetShip = &CreateShipByType(ShipEntityType::Inspect, std::move(ship), GameScene::Current()->Object());
    _curTargetShip->Object().SetPosition({Away, 0, 0});
    _curTargetShip->Object().SetScale({-1, 1, 1});
    _curTargetShip->FlipAllRoomUiOverlay(true);
    for (const CharacterEntityBase* const person : _curTargetShip->CharacterEntities())
        person->overhead->SetScale({-1, 1, 1});  // their levels stay readable
    DrawForBattle(*_curTargetShip);
    if (!_targetCamera) {
        constexpr float AsNearAsClosed = 1.25f;
        _targetCamera = &AddCamera("Opponent");
        _targetCamera->SetZoom(AsNearAsClosed);
    }
    _targetCamera->LockShipTarget(*_curTargetShip);
    if (before) before->Object().Destroy();
}

Routine MatchMakingMenuPanel::OnScanClicked() {
    constexpr double Reveal = 0.5;
    const SharedModel::PurchaseResult purchase = co_await Deeds::PrePurchase(ScanPrice(), true);
    if (!purchase.IsSuccess) co_return;
    Theme::PlaySound("LightSaber");
    AllowLeaving(*this, false);
    const auto battleId = _matchMakingResponse->Battle ? std::optional(_matchMakingResponse->Battle->Id) : std::nullopt;
    auto scan = ScanShip(_opponent->User->Id, battleId, Deeds::Reserve(purchase));
    scanningEffect->SetActive(true);
    Tween::Value(0, 1, Reveal, [this](float part) { scanningEffect->SetAnchors({part, 0}, {part, 1}); }, &Object());
    const auto answer = co_await scan;
    if (answer.IsSuccess) {
        ShowShip(answer.Response->Ship);
        co_await Engine::Wait(Reveal);
    }
    scanningEffect->SetActive(false);
    AllowLeaving(*this, true);
    if (!answer.IsSuccess) co_return;
    _targetCamera->AllowZoomAction(true);
    _targetCamera->EnterPanMode();
    scanButton->SetInteractable(false);
}

Routine MatchMakingMenuPanel::OnKeepLookingClicked() {
    if (!(co_await Deeds::PrePurchase(MatchCost(), false)).IsSuccess) co_return;
    LeaveOpponent();  // whom the next search lets the server forget
    LookAround();
}

// ---- Into the battle, or home ----

Routine MatchMakingMenuPanel::OnAttackClicked() {
    if (_curMatchMakingMode == MatchMakingMode::BattleReplay) {
        StartBattleScene(_matchMakingResponse, BattleSceneMode::BattleReplay);
        co_return;
    }
    AllowLeaving(*this, false);
    const auto answer = co_await AcceptBattle(_matchMakingResponse->Battle->Id);
    if (!answer.IsSuccess) co_return AllowLeaving(*this, true);
    Others().Guide->PlayerActionIn(SharedModel::TutorialGuideActionType::StartPVPBattle);
    StartBattleScene(answer.Response, BattleSceneMode::BattlePvP);
}

void MatchMakingMenuPanel::StartBattleScene(Match match, BattleSceneMode mode) {
    if (!DataController::Instance()->PrepareBattle(std::move(match), mode)) {
        Fail("Data is missing user or ship!");
        return;
    }
    AllowLeaving(*this, false);
    Others().Guide->HideGuide();
    TenvoEngine::GameSceneController::CurrentSceneController()->LoadNextScene("BattleScene");
}

void MatchMakingMenuPanel::LeaveOpponent() {
    _arrival.Stop();
    if (_targetCamera) _targetCamera->Object().Destroy();
    if (_curTargetShip) _curTargetShip->Object().Destroy();
}

// Whoever turns home early finds the ship whole in its place.
void MatchMakingMenuPanel::EndFlight() {
    ShipBaseEntity* const ship = _ownCamera ? _ownCamera->CurrentTargetShip() : nullptr;
    if (!ship || !_flight || _flight->IsComplete()) return;
    Tween::StopAll(*ship->exteriorLayer);  // not those of the hull: it may be painted just now
    ship->model->Object().SetPosition(_place);
}

void MatchMakingMenuPanel::CloseMenu() {
    if (IsClosing()) return;
    Routine::StopAll(*this);
    StopWaitingForPlayer();
    const Match match = std::exchange(_matchMakingResponse, nullptr);
    if (match && match->Battle && _curMatchMakingMode == MatchMakingMode::BattlePvP) RejectBattle(match->Battle->Id);
    LeaveOpponent();
    EndFlight();
    if (_ownCamera) _ownCamera->Object().Destroy();
    GameScreen::Part<CameraControllerMain>()->SetCameraRotation({0, 0});
    GameScreen::Current()->EnableGalaxyHideElements(true, Object());
    ShowWhoElseIsHere(true);
    MenuPanelFullScreen::CloseMenu();
}

}  // namespace Orvane2
