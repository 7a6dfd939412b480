#include "Orvane2/Home/Inventory.h"

#include "Core/Strings.h"
#include "Engine/Audio/Audio.h"
#include "Orvane2/Characters/CharacterUIBar.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

struct InventoryTest : MenuTest {
    void ComeHome(const std::string& account) {
        MenuTest::ComeHome(account);
        world.Steps(10, 0.1);
    }
    void OpenTab(const char* tab) {
        if (!canvas->Find("Shelf")->IsActive()) Tap("InventoryButton");
        world.Steps(2, 0.1);
        if (canvas->Find(tab)->Get<Engine::Button>()->IsInteractable()) Tap(tab);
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
    // Up and out of the shelf, and over the ship.
    void Bring(std::string_view card, Engine::Vector2 to) {
        using Kind = Engine::InputEvent::Kind;
        const Engine::Vector2 from = Card(card);
        Pointer(Kind::PointerDown, from);
        for (const float up : {40, 160, 240}) Pointer(Kind::PointerMove, from + Engine::Vector2(0, up), 5);
        Pointer(Kind::PointerMove, to, 3);
        Pointer(Kind::PointerUp, to);
        world.Steps(10, 0.1);
    }
};

TEST_F(InventoryTest, TheCompostHeapShowsWhatCanBeTakenApart) {
    ComeHome("admiral");
    RoomEntity& heap = Room("Parcel Office");
    heap.Room->RoomDesignId = 32;  // a Compost Heap
    Store("Recycle", PlaceOf(heap));
    world.Steps(10, 0.05);
    EXPECT_TRUE(canvas->Find("Shelf")->IsActive());
    EXPECT_EQ(canvas->GetInChildren<InventoryMenuPanel>(true)->tabs->SelectedTab(), 2);
    SavePicture("home-recycle", 1280, 720);
    const float shelf = PlaceOf("Shelf", {0, 1}).y;
    for (const char* const side : {"Left", "Right"})
        EXPECT_GT(ScreenBounds(*canvas->Find("SelectionMenu/Frame")->Find(side)).Y, shelf) << "what else can be done";

    const auto keysMoveTheShip = [&] {
        const Engine::Vector2 before = PlaceOf(heap);
        for (const bool down : {true, false}) Hold(Engine::Key::Right, down), world.Steps(10, 0.1);
        return glm::distance(PlaceOf(heap), before) > 5;
    };
    world.Steps(20, 0.1);
    Pointer(Engine::InputEvent::Kind::PointerDown, Card("Ore Sack"));
    EXPECT_FALSE(keysMoveTheShip()) << "a finger holds the shelf";
    Pointer(Engine::InputEvent::Kind::PointerCancel, Card("Ore Sack"));
    EXPECT_TRUE(keysMoveTheShip());
}

TEST_F(InventoryTest, TheShelfTakesThePlaceOfTheTalk) {
    ComeHome("captain");
    const ChatDisplayToggle& talk = *canvas->GetInChildren<ChatDisplayToggle>(true);
    Tap("ChatStrip/LastWords");
    EXPECT_TRUE(talk.IsOpen());
    Tap("InventoryButton");
    EXPECT_FALSE(talk.IsActive());
    world.Steps(4, 0.1);
    Tap("CloseShelf");
    EXPECT_TRUE(talk.IsActive() && talk.IsOpen());
    world.Steps(100, 0.1);
    EXPECT_FALSE(talk.IsOpen()) << "it closes by itself, as always";
}

TEST_F(InventoryTest, ARoomGoesToTheShelfAndBackToTheShip) {
    ComeHome("newcomer");
    const RoomEntity& garden = Room("Greenhouse");
    const int id = garden.RoomId;
    const Engine::Vector2 place = PlaceOf(garden.Object().WorldPosition());
    const std::string name = garden.RoomDesign()->RoomName.Value();
    Store("Store", place);
    ASSERT_TRUE(Becomes([&] { return !Record().FindRoomLayout(id); }));
    EXPECT_FALSE(canvas->Find("InventoryButton/Waiting")->IsActive()) << "it is on its way";
    world.Steps(20, 0.1);
    EXPECT_TRUE(canvas->Find("InventoryButton/Waiting")->IsActive());
    const auto gasps = [&] {
        return Ship()
            .CharacterEntities()
            .front()
            ->Object()
            .GetInChildren<MainCharacterUIBar>()
            ->losingHealthIcon->Color()
            .A;
    };
    EXPECT_EQ(gasps(), 1) << "there is no other air";
    OpenTab("RoomsTab");
    Look("home-shelf-rooms");
    Selection::Pick(&Room("Wheelhouse"));
    Drag(Card(name), {200, 0});
    EXPECT_FALSE(Selection::Picked());

    using Kind = Engine::InputEvent::Kind;
    Pointer(Kind::PointerDown, Card(name));
    for (const float up : {40, 240}) Pointer(Kind::PointerMove, Card(name) + Engine::Vector2(0, up));
    EXPECT_FALSE(PointerTaken::IsSo()) << "a quick flick takes no room out";
    Pointer(Kind::PointerUp, Card(name));

    Bring(name, {1900, 1060});  // beside the ship: it stays on the shelf
    EXPECT_FALSE(Record().FindRoomLayout(id));
    Bring(name, place);
    ASSERT_TRUE(Becomes([&] { return Record().FindRoomLayout(id) != nullptr; }));
    EXPECT_EQ(gasps(), 0);
    Tap("RoomsTab");
    world.Steps(2, 0.1);
    EXPECT_FALSE(canvas->Find("Shelf")->IsActive()) << "a tap on the open tab closes it";
    Restart();
    EXPECT_TRUE(Record().FindRoomLayout(id));
}

TEST_F(InventoryTest, SomebodyComesAboardWhereTheyAreDropped) {
    ComeHome("captain");
    const auto crew = *Record().Characters;
    const auto person =
        std::ranges::find_if(crew, [&](const auto& one) { return Record().GetCharacterRoomLayout(one->Id); });
    const int id = (*person)->Id, home = Record().GetCharacterRoomLayout(id)->Id;
    RoomEntity& room = *Ship().GetRoomEntity(home);
    Store("Ashore", PlaceOf(Ship().GetCharacterEntity(id)->Object().WorldPosition() + Engine::Vector3(0, 10, 0)));
    ASSERT_TRUE(Becomes([&] { return !Record().GetCharacterRoomLayout(id); }));
    world.Steps(20, 0.1);
    OpenTab("CrewTab");
    SavePicture("home-shelf-crew", 1280, 720);
    Look("home-shelf-phone", 844, 390);
    Bring((*person)->CharacterName.Value(), {1900, 1060});
    EXPECT_FALSE(Ship().GetCharacterEntity(id));
    Bring((*person)->CharacterName.Value(), PlaceOf(room));
    const auto isVoice = [](const std::string& sound) { return Core::Contains(sound, "Voice"); };
    EXPECT_TRUE(Becomes([&] { return std::ranges::any_of(Engine::Audio::Heard(), isVoice); }));
    ASSERT_TRUE(Record().GetCharacterRoomLayout(id));
    EXPECT_EQ(Record().GetCharacterRoomLayout(id)->Id, home);
    ASSERT_TRUE(Ship().GetCharacterEntity(id));
    EXPECT_EQ(Ship().GetCharacterEntity(id)->TargetRoomEntity(), &room);
    Store("Ashore", PlaceOf(Ship().GetCharacterEntity(id)->Object().WorldPosition() + Engine::Vector3(0, 10, 0)));
    ASSERT_TRUE(Becomes([&] { return !Record().GetCharacterRoomLayout(id); }));
    for (RoomEntity* const one : Ship().RoomEntities())
        if (one->Room->RoomType() == SharedModel::RoomType::Bedroom) one->Room->RoomDesignId = room.Room->RoomDesignId;
    world.Steps(20, 0.1);
    Tap(Card((*person)->CharacterName.Value()));
    EXPECT_TRUE(Core::Contains(Alert(), (*person)->Design().CharacterDesignDescription.Value()));
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(5, 0.1);
    Bring((*person)->CharacterName.Value(), PlaceOf(room));
    EXPECT_TRUE(Core::Contains(Alert(), "No bed is free"));
}

TEST_F(InventoryTest, AModuleIsMovedTakenOutAndBroughtBack) {
    ComeHome("admiral");
    RoomEntity *from = nullptr, *to = nullptr, *low = nullptr;
    for (RoomEntity* const room : Ship().RoomEntities()) {
        const bool isLow = room->RoomDesign()->Rows < 2;
        if (isLow && !room->RoomDesign()->IsSingleGrid()) low = room;
        if (isLow) continue;
        if (!room->GetModuleEntities().empty()) from = room;
        else if (room->ModuleCapacity() > 0) to = room;
    }
    ASSERT_TRUE(from && to && low);
    const int id = from->GetModuleEntities()[0]->ItemModel()->Id;
    const std::string name = from->GetModuleEntities()[0]->ItemModel()->ItemDesign()->ItemDesignName.Value();
    const auto placeIn = [&](const RoomEntity& room) {
        return PlaceOf(room.GetModuleEntity(id)->model->Object().ToWorld({0, 12, 0}));
    };
    Selection::Pick(to);
    Drag(placeIn(*from), {60, 0});
    EXPECT_FALSE(Selection::Picked());
    Selection::Pick(to);
    Pointer(Engine::InputEvent::Kind::Wheel, placeIn(*from));
    EXPECT_FALSE(Selection::Picked());
    Tap(placeIn(*from));
    EXPECT_EQ(Selection::Picked(), from->GetModuleEntity(id));
    world.Steps(10, 0.05);
    Look("home-module-selected");
    Drag(placeIn(*from), PlaceOf(*to) - placeIn(*from));
    ASSERT_TRUE(Becomes([&] { return to->GetModuleEntity(id) && !from->GetModuleEntity(id); }));

    Store("Store", placeIn(*to));
    ASSERT_TRUE(Becomes([&] { return !to->GetModuleEntity(id); }));
    OpenTab("ThingsTab");
    Look("home-shelf-things");
    Tap(Card(name));
    world.Steps(10, 0.05);
    EXPECT_TRUE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
    Escape();
    EXPECT_FALSE(canvas->Find("Shelf")->IsActive()) << "a menu closes it";
    OpenTab("ThingsTab");
    Bring(name, {1850, 600});  // over the ship, and beside it
    EXPECT_NO_THROW(Card(name));
    Bring(name, PlaceOf(*low));
    EXPECT_FALSE(low->GetModuleEntity(id));
    Bring(name, PlaceOf(*from));
    ASSERT_TRUE(Becomes([&] { return from->GetModuleEntity(id) != nullptr; }));
}

TEST_F(InventoryTest, OnAPhoneWhatCanBeDoneOnBothSidesOfAModuleStandsApart) {
    constexpr int BurstSacks = 653;  // their repair has a price, and needs the more room
    ComeHome("admiral");
    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({667, 375});
    for (RoomEntity* const room : Ship().RoomEntities()) {
        if (room->GetModuleEntities().empty()) continue;
        ModuleEntityBase& module = *room->GetModuleEntities().front();
        module.ItemModel()->ItemDesignId = BurstSacks;
        Selection::Pick(&module);
        world.Steps(4, 0.05);
        Engine::Object& sides = *canvas->Find("SelectionMenu/Frame");
        const Engine::Rectangle left = ScreenBounds(*sides.Find("Left")), right = ScreenBounds(*sides.Find("Right"));
        EXPECT_TRUE(left.Max().x <= right.X || right.Max().x <= left.X) << std::string(room->Room->RoomName());
    }
    Engine::Canvas::SetDensity(0);
}

}  // namespace
}  // namespace Orvane2
