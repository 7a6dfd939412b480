#include "Engine/ScreenTest.h"
#include "Orvane2/Lobby/TutorialPanelController.h"

namespace Orvane2 {
namespace {

struct NarratorTest : Engine::ScreenTest {
    TutorialPanelController& narrator = *Show(R"({"Use": "Lobby/Narrator"})").Get<TutorialPanelController>();
    Engine::Label& words = *narrator.tutorialDialogueController->msgText->Object().Get<Engine::Label>();
    std::vector<std::string> ends;

    NarratorTest() {
        narrator.StoryEndManualDelegate = [this](const std::string& last) { ends.push_back(last); };
    }
    void Let(Engine::Key key) {
        Hold(key, false);
        world.Steps(1);
    }
    bool IsWriting() const { return narrator.tutorialDialogueController->msgText->IsWriting(); }
};

TEST_F(NarratorTest, ATapShowsTheSentenceAndTheNextOneGoesOn) {
    narrator.StartOnBoardingProcess();
    Tap("Touch");
    EXPECT_EQ(words.Text().Value(), "");
    world.Steps(6, 0.1);
    EXPECT_EQ(words.Text().Value(), "Hello there cadet. Welcome to the academy.");
    EXPECT_TRUE(IsWriting());
    Tap("Touch");
    EXPECT_FALSE(IsWriting());
    for (int sentence = 2; sentence <= 4; ++sentence) {
        Let(Engine::Key::Space);
        Let(Engine::Key::Enter);
    }
    EXPECT_EQ(words.Text().Value(), "First thing I need to sign you in is your name. ");
    EXPECT_TRUE(ends.empty());
    Tap("Touch");
    EXPECT_EQ(ends, std::vector<std::string>{"First thing I need to sign you in is your name. "});
    narrator.DisableTutorialDialogue();
    Let(Engine::Key::Enter);  // in the name that is asked for now
    EXPECT_EQ(ends.size(), 1);

    narrator.NextOnBoardingPhase();
    EXPECT_EQ(words.Text().Value(), "Great!");
    narrator.NextOnBoardingPhase();
    EXPECT_EQ(words.Text().Value(), "Wow, you look great!");
    narrator.NextOnBoardingPhase();  // there is none
    EXPECT_EQ(narrator.CurrentOnBoardingPhase(), OnBoardingPhase::SelectShip);
}

TEST_F(NarratorTest, WhoComesBackHearsNoGreeting) {
    narrator.NextString(narrator.SetOnboardingPhase(OnBoardingPhase::CharacterCustomisation));
    EXPECT_EQ(words.Text().Value(), "A couple of faction leaders are recruiting.");
}

}  // namespace
}  // namespace Orvane2
