#include "Orvane2/Api/ApiController.h"

#include <algorithm>
#include <set>

#include "Core/Log.h"
#include "Engine/World.h"
#include "Orvane2/Api/HttpTransport.h"
#include "Orvane2/Api/RequestFailure.h"
#include "Orvane2/Api/WebSocketTransport.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Operation, Engine::Pending, Engine::Routine;
using SharedModel::ParseObject;

DESCRIBE_COMPONENT(ApiController, TenvoEngine::SingletonBase)
END

// Several requests can fail together, and one alert is enough to begin anew.
static bool isEndTold = false;

void ApiController::SingletonAwake() {
    isEndTold = false;
    ShowFailure = [](const RequestFailure& failure) {
        return TenvoEngine::AlertController::ShowCollapsibleAlert(failure.Title, failure.Short, "Detailed Error",
                                                                  failure.Full + failure.Answer,
                                                                  TenvoEngine::AlertType::Error);
    };
}

static void Release(const CallOptions& options, ReleaseMode state) {
    ReserveManager::Instance()->ReleaseResource(options.Reservations, state);
}

static bool CanPay(const ParseObject& cost) {
    const std::shared_ptr<SharedModel::Ship>& ship = DataController::Instance()->Ship();
    return !ship || ship->HasEnoughItemsWithReservedCount(cost);
}

// Whether the player covers with korrin what the ship lacks.
static Pending<bool> OfferConversion(const ParseObject& cost, const SharedModel::ApiRoute& route) {
    std::vector<int> convertible(route.KorrinConvert.begin(), route.KorrinConvert.end());
    std::erase(convertible, 0);
    const Pending<bool> answer;
    SharedModel::Services().Alerts->NotEnoughResources(cost, cost - PlayersShip().Items, convertible,
                                                       [answer](bool converts) { answer.Complete(converts); });
    return answer;
}

static Answer<ApiResponseBase> Refused(ReadResponse read, std::string why) {
    const std::shared_ptr<ApiResponseBase> response = read("{}");
    response->SetError(why, false, ORVErrorCode::CriticalError, true);
    return {response, std::move(why), false, ORVErrorCode::CriticalError};
}

// Whoever says the same again means it, and whoever looks for another opponent waits for that one.
static bool IsMeantEachTime(const ApiRequestBase& request) {
    using namespace SharedModel;
    const ApiRoute* const routes[] = {&SendMessageToLobbyRequest::Route, &SendMessageToChannelRequest::Route,
                                      &SendPrivateChatRequest::Route, &OfflineMatchMakingRequest::Route};
    return std::ranges::count(routes, &request.ActualRoute()) > 0;
}

// One thing that is asked, as long as the routine lives that waits for its answer. On a slow line players ask for the
// same again: they tap twice, or leave a page and come back. The server does it once. That it refuses the second is not
// told: they have what they wanted. So only what would be done or paid twice needs a guard of its own.
class Question {
public:
    explicit Question(const ApiRequestBase& request) : Question(TextOf(request)) {}
    Question(const Question&) = delete;
    ~Question() { Open.erase(_place); }

    const bool IsRepeated;

private:
    explicit Question(std::string text) : IsRepeated(Open.contains(text)), _place(Open.insert(std::move(text))) {}
    // Without what is never the same twice: its number and its dates.
    static std::string TextOf(const ApiRequestBase& request) {
        Core::JsonWriter text;
        text.Out = request.ActualRoute().Url;
        for (const Core::Member& member : request.ActualType().Members()) {
            if (member.Name == "RequestId" || member.Type->Kind == Core::ValueKind::Date) continue;
            text.Out += member.Quoted;
            member.Type->Write(member.In(&request), text);
        }
        return text.Out;
    }

    inline static std::multiset<std::string> Open;
    std::multiset<std::string>::iterator _place;
};

Operation<Answer<ApiResponseBase>> ApiController::Send(std::shared_ptr<ApiRequestBase> request, ReadResponse read,
                                                       CallOptions options) {
    request->ClientDateTime = SharedModel::DateTimeHelper::UtcNow();
    if (options.PurchaseCost && !CanPay(*options.PurchaseCost)) {
        const bool converts = co_await OfferConversion(*options.PurchaseCost, request->ActualRoute());
        ReserveManager& reserves = *ReserveManager::Instance();
        reserves.ReleaseResource(options.Reservations);
        auto* const payable = dynamic_cast<SharedModel::IKorrinConvert*>(request.get());
        if (!converts || !payable) co_return Refused(read, SharedModel::Translate("Not enough resources"));
        payable->UseKorrinConvert = true;
        options.Reservations = reserves.ReserveOutgoingObjectsValue(*options.PurchaseCost, "PreProcessPurchase",
                                                                    ReleaseMode::OnAnyAPIState);
    }

    const Question question(*request);
    constexpr int mostRetries = 3;
    for (int retries = 0;; ++retries) {
        Release(options, ReleaseMode::OnAPIRequest);
        if (_isReopening) co_await Engine::Until([this] { return !_isReopening; });
        const Engine::Handle<WebSocketTransport> before = _webSocket;
        const Reply reply = co_await Exchange(request, read);
        // What was set aside is free again in the frame in which the true amounts arrive.
        Release(options, ReleaseMode::OnAnyAPIState);
        const std::shared_ptr<ApiResponseBase>& response = reply.Response;
        if (response) {
            if (response->IsSuccess()) Release(options, ReleaseMode::OnAPISuccess);
            // While the server hears no WebSocket it tells changes by HTTP. Once another one was opened, all was read
            // anew, and a late answer is older than that.
            const bool isOutdated = reply.HttpStatus && _webSocket != before;
            if (reply.IsFirst && !isOutdated && !options.IgnoreUserImpactedData)
                DataController::Instance()->UserImpactComesIn(*response);
            if (response->IsSuccess()) co_return {response, "", true};
            if (response->retryable && retries < mostRetries) {
                co_await Engine::WaitRealTime(options.RetryInterval);
                continue;
            }
        }

        const RequestFailure failure =
            RequestFailure::Of(reply, *request, options.ForceRestartOnError, DataController::Instance()->IsDebug);
        const bool isDone =  // by the first one
            question.IsRepeated && !IsMeantEachTime(*request) && response && !failure.ReloadsGame;
        if (options.ShowsErrors && !isDone) TellPlayer(failure);
        if (response) co_return {response, failure.Short, false, response->ErrorCode};
        Core::LogError(std::string(request->ActualRoute().Url) + ": " + reply.Error);
        const std::string message = failure.Short + "\n\n" + failure.Full;  // its first line is for the player
        if (reply.Outcome == Reply::Outcome::Failed) co_return Refused(read, message);
        co_return {nullptr, message, false, ORVErrorCode::CriticalError};
    }
}

Pending<Reply> ApiController::Exchange(const std::shared_ptr<ApiRequestBase>& request, ReadResponse read) {
    if (!_webSocket || request->ActualRoute().ForceHttp) {
        return ExchangeOverHttp(request, read, _http.get_token());
    }
    return _webSocket->Exchange(*request, read);
}

// Nobody waits for the player to read it.
Routine ApiController::TellPlayer(RequestFailure failure) {
    if (failure.ReloadsGame && std::exchange(isEndTold, true)) co_return;
    co_await ShowFailure(failure);
    if (!failure.ReloadsGame) co_return;
    isEndTold = false;
    TenvoEngine::GameSceneController::ReloadGame();
}

// It tells what has ended since the player was read.
static Operation<Reply> TakeOver(Pending<Reply> welcome) {
    const Reply reply = co_await welcome;
    if (reply.Response) DataController::Instance()->UserImpactComesIn(*reply.Response);
    co_return reply;
}

Pending<Reply> ApiController::OpenWebSocket(double timeOut) {
    if (_webSocket) _webSocket->Destroy();
    _webSocket = &Object().Add<WebSocketTransport>();
    return TakeOver(_webSocket->Open(timeOut));
}

Operation<bool> ApiController::EstablishWebSocket(double timeOut) {
    const Reply reply = co_await OpenWebSocket(timeOut);
    if (reply.Response && reply.Response->IsSuccess()) co_return true;
    ApiRequestBase opening;
    opening.ApiEndpoint = "/EstablishWebSocket";
    const RequestFailure failure = RequestFailure::Of(reply, opening, true, DataController::Instance()->IsDebug);
    // Of what the server refuses, this alone is an error for the analytics as well.
    if (reply.Response) TenvoEngine::AlertController::ErrorShown(failure.Short + "-" + failure.Full);
    TellPlayer(failure);
    co_return false;
}

Operation<Reply> ApiController::ReopenWebSocket() {
    constexpr double Patience = 20, LongestTry = 5, Pause = 0.5;
    _isReopening = true;
    const double latest = Engine::World::Current().RealTime() + Patience;
    Reply welcome = co_await OpenWebSocket(LongestTry);
    while (!welcome.Response && Engine::World::Current().RealTime() < latest) {
        co_await Engine::WaitRealTime(Pause);
        welcome = co_await OpenWebSocket(LongestTry);
    }
    _isReopening = false;
    co_return welcome;
}

void ApiController::AbortAll() {
    Routine::StopAll(*this);
    _isReopening = isEndTold = false;
    std::exchange(_http, {}).request_stop();
    if (_webSocket) _webSocket->Destroy();
}

}  // namespace Orvane2
