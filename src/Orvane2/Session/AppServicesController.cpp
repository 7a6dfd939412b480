#include "Orvane2/Session/AppServicesController.h"

#include "Core/Log.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Services/AppServices.h"
#include "Orvane2/Session/AnalyticsManager.h"
#include "Orvane2/Session/DataController.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(AppServicesController, TenvoEngine::SingletonBase)
END

void AppServicesController::SingletonAwake() {
    _errors = {TenvoEngine::AlertController::ErrorShown, [](std::string_view text) {
                   AnalyticsManager::LogEvent("server_error", {{"value", std::string(text)}});
               }};
    Others().AppServices->TokenReceived = [this](std::string token) { OnTokenReceived(std::move(token)); };
}

Engine::Routine AppServicesController::InitAppServices() {
    const int status = co_await Others().AppServices->CheckAndFixDependencies();
    IsAppServicesReady = status == 0;
    if (IsAppServicesReady) AnalyticsManager::ProcessQueue();
    else Core::LogError("The app services cannot be used. Status: " + std::to_string(status));
}

void AppServicesController::OnTokenReceived(std::string token) {
    _appServicesToken = std::move(token);
    LogAppServicesToken();
}

void AppServicesController::LogAppServicesToken() {
    const bool isKnown = !_appServicesToken.IsNullOrEmpty() && DataController::Instance()->User();
    if (isKnown && !_sentAppServicesTokenLog && !_sending.IsRunning()) _sending = SendToken();
}

Engine::Routine AppServicesController::SendToken() {
    _sentAppServicesTokenLog = (co_await SetAppServicesToken(_appServicesToken)).IsSuccess;
}

}  // namespace Orvane2
