#include "Engine/Net/Http.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "Core/Files.h"
#include "Engine/Render/Pictures.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

struct HttpTest : testing::Test {
    HttpResponse Get(HttpRequest request) {
        const Pending<HttpResponse> pending = Send(std::move(request));
        EXPECT_TRUE(world.StepUntil([&] { return pending.IsComplete(); }));
        return pending.await_resume();
    }
    TestWorld world;
};

TEST_F(HttpTest, AnswersRequestsAndTellsWhatWentWrong) {
    HttpServer server(0, {.Answer = [](const HttpRequest& request) {
                          if (request.Url == "/break") throw std::runtime_error("broken");
                          if (request.Url == "/slow") std::this_thread::sleep_for(std::chrono::milliseconds(400));
                          HttpResponse response;
                          response.Status = request.Url == "/none" ? 404 : 200;
                          response.Body = request.Method + request.Url + request.Body +
                                          std::string(request.Url == "/large" ? 1000 : 0, 'x');
                          response.Headers = {{"X-Lamp", "lit"}};
                          if (request.Url == "/moved")
                              response.Status = 302, response.Headers = {{"Location", "/a?b=2"}};
                          if (request.Url == "/away")
                              response.Status = 302, response.Headers = {{"Location", "http://x/"}};
                          return response;
                      }});
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    HttpResponse answer = Get({.Method = "POST", .Url = address + "/a?b=1", .Body = "tea"});
    EXPECT_TRUE(answer.IsSuccess()) << answer.Error;
    EXPECT_EQ(answer.Body, "POST/a?b=1tea");
    EXPECT_EQ(answer.Header("x-lamp"), "lit");
    EXPECT_EQ(Get({.Method = "POST", .Url = address + "/moved", .Body = "tea"}).Body, "GET/a?b=2");
    EXPECT_EQ(Get({.Url = address + "/away"}).Status, 302);
    EXPECT_EQ(Get({.Url = address + "/none"}).Status, 404);
    EXPECT_EQ(Get({.Url = address + "/break"}).Status, 500);
    answer = Get({.Url = address + "/large", .SizeLimit = 100});
    EXPECT_EQ(answer.Status, 0);
    EXPECT_FALSE(answer.Error.empty());
    EXPECT_EQ(Get({.Url = address + "/slow", .TimeOut = 0.1}).Status, 0);
    std::stop_source stop;
    const Pending<HttpResponse> unwanted = Send({.Url = address + "/slow"}, stop.get_token());
    stop.request_stop();
    EXPECT_TRUE(world.StepUntil([&] { return unwanted.IsComplete(); }));
    EXPECT_EQ(unwanted.await_resume().Error, "Operation canceled");
    EXPECT_EQ(Get({.Url = "http://127.0.0.1:1/"}).Error, "Connection refused");
    EXPECT_EQ(Get({.Url = "http://[::1]:1/"}).Error.find("not found"), std::string::npos);  // it is a number
    EXPECT_EQ(Get({.Url = "nonsense"}).Status, 0);
}

TEST_F(HttpTest, WhoeverSendsOftenLeavesNoFilesOpen) {
    HttpServer server(0, {.Answer = [](const HttpRequest&) { return HttpResponse{.Status = 200}; }});
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    const auto openFiles = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {}); };
    Get({.Method = "POST", .Url = address});
    const auto before = openFiles();
    for (int i = 0; i < 20; ++i) EXPECT_TRUE(Get({.Method = "POST", .Url = address}).IsSuccess());
    EXPECT_TRUE(world.StepUntil([&] { return openFiles() <= before; }));  // the server's end follows
}

TEST_F(HttpTest, ARequestMayBeStoppedAtAnyMoment) {
    for (int i = 0; i < 300; ++i) {
        std::stop_source stop;
        const Pending<HttpResponse> answer = Send({.Url = "http://127.0.0.1:1/"}, stop.get_token());  // nobody is there
        std::this_thread::sleep_for(std::chrono::microseconds(i));
        stop.request_stop();
        ASSERT_TRUE(world.StepUntil([&] { return answer.IsComplete(); }));
        EXPECT_EQ(SendAndWait({.Url = "http://127.0.0.1:1/"}, stop.get_token()).Status, 0);
    }
}

TEST_F(HttpTest, WhatIsNoAddressHarmsNobodyElse) {
    HttpServer server(0, {.Answer = [](const HttpRequest&) { return HttpResponse{.Status = 200}; }});
    for (int i = 0; i < 20; ++i) {
        std::vector<Pending<HttpResponse>> answers;
        for (int k = 0; k < 20; ++k)
            answers.push_back(Send({.Url = k % 2 ? "nonsense" : "http://127.0.0.1:" + std::to_string(server.Port())}));
        for (const auto& answer : answers) ASSERT_TRUE(world.StepUntil([&] { return answer.IsComplete(); }));
    }
}

TEST_F(HttpTest, KeepsTalkingOverWebSockets) {
    std::shared_ptr<HttpServer::Client> known;
    HttpServer server(0, {.Answer = [](const HttpRequest&) { return HttpResponse{.Status = 200}; },
                          .Accept = [](const auto& client) { return client->Request.Url == "/talk?jwt=x"; },
                          .Message =
                              [](const auto& client, const std::string& message) {
                                  client->Send("1" + message), client->Send("2" + message);
                                  if (message == "bye") client->Close("good night");
                              }});
    const std::string address = "ws://127.0.0.1:" + std::to_string(server.Port());
    WebSocket socket, refused;
    std::string log;
    socket.OnOpen = [&] { log += "open "; };
    socket.OnMessage = [&](const std::string& message) { log += message + " "; };
    socket.OnClose = [&](const std::string& reason) { log += "closed: " + reason; };
    socket.Open(address + "/talk?jwt=x");
    socket.Send("a");  // waits until it is open
    ASSERT_TRUE(world.StepUntil([&] { return socket.IsOpen(); }));
    socket.Send("bye");
    EXPECT_TRUE(world.StepUntil([&] { return log.find("closed") != std::string::npos; }));
    EXPECT_EQ(log, "open 1a 2a 1bye 2bye closed: good night");
    bool isClosed = false;
    refused.OnClose = [&](const std::string&) { isClosed = true; };
    refused.Open(address + "/talk?jwt=y");
    EXPECT_TRUE(world.StepUntil([&] { return isClosed; }));
}

// Everything that can go wrong in one scene, at once; the lamp keeps burning.
class Lamp : public Component {
public:
    int Frames = 0;
    void Update() override { ++Frames; }
    COMPONENT
};
DESCRIBE_COMPONENT(Lamp, Component)
END

class Trouble : public Component {
public:
    Handle<Engine::Object> Gone;
    void OnStart() override { throw std::runtime_error("the start"); }
    void Update() override { Gone->SetActive(false); }
    COMPONENT
};
DESCRIBE_COMPONENT(Trouble, Component)
END

static Routine Ask(std::string address, bool& answered) {
    const HttpResponse response = co_await Send({.Url = address});
    answered = true;
    throw std::runtime_error("after " + std::to_string(response.Status));
}

TEST_F(HttpTest, NothingThatGoesWrongInOnePlaceStopsTheRest) {
    Lamp& lamp = Object::Create("lamp").Add<Lamp>();
    Trouble& trouble = Object::Create("trouble").Add<Trouble>();
    Object& gone = Object::Create("gone");
    trouble.Gone = &gone;
    gone.Destroy();
    Core::WriteFile(testing::TempDir() + "broken.json", "{\n\"Lamp\": {\"Oil\": 1}}");
    Template::SetFolder(testing::TempDir());
    EXPECT_EQ(Template::Load("broken"), nullptr);
    EXPECT_EQ(Template::Load("missing"), nullptr);
    Template::SetFolder("content/templates");
    EXPECT_EQ(Pictures::Find("missing"), nullptr);
    bool answered = false;
    Ask("http://127.0.0.1:1/?key=secret", answered);
    EXPECT_TRUE(world.StepUntil([&] { return answered; }));
    EXPECT_GT(lamp.Frames, 0);
    std::string log;
    for (const std::string& line : world.Log()) log += line + "\n";
    for (const char* part : {"trouble, Trouble.OnStart: the start", "trouble, Trouble.Update: The object was destroyed",
                             "broken.json:2: Lamp: has no member Oil", "missing.json", "The picture missing is missing",
                             "http://127.0.0.1:1/: ", "A routine ended: after 0"})
        EXPECT_NE(log.find(part), std::string::npos) << part << " is not in\n" << log;
    EXPECT_EQ(world.Log().size(), 7u) << log;  // one line each, also for what fails in every frame
}

}  // namespace
}  // namespace Engine
