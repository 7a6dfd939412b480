#include "Orvane2/Yard/ShipLayoutPanel.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Api/TrainingOperations.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Services/Galaxy.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

struct ShipLayoutTest : MenuTest {
    Engine::Object& Part(int card, std::string_view name) {
        return *Panels().Find("Boards")->Get<ShipLayoutList>()->GetCellAtDataIndex(card)->Find(name);
    }
    void Press(int card, std::string_view button) {
        Tap(ScreenBounds(Part(card, button)).Center());
        world.Steps(20, 0.05);
    }
    void Open() {
        Draw(1280, 720);  // without a window there are no pictures
        Engine::Canvas::SetScreen({1920, 1080});
        Tap("LayoutsButton");
        world.Steps(20, 0.05);
    }
    // On a board that was locked before.
    void KeepTheShip() {
        Press(1, "Unlock");
        Answer("Confirm");
        ASSERT_TRUE(Becomes([&] { return Record().GetShipLayoutCapacity() > 0; }));
        world.Steps(20, 0.05);
        const size_t before = Record().ShipLayouts->size();
        Press(1, "Keep");
        ASSERT_TRUE(Becomes([&] { return Record().ShipLayouts->size() == before + 1; }));
        world.Steps(20, 0.05);
    }
    // Until the ship on it has been drawn.
    void DrawCard(int card) {
        for (int i = 0; i < 20 && !Part(card, "Picture").IsActive(); ++i) {
            Draw(1280, 720);
            world.Steps(20, 0.05);
        }
        Engine::Canvas::SetScreen({1920, 1080});
    }
    void Swap(int roomId, int otherId) {
        ASSERT_TRUE(Record().SwapRoomLayout(*Record().GetRoom(roomId), *Record().GetRoom(otherId)));
        Wait(SwapRoom(roomId, otherId));
    }
};

struct FromAPlanet : Galaxy {
    GalaxyViewState ViewState() override { return GalaxyViewState::Planet; }
};

TEST_F(ShipLayoutTest, ASavedLayoutComesBackAfterTheShipHasChanged) {
    ComeHome("captain");
    auto& camera = *GameScreen::Part<CameraControllerMain>();
    camera.SetZoom(0.5f);
    Open();
    EXPECT_EQ(camera.Zoom(), CameraControllerRig::WholeShip);
    EXPECT_TRUE(Part(0, "Wait").IsActive()) << "its picture is on its way";
    DrawCard(0);
    Look("menu-layouts-locked", 1280, 720);
    KeepTheShip();
    DrawCard(1);
    for (const int card : {0, 1}) {
        EXPECT_TRUE(Part(card, "Picture").IsActive()) << card;
        EXPECT_FALSE(Part(card, "Wait").IsActive()) << card;
    }
    Look("menu-layouts", 1280, 720);
    Look("menu-layouts-small-phone", 667, 375);
    CloseAll();

    const int id = Room("Greenhouse").RoomId, other = Room("Signal Lamp").RoomId;
    const int column = Record().FindRoomLayout(id)->Column, row = Record().FindRoomLayout(id)->Row;
    Swap(id, other);
    Open();
    const auto home = std::exchange(Others().Galaxy, std::make_shared<FromAPlanet>());
    Press(1, "Load");
    EXPECT_THAT(Alert(), testing::HasSubstr("Go back to your ship first."));
    Others().Galaxy = home;
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);
    LoseServer();
    Press(1, "Load");
    CloseAll();
    Open();
    Press(1, "Delete");
    Answer("Yes");
    Press(1, "Save");
    server.Start();
    EXPECT_TRUE(Becomes(
        [&] { return Record().FindRoomLayout(id)->Column == column && Record().FindRoomLayout(id)->Row == row; }));
    Answer("Confirm");
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "the plan is the ship's own by now";
    EXPECT_EQ(Record().ShipLayouts->size(), 2u);
    world.Steps(20, 0.05);
    Restart();
    EXPECT_EQ(Record().FindRoomLayout(id)->Column, column);
}

TEST_F(ShipLayoutTest, ASavedLayoutIsRenamedSavedAgainAndDeleted) {
    ComeHome("captain");
    Open();
    KeepTheShip();
    auto& name = *Part(1, "Name").Get<Engine::TextField>();
    const auto rename = [&](const std::string& text) {
        Write(name, text);
        name.OnKey(Engine::Key::Enter);
        world.Steps(20, 0.05);
    };
    rename("");
    EXPECT_THAT(Alert(), testing::HasSubstr("Choose another one."));
    EXPECT_NE(name.Value(), "");
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);
    rename("Tea time");
    Press(0, "Save");
    EXPECT_THAT(Alert(), testing::HasSubstr("This layout is your ship"));
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);

    const int id = Room("Greenhouse").RoomId, other = Room("Signal Lamp").RoomId;
    Swap(id, other);
    const int column = Record().FindRoomLayout(id)->Column;
    const auto saved = [&]() -> const SharedModel::ShipLayout& { return *Record().ShipLayouts->back(); };
    EXPECT_NE(saved().GetRoomLayout(id)->Column, column);
    Press(1, "Save");
    Answer("Cancel");
    EXPECT_NE(saved().GetRoomLayout(id)->Column, column);
    Press(1, "Save");
    Answer("Confirm");
    Wait(RefreshRoomState(id));  // it is answered after the others
    EXPECT_EQ(saved().GetRoomLayout(id)->Column, column);
    EXPECT_FALSE(Part(1, "Save").Get<Engine::Button>()->IsInteractable()) << "it is saved";
    Restart();
    EXPECT_EQ(saved().Name, "Tea time");
    EXPECT_EQ(saved().GetRoomLayout(id)->Column, column);

    const size_t before = Record().ShipLayouts->size();
    Open();
    const auto remove = [&] {
        Press(1, "Delete");
        Answer("Yes");
        Wait(RefreshRoomState(id));
    };
    remove();
    Press(1, "Keep");
    ASSERT_TRUE(Becomes([&] { return Record().ShipLayouts->size() == before; }));
    DrawCard(1);
    Look("menu-layouts-again", 1280, 720);
    EXPECT_TRUE(Part(1, "Picture").IsActive()) << "where another one was";
    remove();
    Restart();
    EXPECT_EQ(Record().ShipLayouts->size(), before - 1);

    Open();
    Press(1, "Keep");
    ASSERT_TRUE(Becomes([&] { return Record().ShipLayouts->size() == before; }));
    world.Steps(20, 0.05);
    Press(1, "Delete");
    Record().ShipLayouts->pop_back();  // another device was faster
    Answer("Yes");
    EXPECT_THAT(Alert(), testing::HasSubstr("Layout not deleted"));
}

TEST_F(ShipLayoutTest, APlanThatIsDeletedElsewhereWhileItGetsANameIsGone) {
    ComeHome("captain");
    Open();
    KeepTheShip();
    Part(1, "Name").Get<Engine::TextField>()->Select();
    Type("Tea");
    world.Steps(2);
    Record().ShipLayouts->pop_back();
    Record().RaiseVersion();
    world.Steps(20, 0.05);
    EXPECT_FALSE(Part(1, "Name").IsActive());
}

TEST_F(ShipLayoutTest, AnOldPlanPutsNobodyAshoreWithoutAWord) {
    ComeHome("admiral");
    LocalServer::TestPlayer friendly(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Lost Mittens";
    found.AllianceSpriteId = 4;
    Wait(JoinAlliance(friendly.Ask(found).Alliance->Id));
    const auto placeOf = [&](int id) {
        const auto* const place = Record().GetCharacterRoomLayout(id);
        return place ? place->Id : 0;
    };
    const auto send = [&](int id, int room) { EXPECT_TRUE(Wait(MoveCharacter(placeOf(id), room, id)).IsSuccess); };
    const int lamp = Room("Ore Lamp").RoomId, gym = Room("Drill Deck").RoomId;
    std::vector<int> crew;
    for (const auto& member : *Record().Characters)
        if (!member->IsCaptain() && placeOf(member->Id) != gym) crew.push_back(member->Id);
    const int newcomer = crew[0], trainee = crew[1], home = placeOf(newcomer), planned = placeOf(trainee);
    send(newcomer, -1);
    Wait(ResearchShipLayout({}));
    const int plan = Wait(BuyShipLayout()).Response->ShipLayout->Id;

    SharedModel::DonateCharacterRequest lend;
    const auto others = friendly.Ask(SharedModel::GetCompleteCurrentUserRequest()).User;
    for (const auto& member : *others->Ship->Characters)
        if (!member->IsCaptain()) lend.CharacterId = member->Id;
    ASSERT_TRUE(friendly.Ask(lend).IsSuccess());
    send(newcomer, home);  // before a guest takes the last bed
    ASSERT_TRUE(Wait(BorrowCharacter(lend.CharacterId)).IsSuccess);
    send(lend.CharacterId, lamp);
    send(trainee, gym);
    constexpr int SackLifting = 1;
    ASSERT_TRUE(Wait(AddTraining(trainee, SackLifting)).IsSuccess);

    Open();
    Press(1, "Load");
    const std::string told = Alert();
    EXPECT_EQ(Record().ActiveLayout()->Id, plan);
    EXPECT_EQ(placeOf(trainee), planned);
    EXPECT_TRUE(Record().GetCharacter(trainee)->IsTraining()) << "they go on with it there";
    for (const int id : {newcomer, lend.CharacterId}) {
        EXPECT_EQ(placeOf(id), 0);
        EXPECT_THAT(told, testing::HasSubstr(Record().GetCharacter(id)->FullName()));
    }
}

TEST_F(ShipLayoutTest, OneOrderUnlocksOnePlaceAndDrawsOneShip) {
    ComeHome("admiral");
    const auto places = [&] { return Record().GetShipLayoutCapacity(); };
    const auto drawings = [&] { return static_cast<int>(Record().ShipLayouts->size()); };
    const auto pressTwice = [&](int card, std::string_view button, const auto& count) {
        const int before = count();
        LoseServer();
        for (int i = 0; i < 2; ++i) {  // the second time in a panel that was opened anew
            Open();
            Press(card, button);
            if (TenvoEngine::AlertController::IsAlertShown()) Answer("Confirm");
            CloseAll();
        }
        server.Start();
        ASSERT_TRUE(Becomes([&] { return count() > before; }));
        Wait(ListShipLayout());  // it is answered after the others
        EXPECT_EQ(count(), before + 1) << button;
    };
    pressTwice(1 + places(), "Unlock", places);
    pressTwice(1 + places(), "Unlock", places);
    pressTwice(drawings(), "Keep", drawings);
}

TEST_F(ShipLayoutTest, AgreeingToAPlaceThatAnotherDeviceHasUnlockedBuysNoOther) {
    ComeHome("admiral");
    Open();
    Press(1, "Unlock");
    EXPECT_TRUE(
        LocalServer::TestPlayer(server, GetDeviceKey()).Ask(SharedModel::ResearchShipLayoutRequest()).IsSuccess());
    EXPECT_TRUE(Becomes([&] { return Record().GetShipLayoutCapacity() == 1; }));
    Answer("Confirm");
    Wait(ListShipLayout());  // it is answered after the others
    EXPECT_EQ(Record().GetShipLayoutCapacity(), 1);
}

}  // namespace
}  // namespace Orvane2
