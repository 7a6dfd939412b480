#pragma once
#include "Engine/Routine.h"
#include "SharedModel/BaseModel.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

ENUM(ConnectionState, None = 0, Loading = 1, Ready = 2, Aborted = 3)

// Brings the client from its start to the first scene, keeps the session alive, and begins all anew when it is lost:
// restarting is the only way in which the client recovers.
class ConnectionController : public TenvoEngine::SingletonBehaviour<ConnectionController> {
public:
    bool IsEssentialLoading = false;  // designs and assets only, without an account

    ConnectionState CurrentState = ConnectionState::None;
    Core::Event<> NewAccountDelegate;           // a new account goes to the lobby
    Core::Event<float> LoadProgressedDelegate;  // from 0 to 1
    Core::Event<> LoadCompleteDelegate;

    // Ends everything that the session holds and loads anew. While a load runs it is only noted, and done at its next
    // step.
    void Restart();
    bool ReloadSignal() const { return _reloadRequested; }
    void OnDisconnectToServer(std::string_view reason);

    void OnStart() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnPauseChanged(bool isPaused) override;
    void OnDestroy() override;
    COMPONENT

protected:
    void SingletonAwake() override;

private:
    Engine::Routine StartLoading();
    Engine::Routine StartDataLoading();
    Engine::Routine CheckReloadSignal();

    bool _loadInProgress = false, _reloadRequested = false, _shouldForceReload = false, _firstInitHeartbeat = false;
    bool _isRestarting = false;
    SharedModel::DateTime _heartBeatAliveUntil;
    float _curLoadingProgress = 0;
};

}  // namespace Orvane2
