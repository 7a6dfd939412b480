#include "Orvane2/Api/ApiController.h"

#include <gmock/gmock.h>

#include <mutex>

#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/TestWorld.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Api/RequestFailure.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestPlayer.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using namespace SharedModel;
using testing::ElementsAre, testing::HasSubstr, testing::Not;

// A lamp that burns on the server.
struct LightLampResponse : ApiResponseBase {
    int Oil = 0;
    RECORD
};
struct LightLampRequest : ApiRequestBase, IKorrinConvert {
    Text Password = "hush";
    REQUEST("Post", "/lamp/light", LightLampResponse, .KorrinConvert = {2})
};
struct LookAtLampRequest : ApiRequestBase {
    int LampId = 0;
    REQUEST("GET", "/lamp/look", LightLampResponse, .ForceHttp = true)
};

DESCRIBE(LightLampResponse, ApiResponseBase)
    MEMBER(Oil)
END
DESCRIBE(LightLampRequest, ApiRequestBase, IKorrinConvert)
    MEMBER(Password, Secret)
END
DESCRIBE(LookAtLampRequest, ApiRequestBase)
    MEMBER(LampId)
END

namespace {

// Answers what a test tells it to, alike on both roads, and keeps what it was asked.
class TestServer {
public:
    // One after the other; the last one is given again and again. Over the WebSocket "" gives none, "close" ends the
    // connection, and the lines behind the first follow as messages of their own.
    void Answer(std::vector<std::string> answers) {
        const std::scoped_lock lock(_lock);
        _answers = std::move(answers), _asked.clear();
    }
    std::vector<std::string> Asked() const {
        const std::scoped_lock lock(_lock);
        return _asked;
    }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(_server.Port()); }

private:
    std::string Next(const std::string& question) {
        const std::scoped_lock lock(_lock);
        _asked.push_back(question);
        const std::string answer = _answers.front();
        if (_answers.size() > 1) _answers.erase(_answers.begin());
        return answer;
    }
    Engine::HttpResponse OverHttp(const Engine::HttpRequest& request) {
        const std::string answer =
            Next(request.Method + request.Url + request.Body + std::string(request.Headers.back().second));
        if (answer == "404") return {.Status = 404};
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
             [](const auto& client) {
                 const std::string& url = client->Request.Url;
                 client->Send("{\"RequestId\":\"" + url.substr(url.find("requestid=") + 10, 36) + "\"}");
             },
         .Message = [this](const auto& client, const std::string& text) { OverSocket(*client, text); }}};
};

struct TestScene : TenvoEngine::SceneControllerInterface, Engine::Component {
    int Reloads = 0;
    Engine::Object* GetUICanvas(TenvoEngine::CanvasType) override { return nullptr; }
    TenvoEngine::ICamera* GetCamera(TenvoEngine::CameraType) override { return nullptr; }
    void LoadNextScene(std::string_view) override {}
    void ReloadGame() override { ++Reloads; }
    float CanvasScaleFactor() override { return 1; }
    COMPONENT
};
DESCRIBE_COMPONENT(TestScene, Engine::Component)
END

struct ApiControllerTest : testing::Test {
    ApiControllerTest() {
        Configuration::SetCommandLineUrl(server.Url());
        Engine::Object& services = Engine::Object::Create("services");
        services.Add<ConnectionController>().SetEnabled(false);  // the way to the first scene is none of this
        services.Add<ReserveManager>();
        services.Add<DataController>().JWT = "a/b";
        services.Get<DataController>()->PopulateUser(player.Player);
        scene = &services.Add<TestScene>();
        TenvoEngine::GameSceneController::RegisterSceneController(scene);
        api = &services.Add<ApiController>();
        api->ShowFailure = [this](const RequestFailure& failure) {
            alerts.push_back(failure.Title + " " + failure.Short + "\n" + failure.Full);
            Engine::Pending<bool> read;
            read.Complete(true);
            return read;
        };
        gas->Id = 501, gas->ItemDesignId = 2, gas->Quantity = 5;
        player.PlayerShip->Items->push_back(gas);
    }
    void Connect() {
        const auto isOpen = api->EstablishWebSocket(10);
        ASSERT_TRUE(world.StepUntil([&] { return isOpen.IsComplete(); }));
        ASSERT_TRUE(isOpen.await_resume());
    }
    template <class T>
    Answer<T> Wait(const Engine::Operation<Answer<T>>& operation) {
        EXPECT_TRUE(world.StepUntil([&] { return operation.IsComplete() || operation.IsGivenUp(); }));
        return operation.IsComplete() ? operation.await_resume() : Answer<T>();
    }

    Engine::TestWorld world;
    TestServer server;
    TestPlayer player;
    std::shared_ptr<Item> gas = std::make_shared<Item>();
    ApiController* api;
    TestScene* scene;
    std::vector<std::string> alerts;
};

constexpr const char* TryAgain = R"({"ErrorCode":100,"ErrorMessage":"No oil","retryable":true})";

TEST_F(ApiControllerTest, BothRoadsLeadToTheFinalOutcome) {
    const std::string large = R"({"Oil":5,"MessageArgument":")" + std::string(100'000, 'x') + "\"}";
    const struct {
        std::vector<std::string> Answers;
        ORVErrorCode Code;
        const char *Message, *Alert;
        size_t Attempts;
        int Reloads;
        int Reserved;  // of 1 until it is sent, 10 until it succeeds and 100 until there is an answer
    } cases[] = {
        {{R"({"Oil":5})"}, ORVErrorCode::NoError, "", nullptr, 1, 0, 0},
        {{large}, ORVErrorCode::NoError, "", nullptr, 1, 0, 0},
        {{TryAgain, TryAgain, R"({"Oil":5})"}, ORVErrorCode::NoError, "", nullptr, 3, 0, 0},
        {{TryAgain}, ORVErrorCode::NonCriticalError, "No oil", "No oil\n", 4, 0, -10},
        {{R"({"ErrorCode":500,"ErrorMessage":"Dark","reload":true})"},
         ORVErrorCode::Maintenance,
         "Dark",
         "Dark\n",
         1,
         1,
         -10},
        {{R"({"Oil":"much"})"}, ORVErrorCode::CriticalError, "Internal Error: Oil: ", "Critical Error (", 1, 0, -10},
    };
    for (const bool isOpen : {false, true}) {
        if (isOpen) Connect();
        for (const auto& expected : cases) {
            SCOPED_TRACE((isOpen ? "WebSocket " : "HTTP ") + expected.Answers.back().substr(0, 80));
            server.Answer(expected.Answers), alerts.clear(), scene->Reloads = 0;
            ReserveManager& reserves = *ReserveManager::Instance();
            CallOptions options;
            for (const auto& [gas, mode] : {std::pair{1, ReleaseMode::OnAPIRequest},
                                            {10, ReleaseMode::OnAPISuccess},
                                            {100, ReleaseMode::OnAnyAPIState}})
                options.Reservations.push_back(
                    reserves.ReserveOutgoingObjectsValue(ParseObject(ParseEntity(2, gas)), std::to_string(gas), mode)
                        .at(0));
            const std::vector<int> groups = options.Reservations;
            const auto operation = Send(LightLampRequest(), std::move(options));
            EXPECT_EQ(reserves.GetReservedObjectValue(*gas), -110);
            const Answer<LightLampResponse> answer = Wait(operation);
            EXPECT_EQ(answer.ErrorCode, expected.Code);
            EXPECT_EQ(answer.IsSuccess, expected.Code == ORVErrorCode::NoError);
            EXPECT_THAT(answer.Message, HasSubstr(expected.Message));
            if (answer.IsSuccess) EXPECT_EQ(answer.Response->Oil, 5);
            EXPECT_EQ(server.Asked().size(), expected.Attempts);
            EXPECT_EQ(reserves.GetReservedObjectValue(*gas), expected.Reserved);
            EXPECT_EQ(scene->Reloads, expected.Reloads);
            ASSERT_EQ(alerts.size(), expected.Alert ? 1u : 0u);
            if (expected.Alert) {
                EXPECT_THAT(alerts[0], HasSubstr(expected.Alert));
                EXPECT_THAT(alerts[0], HasSubstr("Endpoint: /lamp/light"));
                EXPECT_THAT(alerts[0], Not(HasSubstr("hush")));
            }
            reserves.ReleaseResource(groups);
        }
    }
}

}  // namespace
}  // namespace Orvane2
