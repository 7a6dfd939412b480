#pragma once
#include <gtest/gtest.h>

#include <mutex>

#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Orvane2/Api/ApiController.h"
#include "Orvane2/Api/RequestFailure.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/TestClient.h"

namespace Orvane2 {

// Answers what a test tells it to, alike on both roads, and keeps what it was asked.
class ScriptedServer {
public:
    // One after the other; the last one is given again and again. Over the WebSocket "" gives none, "close" ends the
    // connection, and the lines behind the first follow as messages of their own. Over HTTP "wait" gives the next one,
    // once something else has been asked.
    void Answer(std::vector<std::string> answers) {
        const std::scoped_lock lock(_lock);
        _answers = std::move(answers), _asked.clear();
    }
    std::vector<std::string> Asked() const {
        const std::scoped_lock lock(_lock);
        return _asked;
    }
    // Nothing is answered while the test keeps it.
    [[nodiscard]] std::unique_lock<std::mutex> Hold() { return std::unique_lock(_lock); }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(_server.Port()); }
    std::string Welcome;  // the members that who opens a WebSocket gets

private:
    std::string Next(const std::string& question) {
        const std::scoped_lock lock(_lock);
        _asked.push_back(question);
        const std::string answer = _answers.front();
        if (_answers.size() > 1) _answers.erase(_answers.begin());
        return answer;
    }
    Engine::HttpResponse OverHttp(const Engine::HttpRequest& request) {
        std::string question = request.Method + request.Url + request.Body;
        for (const auto& [name, value] : request.Headers)
            if (name == "Authorization") question += value;
        const std::string answer = Next(question);
        if (answer == "404") return {.Status = 404};
        const auto waits = [this, known = Asked().size()] { return Asked().size() == known; };
        if (answer == "wait") throw Engine::HttpServer::SlowWork{.DoPart = waits};
        return {.Status = 200, .Body = answer};
    }
    void OverSocket(Engine::HttpServer::Client& client, const std::string& message) {
        const std::string answer = Next(message);
        if (answer == "close") return client.Close();
        if (answer.empty()) return;
        std::string id = "\"RequestId\":\"" + Core::FromJson<ApiRequestBase>(message)->RequestId.Value() + "\",";
        for (const std::string_view line : Core::SplitKeepEmpty(answer, '\n'))
            client.Send("{" + std::exchange(id, "") + std::string(line.substr(1)));
    }

    mutable std::mutex _lock;
    std::vector<std::string> _answers = {"{}"}, _asked;
    Engine::HttpServer _server{
        0,
        {.Answer = [this](const Engine::HttpRequest& request) { return OverHttp(request); },
         .Accept =
             [](const std::shared_ptr<Engine::HttpServer::Client>& client) {
                 const std::string& url = client->Request.Url;
                 return url.starts_with("/EstablishWebSocket?jwt=a%2Fb&requestid=") &&
                        url.ends_with("&disableHeartbeat=False");
             },
         .Opened =
             [this](const auto& client) {
                 const std::string& url = client->Request.Url;
                 client->Send("{" + Welcome + "\"RequestId\":\"" + url.substr(url.find("requestid=") + 10, 36) + "\"}");
             },
         .Message = [this](const auto& client, const std::string& text) { OverSocket(*client, text); }}};
};

// A signed-in player whose requests reach such a server, and who reads at once what went wrong.
struct ApiTest : testing::Test {
    ApiTest() {
        Configuration::SetCommandLineUrl(server.Url());
        client.Data->JWT = "a/b";
        api->ShowFailure = [this](const RequestFailure& failure) {
            alerts.push_back(failure.Title + " " + failure.Short + "\n" + failure.Full + failure.Answer);
            Engine::Pending<bool> read;
            read.Complete(true);
            return read;
        };
    }
    ~ApiTest() override { Configuration::SetCommandLineUrl(""); }

    template <class T>
    Answer<T> Wait(const Engine::Operation<Answer<T>>& operation) {
        EXPECT_TRUE(client.World.StepUntil([&] { return operation.IsComplete() || operation.IsGivenUp(); }));
        return operation.IsComplete() ? operation.await_resume() : Answer<T>();
    }

    TestClient client;
    ScriptedServer server;
    ApiController* api = &Engine::Object::Create("Api").Add<ApiController>();
    std::vector<std::string> alerts;
};

}  // namespace Orvane2
