#include "Orvane2/Widgets/DropdownController.h"

#include "Engine/ScreenTest.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace Orvane2 {

using Engine::Label;

struct DropdownControllerTest : Engine::ScreenTest {
    DropdownControllerTest() {
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"RoomName":"Galley Lv2","Level":2},"2":{"Id":2,"RoomName":"Harpoon Rack Lv1","Level":1}})");
        SharedModel::InstallDesigns<SharedModel::CharacterDesign>(
            R"({"5":{"Id":5,"CharacterDesignName":"Wick","Rarity":"Hero"}})");
        player.PlayerShip = SharedModel::MakeShip();
        SharedModel::Ship& ship = *player.PlayerShip;
        PlaceRoom(ship, 11, 1, 0, 0), PlaceRoom(ship, 12, 2, 0, 3);
        AddRoom(ship, 13, 1);  // in the inventory
        ship.Characters = SharedModel::MakeList<SharedModel::Character>();
        const auto wick = std::make_shared<SharedModel::Character>();
        wick->Id = 21, wick->CharacterDesignId = 5, wick->Level = 11, wick->Stars = 3;
        ship.Characters->push_back(wick);
        ship.GetRoom(11)->RoomLayout->CharacterLayouts.Set(21, std::make_shared<SharedModel::CharacterLayout>());
    }
    std::string Title(std::string_view picker) {
        return std::string(canvas->Find(std::string(picker) + "/Face/Title")->Get<Label>()->Text());
    }
    SharedModel::TestPlayer player;
};

TEST_F(DropdownControllerTest, RoomsAndCrewAreChosenFromAListOrOneByOne) {
    Show(R"({"Name":"Head","Size":[600,300],"StackLayout":{"IsVertical":true,"Spacing":24},"Children":[
        {"Use":"Common/Picker","Name":"Room"},{"Use":"Common/Picker","Name":"Crew","Of":"Character"}]})");
    world.Steps(2);
    auto& rooms = *canvas->Find("Room")->Get<DropdownEntityController>();
    DropdownCustomEntity screen;
    std::vector<int> chosen;
    screen.SelectionChangedDelegate = [&](const DropdownDataModel& choice) { chosen.push_back(choice.TargetId); };
    rooms.RegisterDropdownDelegate(&screen);
    EXPECT_EQ(Title("Room"), "Galley");
    EXPECT_EQ(Title("Crew"), "Wick");
    EXPECT_FALSE(canvas->Find("Room/Arrows/Before")->IsActive());
    Tap("Room/Arrows/After");
    EXPECT_EQ(Title("Room"), "Harpoon Rack");
    EXPECT_FALSE(canvas->Find("Room/Arrows/After")->IsActive());
    world.Steps(1, 0.5);  // what came to its place takes no hasty second tap

    rooms.UpdateSelectionEntity(12, false);  // a wish that the player's own choice ends
    Tap("Room/Face");
    world.Steps(2);
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
    SavePicture("picker", 720, 480);
    EXPECT_EQ(FaultsOf(*canvas), "");
    Tap("PickerChoice");
    Tap("Crew/Face");
    world.Steps(2);
    SavePicture("picker-crew", 720, 480);
    Tap({5, 5});
    EXPECT_EQ(Title("Room"), "Galley");
    EXPECT_FALSE(rooms.flyout->IsOpen());
    rooms.RefreshUI();
    EXPECT_EQ(Title("Room"), "Galley");
    EXPECT_EQ(chosen, (std::vector{12, 11}));

    Tap("Room/Face");
    world.Steps(2);
    Tap("Room/Arrows/After");
    EXPECT_EQ(Title("Room"), "Harpoon Rack");
    EXPECT_TRUE(rooms.flyout->IsOpen()) << "an arrow leaves the list as it is";
    Tap("Room/Face");
    EXPECT_FALSE(rooms.flyout->IsOpen());
    rooms.UpdateSelectionEntity(11, true);
    world.Steps(1, 0.5);  // another tap there would be a hasty second one

    rooms.flyout->MostHeight = 60;
    Tap("Room/Face");
    world.Steps(2);
    rooms.flyout->list->SetNormalizedPosition({0, 0});
    rooms.RefreshUI();  // the ship has changed
    EXPECT_NEAR(rooms.flyout->list->NormalizedPosition().y, 0, 0.01f);
    Tap({5, 5});

    rooms.UpdateSelectionEntity(99, true);
    EXPECT_EQ(rooms.CurrentSelectionIndex, -1);
    EXPECT_EQ(Title("Room"), "Galley");
    rooms.UpdateSelectionEntity(12, true);
    EXPECT_EQ(Title("Room"), "Harpoon Rack");
    PlaceRoom(*player.PlayerShip, 14, 1, 0, 6);
    player.PlayerShip->RemoveRoomLayout(11);  // which stood before it in the list
    rooms.RefreshUI();
    EXPECT_EQ(Title("Room"), "Harpoon Rack");
    rooms.UpdateDisplayModeOnly(true);
    Tap("Room/Face");
    EXPECT_FALSE(rooms.flyout->IsOpen());
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

}  // namespace Orvane2
