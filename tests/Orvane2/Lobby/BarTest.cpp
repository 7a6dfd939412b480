#include <gtest/gtest.h>

#include "Orvane2/Crew/CharacterStatsPanel.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Lobby/CharacterDrawScene.h"
#include "Orvane2/Lobby/DrinkMenu.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"

namespace Orvane2 {
namespace {

struct BarTest : MenuTest {
    template <class Panel>
    static Panel* Open() {
        return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<Panel>();
    }
    // Through the door of the shop.
    void GoToTheBar(const std::string& account) {
        ComeHome(account);
        Tap("ShopButton");
        world.Steps(20, 0.05);
        Tap("Bar");
        WaitForDrinks();
        canvas = &GameScreen::Current()->Object();
    }
    void WaitForDrinks() {
        ASSERT_TRUE(Becomes([] { return Open<CharacterDrawDrinkMenuPanel>(); }));
        world.Steps(20, 0.05);
    }
    Engine::Vector2 Drink(std::string_view name) {
        for (const auto& cell : canvas->GetAllInChildren<DrinkMenuScrollCell>())
            if (cell->drawTitle->Text().Value() == name) return ScreenBounds(cell->Object()).Center();
        throw std::runtime_error("There is no " + std::string(name));
    }
    // Whoever is in a hurry taps.
    void MeetThem() {
        const bool hasCome = world.StepUntil([&] {
            if (!Open<CharacterStatsPanel>()) Tap(Engine::Canvas::Screen() / 2.0f);
            return Open<CharacterStatsPanel>() != nullptr;
        });
        ASSERT_TRUE(hasCome);
        world.Steps(10, 0.05);
    }
    // And looks at what happens.
    void Order(std::string_view drink) {
        Tap(Drink(drink));
        ASSERT_TRUE(Becomes([&] { return !Open<CharacterDrawDrinkMenuPanel>(); }));
        world.Steps(22, 0.05);
        Save("bar-shadow");
        for (int i = 0; i < 200 && !Open<CharacterStatsPanel>(); ++i) world.Steps(1, 0.05);
        world.Steps(8, 0.05);
        Save("bar-open");
    }
    size_t Crew() { return Record().Characters->size(); }
    int Stars() {
        int sum = 0;
        for (const auto& member : *Record().Characters) sum += member->Stars;
        return sum;
    }
    void HoldAPhone() {
        Engine::Canvas::SetDensity(160);
        Engine::Canvas::SetScreen({844, 390});
        world.Steps(2);
        _isPhone = true;
    }
    void Save(const std::string& picture) {
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(_isPhone ? picture + "-phone" : picture, _isPhone ? 844 : 1920, _isPhone ? 390 : 1080);
            Engine::Canvas::SetDensity(_isPhone ? 160 : 0);
            world.Steps(1, 0.01);
        }
    }
    ~BarTest() override {
        Engine::Canvas::SetDensity(0);
        LocalizationManager::BeginIn("en");
    }

private:
    bool _isPhone = false;
};

TEST_F(BarTest, TheWayBackIsBesideThePurseInArabic) {
    LocalizationManager::BeginIn("ar");
    GoToTheBar("captain");
    EXPECT_LT(ScreenBounds(*canvas->Find("Owned")).Max().x, ScreenBounds(*canvas->Find("Header/Back")).X);
}

TEST_F(BarTest, SomebodyComesForADrinkAndGoesAboard) {
    GoToTheBar("newcomer");
    Tap(Drink("Smoked Tea"));
    EXPECT_NE(Alert().find("Smoked Tea"), std::string::npos) << "what must be found out first";
    Answer("Ok");

    const size_t crew = Crew(), before = crew + Stars();
    Save("bar-drinks");
    Order("Ginger Fizz");
    EXPECT_EQ(Crew() + Stars(), before + 1) << "somebody new, or a star for who is aboard already";
    Tap("Accept");
    world.Steps(28, 0.05);
    EXPECT_EQ(world.FindFirst<CharacterDrawStage>()->barAnimator->Get("doorOpen"), Crew() == crew)
        << "it closes behind somebody new, also while they leave";
    WaitForDrinks();
    HoldAPhone();
    Save("bar-drinks");
    Order("Ginger Fizz");
    Tap("Accept");
    WaitForDrinks();
    const size_t after = Crew();
    Tap("Back");
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance(); }));
    EXPECT_EQ(Crew(), after);
}

TEST_F(BarTest, WhoIsAboardAlreadyGainsAStarAndNobodyIsHired) {
    GoToTheBar("admiral");
    const int starsBefore = Stars();
    size_t crew = Crew();
    Tap(Drink("Ginger Fizz"));
    ASSERT_TRUE(Becomes([&] { return !Open<CharacterDrawDrinkMenuPanel>(); }));
    while (Stars() == starsBefore) {  // somebody new
        EXPECT_EQ(Crew(), ++crew);
        MeetThem();
        Tap("Again");
        world.Steps(10, 0.05);
        EXPECT_TRUE(Open<CharacterStatsPanel>()) << "they make room first";
        ASSERT_TRUE(Becomes([&] { return !Open<CharacterStatsPanel>(); }));
    }
    EXPECT_EQ(Crew(), crew);
    EXPECT_EQ(Stars(), starsBefore + 1);
    world.StepUntil([&] { return world.FindFirst<CharacterDrawStage>()->fightingDustCloudEffect->IsPlaying(); });
    world.Steps(6, 0.05);
    Save("bar-merge");
    HoldAPhone();
    Save("bar-merge");
    MeetThem();
    EXPECT_EQ(TextOf("Accept/Text"), "Good to know");
}

TEST_F(BarTest, ADrinkForKorrinIsPaidOrLeadsToTheBank) {
    GoToTheBar("captain");
    SharedModel::Item& korrin = *Record().KorrinOvItem();
    const int before = korrin.Quantity;
    Tap(Drink("Lantern Punch"));
    MeetThem();
    EXPECT_EQ(korrin.Quantity, before - 50);
    Tap("Accept");
    WaitForDrinks();
    korrin.Quantity = 0;
    Tap(Drink("Lantern Punch"));
    Answer("To the bank");
    Save("bar-bank");
    EXPECT_TRUE(canvas->Find("BankMenuPanel"));
}

TEST_F(BarTest, WhoWillNotOrCannotPayOrdersAgain) {
    GoToTheBar("captain");
    Tap(Drink("Ginger Fizz"));
    MeetThem();
    SharedModel::Item& minerals = *Record().MineralOvItem();
    const int before = std::exchange(minerals.Quantity, 0);
    for (int i = 0; i < 2; ++i) {
        Tap("Again");
        Alert();
        TenvoEngine::AlertController::DismissFocusedAlert();  // "no"
        world.Steps(10, 0.05);
        EXPECT_TRUE(canvas->Find("Again")->Get<Engine::Button>()->IsInteractable());
    }
    minerals.Quantity = before;
    LoseServer();
    server.Start();
    Tap("Again");
    ASSERT_TRUE(Becomes([&] { return !Open<CharacterStatsPanel>(); })) << "the server is there again";
}

}  // namespace
}  // namespace Orvane2
