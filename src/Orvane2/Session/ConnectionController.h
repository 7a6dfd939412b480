#pragma once
#include "Engine/Routine.h"
#include "SharedModel/BaseModel.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct LoginResponse;
}

namespace Orvane2 {

template <class T>
struct Answer;

ENUM(ConnectionState, None = 0, Loading = 1, Ready = 2, Aborted = 3)

// Brings the client from its start to the first scene, keeps the session alive, and begins all anew when it is lost:
// restarting is the only way in which the client recovers.
class ConnectionController : public TenvoEngine::SingletonBehaviour<ConnectionController> {
public:
    bool IsEssentialLoading = false;  // designs and assets only, without an account

    ConnectionState CurrentState = ConnectionState::None;
    Core::Event<> NewAccountDelegate;                     // a new account goes to the lobby
    Core::Event<float> LoadProgressedDelegate;            // from 0 to 1
    Core::Event<std::string_view> PhaseChangedDelegate;  // what it waits for now
    Core::Event<> LoadCompleteDelegate;

    // Ends everything that the session holds and loads anew. While a load runs it is only noted, and done at its next
    // step.
    void Restart();
    bool ReloadSignal() const { return _reloadRequested; }
    void OnDisconnectToServer(std::string_view reason);

    void OnStart() override;
    void OnFocusChanged(bool) override { ReloadWhenTooLate(); }
    void OnPauseChanged(bool) override { ReloadWhenTooLate(); }
    void OnDestroy() override;
    COMPONENT

protected:
    void SingletonAwake() override;

private:
    // ---- The way to the first scene ----
    void StartFetchGameData();
    Engine::Routine StartLoading();
    Engine::Routine StartDataLoading();
    Engine::Operation<bool> LoadUserData();  // false when the way ends here
    Engine::Operation<bool> LoadAssets();
    Engine::Operation<bool> InitialiseAssets();
    Engine::Operation<bool> ConnectToWebsocket(float progress);
    Engine::Routine ToLobby();
    Engine::Routine TellOfLogin(Answer<SharedModel::LoginResponse> answer);
    void BeginLoading();
    void Wait(std::string_view phase, std::optional<float> progress = {});
    bool GoesOn(bool isStepDone);
    void FollowDownload(float most, std::string_view phase);

    // ---- The session ----
    Engine::Routine CheckReloadSignal();
    Engine::Routine ClientHeartBeat();
    Engine::Routine SendHeartBeat(SharedModel::DateTime now);
    void ReloadWhenTooLate();
    void ReloadGame();
    static Engine::Routine RestartAnew(Engine::Handle<ConnectionController> self);

    bool _loadInProgress = false, _reloadRequested = false, _shouldForceReload = false;
    bool _isRestarting = false, _firstInitHeartbeat = false;
    SharedModel::DateTime _heartBeatAliveUntil;  // by the server's clock; the first date before any answer
    float _curLoadingProgress = 0;               // at the end of the last step
    int _apiUrlToken = 0, _downloadToken = 0;
};

}  // namespace Orvane2
