#include "Orvane2/Menus/ShipLayoutPanel.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

struct ShipLayoutTest : MenuTest {
    void Press(int card, std::string_view button) {
        Tap(ScreenBounds(*Panels().Find("Boards")->Get<ShipLayoutList>()->GetCellAtDataIndex(card)->Find(button))
                .Center());
        world.Steps(20, 0.05);
    }
    void Open() {
        Tap("LayoutsButton");
        world.Steps(20, 0.05);
    }
};

TEST_F(ShipLayoutTest, ASavedLayoutComesBackAfterTheShipHasChanged) {
    ComeHome("captain");
    Open();
    const size_t before = Record().ShipLayouts->size();
    Look("menu-layouts-locked", 1280, 720);
    Press(1, "Unlock");
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return Record().GetShipLayoutCapacity() > 0; }));
    world.Steps(20, 0.05);
    Press(1, "Keep");
    ASSERT_TRUE(Becomes([&] { return Record().ShipLayouts->size() == before + 1; }));
    world.Steps(20, 0.05);
    Look("menu-layouts", 1280, 720);
    CloseAll();

    const int id = Room("Greenhouse").RoomId, other = Room("Signal Lamp").RoomId;
    const int column = Record().FindRoomLayout(id)->Column, row = Record().FindRoomLayout(id)->Row;
    ASSERT_TRUE(Record().SwapRoomLayout(*Record().GetRoom(id), *Record().GetRoom(other)));
    Wait(SwapRoom(id, other));
    Open();
    Press(1, "Load");
    EXPECT_TRUE(Becomes(
        [&] { return Record().FindRoomLayout(id)->Column == column && Record().FindRoomLayout(id)->Row == row; }));
    world.Steps(20, 0.05);
    Restart();
    EXPECT_EQ(Record().FindRoomLayout(id)->Column, column);
}

}  // namespace
}  // namespace Orvane2
