#pragma once
#include "Orvane2/Assets/AssetPackController.h"
#include "SharedModel/BaseModel.h"

namespace Orvane2 {

ENUM(ConnectionState, None = 0, Loading = 1, Ready = 2, Aborted = 3)

// Brings the client from its start to the first scene, keeps the session alive, and begins all anew when it is lost:
// restarting is the only way in which the client recovers.
class ConnectionController : public TenvoEngine::SingletonBehaviour<ConnectionController> {
public:
    bool IsEssentialLoading = false;  // designs and assets only, without an account

    ConnectionState CurrentState = ConnectionState::None;
    Core::Event<> NewAccountDelegate;                    // a new account goes to the lobby
    Core::Event<float> LoadProgressedDelegate;           // from 0 to 1
    Core::Event<std::string_view> PhaseChangedDelegate;  // the step that runs, in words
    Core::Event<> LoadCompleteDelegate;

    // Ends everything that the session holds and loads anew. While a load runs it is only noted, and done at its next
    // step.
    void Restart();
    void RestartAtOnce();  // also out of a load
    bool IsRestarting() const { return _isRestarting; }
    void OnDisconnectToServer(std::string_view reason);
    // Opens the connection again and reads what has changed meanwhile: nothing was on its way, or a battle is fought
    // that can do without for a while. Where that fails the session is over.
    void Reconnect();
    Core::Event<> Reconnected;

    void OnStart() override;
    void OnFocusChanged(bool) override { ReloadWhenForgotten(); }
    void OnPauseChanged(bool) override { ReloadWhenForgotten(); }
    COMPONENT

    // ---- Named, but read by nobody ----
    bool ReloadSignal() const { return _reloadRequested; }

protected:
    void SingletonAwake() override;

private:
    // ---- The way to the first scene ----
    void StartFetchGameData();
    Engine::Routine StartLoading();
    Engine::Routine StartDataLoading();
    Engine::Operation<bool> SignIn();
    Engine::Operation<bool> LoadUserData(Engine::Pending<bool> user);
    Engine::Operation<bool> GoToLobby();
    Engine::Operation<bool> InitialiseAssets();
    Engine::Operation<bool> LoadPrimaryAssets();
    void TellDownloads(std::string_view kind, const AssetPackController::Download& download, float end);
    Engine::Operation<bool> ConnectToWebsocket(float progress);
    void BeginLoading();
    void Tell(std::string_view phase, std::optional<float> progress = {});
    bool GoesOn(bool isStepDone);

    // ---- The session ----
    Engine::Routine CheckReloadSignal();
    Engine::Routine ClientHeartBeat();
    Engine::Routine Beat(SharedModel::DateTime now);
    void ReloadWhenForgotten();
    static Engine::Routine BeginAnew(Engine::Handle<ConnectionController> self);
    Engine::Routine FindBack();

    Engine::Routine _loading, _wayBack;
    bool _loadInProgress = false, _reloadRequested = false, _shouldForceReload = false;
    bool _isRestarting = false, _firstInitHeartbeat = false;
    SharedModel::DateTime _heartBeatAliveUntil;  // by the server's clock; the first of all dates before any answer
    float _curLoadingProgress = 0;               // at the last step
    Core::Subscription _apiUrlFetched;
};

}  // namespace Orvane2
