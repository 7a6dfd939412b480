#include "Orvane2/Home/Inventory.h"

#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

struct InventoryTest : HomeTest {
    void OpenTab(const char* tab) {
        if (!canvas->Find("Shelf")->IsActive()) Tap("InventoryButton");
        world.Steps(2, 0.1);
        Tap(tab);
        world.Steps(5, 0.1);
    }
    // The card with this title.
    Engine::Vector2 Card(std::string_view title) {
        for (const auto& card : canvas->Find("Shelf")->GetAllInChildren<InventoryCard>())
            if (card->Object().Find("Title")->Get<Engine::Label>()->Text() == title)
                return Engine::ScreenBounds(card->Object()).Center();
        throw std::runtime_error("There is no card " + std::string(title));
    }
    void Store(std::string_view button, Engine::Vector2 picked) {
        Tap(picked);
        world.Steps(10, 0.05);
        for (const auto& label : canvas->Find("SelectionMenu")->GetAllInChildren<Engine::Label>())
            if (label->Text() == button) return Tap(Engine::ScreenBounds(label->Object()).Center());
        FAIL() << "Nothing is called " << button;
    }
    void Bring(std::string_view card, Engine::Vector2 to) {
        Drag(Card(card), to - Card(card), 8);
        world.Steps(10, 0.1);
    }
};

TEST_F(InventoryTest, ARoomGoesToTheShelfAndBackToTheShip) {
    ComeHome("newcomer");
    const RoomEntity& garden = Room("Greenhouse");
    const int id = garden.RoomId;
    const Engine::Vector2 place = PlaceOf(garden);
    const std::string name = garden.RoomDesign()->RoomName.Value();
    Store("Store", place);
    ASSERT_TRUE(Becomes([&] { return !Record().FindRoomLayout(id); }));
    world.Steps(20, 0.1);
    OpenTab("RoomsTab");
    SavePicture("home-shelf-rooms", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);

    Bring(name, {1900, 1060});  // beside the ship: it stays on the shelf
    EXPECT_FALSE(Record().FindRoomLayout(id));
    Bring(name, place);
    ASSERT_TRUE(Record().FindRoomLayout(id));
    Restart();
    EXPECT_TRUE(Record().FindRoomLayout(id));
}

TEST_F(InventoryTest, SomebodyComesAboardWhereTheyAreDropped) {
    ComeHome("captain");
    const auto& crew = *Record().Characters;
    const auto person =
        std::ranges::find_if(crew, [&](const auto& one) { return Record().GetCharacterRoomLayout(one->Id); });
    const int id = (*person)->Id, home = Record().GetCharacterRoomLayout(id)->Id;
    RoomEntity& room = *Ship().GetRoomEntity(home);
    Store("Store", PlaceOf(Ship().GetCharacterEntity(id)->Object().WorldPosition() + Engine::Vector3(0, 10, 0)));
    ASSERT_TRUE(Becomes([&] { return !Record().GetCharacterRoomLayout(id); }));
    world.Steps(20, 0.1);
    OpenTab("CrewTab");
    SavePicture("home-shelf-crew", 1280, 720);
    SavePicture("home-shelf-crew", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    Bring((*person)->CharacterName.Value(), {1900, 1060});
    EXPECT_FALSE(Ship().GetCharacterEntity(id));
    Bring((*person)->CharacterName.Value(), PlaceOf(room));
    ASSERT_TRUE(Record().GetCharacterRoomLayout(id));
    EXPECT_EQ(Record().GetCharacterRoomLayout(id)->Id, home);
    ASSERT_TRUE(Ship().GetCharacterEntity(id));
    EXPECT_EQ(Ship().GetCharacterEntity(id)->TargetRoomEntity(), &room);
}

TEST_F(InventoryTest, AModuleIsPlacedMovedAndTakenBack) {
    ComeHome("admiral");
    OpenTab("ThingsTab");
    SavePicture("home-shelf-things", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    const auto& items = *Record().Items;
    const auto item = std::ranges::find_if(items, [](const auto& one) {
        return one->ItemDesign()->ItemSubType == SharedModel::ItemSubType::Module && one->QuantityAvailable() > 0;
    });
    ASSERT_NE(item, items.end());
    std::vector<RoomEntity*> rooms;
    for (RoomEntity* const room : Ship().RoomEntities())
        if (room->RoomDesign()->Rows > 1 && room->RoomLayout()->ItemLayouts.empty() && room->ModuleCapacity() > 0)
            rooms.push_back(room);
    ASSERT_GE(rooms.size(), 2u);
    const auto modulesIn = [&](const RoomEntity& room) { return room.RoomLayout()->ItemLayouts.size(); };
    Bring((*item)->ItemDesign()->ItemDesignName.Value(), PlaceOf(*rooms[0]));
    ASSERT_EQ(modulesIn(*rooms[0]), 1);
    ASSERT_TRUE(Becomes([&] { return rooms[0]->GetModuleEntity((*item)->Id) != nullptr; }));

    Tap("CloseShelf");
    const auto placeOfModule = [&](const RoomEntity& room) {
        const Engine::Object& model = room.GetModuleEntity((*item)->Id)->model->Object();
        return PlaceOf(model.ToWorld({0, 12, 0}));
    };
    Tap(placeOfModule(*rooms[0]));
    EXPECT_EQ(Selection::Picked(), rooms[0]->GetModuleEntity((*item)->Id));
    world.Steps(10, 0.05);
    SavePicture("home-module-selected", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    const Engine::Vector2 from = placeOfModule(*rooms[0]);
    Drag(from, PlaceOf(*rooms[1]) - from);
    EXPECT_EQ(modulesIn(*rooms[0]), 0);
    EXPECT_EQ(modulesIn(*rooms[1]), 1);
    ASSERT_TRUE(Becomes([&] { return rooms[1]->GetModuleEntity((*item)->Id) != nullptr; }));
    Store("Store", placeOfModule(*rooms[1]));
    EXPECT_EQ(modulesIn(*rooms[1]), 0);
}

}  // namespace
}  // namespace Orvane2
