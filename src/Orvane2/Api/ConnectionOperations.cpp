#include "Orvane2/Api/ConnectionOperations.h"

#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Session/AppServicesController.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Texts/PackagedTexts.h"
#include "Orvane2/Texts/ServerTexts.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/DesignManagers/DesignCache.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/OVDesignSummary.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;

static const CallOptions Essential{.ForceRestartOnError = true};

AnswerTo<DeviceLoginRequest> UserLogin() {
    DeviceLoginRequest request;
    try {
        ApplyDeviceLogin(request);
    } catch (const std::exception& error) {
        co_return {nullptr, Translate("The key to your account cannot be read.") + "\n" + error.what(), false,
                   ORVErrorCode::NonCriticalError};
    }
    const DateTime asked = Core::Clock::UtcNow();
    Answer<LoginResponse> answer =
        co_await Send(std::move(request), {.ForceRestartOnError = true, .ShowsErrors = false});
    if (answer.IsSuccess) {
        DataController::Instance()->PopulateFromLoginResponse(*answer.Response, asked);
        LogEvent("device_login");
    }
    co_return answer;
}

Operation<bool> GetLatestSettings() {
    GetLatestSettingRequest request;
    request.DeviceType = DeviceType::DeviceTypeIPhone;
    request.LanguageKey = "en";
    const auto answer = co_await Send(std::move(request), Essential);
    if (answer.IsSuccess) DataController::Instance()->PopulateSettings(answer.Response->Setting);
    co_return answer.IsSuccess;
}

Operation<bool> ListAllDesign(std::shared_ptr<OVDesignSummary> existingSummary) {
    ListAllDesignsByTypeRequest request;
    request.DesignSummary = existingSummary ? existingSummary : std::make_shared<OVDesignSummary>();
    const auto answer = co_await Send(std::move(request), Essential);
    if (!answer.IsSuccess) co_return false;
    TranslateTexts(*answer.Response);
    DesignCache::Update(*answer.Response, Configuration::LoadDesignsResponsePath(), PackagedTexts::Fingerprint());
    LogEvent("design_data_received");
    co_return true;
}

Operation<bool> LoadDesigns() {
    return ListAllDesign(
        DesignCache::ReadDesignsOnDisk(Configuration::LoadDesignsResponsePath(), PackagedTexts::Fingerprint()));
}

Operation<bool> GetCompleteCurrentUser(std::optional<Engine::Pending<bool>> designs) {
    GetCompleteCurrentUserRequest request;
    request.WaitResponse = true;
    const auto answer = co_await Send(std::move(request), Essential);
    if (!answer.IsSuccess || (designs && !co_await *designs)) co_return false;
    DataController::Instance()->PopulateCompleteUser(*answer.Response);
    if (auto* const services = AppServicesController::Instance()) services->LogAppServicesToken();
    co_return true;
}

Operation<bool> SubscribeToDefaultChannels() {
    co_return (co_await Send(SubscribeToDefaultChannelsRequest())).IsSuccess;
}

Operation<std::optional<DateTime>> SendHeartBeat(DateTime now) {
    HeartbeatRequest request;
    request.ClientHeartbeatAt = now;
    const auto answer = co_await Send(std::move(request), {.ShowsErrors = false});  // the game begins anew at once
    if (answer.IsSuccess) co_return answer.Response->AliveUntil;
    ConnectionController::Instance()->OnDisconnectToServer("Heart beat API call failed");
    co_return std::nullopt;
}

}  // namespace Orvane2
