#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Battle/UnseenBattle.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Home/HudPopUps.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Alerts/Alert.h"

#include <gmock/gmock.h>

namespace Orvane2 {
namespace {

struct HudTest : HomeTest {
    std::string Text(std::string_view cell) {
        const Engine::Object* const shown = canvas->Find("TopBar")->Find(cell);
        return shown && shown->IsActive() ? shown->GetInChildren<Engine::Label>()->Text().Value() : "";
    }
    // Of the open pop-up.
    std::string PopUpText(std::string_view name) {
        Engine::Object* const found = PopUp() ? PopUp()->Find(name) : nullptr;
        return found && found->IsActive() ? found->GetInChildren<Engine::Label>()->Text().Value() : "";
    }
    Engine::Object* PopUp() {
        auto* const shown = canvas->Find("PopUps")->GetInChildren<HudPopUp>();
        return shown ? &shown->Object() : nullptr;
    }
    void TapCell(std::string_view name) {
        Tap(ScreenBounds(*canvas->Find("TopBar")->Find(name)).Center());
        world.Steps(3, 0.02);
    }
    void TapInPopUp(std::string_view name) {
        ASSERT_TRUE(PopUp());
        world.Steps(2, 0.02);
        Tap(ScreenBounds(*PopUp()->Find(name)).Center());
    }
    void TapDrone(int index) {
        const auto& drones = PopUp()->GetInChildren<DronePanelListController>()->allCells;
        Tap(ScreenBounds(*drones.at(static_cast<size_t>(index))).Center());
        world.Steps(2, 0.02);
    }
    // Waits for the alert that asks, and answers it.
    void Agree() {
        TenvoEngine::SimpleAlert* alert = nullptr;
        ASSERT_TRUE(Becomes([&] { return (alert = world.FindFirst<TenvoEngine::SimpleAlert>()) && alert->IsShown(); }));
        alert->HideWithAnswer(true);
        world.Steps(2, 0.02);
    }
    // The gift of the day, fetched on another device.
    void EarnKorrin() {
        SharedModel::PurchaseCatalogRequest gift;
        gift.Argument = 1;
        ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(gift).IsSuccess());
        ASSERT_TRUE(Becomes([&] { return Record().TotalKorrin() >= 10; }));
    }
    // A chart table, whose drone sets to work.
    void Build() {
        const SharedModel::RoomDesign& table = *SharedModel::RoomDesign::FindById(3);
        Pointer(Engine::InputEvent::Kind::PointerMove, {1900, 1060});
        Deeds::BuyRoom(table, table.UpgradeCostParseObject());
        world.Steps(20, 0.02);
        Tap((PlaceOfCell(2, 4) + PlaceOfCell(3, 5)) / 2.0f);
        ASSERT_TRUE(Becomes([] { return Selection::Picked() != nullptr; }));
        Selection::Pick(nullptr);
        world.Steps(12, 0.1);
    }
    void Look(const std::string& name, int width = 1280, int height = 720) {
        for (int i = 0; i < 2; ++i) SavePicture(name, width, height);
        EXPECT_EQ(FaultsOf(*canvas->Find("Hud")), "") << name;
        const Engine::Object& said = *canvas->Find("ChatStrip/LastLine");
        for (const char* const group : {"Buttons/Harbour", "Buttons/Battles"}) {
            const Engine::Rectangle line = ScreenBounds(said), buttons = ScreenBounds(*canvas->Find(group));
            const bool isApart = glm::any(glm::greaterThanEqual(line.Min(), buttons.Max())) ||
                                 glm::any(glm::greaterThanEqual(buttons.Min(), line.Max()));
            EXPECT_TRUE(isApart || !said.IsActive()) << name << ": the line of chat lies over " << group;
        }
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2, 0.02);
    }
};

TEST_F(HudTest, OreFliesToTheStoreAndItsNumberIsThereAtOnce) {
    ComeHome("newcomer");
    RoomEntity& drum = Room("Quarry Drum");
    PassTime(4 * 3600);
    ASSERT_TRUE(Becomes([&] { return drum.ResourceObject() != nullptr; }));
    world.Steps(10, 0.1);
    const std::string before = Text("Mineral");
    Tap(PlaceOf(drum.ResourceObject()->WorldPosition()));
    EXPECT_NE(Text("Mineral"), before);
    EXPECT_EQ(Text("Mineral"), SharedModel::NumberHelper::ToFormattedString(Record().TotalMinerals(), true));
    world.Steps(35, 1.0 / 60);
    SavePicture("drops-on-their-way", 1920, 1080);
}

TEST_F(HudTest, APhoneShowsTheLastWordsFromTheStart) {
    Engine::Canvas::SetScreen({844, 390});
    Engine::Canvas::SetDensity(160);
    ComeHome("newcomer");
    const Engine::Label& words = *canvas->Find("ChatStrip/LastLine/What")->Get<Engine::Label>();
    EXPECT_TRUE(Becomes([&] { return !words.Text().Value().empty(); }));
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
}

TEST_F(HudTest, TheEdgeOfTheScreenTellsHowThingsStand) {
    ComeHome("newcomer");
    EXPECT_EQ(Text("Gas"), "2k");
    EXPECT_EQ(Text("Crew"), "5/6");
    EXPECT_EQ(Text("Evasion"), "0%");
    EXPECT_EQ(Text("Research") + Text("Ftl") + Text("Fleet") + Text("Repair") + Text("Immunity") + Text("Next"), "");
    Look("hud-newcomer");
    Look("hud-tablet", 1024, 768);
    Look("hud-square", 1000, 1000);
    Look("hud-wide", 1680, 720);

    DataController::Instance()->User()->UserName = "<color=red>Wick";
    Record().ImmunityDate = Core::Clock::UtcNow().AddSeconds(3730);
    Record().Hp = Record().FullHp() - 100;
    Record().UpdateDate = Core::Clock::UtcNow();
    Build();
    const Engine::Label& name = *canvas->Find("Player/Texts/Name")->Get<Engine::Label>();
    EXPECT_GT(name.Layout().Size().x, Engine::TextLayout::PreferredWidth("color=red", name.Style()));
    EXPECT_THAT(Text("Immunity"), testing::StartsWith("01:02:0"));
    EXPECT_THAT(Text("Repair"), testing::MatchesRegex("6m [0-9]+s"));
    TapCell("Repair");
    EXPECT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); })) << "for how much it is done now";
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.1);
    EXPECT_EQ(Text("Next"), "Chart Table");
    Engine::Canvas::SetUnsafeMargins({47, 21, 47, 0});
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 390;
    Look("hud-phone", 844, 390);
    Engine::Canvas::SetUnsafeMargins({0, 0, 0, 0});
}

TEST_F(HudTest, AStoreIsFilledForKorrinAndEmptiedRoomsFillIt) {
    ComeHome("newcomer");
    EarnKorrin();
    server.PassTime(3600);
    Restart();
    TapCell("Mineral");
    EXPECT_EQ(PopUpText("Title"), "Ore");
    TapCell("Gas");
    EXPECT_EQ(PopUpText("Title"), "Gas");
    Look("hud-gas");
    EXPECT_LE(ScreenBounds(*PopUp()).Max().x, PlaceOf("Corner", {0, 0}).x) << "its buttons would look out";
    const int gas = Record().TotalGas(), korrin = Record().TotalKorrin();
    TapInPopUp("Collect");
    ASSERT_TRUE(Becomes([&] { return Record().TotalGas() > gas; }));
    TapInPopUp("Fill");
    Agree();
    ASSERT_TRUE(Becomes([&] { return Record().TotalKorrin() < korrin; }));
    EXPECT_GE(Record().TotalGas(), Record().TotalGasStorage());
    world.Steps(2, 0.02);
    EXPECT_EQ(PopUpText("Fill"), "");
    Record().GasOvItem()->Quantity = 900'000;  // as after a layout with fewer stores
    Record().RaiseVersion();
    EXPECT_TRUE(Becomes([&] { return PopUpText("Count").starts_with("900000/"); })) << "all of it";
    EXPECT_EQ(Text("Gas"), SharedModel::NumberHelper::ToFormattedString(Record().GasCapacity(), true))
        << "no more than fits";
    TapCell("Gas");
    EXPECT_FALSE(PopUp());
    Restart();
    EXPECT_GE(Record().TotalGas(), Record().TotalGasStorage());
}

TEST_F(HudTest, ASmallShipHasOneDroneWhoseWorkIsFound) {
    ComeHome("newcomer");
    Build();
    TapCell("Drones/Icon");
    EXPECT_TRUE(canvas->GetAllInChildren<DroneListCell>()[1]->buyDroneCostUIController->Object().IsActive());
    TapDrone(1);
    ASSERT_TRUE(world.FindFirst<TenvoEngine::Hint>());
    EXPECT_EQ(world.FindFirst<TenvoEngine::Hint>()->Text->Text(), "From ship level 3");
    Look("hud-drones");
    const auto place = [&] { return PlaceOf(Room("Chart Table").Object().WorldPosition()); };
    const auto before = place();
    Tap(PlaceOf("DroneListCell/Drone"));
    world.Steps(20, 0.05);
    EXPECT_NE(place(), before);
    EXPECT_TRUE(PopUp());
    EXPECT_FALSE(Selection::Picked()) << "it is only shown";
}

TEST_F(HudTest, ABiggerShipHasRoomForMoreDrones) {
    ComeHome("captain");
    world.Steps(15, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();  // somebody asks whether we like it here
    world.Steps(10, 0.1);
    const int drones = Record().GetTotalDroneCount();
    TapCell("Drones/Icon");
    TapDrone(drones);
    Agree();
    ASSERT_TRUE(Becomes([&] { return Record().GetTotalDroneCount() == drones + 1; }));
    EXPECT_EQ(SharedModel::ResearchDesign::GetCurrentDroneCount(), drones + 1);
}

TEST_F(HudTest, AgreeingToADroneThatAnotherDeviceHasBoughtBuysNoOther) {
    ComeHome("admiral");
    const int drones = Record().GetTotalDroneCount();
    Deeds::BuyDrone();
    EXPECT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey())
                    .Ask(SharedModel::ResearchConstructionDroneRequest())
                    .IsSuccess());
    EXPECT_TRUE(Becomes([&] { return Record().GetTotalDroneCount() == drones + 1; }));
    Agree();
    Wait(ListShipLayout());  // it is answered after the others
    EXPECT_EQ(Record().GetTotalDroneCount(), drones + 1);
}

TEST_F(HudTest, WhatABattleLeftOfTheHullIsRepaired) {
    ComeHome("admiral");
    for (int i = 0; i < 20 && Record().Hp == Record().FullHp(); ++i) {  // some come home unharmed
        Wait(FightUnseen(server));
        world.Steps(12, 0.1);
    }
    ASSERT_LT(Record().Hp, Record().FullHp());
    TenvoEngine::AlertController::HideAllAlerts();  // what the battle brought
    world.Steps(10, 0.05);
    TapCell("Hull");
    EXPECT_THAT(PopUpText("Count"), testing::StartsWith(std::to_string(static_cast<int>(Record().Hp)) + "/"));
    Look("hud-hull");
    TapInPopUp("Restore");
    if (Deeds::RepairOffer().Korrin) Agree();
    EXPECT_EQ(Record().Hp, Record().FullHp());
    world.Steps(20, 0.1);
    EXPECT_EQ(Record().Hp, Record().FullHp());
    EXPECT_EQ(PopUpText("Restore") + Text("Repair"), "");
}

TEST_F(HudTest, ResearchIsHurriedFromItsCell) {
    constexpr int MoreDrones = 10021;
    ComeHome("admiral");
    const int korrin = Record().TotalKorrin();
    ASSERT_TRUE(Wait(AddResearch(MoreDrones, {}, false)).IsSuccess);
    world.Steps(12, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.1);
    TapCell("Research");
    EXPECT_EQ(PopUpText("What"), "Builder Drones Lv1");
    Look("hud-researching");
    TapInPopUp("Rush");
    Agree();
    ASSERT_TRUE(Becomes([] { return !SharedModel::ResearchManager::GetFirstResearchingResearch(); }));
    EXPECT_LT(Record().TotalKorrin(), korrin);
    EXPECT_EQ(PopUpText("What"), "");
}

TEST(StatePanelCellTest, InABattleItShowsWhatIsLeft) {
    Engine::TestWorld world;
    SharedModel::InstallDesigns<SharedModel::ShipDesign>(R"({"1":{"Id":1,"Hp":20}})");
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(R"({"1":{"Id":1,"RoomType":6,"Capacity":8}})");
    const auto ship = std::make_shared<SharedModel::Ship>();
    ship->ShipDesignId = 1;
    const auto layout = Engine::Template::Parse(R"({"Use":"Home/StateCell","Name":"Cell"})", "test");
    const auto text = [&](StateType type) {
        auto& cell = layout->Instantiate<StatePanelCell>();
        cell.stateType = type;
        cell.isBattle = true;
        cell.UpdateModel(ship);
        return cell.Object().IsActive() ? cell.valueText->Text().Value() : "";
    };
    ship->Hp = 1250;
    EXPECT_EQ(text(StateType::HP), "12.5");
    EXPECT_EQ(text(StateType::EVASION), "0%");
    EXPECT_EQ(text(StateType::SHIELD) + text(StateType::POWER), "") << "without such rooms there is nothing to show";
}

TEST(StatePanelCellTest, AtHomeEnginesEvadeAsTheyWillInABattle) {
    SharedModel::InstallDesigns<SharedModel::ShipDesign>(R"({"1":{"Id":1,"Rows":1,"Columns":4,"Mask":"1111"}})");
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(
        R"({"1":{"Id":1,"RoomType":3,"Rows":1,"Columns":2,"Tags":"engine","Capacity":10,"MaxSystemPower":2}})");
    SharedModel::InstallDesigns<SharedModel::RoomComboDesign>(
        R"({"1":{"Id":1,"RoomTag1":"engine","RoomTag2":"space","DirectionType":3,"ActivationType":1,"BonusType":2,"BonusValue":50}})");
    SharedModel::InstallDesigns<SharedModel::CharacterStatDesign>(
        R"({"11":{"Id":11,"RangeType":1,"ValuePerPoint":1,"MaximumRange":100}})");
    const auto ship = SharedModel::MakeShip();
    ship->ActiveLayout()->ShipDesignId = 1;
    SharedModel::GamePlayer player;
    player.BattleShipDetail = std::make_shared<SharedModel::BattleShipDetail>();
    player.BattleShipDetail->Ship = ship;
    for (const int column : {0, 2}) {
        SharedModel::Room& engine = SharedModel::PlaceRoom(*ship, column + 1, 1, 0, column);
        engine.AssignedPower = 2;
        engine.GamePlayer = &player;
    }
    const auto stoker = std::make_shared<SharedModel::Character>();
    stoker->Id = 5, stoker->EngineeringPoint = 30, stoker->CurrentHp = 1;
    ship->Characters = SharedModel::MakeList<SharedModel::Character>();
    ship->Characters->push_back(stoker);
    ship->FindRoomLayout(1)->CharacterLayouts.Set(5, std::make_shared<SharedModel::CharacterLayout>());
    ship->GetRoom(1)->YourBothCurrentTargetCharacters.Set(5, stoker.get());
    ship->RoomsWithHp = ship->Rooms;
    EXPECT_EQ(ship->TotalEvadePercentage(), 44);
    EXPECT_EQ(EvasionAtFullPower(*ship), 44);
}

TEST_F(HudTest, EveryCellHasItsPopUp) {
    ComeHome("admiral");
    const SharedModel::RoomDesign& council = *SharedModel::RoomDesign::FindById(18);
    Room("Parcel Office").Room->RoomDesignId = council.Id;
    world.Steps(15, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();  // somebody asks whether we like it here
    world.Steps(10, 0.1);
    for (const char* const cell : {"Power", "Shield", "Korrin", "Crew", "Research", "Ftl", "Fleet"}) {
        TapCell(cell);
        ASSERT_TRUE(PopUp()) << cell;
        Look(std::string("hud-") + cell);
    }
    Tap({900, 900});
    EXPECT_FALSE(PopUp());

    SharedModel::ORVUser& user = Player();
    user.Alliance = std::make_shared<SharedModel::Alliance>();
    user.AllianceId = user.Alliance->Id = 7;
    user.AllianceMembership = SharedModel::AllianceMembership::Ensign;
    SharedModel::Character& lent = *(*Record().Characters)[3];
    lent.DeploymentDate = Core::Clock::UtcNow();
    TapCell("Fleet");
    EXPECT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); })) << "no such fleet";
    TenvoEngine::AlertController::DismissAllAlerts();
    Look("hud-fleet-crew");

    // On a phone a long list scrolls.
    TapCell("Crew");
    Engine::Canvas::SetUnsafeMargins({47, 21, 47, 0});
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 390;
    Look("hud-phone-crew", 844, 390);
    Engine::Canvas::SetUnsafeMargins({0, 0, 0, 0});
}

}  // namespace
}  // namespace Orvane2
