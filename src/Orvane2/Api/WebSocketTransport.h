#pragma once
#include <deque>

#include "Engine/Component.h"
#include "Engine/Net/Http.h"
#include "Orvane2/Api/Reply.h"

namespace Orvane2 {

// The connection that stays open: requests and their answers, which find each other by the request's id, and what the
// server says unasked. Messages take effect in the order in which they came. A connection that was lost is not mended
// here: where something was on its way the game starts anew, else another one takes its place.
class WebSocketTransport : public Engine::Component {
public:
    // The reply tells whether the server let us in; it failed when there is none.
    Engine::Pending<Reply> Open(double timeOut);
    // A request whose id is on its way already is not sent again but shares the answer.
    Engine::Pending<Reply> Exchange(ApiRequestBase& request, ReadResponse read);
    // Nobody waits for an answer, and all that came has taken effect.
    bool IsIdle() const { return _requests.empty() && !_dispatching.IsRunning(); }

    void Update() override;
    void OnDestroy() override;
    COMPONENT

private:
    struct Waiter {
        ReadResponse Read;
        Engine::Pending<Orvane2::Reply> Reply;
    };
    struct Request {
        double Deadline = 0;  // in the world's real time
        std::vector<Waiter> Waiters;
    };
    Engine::Pending<Reply> Expect(const std::string& id, ReadResponse read, double timeOut);
    Engine::Routine Dispatch();
    Engine::Routine AnswerRequest(std::string id, std::string json);
    Engine::Routine EndAfterLastMessage();
    void Lose(std::string_view reason);
    void GiveUpRequests();

    Engine::WebSocket _socket;
    Core::OrderedMap<std::string, Request> _requests;
    std::deque<std::string> _arrived;
    Engine::Routine _dispatching;
    Engine::Pending<Reply> _welcome;
    bool _isClosed = false;
};

}  // namespace Orvane2
