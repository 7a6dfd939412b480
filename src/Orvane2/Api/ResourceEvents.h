#pragma once
#include "Orvane2/Api/ApiController.h"
#include "Orvane2/Session/DataController.h"

// Events for the analytics that tell what something cost the player.
namespace Orvane2 {

// With the change since the tracker was made or last asked.
void LogUserResourceChange(std::string_view event, UserResourcesTracker& tracker);
void LogEvent(std::string_view event);      // that cost nothing
void LogShipEvent(std::string_view event);  // neither, but tells of the player's ship

// Sends, and reports the event when the server agreed.
template <class Request, class Response = typename Request::Response>
Engine::Operation<Answer<Response>> SendAndReport(Request request, std::string_view event, CallOptions options = {}) {
    UserResourcesTracker resources(DataController::Instance()->Ship());
    Answer<Response> answer = co_await Send<Request, Response>(std::move(request), std::move(options));
    if (answer.IsSuccess) LogUserResourceChange(event, resources);
    co_return answer;
}

}  // namespace Orvane2
