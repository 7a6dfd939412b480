#include "Orvane2/Helpers/SocialHelper.h"

#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Api/ApiTest.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

struct SocialHelperTest : ApiTest {
    // What the topmost alert says; then its button of that name is pressed.
    std::string Press(std::string_view button) {
        const Engine::Object& layer = *client.World.FindFirst<TenvoEngine::AlertCanvas>()->container;
        for (auto alert = layer.Children().rbegin(); alert != layer.Children().rend(); ++alert) {
            Engine::Object* const pressed = (*alert)->Find(button);
            if (!(*alert)->IsActive() || !pressed) continue;  // below them lies what dims the screen
            std::string said;
            for (const auto& label : (*alert)->GetAllInChildren<Engine::Label>())
                said += std::string(label->Text()) + "|";
            pressed->Get<Engine::Button>()->Click();
            return said;
        }
        return "";
    }
    bool Finish(const Engine::Operation<bool>& operation) {
        client.World.StepUntil([&] { return operation.IsComplete(); });
        return operation.IsComplete() && operation.await_resume();
    }
    Engine::Object& screen = Engine::Object::Create("Screen");
};

TEST_F(SocialHelperTest, FriendsAreAskedForAfterAQuestion) {
    EXPECT_FALSE(Finish(SocialHelper::ShowFriendRequestAlert(&screen, {}, "Wick")));
    int answered = 0;
    const auto refused = SocialHelper::ShowFriendRequestAlert(&screen, 9, "Wick#12", [&] { ++answered; });
    EXPECT_TRUE(Press("Dismiss").starts_with("Ask them?|Wick#12 gets a letter, and may say yes.|"));
    EXPECT_FALSE(Finish(refused));
    EXPECT_TRUE(server.Asked().empty());
    const auto sent = SocialHelper::ShowFriendRequestAlert(&screen, 9, "Wick", [&] { ++answered; });
    Press("Option");
    EXPECT_TRUE(Finish(sent));
    EXPECT_EQ(answered, 2);
    EXPECT_TRUE(Press("Dismiss").starts_with("The letter is on its way|"));
}

TEST_F(SocialHelperTest, AFailureIsToldOnce) {
    server.Answer({R"({"ErrorCode":5,"ErrorMessage":"The harbour is closed."})"});
    const auto block = SocialHelper::ShowBlockAlert(&screen, 9);
    Press("Option");
    EXPECT_FALSE(Finish(block));
    EXPECT_TRUE(Press("Dismiss").starts_with("Block|They are not blocked: The harbour is closed."));
    EXPECT_TRUE(alerts.empty());
}

TEST_F(SocialHelperTest, WhoeverHasLeftTheScreenReadsNoNews) {
    const auto block = SocialHelper::ShowBlockAlert(&screen, 9);
    Press("Option");
    screen.Destroy();
    EXPECT_TRUE(Finish(block));
    client.World.Steps(20, 0.1);  // until the question has faded
    EXPECT_EQ(Press("Dismiss"), "");
}

TEST_F(SocialHelperTest, AReportNeedsAReasonAndCarriesIt) {
    const auto report = SocialHelper::ShowReportUserAlert(&screen, 9, "Wick");
    Press("Option");
    EXPECT_TRUE(Press("Dismiss").starts_with("One thing is missing|Choose what they did."));
    client.World.FindFirst<TenvoEngine::AlertCanvas>()->Object().Find("Spam")->Get<Engine::Toggle>()->SetOn(true);
    Press("Option");
    EXPECT_TRUE(Finish(report));
    ASSERT_EQ(server.Asked().size(), 1u);
    EXPECT_TRUE(Core::Contains(server.Asked()[0], "\"Reason\":\"Spam or advertising\"")) << server.Asked()[0];
    EXPECT_TRUE(Press("Dismiss").starts_with("Thank you|"));
}

}  // namespace Orvane2
