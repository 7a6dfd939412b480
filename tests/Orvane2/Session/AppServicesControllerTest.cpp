#include "Orvane2/Session/AppServicesController.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Services/Analytics.h"
#include "Orvane2/Services/AppServices.h"
#include "Orvane2/Session/AnalyticsManager.h"

namespace Orvane2 {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

struct TestServices : AppServices, Analytics {
    Engine::Pending<int> CheckAndFixDependencies() override { return Checked; }
    void LogEvent(std::string_view event, const std::vector<EventParameter>& parameters) override {
        Heard.emplace_back(event);
        if (!parameters.empty()) Heard.back() += std::holds_alternative<int>(parameters[0].Value) ? " int" : " text";
    }
    void SetUserProperty(std::string_view name, std::string_view value) override {
        Heard.push_back(std::string(name) + "=" + std::string(value));
    }
    void SetUserId(std::string_view id) override { Heard.emplace_back(id); }
    Engine::Pending<int> Checked;
    std::vector<std::string> Heard;
};

struct AppServicesTest : ApiTest {
    AppServicesTest() {
        Others().AppServices = platform;
        Others().Analytics = platform;
        controller = &Engine::Object::Create("AppServices").Add<AppServicesController>();
        client.World.Steps(1);
    }
    ~AppServicesTest() override { Others() = before; }

    Outside before = Others();
    std::shared_ptr<TestServices> platform = std::make_shared<TestServices>();
    AppServicesController* controller;
};

TEST_F(AppServicesTest, EventsWaitUntilTheServicesAreThere) {
    AnalyticsManager::LogUserDetails("6", "Somebody");
    AnalyticsManager::LogUserDetails("7", "");
    AnalyticsManager::LogUserProperty("gas", "5");
    AnalyticsManager::LogEvent("first", {{"value", 0}});
    AnalyticsManager::LogEvent("second", {{"value", "0"}});
    EXPECT_THAT(platform->Heard, IsEmpty());
    platform->Checked.Complete(0);
    EXPECT_TRUE(controller->IsAppServicesReady);
    EXPECT_THAT(platform->Heard, ElementsAre("first int", "second text", "gas=5", "7"));
}

TEST_F(AppServicesTest, WithoutTheServicesNothingIsSent) {
    platform->Checked.Complete(3);
    EXPECT_FALSE(controller->IsAppServicesReady);
    AnalyticsManager::LogEvent("never");
    EXPECT_THAT(platform->Heard, IsEmpty());
    EXPECT_THAT(client.World.Log(), ElementsAre("The app services cannot be used. Status: 3"));
}

TEST_F(AppServicesTest, TheServerLearnsTheTokenOnceThePlayerIsKnown) {
    client.Data->ClearUserData();
    platform->TokenReceived("tok-1");
    EXPECT_THAT(server.Asked(), IsEmpty());

    server.Answer({R"({"User":{"Id":7}})", R"({"ErrorCode":100,"ErrorMessage":"no"})", "{}"});
    GetCompleteCurrentUser();
    // Refused the first time: nobody is told, and the next occasion sends it again.
    const auto isAskedAgain = [&](size_t count) {
        controller->LogAppServicesToken();
        return server.Asked().size() == count;
    };
    ASSERT_TRUE(client.World.StepUntil([&] { return isAskedAgain(3); }));
    EXPECT_THAT(server.Asked()[2], HasSubstr(R"("FirebaseToken":"tok-1")"));
    EXPECT_THAT(alerts, IsEmpty());

    platform->TokenReceived("tok-2");
    int frames = 0;
    EXPECT_FALSE(client.World.StepUntil([&] { return isAskedAgain(4) || ++frames == 100; }) && frames < 100);
}

}  // namespace
}  // namespace Orvane2
