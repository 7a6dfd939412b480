#include "Orvane2/Widgets/AdButton.h"

#include "Engine/ScreenTest.h"
#include "Orvane2/Session/AdManager.h"

namespace Orvane2 {

struct Films : Ads {
    bool IsThere = false;
    int Shown = 0;
    double Seconds = 0;
    AdOutcome Outcome = AdOutcome::Closed;
    Engine::Operation<bool> Load() override { co_return IsThere; }
    Engine::Operation<AdOutcome> Show(std::string, std::string) override {
        ++Shown;
        if (Seconds > 0) co_await Engine::Wait(Seconds);
        co_return Outcome;
    }
};

struct AdButtonTest : Engine::ScreenTest {
    std::shared_ptr<Films> films = std::make_shared<Films>();
    std::shared_ptr<Ads> before = std::exchange(Others().Ads, films);
    ~AdButtonTest() override { Others().Ads = before; }

    std::string Look() {
        Engine::Object& button = *canvas->Find("AdButton");
        return std::string(button.Get<Engine::Button>()->IsInteractable() ? "" : "no ") +
               button.Find("Text")->Get<Engine::Label>()->Text().Value();
    }
};

TEST_F(AdButtonTest, CanBePressedOnceThereIsAFilmAndUntilOneFails) {
    Engine::Object::Create("Ads").Add<AdManager>();
    Show(R"({"Use":"Common/AdButton","Name":"AdButton","For":"Korrin"})");
    EXPECT_EQ(Look(), "no Loading");
    world.Steps(40, 1);  // now the next attempt is 22 seconds away
    films->IsThere = true;
    AdManager::Instance()->RequestRewardBasedVideo();  // as another button does when it comes
    world.Steps(2, 0.1);
    EXPECT_EQ(Look(), "Video") << "who asks for a film does not wait for that";
    Tap("AdButton");
    EXPECT_EQ(Look(), "Video") << "whoever turned it away may think better of it";
    films->Outcome = AdOutcome::Failed;
    Tap("AdButton");
    world.Steps(50, 0.1);
    EXPECT_EQ(Look(), "no Unavailable") << "though the next one has come";
}

TEST_F(AdButtonTest, ASecondTouchBeforeTheRewardBringsNoSecondFilm) {
    Engine::Object::Create("Ads").Add<AdManager>();
    films->IsThere = true;
    films->Seconds = 1;
    films->Outcome = AdOutcome::Earned;
    Show(R"({"Use":"Common/AdButton","Name":"AdButton","For":"Korrin"})");
    world.Steps(2, 0.1);
    for (int i = 0; i < 2; ++i) Tap("AdButton");
    world.Steps(50, 0.1);
    EXPECT_EQ(films->Shown, 1);
}

}  // namespace Orvane2
