#pragma once
#include "Core/Event.h"
#include "Core/Text.h"
#include "Engine/Routine.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

// Starts the app services of the platform and tells the server once by which token they reach this device.
class AppServicesController : public TenvoEngine::SingletonBehaviour<AppServicesController> {
public:
    bool IsAppServicesReady = false;

    void OnTokenReceived(std::string token);
    // Once both the token and the player are known. After a failure the next call tries again.
    void LogAppServicesToken();
    void OnStart() override { InitAppServices(); }
    COMPONENT

protected:
    void SingletonAwake() override;

private:
    Engine::Routine InitAppServices();
    Engine::Routine SendToken();

    Core::Text _appServicesToken;
    bool _sentAppServicesTokenLog = false;
    Engine::Routine _sending;
    Core::Subscription _errors;
};

}  // namespace Orvane2
