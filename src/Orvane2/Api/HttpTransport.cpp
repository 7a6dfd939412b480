#include "Orvane2/Api/HttpTransport.h"

#include "Engine/Net/Http.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/DataController.h"

namespace Orvane2 {

static Engine::HttpRequest ToHttp(const ApiRequestBase& request) {
    const SharedModel::ApiRoute& route = request.ActualRoute();
    Engine::HttpRequest http{.Method = std::string(route.Method),
                             .Url = Configuration::ApiUrl() + std::string(route.Url),
                             .Headers = {{"Content-Type", "application/json"},
                                         {"Authorization", "Bearer " + std::string(DataController::Instance()->JWT)}}};
    if (http.Method == "GET") http.Url += "?" + request.ToUrlParameters();
    else http.Body = request.ToJson();
    return http;
}

Engine::Operation<Reply> ExchangeOverHttp(std::shared_ptr<ApiRequestBase> request, ReadResponse read,
                                          std::stop_token stop) {
    request->RequestId = Core::NewGuid();
    Engine::HttpResponse answer = co_await Engine::Send(ToHttp(*request), std::move(stop));
    const int status = answer.Status;
    if (!answer.IsSuccess())
        co_return Reply{.HttpStatus = status, .Error = status ? "HTTP error " + std::to_string(status) : answer.Error};
    Reply reply = co_await ReadReply(std::move(answer.Body), read);
    reply.HttpStatus = status;
    co_return reply;
}

}  // namespace Orvane2
