#include "Orvane2/Api/WebSocketTransport.h"

#include <map>

#include "Core/Codec.h"
#include "Core/Log.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using Engine::Pending, Engine::Routine, Engine::World;
using SharedModel::WssMessageType;

DESCRIBE_COMPONENT(WebSocketTransport, Engine::Component)
END

DESCRIBE(Push)
    MEMBER(Kind, Key("WssMessageType"))
    MEMBER(Channel, Key("MessageArgument"))
    MEMBERS(RequestId, ErrorCode)
    // Unlisted: Json
END

Core::Event<const Push&>& Pushes(WssMessageType kind) {
    static std::map<WssMessageType, Core::Event<const Push&>> pushes;
    return pushes[kind];
}

// Nothing when the text is no message.
static std::optional<Push> OpenMessage(const std::string& text) {
    try {
        Push push;
        bool wasCompressed;
        push.Json = SharedModel::BrotliHelper::DecompressToStringFromBase64String(text, wasCompressed);
        Core::ReadJson(push.Json, push);
        return push;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

static void TellOfStrayMessage(std::string_view what) { TenvoEngine::AlertController::ShowErrorAlert("Oops", what); }

// ---- Requests ----

static constexpr double LongestWait = 30;

Pending<Reply> WebSocketTransport::Open(double timeOut) {
    _socket.OnMessage = [this](std::string text) {
        if (_isClosed) return;  // nobody waits any more
        _arrived.push_back(std::move(text));
        if (!_dispatching.IsRunning()) _dispatching = Dispatch();
    };
    _socket.OnClose = [this](const std::string&) {
        if (!std::exchange(_isClosed, true)) EndAfterLastMessage();
    };
    const std::string id = Core::NewGuid();
    _socket.Open(Configuration::WebSocketUrl() + "/EstablishWebSocket?jwt=" +
                 Core::PercentEncode(DataController::Instance()->JWT) + "&requestid=" + id +
                 "&disableHeartbeat=" + (FeatureManager::Flags.EnableHeartbeat ? "False" : "True"));
    return _welcome = Expect(id, ReadAs<ApiResponseBase>, timeOut);
}

Pending<Reply> WebSocketTransport::Exchange(ApiRequestBase& request, ReadResponse read) {
    if (_isClosed) {
        const Pending<Reply> reply;
        reply.GiveUp();
        Lose("Client websocket is aborted before send a new API");
        return reply;
    }
    const std::string id = request.RequestId.Value();
    const bool isOnItsWay = _requests.Contains(id);
    const Pending<Reply> reply = Expect(id, read, LongestWait);
    if (!isOnItsWay) {
        request.Jwt = DataController::Instance()->JWT;
        request.ApiEndpoint = request.ActualRoute().Url;
        _socket.Send(request.ToJson());
    }
    return reply;
}

Pending<Reply> WebSocketTransport::Expect(const std::string& id, ReadResponse read, double timeOut) {
    Request& request = _requests[id];
    if (request.Waiters.empty()) request.Deadline = World::Current().RealTime() + timeOut;
    return request.Waiters.emplace_back(read).Reply;
}

// ---- Messages ----

Routine WebSocketTransport::Dispatch() {
    while (!_arrived.empty()) {
        const std::string text = std::move(_arrived.front());
        _arrived.pop_front();
        const auto opened = co_await Digest<std::optional<Push>>(text.size(), [text] { return OpenMessage(text); });
        const std::optional<Push>& push = opened.value();
        if (!push) {
            TellOfStrayMessage("Response JSON is not in the correct format but the request was 200OK");
        } else if (push->Kind == WssMessageType::REQUEST_RESPONSE) {
            co_await AnswerRequest(push->RequestId.Value(), push->Json);
        } else if (push->Kind == WssMessageType::USER_DATA_UPDATE) {
            const Reply changes = co_await ReadReply(push->Json, ReadAs<ApiResponseBase>);
            if (changes.Response) DataController::Instance()->UserImpactComesIn(*changes.Response);
            else Core::LogError("Changed records cannot be read: " + changes.Error);
        } else if (push->ErrorCode != SharedModel::ORVErrorCode::NoError) {
            Core::LogError("The server tells of a failure: " + std::string(Core::EnumName(push->ErrorCode)));
        } else {
            World::Guard("a message of the server", [&] { Pushes(push->Kind)(*push); });
        }
    }
}

// The request is forgotten before its answer is told, so that it may be sent again at once.
Routine WebSocketTransport::AnswerRequest(std::string id, std::string json) {
    if (id.empty()) co_return TellOfStrayMessage("RequestId is required.");
    const Request request = _requests.Get(id);
    if (!_requests.Erase(id)) {
        if (!_isClosed) TellOfStrayMessage("No handler found for this response.");
        co_return;
    }
    bool isFirst = true;
    for (const Waiter& waiter : request.Waiters) {
        Reply reply = co_await ReadReply(json, waiter.Read);
        reply.IsFirst = std::exchange(isFirst, false);
        waiter.Reply.Complete(std::move(reply));
    }
}

// ---- The end ----

void WebSocketTransport::Update() {
    const double now = World::Current().RealTime();
    if (now < _socket.LastPart + LongestWait) return;  // an answer is arriving, however slowly
    for (const auto& [id, request] : _requests)
        if (now > request.Deadline) return Lose("The server does not answer");
}

Routine WebSocketTransport::EndAfterLastMessage() {
    co_await _dispatching;
    if (!_requests.empty()) co_return Lose("The connection ended while requests were on their way");
    const std::shared_ptr<ApiResponseBase> welcome = _welcome.await_resume().Response;
    if (welcome && welcome->IsSuccess()) ConnectionController::Instance()->Reconnect();
}

// Nobody knows what has become of the requests, so nobody who waited goes on: neither the screens nor the loading of
// the game. A server that never let us in would have it start anew for ever, so that is told to who opened the
// connection.
void WebSocketTransport::Lose(std::string_view reason) {
    _isClosed = true;
    _socket.Close();
    if (!_welcome.IsComplete()) {
        _requests.clear();
        return _welcome.Complete({.Error = "Websocket connect to server failed (Establishing is failed)"});
    }
    GiveUpRequests();
    ConnectionController::Instance()->OnDisconnectToServer(reason);
}

void WebSocketTransport::OnDestroy() {
    _isClosed = true;
    _arrived.clear();
    GiveUpRequests();
}

void WebSocketTransport::GiveUpRequests() {
    for (const auto& [id, request] : std::exchange(_requests, {}))
        for (const Waiter& waiter : request.Waiters) waiter.Reply.GiveUp();
}

}  // namespace Orvane2
