#pragma once
#include <stop_token>

#include "Orvane2/Api/Reply.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

// The talk with the server. Each thing that the game asks for is a free function that is awaited and gives the final
// outcome, after retries and after the player was told of an error:
//
//     AnswerTo<UpgradeRoomRequest> UpgradeRoom(int roomId, int designId, std::vector<int> reservations) {
//         UpgradeRoomRequest request;
//         request.RoomId = roomId;
//         request.UpgradeRoomDesignId = designId;
//         auto answer = co_await Send(std::move(request), {.Reservations = std::move(reservations)});
//         if (answer.IsSuccess) PlayersShip().RaiseVersion();
//         co_return answer;
//     }
//
// It does its own work to the end also when the screen that asked has closed. A restart of the game gives up what is on
// its way: nobody who waits goes on.
namespace Orvane2 {

using SharedModel::ORVErrorCode;

struct RequestFailure;
class WebSocketTransport;

// What the sender of a request says beside the message.
struct CallOptions {
    std::vector<int> Reservations;                           // groups of ReserveManager that end with this request
    std::shared_ptr<SharedModel::ParseObject> PurchaseCost;  // where the ship cannot pay, korrin is offered for it
    bool ForceRestartOnError = false;                        // the game starts anew after an error was shown
    bool IgnoreUserImpactedData = false;                     // the sender merges the changed records itself
    float RetryInterval = 0;                                 // seconds
    bool ShowsErrors = true;                                 // false: the sender tells the player what went wrong
};

template <class T>
struct Answer {
    std::shared_ptr<T> Response;  // null when what came could not be read
    std::string Message;
    bool IsSuccess = false;
    ORVErrorCode ErrorCode = ORVErrorCode::NoError;
};
// What an operation gives that sends one request.
template <class Request>
using AnswerTo = Engine::Operation<Answer<typename Request::Response>>;

class ApiController : public TenvoEngine::SingletonBehaviour<ApiController> {
public:
    // Over the open WebSocket, or over HTTP where there is none or the message demands it.
    Engine::Operation<Answer<ApiResponseBase>> Send(std::shared_ptr<ApiRequestBase> request, ReadResponse read,
                                                    CallOptions options);
    // False when the server refused or cannot be reached. The game starts anew once the player has read so.
    Engine::Operation<bool> EstablishWebSocket(double timeOut);
    // After the connection broke: tried for a while, and what is asked meanwhile waits. Gives what the server says to
    // it.
    Engine::Operation<Reply> ReopenWebSocket();
    void AbortAll();
    // Shows an alert, unless a test answers in its place.
    std::function<Engine::Pending<bool>(const RequestFailure&)> ShowFailure;
    COMPONENT

protected:
    void SingletonAwake() override;

private:
    Engine::Pending<Reply> Exchange(const std::shared_ptr<ApiRequestBase>& request, ReadResponse read);
    Engine::Routine TellPlayer(RequestFailure failure);

    Engine::Pending<Reply> OpenWebSocket(double timeOut);

    Engine::Handle<WebSocketTransport> _webSocket;
    bool _isReopening = false;
    std::stop_source _http;  // ends what is on its way over HTTP
};

// Some requests are answered with a response other than their own.
template <class Request, class Response = typename Request::Response>
Engine::Operation<Answer<Response>> Send(Request request, CallOptions options = {}) {
    const Answer<ApiResponseBase> answer = co_await ApiController::Instance()->Send(
        std::make_shared<Request>(std::move(request)), ReadAs<Response>, std::move(options));
    co_return {std::static_pointer_cast<Response>(answer.Response), answer.Message, answer.IsSuccess, answer.ErrorCode};
}

}  // namespace Orvane2
