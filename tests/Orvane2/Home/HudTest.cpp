#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Home/HudPopUps.h"
#include "Orvane2/Home/RoomActions.h"
#include "Orvane2/Home/ShipActions.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/Alert.h"
#include "TenvoEngine/LookFaults.h"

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
        world.Steps(2, 0.02);
        Tap(ScreenBounds(*PopUp()->Find(name)).Center());
    }
    // Waits for the alert that asks, and answers it.
    void Agree() {
        TenvoEngine::SimpleAlert* alert = nullptr;
        ASSERT_TRUE(Becomes([&] { return (alert = world.FindFirst<TenvoEngine::SimpleAlert>()) && alert->IsShown(); }));
        alert->HideWithAnswer(true);
        world.Steps(2, 0.02);
    }
    template <class T>
    T Wait(Engine::Operation<T> asked) {
        EXPECT_TRUE(Becomes([&] { return asked.IsComplete(); }));
        return asked.await_resume();
    }
    // A new member of a fleet is given some.
    void EarnKorrin() {
        constexpr int NotAlone = 71;
        const auto fleets = Wait(SearchAlliances("", 0, 20));
        ASSERT_TRUE(fleets.IsSuccess);
        for (const auto& fleet : fleets.Response->Alliances)
            if (Wait(JoinAlliance(fleet->Id)).IsSuccess) break;
        ASSERT_TRUE(Wait(CollectAchievement(NotAlone)).IsSuccess);
        world.Steps(2, 0.02);
        ASSERT_EQ(Record().TotalKorrin(), 10);
    }
    void Look(const std::string& name, int width = 1280, int height = 720) {
        for (int i = 0; i < 2; ++i) SavePicture(name, width, height);
        EXPECT_EQ(TenvoEngine::FaultsOf(*canvas->Find("Hud")), "") << name;
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2, 0.02);
    }
};

TEST_F(HudTest, TheEdgeOfTheScreenTellsHowThingsStand) {
    ComeHome("captain");
    EXPECT_EQ(Text("Gas"), "24k");
    EXPECT_EQ(Text("Crew"), "15/15");
    EXPECT_EQ(Text("Ftl"), "") << "it has no hyperspace core";
    EXPECT_EQ(Text("Repair") + Text("Immunity") + Text("Next"), "");
    Look("hud-captain");

    DataController::Instance()->User()->UserName = "<color=red>Wick";
    Record().ImmunityDate = Core::Clock::UtcNow().AddSeconds(3725.5);
    Record().Hp = 600;
    Record().UpdateDate = Core::Clock::UtcNow();
    Record().RaiseVersion();
    Home::StartRoomUpgrade(Room("Chart Table").RoomId, *Room("Chart Table").RoomDesign()->UpgradedRoomDesigns()[0], {}, false);
    world.Steps(12, 0.1);
    EXPECT_EQ(canvas->Find("Player/Texts/Name")->Get<Engine::Label>()->Layout().Size().x,
              Engine::TextLayout::PreferredWidth(Engine::AsTyped("<color=red>Wick"),
                                                 canvas->Find("Player/Texts/Name")->Get<Engine::Label>()->Style()));
    EXPECT_THAT(Text("Immunity"), testing::StartsWith("01:02:0"));
    EXPECT_NE(Text("Repair"), "");
    EXPECT_NE(Text("Next"), "");
    Engine::Canvas::SetUnsafeMargins({47, 21, 47, 0});
    Engine::Canvas::SetDensity(160);
    Look("hud-phone", 844, 390);
    Engine::Canvas::SetUnsafeMargins({0, 0, 0, 0});
    Engine::Canvas::SetDensity(0);
}

TEST_F(HudTest, AStoreIsFilledForKorrinAndEmptiedRoomsFillIt) {
    ComeHome("newcomer");
    EarnKorrin();
    TapCell("Mineral");
    EXPECT_EQ(PopUpText("Title"), "Mineral");
    TapCell("Gas");
    EXPECT_EQ(PopUpText("Title"), "Gas");
    Look("hud-gas");
    const int gas = Record().TotalGas();
    TapInPopUp("Collect");
    ASSERT_TRUE(Becomes([&] { return Record().TotalGas() > gas; }));
    TapInPopUp("Fill");
    Agree();
    ASSERT_TRUE(Becomes([&] { return Record().TotalKorrin() < 10; }));
    EXPECT_EQ(Record().TotalGas(), Record().TotalGasStorage());
    world.Steps(2, 0.02);
    EXPECT_EQ(PopUpText("Fill"), "");
    TapCell("Gas");
    EXPECT_FALSE(PopUp());
    Restart();
    EXPECT_EQ(Record().TotalGas(), Record().TotalGasStorage());
}

TEST_F(HudTest, ADroneIsBoughtAndItsWorkIsHurried) {
    ComeHome("captain");
    const RoomEntity& table = Room("Chart Table");
    const SharedModel::RoomDesign& next = *table.RoomDesign()->UpgradedRoomDesigns()[0];
    Wait(Home::StartRoomUpgrade(table.RoomId, next, next.UpgradeCostParseObject(), false));
    const int drones = SharedModel::ResearchDesign::GetCurrentDroneCount();
    TapCell("Drones/Icon");
    Look("hud-drones");
    auto& list = *PopUp()->GetInChildren<DronePanelListController>();
    Tap(ScreenBounds(*list.allCells[static_cast<size_t>(drones)]).Center());
    Agree();
    ASSERT_TRUE(Becomes([&] { return SharedModel::ResearchDesign::GetCurrentDroneCount() == drones + 1; }));
    EXPECT_EQ(Ship().DroneEntityController()->Drones().size(), drones + 1);
    world.Steps(2, 0.02);
    Tap(PlaceOf("DroneListCell/Drone"));
    EXPECT_EQ(Selection::Picked(), &table);
    EXPECT_FALSE(PopUp());
}

TEST_F(HudTest, WhatABattleLeftOfTheHullIsRepaired) {
    ComeHome("newcomer");
    EarnKorrin();
    const auto found = Wait(MatchMaking({}));
    Wait(AcceptBattle(found.Response->Battle->Id));
    ASSERT_TRUE(Wait(FinaliseBattle(found.Response->Battle->Id, {})).IsSuccess);
    world.Steps(12, 0.1);
    ASSERT_LT(Record().Hp, Record().FullHp());
    TapCell("Hull");
    Look("hud-hull");
    TapInPopUp("Restore");
    if (Home::RepairOffer().Korrin) Agree();
    EXPECT_EQ(Record().Hp, Record().FullHp());
    world.Steps(20, 0.1);
    EXPECT_EQ(Record().Hp, Record().FullHp());
    EXPECT_EQ(PopUpText("Restore") + Text("Repair"), "");
}

TEST_F(HudTest, EveryCellHasItsPopUp) {
    ComeHome("admiral");
    const SharedModel::RoomDesign& council = *SharedModel::RoomDesign::FindById(18);
    Room("Parcel Office").Room->RoomDesignId = council.Id;
    world.Steps(12, 0.1);
    for (const char* const cell : {"Power", "Shield", "Korrin", "Crew", "Research", "Ftl", "Fleet"}) {
        TapCell(cell);
        ASSERT_TRUE(PopUp()) << cell;
        Look(std::string("hud-") + cell);
    }
    Tap({900, 900});
    EXPECT_FALSE(PopUp());
}

}  // namespace
}  // namespace Orvane2
