#include "Orvane2/Helpers/ReviewHelper.h"

#include <gtest/gtest.h>

#include "Engine/Canvas/Widgets.h"
#include "Engine/TestWorld.h"
#include "SharedModel/TestPlayer.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

struct ReviewHelperTest : testing::Test {
    ReviewHelperTest() {
        TenvoEngine::SaveManager::Open(testing::TempDir() + "/reviews");
        TenvoEngine::SaveManager::Saves().Clear();
    }
    // A new run of the game.
    ReviewHelper& Start() {
        if (ReviewHelper* const old = ReviewHelper::Instance()) old->Object().Destroy();
        auto& helper = Engine::Object::Create("Reviews").Add<ReviewHelper>();
        helper.reviewConfigs = {{5, 5, {{"Five"}}}, {3, 3, {{"Three"}, {"More"}}}};
        return helper;
    }
    static std::string Asked() {
        auto* const canvas = Engine::World::Current().FindFirst<TenvoEngine::AlertCanvas>();
        return TenvoEngine::AlertController::IsAlertShown()
                   ? std::string(canvas->Object().Find("Title")->Get<Engine::Label>()->Text())
                   : "";
    }
    static void Press(std::string_view button) {
        Engine::World::Current()
            .FindFirst<TenvoEngine::AlertCanvas>()
            ->Object()
            .Find(button)
            ->Get<Engine::Button>()
            ->Click();
    }
    Engine::TestWorld world;
    SharedModel::TestPlayer player;
};

TEST_F(ReviewHelperTest, EachQuestionIsAnsweredOnce) {
    ReviewHelper* helper = &Start();
    helper->ShowReviewPrompt(2);
    EXPECT_EQ(Asked(), "");
    helper->ShowReviewPrompt(4);
    EXPECT_EQ(Asked(), "Three");
    TenvoEngine::AlertController::DismissFocusedAlert();  // no answer
    helper->ShowReviewPrompt(4);
    EXPECT_EQ(Asked(), "");
    helper = &Start();
    helper->ShowReviewPrompt(4);
    Press("Option");
    EXPECT_EQ(Asked(), "More");
    Press("Dismiss");
    EXPECT_EQ(Asked(), "");
    helper = &Start();
    helper->ShowReviewPrompt(4);
    EXPECT_EQ(Asked(), "");
    helper->ShowReviewPrompt(6);
    EXPECT_EQ(Asked(), "Five");
}

TEST_F(ReviewHelperTest, LettersTellWhoWritesFromWhere) {
    player.Player->UserName = "Wick & Co+";
    const std::string letter = Start().SupportEmailAddress(SupportEmailType::Bug);
    EXPECT_TRUE(letter.starts_with("mailto:support@orvane2.example?subject=Orvane%20II%20v" VERSION
                                   "%20%28Bug%20Report%29&body="))
        << letter;
    EXPECT_NE(letter.find("UserName%3A%20Wick%20%26%20Co%2B%0AModel"), std::string::npos) << letter;
}

}  // namespace Orvane2
