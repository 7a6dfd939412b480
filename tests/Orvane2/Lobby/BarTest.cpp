#include <gtest/gtest.h>

#include "Orvane2/Crew/CharacterStatsPanel.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Lobby/CharacterDrawScene.h"
#include "Orvane2/Lobby/DrinkMenu.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/DrawDesign.h"

namespace Orvane2 {
namespace {

struct BarTest : MenuTest {
    using MenuPanels = TenvoEngine::MenuPanelController;

    // Through the door of the shop.
    void GoToTheBar(const std::string& account) {
        ComeHome(account);
        Tap("ShopButton");
        world.Steps(20, 0.05);
        Tap("Bar");
        ASSERT_TRUE(Becomes([&] { return MenuPanels::GetOpenMenuPanelOfType<CharacterDrawDrinkMenuPanel>(); }));
        canvas = &GameScreen::Current()->Object();
        world.Steps(20, 0.05);
    }
    Engine::Vector2 Drink(std::string_view name) {
        for (const auto& cell : canvas->GetAllInChildren<DrinkMenuScrollCell>())
            if (cell->drawTitle->Text().Value() == name) return ScreenBounds(cell->Object()).Center();
        throw std::runtime_error("There is no " + std::string(name));
    }
};

TEST_F(BarTest, SomebodyComesForADrink) {
    GoToTheBar("admiral");
    Look("bar-drinks");
    Look("bar-drinks-phone", 844, 390);
    Tap(Drink("Ginger Fizz"));
    world.Steps(30, 0.05);
    Look("bar-shadow");
    world.Steps(60, 0.05);
    Look("bar-open");
}

}  // namespace
}  // namespace Orvane2
