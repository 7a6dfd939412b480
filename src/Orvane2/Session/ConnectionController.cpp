#include "Orvane2/Session/ConnectionController.h"

#include <fmt/format.h>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Game.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Session/AdManager.h"
#include "Orvane2/Session/AnalyticsManager.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/Constant.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation, Engine::Routine, Engine::World;
using TenvoEngine::AlertController, TenvoEngine::AlertType, TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(ConnectionController, TenvoEngine::SingletonBase)
    MEMBERS(IsEssentialLoading)
END

// In real time: a connection that was lost may soon be back.
static double patientUntil = 0;

static void ReloadGame() {
    if (!GameSceneController::ReloadGame()) ConnectionController::Instance()->Restart();
}

void ConnectionController::SingletonAwake() {
    patientUntil = 0;
    _apiUrlFetched = {FeatureManager::onAPIUrlFetched, [this] { Restart(); }};
    Engine::FrameRate = 60;
}

void ConnectionController::OnStart() { StartFetchGameData(); }

// ---- The way to the first scene ----

void ConnectionController::StartFetchGameData() { _loading = IsEssentialLoading ? StartDataLoading() : StartLoading(); }

void ConnectionController::BeginLoading() {
    CheckReloadSignal();
    _loadInProgress = true;
    CurrentState = ConnectionState::Loading;
}

void ConnectionController::Tell(std::string_view phase, std::optional<float> progress) {
    PhaseChangedDelegate(phase);
    if (progress) LoadProgressedDelegate(_curLoadingProgress = *progress);
}

// Asked after each step. A restart that was wanted meanwhile happens now.
bool ConnectionController::GoesOn(bool isStepDone) {
    _loadInProgress = isStepDone && !_reloadRequested;
    if (std::exchange(_reloadRequested, false)) Restart();
    return _loadInProgress;
}

// A menu that is open on the loading screen keeps the next scene waiting, and so do the settings.
static Routine MenusClosed() {
    while (true) {
        auto* const screen = GameSceneController::CurrentUIController();
        if (!(screen && screen->HasMenuPanelOpen()) && !World::Current().FindFirst<TenvoEngine::AlertEx>()) co_return;
        co_await Engine::Wait(1);
    }
}

Routine ConnectionController::StartLoading() {
    const double start = World::Current().RealTime();
    BeginLoading();
    Tell("Waiting for User Login...", 0.1f);
    co_await FeatureManager::Fetched();
    if (!GoesOn(true) || !GoesOn(co_await SignIn())) co_return;

    if (auto* const ads = AdManager::Instance()) ads->PrepareSDK();
    Tell("Waiting for Load Latest Settings...", 0.2f);
    // None of them needs the answer of another.
    Engine::Pending<bool> settings = GetLatestSettings(), designs = LoadDesigns();
    Engine::Pending<bool> user = GetCompleteCurrentUser(designs);
    if (!GoesOn(co_await settings)) co_return;

    Tell("Waiting for Load Designs...", 0.3f);
    if (!GoesOn(co_await designs)) co_return;

    Tell("Waiting for Get Current User...", 0.4f);
    if (!co_await LoadUserData(user)) co_return;

    if (const std::optional<int> fleet = Player().AllianceId) {
        Tell("Waiting for Get Alliance...", 0.45f);
        co_await GetAlliance(*fleet);  // a refusal was told, and the player goes on without
        if (!GoesOn(true)) co_return;
    }
    Tell("Waiting for Init Assets Load Settings...");
    if (!co_await InitialiseAssets()) co_return;
    Tell("Waiting for Checking Assets...", 0.5f);
    co_await Engine::NextFrame();  // it stands there while they are counted
    if (!GoesOn(true)) co_return;
    Tell("Waiting for Loading Primary Assets...");
    if (!co_await LoadPrimaryAssets() || !co_await ConnectToWebsocket(1)) co_return;
    // Until now nobody could tell what others have changed meanwhile.
    if (!GoesOn(co_await GetCompleteCurrentUser())) co_return;
    SubscribeToDefaultChannels();

    _loadInProgress = false;
    co_await MenusClosed();
    Tell("Loading Finished!");
    CurrentState = ConnectionState::Ready;
    const int seconds = Core::ToInt32(World::Current().RealTime() - start);
    AnalyticsManager::LogEvent("loading_complete", {{"value", seconds}});
    co_await Engine::Wait(0.1);
    LoadCompleteDelegate();
}

static Routine GoToAppStoreAfter(Engine::Pending<bool> alert) {
    co_await alert;
    Engine::Desktop::OpenUrl(Configuration::AppStoreLink());
    ReloadGame();
}

Operation<bool> ConnectionController::SignIn() {
    Answer<LoginResponse> answer = co_await UserLogin();
    // The server refuses with other codes: this one says that it could not be reached.
    while (answer.ErrorCode == ORVErrorCode::CriticalError && World::Current().RealTime() < patientUntil) {
        co_await Engine::WaitRealTime(0.5);
        answer = co_await UserLogin();
    }
    if (answer.IsSuccess) {
        FeatureManager::KeepAPIUrl();
        co_return true;
    }
    if (FeatureManager::LeaveAPIUrl()) {
        ReloadGame();
        co_return false;
    }
    if (answer.ErrorCode == ORVErrorCode::RequireClientUpdate) {
        GoToAppStoreAfter(AlertController::ShowBasicAlert(
            "New Version", "A new version of Orvane 2 is available. Please update to latest version"));
    } else {
        AlertController::ReloadGameAfter(AlertController::ShowCollapsibleAlert(
            fmt::format("{} {}", Translate("Oops"), static_cast<int>(answer.ErrorCode)), "User Login Error",
            "Detailed Error", answer.Message, AlertType::Error));
    }
    co_return false;
}

Operation<bool> ConnectionController::LoadUserData(Engine::Pending<bool> user) {
    if (!GoesOn(co_await user)) co_return false;
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    if (ship && ship->ShipDesignId != Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID) co_return true;
    co_await GoToLobby();
    co_return false;
}

// A new account chooses its ship there.
Operation<bool> ConnectionController::GoToLobby() {
    if (!co_await ConnectToWebsocket(_curLoadingProgress)) co_return false;
    SubscribeToDefaultChannels();
    Tell("Waiting for Asset initialized...");
    if (!co_await InitialiseAssets()) co_return false;
    Tell("Waiting for Lobby scene initialized...");
    _loadInProgress = false;
    CurrentState = ConnectionState::Ready;
    {
        const Core::Subscription progress(AssetPackController::Instance()->OnDownLoadAssetProgress,
                                          [this](const auto& download) { TellDownloads("Lobby", download, 1); });
        co_await AssetPackController::Instance()->PreloadAssets({Asset::FindById(FixedIds::LobbySceneAsset)}, true);
    }
    UserResourcesTracker resources(DataController::Instance()->Ship());
    LogUserResourceChange("lobby_asset_loading_complete", resources);
    co_await MenusClosed();
    NewAccountDelegate();
    co_return true;
}

Operation<bool> ConnectionController::ConnectToWebsocket(float progress) {
    PhaseChangedDelegate("Waiting for Connecting to Websocket...");
    LoadProgressedDelegate(progress);
    const bool isConnected = GoesOn(co_await ApiController::Instance()->EstablishWebSocket(30));
    if (!isConnected) Core::LogError("Loading Failed: Websocket");
    co_return isConnected;
}

// ---- Assets ----

Operation<bool> ConnectionController::InitialiseAssets() {
    AssetPackController& assets = *AssetPackController::Instance();
    assets.Reload();
    while (!assets.IsReady()) {
        if (!GoesOn(true)) co_return false;
        co_await Engine::Wait(0.03);
    }
    co_return true;
}

Operation<bool> ConnectionController::LoadPrimaryAssets() {
    AssetPackController& assets = *AssetPackController::Instance();
    const Core::Subscription progress(assets.OnDownLoadAssetProgress,
                                      [this](const auto& download) { TellDownloads("Primary", download, 0.8f); });
    const AssetPackController::Result result = co_await assets.PreloadPrimaryAsset();
    if (result.IsSuccess) {
        UserResourcesTracker resources(DataController::Instance()->Ship());
        LogUserResourceChange("asset_loading_complete", resources);
    } else Core::LogError(result.Message);
    co_return GoesOn(result.IsSuccess);
}

// The bar runs from the last step to the end that the downloads have.
void ConnectionController::TellDownloads(std::string_view kind, const AssetPackController::Download& download,
                                         float end) {
    const double part = download.Megabytes > 0 ? std::clamp(download.MegabytesDone / download.Megabytes, 0.0, 1.0) : 0;
    LoadProgressedDelegate(
        static_cast<float>(Core::RoundHalfEven(_curLoadingProgress + part * (end - _curLoadingProgress), 2)));
    PhaseChangedDelegate(fmt::format("Waiting for Load {} Assets ({}/{}) {}", kind, download.FilesDone, download.Files,
                                     download.MegabytesText()));
}

// Without an account: what a tool needs to show the world.
Routine ConnectionController::StartDataLoading() {
    co_await FeatureManager::Fetched();
    BeginLoading();
    Tell("Waiting for Load Designs...", 0.4f);
    if (!GoesOn(co_await LoadDesigns()) || !co_await InitialiseAssets()) co_return;
    Others().Sounds->PlayLoadingMusic();
    Tell("Waiting for Fetch Primary Assets...", 0.75f);
    if (!co_await LoadPrimaryAssets()) co_return;
    _loadInProgress = false;
    co_await MenusClosed();
    CurrentState = ConnectionState::Ready;
    LoadProgressedDelegate(1);
    LoadCompleteDelegate();
}

// ---- The session ----

void ConnectionController::OnDisconnectToServer(std::string_view reason) {
    constexpr double Patience = 20;
    const bool wasLookedFor = _wayBack.IsRunning();
    if (CurrentState == ConnectionState::Ready && !wasLookedFor) patientUntil = World::Current().RealTime() + Patience;
    CurrentState = ConnectionState::Aborted;
    Core::LogError("[Websocket] => " + std::string(reason));
    ReloadGame();
}

void ConnectionController::Reconnect() {
    if (!_wayBack.IsRunning()) _wayBack = FindBack();
}

Routine ConnectionController::FindBack() {
    Core::Log(Core::LogLevel::Info, "The connection ended. Opening it again ...");
    const Reply welcome = co_await ApiController::Instance()->ReopenWebSocket();
    // Designs or rules of battle may be others by now, so not even a battle goes on.
    if (welcome.Response && welcome.Response->reload) co_return Restart();
    if (!welcome.Response || !welcome.Response->IsSuccess())
        co_return OnDisconnectToServer("The connection could not be opened again");
    if (!co_await GetCompleteCurrentUser()) co_return;
    SubscribeToDefaultChannels();
    if (CurrentState == ConnectionState::Aborted) CurrentState = ConnectionState::Ready;
    _heartBeatAliveUntil = {}, _firstInitHeartbeat = false;
    Reconnected();
}

Routine ConnectionController::CheckReloadSignal() {
    ClientHeartBeat();
    while (true) {
        co_await Engine::Wait(0.1);
        if (!std::exchange(_shouldForceReload, false)) continue;
        Core::Log(Core::LogLevel::Info, "The session is over by the server's clock.");
        ReloadGame();
    }
}

Routine ConnectionController::ClientHeartBeat() {
    while (true) {
        co_await Engine::Wait(30);
        if (CurrentState != ConnectionState::Ready) continue;
        if (!FeatureManager::Flags.EnableHeartbeat) co_return;
        const DateTime now = DateTimeHelper::UtcNow();
        if (_heartBeatAliveUntil == DateTime()) _heartBeatAliveUntil = now;
        if (now > _heartBeatAliveUntil.AddSeconds(90)) {
            OnDisconnectToServer("Heart beat alive time is Expired");
            continue;
        }
        Beat(now);
    }
}

Routine ConnectionController::Beat(DateTime now) {
    const std::optional<DateTime> aliveUntil = co_await SendHeartBeat(now);
    if (!aliveUntil) co_return;
    _heartBeatAliveUntil = *aliveUntil;
    _firstInitHeartbeat = true;
    if (auto* const resources = DataController::Instance()->UserResourcesTracker())
        LogUserResourceChange("heartbeat", *resources);
}

// After a long time in the background the server has closed the session. Developers stop the game to look at it.
void ConnectionController::ReloadWhenForgotten() {
    if (!IsDebugBuild && _firstInitHeartbeat && DateTimeHelper::UtcNow() > _heartBeatAliveUntil)
        _shouldForceReload = true;
}

void ConnectionController::Restart() {
    ReserveManager::Instance()->ReleaseAll();
    if (_loadInProgress && _loading.IsRunning()) _reloadRequested = true;
    else if (!std::exchange(_isRestarting, true)) BeginAnew(this);
}

void ConnectionController::RestartAtOnce() {
    _loading.Stop();
    Restart();
}

// It belongs to nobody, since it ends all that the controller does.
Routine ConnectionController::BeginAnew(Engine::Handle<ConnectionController> self) {
    self->_shouldForceReload = self->_firstInitHeartbeat = false;
    self->CurrentState = ConnectionState::None;
    self->_heartBeatAliveUntil = {};
    Routine::StopAll(*self);

    // One part that fails must not leave the player without the next session.
    const auto end = [](const std::function<void()>& part) { World::Guard("the restart", part); };
    end([] { AlertController::HideAllAlerts(); });
    end([] { TenvoEngine::MenuPanelController::CloseAllMenuPanels(); });
    end([] { ApiController::Instance()->AbortAll(); });
    end([] { Others().Story->ClearMissionData(); });
    end([] { Others().Guide->EndGuide(); });
    co_await LoadGameScene("LoadingScene");
    // Its start is reported with the ship that was played.
    co_await Engine::Frames(0);
    end([] { ApiController::Instance()->AbortAll(); });  // what the last scene asked while it went
    end([] { DataController::Instance()->ClearUserData(); });
    end([] { Others().Guide->ClearAllWaitActions(); });

    self->_isRestarting = false;
    self->_loading = self->StartLoading();  // also where a tool began without an account
}

}  // namespace Orvane2
