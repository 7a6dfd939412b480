#include "Orvane2/Api/ApiController.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Api/ChatOperations.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Session/ConnectionController.h"
#include "SharedModel/Models/ParseObject.h"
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
    DateTime LitAt = Core::Clock::UtcNow();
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
    MEMBER(LitAt)
END
DESCRIBE(LookAtLampRequest, ApiRequestBase)
    MEMBER(LampId)
END

namespace {

constexpr const char* Lit = R"({"Oil":5})";
constexpr const char* TryAgain = R"({"ErrorCode":100,"ErrorMessage":"No oil","retryable":true})";

struct TestScene : TenvoEngine::SceneControllerInterface, Engine::Component {
    int Reloads = 0;
    Engine::Object* GetUICanvas(TenvoEngine::CanvasType) override { return nullptr; }
    Engine::Camera* GetCamera(TenvoEngine::CameraType) override { return nullptr; }
    void LoadNextScene(std::string_view) override {}
    void ReloadGame() override { ++Reloads; }
    float CanvasScaleFactor() override { return 1; }
    COMPONENT
};
DESCRIBE_COMPONENT(TestScene, Engine::Component)
END

struct ApiControllerTest : ApiTest {
    ApiControllerTest() {
        Engine::Object& services = Engine::Object::Create("services");
        services.Add<ConnectionController>().SetEnabled(false);  // the way to the first scene is none of this
        scene = &services.Add<TestScene>();
        TenvoEngine::GameSceneController::RegisterSceneController(scene);
        server.Answer({Lit});
    }
    void Connect() {
        const auto isOpen = api->EstablishWebSocket(10);
        ASSERT_TRUE(world.StepUntil([&] { return isOpen.IsComplete(); }));
        ASSERT_TRUE(isOpen.await_resume());
    }

    Engine::TestWorld& world = client.World;
    const Item& gas = AddItem(*client.Data->Ship(), 501, 2, 5);
    TestScene* scene;
};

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
        {{Lit}, ORVErrorCode::NoError, "", nullptr, 1, 0, 0},
        {{large}, ORVErrorCode::NoError, "", nullptr, 1, 0, 0},
        {{TryAgain, TryAgain, Lit}, ORVErrorCode::NoError, "", nullptr, 3, 0, 0},
        {{TryAgain}, ORVErrorCode::NonCriticalError, "No oil", "No oil\n", 4, 0, -10},
        {{R"({"ErrorCode":500,"ErrorMessage":"Dark","reload":true})"},
         ORVErrorCode::Maintenance,
         "Dark",
         "Dark\n",
         1,
         1,
         -10},
        {{R"({"Oil":"much","Jwt":"hush-hush-hush-hush-hush-hush"})"},
         ORVErrorCode::CriticalError,
         "Internal Error: Oil: ",
         "Something broke (",
         1,
         0,
         -10},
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
            EXPECT_EQ(reserves.GetReservedObjectValue(gas), -110);
            const Answer<LightLampResponse> answer = Wait(operation);
            EXPECT_EQ(answer.ErrorCode, expected.Code);
            EXPECT_EQ(answer.IsSuccess, expected.Code == ORVErrorCode::NoError);
            EXPECT_THAT(answer.Message, HasSubstr(expected.Message));
            if (answer.IsSuccess) EXPECT_EQ(answer.Response->Oil, 5);
            EXPECT_EQ(server.Asked().size(), expected.Attempts);
            EXPECT_EQ(reserves.GetReservedObjectValue(gas), expected.Reserved);
            EXPECT_EQ(scene->Reloads, expected.Reloads);
            ASSERT_EQ(alerts.size(), expected.Alert ? 1u : 0u);
            if (expected.Alert) {
                EXPECT_THAT(alerts[0], HasSubstr(expected.Alert));
                EXPECT_THAT(alerts[0], HasSubstr("Endpoint: /lamp/light"));
                EXPECT_THAT(alerts[0], Not(HasSubstr("hush")));
                if (!answer.Response) EXPECT_THAT(alerts[0], HasSubstr("Response Body: {"));
            }
            reserves.ReleaseResource(groups);
        }
    }
}

TEST_F(ApiControllerTest, WhoeverAsksTwiceBeforeTheAnswerDoesNotReadThatItIsDone) {
    Connect();
    server.Answer({Lit, R"({"ErrorCode":100,"ErrorMessage":"It burns"})"});
    LightLampRequest again;
    again.LitAt = again.LitAt.AddSeconds(1);
    const auto first = Send(LightLampRequest()), second = Send(again);
    EXPECT_TRUE(Wait(first).IsSuccess);
    EXPECT_FALSE(Wait(second).IsSuccess);
    EXPECT_THAT(alerts, ElementsAre());
    EXPECT_FALSE(Wait(Send(LightLampRequest())).IsSuccess);
    EXPECT_EQ(alerts.size(), 1u);

    server.Answer({Lit, R"({"ErrorCode":100,"ErrorMessage":"Take a breath"})"});
    const auto said = SendPrivateChatMessage(7, "Ha!"), repeated = SendPrivateChatMessage(7, "Ha!");
    EXPECT_TRUE(Wait(said).IsSuccess);
    EXPECT_FALSE(Wait(repeated).IsSuccess);
    EXPECT_EQ(alerts.size(), 2u) << "words are not done by being said once";
}

TEST_F(ApiControllerTest, RequestsSayWhatTheirMessagesDeclare) {
    LookAtLampRequest look;
    look.LampId = 7;
    EXPECT_TRUE(Wait(Send(look)).IsSuccess);
    EXPECT_TRUE(Wait(Send(LightLampRequest())).IsSuccess);
    Connect();
    EXPECT_TRUE(Wait(Send(look)).IsSuccess);
    EXPECT_TRUE(Wait(Send(LightLampRequest())).IsSuccess);
    const std::vector<std::string> asked = server.Asked();
    for (const int byHttp : {0, 2})
        EXPECT_THAT(asked[byHttp],
                    testing::MatchesRegex("GET/lamp/look\\?.*RequestId=.*ClientDateTime=2.*LampId=7Bearer a/b"));
    EXPECT_THAT(asked[1], testing::MatchesRegex("Post/lamp/light\\{.*\"ClientDateTime\":\"2.*Bearer a/b"));
    EXPECT_THAT(asked[3], testing::StartsWith("{\"ApiEndpoint\":\"/lamp/light\",\"Jwt\":\"a/b\","));
}

TEST_F(ApiControllerTest, HttpErrorsAndLostServersStartTheGameAnew) {
    server.Answer({"404"});
    Answer<LightLampResponse> answer = Wait(Send(LightLampRequest()));
    EXPECT_EQ(answer.ErrorCode, ORVErrorCode::CriticalError);
    EXPECT_THAT(alerts, ElementsAre("Not now (404) HTTP error 404\nEndpoint: /lamp/light"));
    EXPECT_EQ(scene->Reloads, 1);

    Configuration::SetCommandLineUrl("http://127.0.0.1:1");
    answer = Wait(Send(LightLampRequest(), {.ShowsErrors = false}));
    EXPECT_EQ(answer.Message,
              "Nothing comes through. Is this device connected?\n\n"
              "Connection refused\n\nEndpoint: /lamp/light");
    EXPECT_EQ(alerts.size(), 1u);
    const auto isOpen = api->EstablishWebSocket(10);
    ASSERT_TRUE(world.StepUntil([&] { return isOpen.IsComplete(); }));
    EXPECT_FALSE(isOpen.await_resume());
    EXPECT_EQ(alerts.size(), 2u) << "it would be tried again and again, and nobody would know why";
    EXPECT_THAT(alerts.back(), testing::EndsWith("Endpoint: /EstablishWebSocket"));
    EXPECT_EQ(scene->Reloads, 2);

    Configuration::SetCommandLineUrl(server.Url());
    Connect();
    server.Answer({"close"});
    EXPECT_FALSE(Wait(Send(LightLampRequest())).IsSuccess);
    EXPECT_EQ(scene->Reloads, 3);
    EXPECT_FALSE(Wait(Send(LightLampRequest())).IsSuccess);  // into the closed socket
    EXPECT_EQ(scene->Reloads, 4);
    EXPECT_EQ(server.Asked().size(), 1u);
    EXPECT_EQ(alerts.size(), 2u);
    EXPECT_THAT(world.Log(), Not(testing::Contains(testing::AnyOf(HasSubstr("a/b"), HasSubstr("a%2Fb")))));
}

TEST_F(ApiControllerTest, ASilentServerIsGone) {
    Connect();
    server.Answer({""});
    const auto operation = Send(LightLampRequest());
    world.Steps(29, 1);
    EXPECT_FALSE(operation.IsGivenUp());
    world.Steps(2, 1);
    EXPECT_TRUE(operation.IsGivenUp());
    EXPECT_EQ(scene->Reloads, 1);
}

TEST_F(ApiControllerTest, EqualRequestsShareOneAnswerThatIsMergedOnce) {
    Connect();
    server.Answer({TryAgain, R"({"Oil":5,"ImpactedUserData":{"UpdatedItems":{"501":{"Id":501,"Quantity":9}}}})"});
    LightLampRequest request;
    request.RequestId = "LightLamp";
    const auto first = Send(request), second = Send(request);
    const int version = gas.ModelVersion();
    EXPECT_EQ(Wait(first).Response->Oil, 5);
    EXPECT_EQ(Wait(second).Response->Oil, 5);
    EXPECT_EQ(server.Asked().size(), 2u);
    EXPECT_EQ(gas.Quantity, 9);
    EXPECT_EQ(gas.ModelVersion(), version + 1);
}

TEST_F(ApiControllerTest, MessagesTakeEffectInTheirOrder) {
    const std::string large(100'000, 'x');
    const auto changes = [&](int quantity) {
        return R"("ImpactedUserData":{"UpdatedItems":{"501":{"Id":501,"Quantity":)" + std::to_string(quantity) + "}}}";
    };
    server.Welcome = changes(6) + ",";
    Connect();
    EXPECT_EQ(gas.Quantity, 6);
    server.Answer({"{\"MessageArgument\":\"" + large + "\"," + changes(7) + "}\n" +
                   R"({"WssMessageType":601,"MessageArgument":"market"})" + "\n" +
                   "{\"WssMessageType\":106,\"MessageArgument\":\"" + large + "\"," + changes(8) + "}\n" +
                   R"({"WssMessageType":601,"Oil":3})" + "\n" + R"({"WssMessageType":601,"Oil":4})"});
    std::vector<int> seen;
    const int token = Pushes(WssMessageType::MARKET_SELL).Add([&](const Push& push) {
        seen.push_back(gas.Quantity);
        seen.push_back(push.Read<LightLampResponse>()->Oil);
        if (push.Channel == "market") throw std::runtime_error("a broken listener");
    });
    const auto operation = Send(LightLampRequest());
    EXPECT_TRUE(world.StepUntil([&] { return seen.size() == 6; }));
    Pushes(WssMessageType::MARKET_SELL).Remove(token);
    EXPECT_THAT(seen, ElementsAre(7, 0, 8, 3, 8, 4));
    EXPECT_TRUE(operation.IsComplete());
}

TEST_F(ApiControllerTest, AnAnswerOverHttpIsOlderThanAConnectionOpenedSince) {
    Connect();
    const auto having = [](int quantity) {
        return R"({"ImpactedUserData":{"UpdatedItems":{"501":{"Id":501,"Quantity":)" + std::to_string(quantity) +
               "}}}}";
    };
    server.Answer({"wait", having(8), having(7)});
    const auto late = Send(LookAtLampRequest());
    ASSERT_TRUE(world.StepUntil([&] { return server.Asked().size() == 1; }));
    Connect();
    Wait(Send(LightLampRequest()));
    EXPECT_TRUE(Wait(late).IsSuccess);
    EXPECT_EQ(gas.Quantity, 8);
    Wait(Send(LookAtLampRequest()));
    EXPECT_EQ(gas.Quantity, 7);
}

TEST_F(ApiControllerTest, ARestartGivesUpWhatIsOnItsWay) {
    Connect();
    server.Answer({""});
    const auto operation = Send(LightLampRequest());
    ASSERT_TRUE(world.StepUntil([&] { return server.Asked().size() == 1; }));
    api->AbortAll();
    EXPECT_TRUE(operation.IsGivenUp());
    server.Answer({Lit});
    EXPECT_TRUE(Wait(Send(LightLampRequest())).IsSuccess);
    EXPECT_THAT(server.Asked().at(0), testing::StartsWith("Post/lamp/light"));
    EXPECT_EQ(scene->Reloads, 0);
}

struct Conversion : Alerts {
    void NotEnoughResources(const ParseObject&, const ParseObject& shortfall, const std::vector<int>& convertible,
                            std::function<void(bool)> done) override {
        Missing = shortfall.ToParseString(false);
        EXPECT_THAT(convertible, ElementsAre(2));
        done(Answer);
    }
    bool Answer = false;
    std::string Missing;
};

TEST_F(ApiControllerTest, KorrinMayPayWhatTheShipLacks) {
    const auto alert = std::make_shared<Conversion>();
    const auto before = std::exchange(Services().Alerts, alert);
    const auto light = [&](int cost) {
        return Wait(Send(LightLampRequest(), {.PurchaseCost = std::make_shared<ParseObject>(ParseEntity(2, cost))}));
    };
    EXPECT_TRUE(light(5).IsSuccess);
    EXPECT_EQ(alert->Missing, "");
    EXPECT_EQ(light(8).Message, "Not enough for that");
    EXPECT_EQ(alert->Missing, "gas:3");
    EXPECT_EQ(server.Asked().size(), 1u);
    EXPECT_THAT(server.Asked().back(), HasSubstr("\"UseKorrinConvert\":false"));
    alert->Answer = true;
    EXPECT_TRUE(light(8).IsSuccess);
    EXPECT_THAT(server.Asked().back(), HasSubstr("\"UseKorrinConvert\":true"));
    EXPECT_EQ(ReserveManager::Instance()->GetReservedObjectValue(gas), 0);
    Services().Alerts = before;
}

TEST_F(ApiControllerTest, WhereARoomIsRefusedTheGameBeginsAnew) {
    server.Answer({R"({"ErrorCode":100,"ErrorMessage":"No"})"});
    Wait(MoveRoom(5, 1, 2, false));
    EXPECT_EQ(scene->Reloads, 0) << "it goes back to where it stood";
    Wait(MoveRoom(5, 1, 2, true));
    Wait(RemoveRoom(1, 5));
    Wait(BuyRoom(-1, 6, 4, 2, {}));
    EXPECT_EQ(scene->Reloads, 3);
}

}  // namespace
}  // namespace Orvane2
