#include "Orvane2/Orders/AiOrderPanels.h"

#include <gmock/gmock.h>

#include "Orvane2/Battle/UnseenBattle.h"
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Orders/AiOrderEditor.h"
#include "SharedModel/Apis/AiOrderMessages.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr;

constexpr int Always = 1;

TEST(AICommandChoiceTest, AChoiceTellsItsValue) {
    SharedModel::LoadWorld(CONTENT_DIR "/designs");
    const AICommandChoice damaged = ChoiceOf(*SharedModel::ConditionType::FindById(30));
    EXPECT_EQ(damaged.Title, "Enemy Ship");
    EXPECT_EQ(damaged.SubTitle, "HP < 25%");
    EXPECT_EQ(damaged.Type, AIButtonType::EnemyShip);
    EXPECT_EQ(ChoiceOf(*SharedModel::ConditionType::FindById(Always)).Title, "Always");
    EXPECT_EQ(ChoiceOf(*SharedModel::ActionType::FindById(4)).SubTitle, "2");
}

struct AiOrdersTest : MenuTest {
    // By the button beside the room.
    void OpenOrders(std::string_view name) {
        const RoomEntity& room = Room(name);
        roomId = room.RoomId;
        Tap(PlaceOf(room));
        world.Steps(20, 0.05);
        for (const auto& label : canvas->Find("SelectionMenu/Frame")->GetAllInChildren<Engine::Label>())
            if (label->Text().Value() == "Orders") return Press(ScreenBounds(label->Object()).Center());
        ADD_FAILURE() << name << " takes no orders";
    }
    // The actions of the list, from the top.
    std::string Actions() {
        std::string actions;
        for (const SharedModel::AILayout& order : Record().FindRoomLayout(roomId)->AILayouts) {
            EXPECT_EQ(order.ActionIndex, static_cast<int>(std::ranges::count(actions, ' ')));
            actions += std::to_string(order.ActionTypeId) + " ";
        }
        return actions;
    }
    Engine::Object& Row(int index) {
        return *Panels().Find("Orders")->Get<AIMenuPanelProfileView>()->GetCellAtDataIndex(index);
    }
    Engine::Vector2 HandleOf(int row) { return ScreenBounds(*Row(row).Find("Handle")).Center(); }
    void TapIn(int row, std::string_view part) {
        Tap(ScreenBounds(*Row(row).Find(part)).Center());
        world.Steps(20, 0.05);
    }
    void Choose(std::string_view name) {
        for (const auto& choice : Panels().GetAllInChildren<AICommandEditorCellController>())
            if (choice->aiCommandTitle->Text().Value() == name) return Tap(ScreenBounds(choice->Object()).Center());
        ADD_FAILURE() << "One cannot choose " << name;
    }
    template <class Place>
    void Press(Place place) {
        Tap(place);
        world.Steps(20, 0.05);
    }
    // What the rows say they are, from the top.
    std::string Numbers() {
        std::string numbers;
        for (const auto& row : Panels().Find("Orders/Content")->GetAllInChildren<AICommandCellController>())
            numbers += row->orderTxt->Text().Value();
        return numbers;
    }
    int roomId = 0;
};

// With the normal orders the rack fires what it has.
TEST_F(AiOrdersTest, ARoomDoesInBattleWhatThePlayerWrote) {
    ComeHome("captain");
    OpenOrders("Harpoon Rack");
    const std::string before = Actions();
    Look("menu-orders", 1920, 1080);
    Press("New");
    ASSERT_TRUE(Panels().Find("AIMenuPanelEditor"));
    Look("menu-orders-when", 1920, 1080);
    Look("menu-orders-when-phone", 844, 390);
    Press("DoTab");
    EXPECT_THAT(Alert(), HasSubstr("When?"));
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.05);
    Choose("Always");
    Press("NextStep");
    Choose("Power Off");
    Look("menu-orders-do", 1920, 1080);
    Press("NextStep");
    Look("menu-orders-ready", 1920, 1080);
    Look("menu-orders-ready-phone", 844, 390);
    Press("Give");
    EXPECT_EQ(Actions(), before + "2 ");

    const int last = static_cast<int>(Record().FindRoomLayout(roomId)->AILayouts.size()) - 1;
    const Engine::Vector2 from = HandleOf(last), to = HandleOf(0);
    Drag(from, to - from, 12);
    EXPECT_EQ(Actions(), "2 " + before);
    EXPECT_EQ(Numbers(), std::string("123456789", static_cast<size_t>(last) + 1));
    Look("menu-orders-moved", 1280, 720);

    Wait(FightUnseen(server));
    const auto used = RearmDataModel::GetRearmDataModelForRoomId(Record(), roomId);
    EXPECT_EQ(used ? used->MissingQuantity() : 0, 0);
    Restart();
    EXPECT_EQ(Actions(), "2 " + before);
}

TEST_F(AiOrdersTest, OrdersAreMovedDeletedAndCopied) {
    ComeHome("captain");
    OpenOrders("Harpoon Rack");
    Tap(ScreenBounds(*Row(1).Find("Do")).Center());
    Press("ReadyTab");  // before the list has found its size
    Press("Give");
    const std::string before = Actions(), first = before.substr(0, before.find(' ') + 1);
    TapIn(0, "Handle");
    Look("menu-orders-phone", 844, 390);
    TapIn(1, "Handle");
    const std::string moved = Actions();
    EXPECT_NE(moved, before);
    TapIn(1, "Delete");
    EXPECT_THAT(Alert(), HasSubstr("Delete this order?"));
    Answer("Confirm");
    EXPECT_EQ(Actions() + first, before.substr(first.size()) + first);

    EXPECT_FALSE(Panels().Find("Paste")->IsActive());
    Press("Copy");
    EXPECT_EQ(TextOf("Copy/Text"), "Copied");
    EXPECT_FALSE(Panels().Find("Paste")->IsActive());
    const std::string copied = Actions();
    CloseAll();
    OpenOrders("Gull Loft");
    Press("Paste");
    EXPECT_EQ(Actions(), copied);
    EXPECT_EQ(TextOf("Paste/Text"), "Pasted");
    world.Steps(20, 0.05);
    Restart();
    EXPECT_EQ(Actions(), copied);
}

TEST_F(AiOrdersTest, WhatIsMeantIsFoundAgainWhenAnotherDeviceDeletesOrdersMeanwhile) {
    ComeHome("captain");
    OpenOrders("Harpoon Rack");
    const OrdersOwner rack{AIEditTarget::Room, roomId};
    while (!OrdersOf(rack)->empty()) RemoveOrder(rack, 0);
    for (const int action : {1, 43, 53, 21, 1}) AddOrder(rack, Always, action);
    world.Steps(20, 0.05);
    const auto deleteFirstElsewhere = [&] {
        EXPECT_TRUE(Becomes([&] { return DataController::ChangesUnderWay[roomId] == 0; }));
        const std::string before = Actions();
        SharedModel::DeleteRoomActionRequest request;
        request.RoomId = roomId;
        EXPECT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(request).IsSuccess());
        EXPECT_TRUE(Becomes([&] { return Actions() != before; }));
        world.Steps(20, 0.05);
    };
    TapIn(0, "Delete");
    deleteFirstElsewhere();
    Answer("Confirm");
    EXPECT_EQ(Actions(), "43 53 21 1 ") << "it is gone, and the last one only says the same";
    TapIn(1, "Do");
    deleteFirstElsewhere();
    Choose("Power Off");
    Press("ReadyTab");
    Press("Give");
    EXPECT_EQ(Actions(), "2 21 1 ");
    TapIn(2, "Delete");
    deleteFirstElsewhere();
    Answer("Confirm");
    EXPECT_EQ(Actions(), "21 ");
}

TEST_F(AiOrdersTest, ARoomMayLeaveTheShipWhileItGetsOrders) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("captain");
    const int rack = Room("Harpoon Rack").RoomId;
    const auto place = Record().ActiveLayout()->RoomLayouts().Get(rack);
    for (const char* const touched : {"New", "Copy", "Do", "Handle"}) {
        OpenRoomAiMenuPanel(rack);
        world.Steps(20, 0.05);
        TapIn(0, "Handle");
        Engine::Object* const inRow = Row(1).Find(touched);
        const Engine::Vector2 at = ScreenBounds(inRow ? *inRow : PartOf(Panels(), touched)).Center();
        Pointer(Kind::PointerDown, at);
        Engine::World::Post([=, this] { Record().RemoveRoomLayout(rack), Record().RaiseVersion(); });
        Pointer(Kind::PointerUp, at);  // in the same frame
        world.Steps(20, 0.05);
        EXPECT_FALSE(Panels().GetInChildren<AIMenuPanelProfile>()) << touched;
        Record().AddRoomLayout(place);
    }
}

TEST_F(AiOrdersTest, WithoutAChartTableRoomsKeepTheirHabitsAndCrewTheirOrders) {
    ComeHome("newcomer");
    OpenRoomAiMenuPanel(Room("Signal Lamp").RoomId);
    world.Steps(20, 0.05);
    EXPECT_TRUE(Panels().Find("Locked")->IsActive());
    EXPECT_FALSE(Panels().Find("New")->IsActive());
    Look("menu-orders-locked", 1280, 720);
    Look("menu-orders-locked-phone", 844, 390);
    const OrdersOwner cook{AIEditTarget::Character, Record().GetCharacterLayouts()[0]->Id};
    const SharedModel::AILayout last = OrdersOf(cook)->back();
    const size_t before = OrdersOf(cook)->size();
    RemoveOrder(cook, static_cast<int>(before) - 1);
    AddOrder(cook, last.ConditionTypeId, last.ActionTypeId);
    world.Steps(20, 0.05);
    Restart();
    EXPECT_EQ(OrdersOf(cook)->size(), before);
}

TEST_F(AiOrdersTest, CrewKeepWhatTheyAreTold) {
    ComeHome("captain");
    const auto crew = Record().GetCharacterLayouts();
    const OrdersOwner cook{AIEditTarget::Character, crew[0]->Id}, runner{AIEditTarget::Character, crew[1]->Id};
    const auto actions = [](const OrdersOwner& owner) {
        std::vector<int> actions;
        for (const SharedModel::AILayout& order : *OrdersOf(owner)) {
            EXPECT_EQ(order.ActionIndex, static_cast<int>(actions.size()));
            actions.push_back(order.ActionTypeId);
        }
        return actions;
    };
    std::vector<int> expected = actions(cook);
    AddOrder(cook, Always, expected.back());
    MoveOrder(cook, static_cast<int>(expected.size()), 0);
    RemoveOrder(cook, 1);
    CopyOrders(cook, runner);
    expected.front() = expected.back();
    EXPECT_EQ(actions(cook), expected);
    EXPECT_EQ(actions(runner), expected);
    world.Steps(20, 0.05);
    Restart();
    EXPECT_EQ(actions(cook), expected);
    EXPECT_EQ(actions(runner), expected);
}

// What the server refuses is undone, also where other changes are on their way.
TEST_F(AiOrdersTest, OrdersAreThoseOfTheServer) {
    ComeHome("captain");
    roomId = Room("Harpoon Rack").RoomId;
    const std::string before = Actions();
    Record().FindRoomLayout(roomId)->AILayouts.clear();
    RemoveOrder({AIEditTarget::Room, roomId}, 99);
    EXPECT_THAT(Alert(), HasSubstr("This order cannot be given."));
    EXPECT_TRUE(Becomes([&] { return Actions() == before; }));
}

TEST_F(AiOrdersTest, TheAnswerToOneSetsBackNoLaterOnes) {
    ComeHome("admiral");
    const OrdersOwner owner{AIEditTarget::Room, Room("Wheelhouse").RoomId};
    const size_t before = OrdersOf(owner)->size(), added = 10;
    for (size_t i = 0; i < added; ++i) AddOrder(owner, Always, 4);
    size_t fewest = before + added;
    EXPECT_TRUE(Becomes([&] {
        fewest = std::min(fewest, OrdersOf(owner)->size());
        return DataController::ChangesUnderWay[owner.Id] == 0;
    }));
    EXPECT_EQ(fewest, before + added);
}

TEST_F(AiOrdersTest, WhatCanBeOrderedDependsOnWhoShallDoIt) {
    ComeHome("captain");
    const auto can = [](const OrdersOwner& owner, int conditionId, std::string_view action) {
        const auto actions = ActionsFor(owner, *SharedModel::ConditionType::FindById(conditionId));
        return std::ranges::count(actions, action, [](const auto* one) { return one->ActionTypeName.Value(); }) == 1;
    };
    constexpr int OurRoomBurns = 55, EnemyRoomBurns = 65;
    const OrdersOwner rack{AIEditTarget::Room, Room("Harpoon Rack").RoomId},
        garden{AIEditTarget::Room, Room("Greenhouse").RoomId},
        member{AIEditTarget::Character, Record().GetCharacterLayouts()[0]->Id};
    const struct {
        const OrdersOwner& Owner;
        int Condition;
        const char* Action;
        bool Can;
    } cases[] = {
        {rack, Always, "Target Shields", true},
        {rack, Always, "Help in Our Shields", false},
        {rack, Always, "Power Off", true},
        {garden, Always, "Target Shields", false},
        {rack, EnemyRoomBurns, "Target That Room", true},
        {rack, OurRoomBurns, "Target That Room", false},
        {member, OurRoomBurns, "Target That Room", true},
        {member, Always, "Target That Room", false},
        {member, Always, "Help in Our Shields", true},
        {member, Always, "Power Off", false},
    };
    for (const auto& [owner, condition, action, expected] : cases)
        EXPECT_EQ(can(owner, condition, action), expected) << owner.Name() << " " << action;

    OpenCharacterAiMenuPanel(member.Id);
    world.Steps(20, 0.05);
    Look("menu-orders-crew", 1280, 720);
}

}  // namespace
}  // namespace Orvane2
