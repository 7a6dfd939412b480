#include "Orvane2/Home/MainScene.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "Core/Format.h"
#include "Engine/Schedule.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Armory/ArmoryOrders.h"
#include "Orvane2/Characters/CaptainPortrait.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Helpers/ORVNewsManager.h"
#include "Orvane2/Helpers/ReviewHelper.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Home/Inventory.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GraphicsController.h"
#include "Orvane2/Ships/NewHull.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Widgets/OwnedResources.h"
#include "SharedModel/DesignManagers/LeagueManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

namespace Orvane2 {

using TenvoEngine::GameSceneController;
using TenvoEngine::NotificationController;
using TenvoEngine::NotificationType;

// ---- The scene ----

DESCRIBE_COMPONENT(MainSceneController, GameScene)
    MEMBERS(shipLayer)
END

MainSceneController* MainSceneController::Instance() {
    return dynamic_cast<MainSceneController*>(GameSceneController::CurrentSceneController());
}

// They wait for whoever is led, and for newcomers until their first battle.
static void ShowNews() {
    if (!IsNewcomer() && !Others().Guide->CurrentTaskGuideBlock()) ORVNewsManager::InitNews();
}

// The oldest of the open tasks may begin with a story.
static void TellStoryOfTask() {
    const SharedModel::ORVTask* first = nullptr;
    for (const auto& [id, task] : PlayersShip().UserTasks)
        if (task->TaskStatus == SharedModel::TaskStatus::OnGoing && (!first || task->Id < first->Id))
            first = task.get();
    const SharedModel::TaskDesign* const design = first ? first->TaskDesign() : nullptr;
    const SharedModel::MissionDesign* const story = design ? design->PreMissionDesign() : nullptr;
    if (story) Others().Story->QueryPreMission(first->Id, *story);
}

// Those whose time ran out elsewhere, as during a battle, are not seen any more.
static void SendGuestsHome() {
    std::vector<int> guests;
    for (const auto& character : SharedModel::Each(PlayersShip().Characters))
        if (character->IsBorrowedCrew() && character->DeploymentExpired()) guests.push_back(character->Id);
    for (const int id : guests) MainSceneController::RemoveBorrowedCharacterFromShip(id);
}

void MainSceneController::OnStart() {
    SendGuestsHome();
    CreateShipByType(ShipEntityType::Main, DataController::Instance()->Ship(), *shipLayer);
    FinaliseKeptBattle();
    FetchWhatScreensNeed();
    ReportFinishedShipUpgrade();
    Engine::Schedule::CallLater(0, ShowNews, {.Owner = &Object()});  // every screen has started by then
    Engine::Schedule::CallLater(1, [this] { TellOfMails(); }, {.Owner = &Object()});
    Engine::Schedule::CallLater(2,
                                [this] {
                                    for (const auto& character : SharedModel::Each(PlayersShip().Characters))
                                        RefreshCharacterDeploymentPeriod(*character);
                                },
                                {.Owner = &Object()});
    Others().Sounds->PlayGameplayMusic();
    Others().Sounds->LoadSoundManagers({"soundmanager", "mainscene"});
    CaptainPortrait::SendIfNew();
    LogShipEvent("scene_main");
    Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerInMainScene, true);
    GmController::Instance()->floatingWarpSmoothstep->AddWarpFinishListener([this] { OnGmStartupFinish(); });
}

// The camera has come to the ship.
void MainSceneController::OnGmStartupFinish() {
    Engine::Schedule::CallLater(1, TellStoryOfTask, {.Owner = &Object()});
    TellWhatIsNew();
    ShowReviewPrompt(5);
    GraphicsController::Instance()->UpdateQualityLevel();
}

void MainSceneController::OnEnable() { NotificationController::Instance()->RegisterNotification(*this); }
void MainSceneController::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
    Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerInMainScene, false);
}

std::span<const NotificationType> MainSceneController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ShipUpgradeComplete};
    return types;
}

void MainSceneController::OnNotificationReceived(NotificationType, const std::any&) { ShowReviewPrompt(1); }

// Menus open with what they show. Failures are told where it is asked for again.
void MainSceneController::FetchWhatScreensNeed() {
    using enum SharedModel::ItemCategoryDesignType;
    constexpr auto board = SharedModel::LeaderBoardType::GlobalMonthly;
    DataController& data = *DataController::Instance();
    data.QueryBattleHistory(true);
    data.FetchDailySaleItems(true);
    const int month = SharedModel::SharedManager::CurrentTime().Month();
    data.GetOtherUserRanks(board, 1, 100, month, true);
    data.GetCurrentUserRank(board, month, true);
    for (const auto category : {Weapon, Gears, Pet, Module, Other}) data.FetchShopItems(category, true);
    data.QueryAllMails(true);
    MessageManager::Instance()->SayWhatWasLost();
    MessageManager::Instance()->GetRecentPublicMessages();
    AllianceManager::Instance()->GetRecentAllianceMessages();
}

// At home, and not on the map.
static bool HasNothingToRead() {
    return !TenvoEngine::MenuPanelController::IsMenuPanelOpen() && !TenvoEngine::AlertController::IsAlertShown() &&
           GmController::Instance()->curGmViewState == GalaxyViewState::Ship;
}

// Newcomers have other things to learn than leagues.
Engine::Routine MainSceneController::TellWhatIsNew() {
    if (!IsNewcomer()) co_await ShowCurrentUserLeagueSplash();
    if (!HasUnseenHull()) co_return;
    co_await Engine::Until(HasNothingToRead);
    co_await CelebrateHull();
}

// Those that came since the player was last told.
Engine::Routine MainSceneController::TellOfMails() {
    const auto mails = co_await DataController::Instance()->QueryAllMails();
    if (!mails) co_return;
    const std::string key = SharedModel::KeyOfPlayer("NewestMailTold");
    const int told = TenvoEngine::SaveManager::Saves().GetInt(key);
    int newest = told, count = 0;
    for (const auto& mail : *mails) {
        newest = std::max(newest, mail->Id);
        count += mail->Id > told && !mail->IsArchived && !mail->IsRewardClaimed();
    }
    TenvoEngine::SaveManager::Saves().SetInt(key, newest);
    if (count > 0) Others().Notices->TellOfWaitingMails(count);
}

Engine::Routine MainSceneController::ShowCurrentUserLeagueSplash() {
    const auto league = DataController::Instance()->UserLeague();
    if (!league || league->LeagueSeasonId == SharedModel::LeagueManager::LastOrLatestUserSeasonId()) co_return;
    const auto season = co_await DataController::Instance()->GetLeagueSeasonAsync(league->LeagueSeasonId);
    if (!season || !*season || (*season)->EndDate <= SharedModel::SharedManager::CurrentTime()) co_return;
    ShowLeagueJoinAlert(**season, false);
    SharedModel::LeagueManager::SetLastOrLatestUserSeasonId(league->LeagueSeasonId);
}

void MainSceneController::ShowReviewPrompt(double afterSeconds) {
    Engine::Schedule::CallLater(afterSeconds,
                                [] {
                                    if (auto* const reviews = ReviewHelper::Instance())
                                        reviews->ShowReviewPrompt(PlayersShip().ShipLevel());
                                },
                                {.Tag = "ShowReviewPrompt", .Owner = &Object(), .IsSinglePerTag = true});
}

// What was tapped last in the armories is ordered first.
Engine::Routine MainSceneController::Leave(std::string nextScene) {
    co_await ArmoryOrders::OfScene().SendNow();
    LoadGameScene(nextScene);
}

// ---- Borrowed crew ----

void MainSceneController::RefreshCharacterDeploymentPeriod(const SharedModel::Character& character) {
    const double remaining = character.DeploymentTimeLeft().TotalSeconds();
    if (!character.IsBorrowedCrew()) return;
    const int id = character.Id;
    Engine::Schedule::CallLater(remaining, [id] { RemoveBorrowedCharacterFromShip(id); },
                                {.Tag = fmt::format("{}-expired", id), .Owner = &Object(), .IsSinglePerTag = true});
}

void MainSceneController::RemoveBorrowedCharacterFromShip(int characterId) {
    SharedModel::Ship& ship = PlayersShip();
    if (const SharedModel::RoomLayout* const place = ship.GetCharacterRoomLayout(characterId))
        ship.MoveCharacterLayout(place->Id, -1, characterId);
    if (ship.Characters) std::erase_if(*ship.Characters, [&](const auto& one) { return one->Id == characterId; });
    ship.RaiseVersion();
    RefreshBorrowedCharacter(characterId);
}

// ---- The display ----

DESCRIBE_COMPONENT(MainSceneUIController, GameScreen)
    MEMBERS(hud, mainResourcePanel, canvasObjectContainer)
    MEMBERS(blockCanvasRaycastLayer, moveUIElements)
END

MainSceneUIController* MainSceneUIController::Instance() {
    return dynamic_cast<MainSceneUIController*>(GameSceneController::CurrentUIController());
}

void MainSceneUIController::OnWake() {
    GameScreen::OnWake();
    Others().Notices = {std::shared_ptr<void>(), this};
}

void MainSceneUIController::OnDestroy() {
    if (Others().Notices.get() == this) Others().Notices = std::make_shared<Notices>();
}

static void ShowMailNotice(const std::string& text, int count) {
    if (auto* const sheet = GameScreen::Part<TenvoEngine::NotificationMsgController>())
        sheet->ShowMessage(Core::FormatText(text, count), 5.0f, [] { OpenSpecificSocialPanel(SocialTabEnum::Mail); });
}

void MainSceneUIController::TellOfMails(int count) {
    ShowMailNotice(count == 1 ? SharedModel::Translate("You have new {0} message.")
                              : SharedModel::Translate("You have new {0} messages."),
                   count);
}

void MainSceneUIController::TellOfWaitingMails(int count) {
    ShowMailNotice(SharedModel::Translate("You have {0} new messages."), count);
}

void MainSceneUIController::OnStart() {
    for (const auto& action : Object().GetAllInChildren<TenvoEngine::UIActionController>(true))
        _uiActionGroup.RegisterUIAction(action.TryGet());
    UpdateUI();
}

void MainSceneUIController::OnEnable() {
    const auto update = [this] {
        UpdateUI();
        CaptainPortrait::SendIfNew();
    };
    _shown.AddTracker(DataController::Instance()->User(), update);
    TrackShipAndCurrencies(_shown, update);
}

void MainSceneUIController::UpdateUI() {
    for (const auto& element : Object().GetAllInChildren<IMainSceneUIElement>())
        if (element) element->UpdateUI();
}

Engine::Image* MainSceneUIController::IconOf(SharedModel::ResourceType resource) {
    const ResourcePanelCell* const cell = ResourcePanelCell::ResourcePanelCellByType(resource);
    return cell ? cell->resourceIcon.TryGet() : nullptr;
}

void MainSceneUIController::EnableUiCanvas(bool enable) { hud->IsInteractable = hud->BlocksTouches = enable; }

void MainSceneUIController::EnableGalaxyHideElements(bool show, Engine::Object& source) {
    std::erase(_galaxyHideElementsSources, &source);
    if (!show) _galaxyHideElementsSources.push_back(&source);
    const GmController* const map = GmController::Instance();
    _comesFromMap = show && map && &map->Object() == &source;
}

// Whatever hangs on the pointer may go anywhere. The right button of a mouse puts it away.
void MainSceneUIController::Update() {
    constexpr int Right = 2;
    for (const Engine::InputEvent& event : Engine::Input::Events())
        if (event.What == Engine::InputEvent::Kind::PointerDown && event.Button == Right) PointerTaken::GiveUp();
    std::erase_if(_galaxyHideElementsSources, [](const auto& source) { return !source; });
    const bool isShown = !PointerTaken::IsSo() && _galaxyHideElementsSources.empty();
    if (std::exchange(_isShown, isShown) != isShown) {
        EnableUiCanvas(isShown);
        // The ship is back in its place as fast as it grew, and the map goes as fast as it came.
        const double time = std::exchange(_comesFromMap, false) || shipGrows || !isShown ? 0.25 : 0.5;
        _hudFade.Stop();
        _hudFade = Engine::Tween::Value(
            hud->Alpha(), isShown ? 1 : 0, time, [this](float alpha) { hud->SetAlpha(alpha); }, &Object());
    }
    if (!PointerTaken::IsSo() && hud->Alpha() == 1) shipGrows = false;
    // A window of another shape places them anew.
    if (_buttonsAreAway) ToggleButtonVisibility(moveUIElements, false, _hidingButtonStartPositions, false);
}

void MainSceneUIController::UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) {
    GameScreen::UIMenuVisible(isVisible, event, panel);
    if (isVisible) {
        Selection::Pick(nullptr);
        PointerTaken::GiveUp();  // as when a story begins by itself
    }
    if (auto* const camera = TenvoEngine::GameSceneControllerExtension::CurrentCameraController())
        camera->SetTouchEnabled(!isVisible);
    if (!panel) return;
    mainResourcePanel->SetActive(!(isVisible && panel->ShouldHideResourcePanel));
    _buttonsAreAway = isVisible && panel->shouldMoveButtons;
    auto* const shelf = Part<InventoryMenuPanel>();
    if (_buttonsAreAway && shelf && shelf->IsOpen()) shelf->Toggle();
    ToggleButtonVisibility(moveUIElements, !_buttonsAreAway, _hidingButtonStartPositions, true);
    if (!panel->IsFullScreen) return;
    constexpr double OpeningTime = 0.2;
    _fullscreenHideDelay.Stop();
    if (isVisible)
        _fullscreenHideDelay = Engine::Schedule::CallLater(
            panel->shouldUseEngineAnimator ? OpeningTime : 0,
            [] { NotificationController::Instance()->SendNotification(NotificationType::FullScreenPanelOpen); },
            {.Owner = &Object()});
}

}  // namespace Orvane2
