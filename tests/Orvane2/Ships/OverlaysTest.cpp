#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Ships/BattleModules.h"
#include "Orvane2/Ships/Rooms/Doors.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomAmmoRefillUiController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomPathOverlayEffect.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Ships/ShipPictures.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

namespace Orvane2 {
namespace {

using Flag = Room3dOverlayFlag;

// The newcomer's ship with everything that can lie over its rooms, from near.
struct OverlayPictures : ShipPictures {
    OverlayPictures() {
        ship = &Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
        eye->Object().SetPosition({10, -10, -185});
        for (RoomEntity* const room : ship->RoomEntities())
            if (!room->RoomDesign()->IsSingleGrid()) rooms.push_back(room);
    }

    Engine::Handle<ShipMainEntity> ship;
    std::vector<RoomEntity*> rooms;
};

TEST_F(OverlayPictures, ShowSignsOverRooms) {
    static constexpr int sets[] = {0,
                                   Flag::AimTargetEnemyEffect,
                                   Flag::SelectionGreenHighlight,
                                   Flag::OxygenWarningIcon,
                                   Flag::UpgradableIcon,
                                   Flag::FadeOverlay,
                                   Flag::AimTargetPlayerEffect,
                                   Flag::ConstructionBanner,
                                   Flag::AimTargetIndicator,
                                   Flag::AimTargetEnemyEffect | Flag::DimAimTargetIndicator,
                                   Flag::SelectionRedHighlight};
    for (size_t i = 0; i < rooms.size(); ++i) {
        Room3dOverlay& overlay = *rooms[i]->room3dOverlay;
        overlay.SetUi(*rooms[i]->RoomDesign(),
                      Flag::RoomTitle | Flag::RoomIcon | Flag::RoomHpBar | sets[i % std::size(sets)]);
        if (i % 3 == 1) overlay.UpdateHpBar(100, rooms[i]->RoomDesign()->MaxHp());
    }
    world.Steps(40);
    SavePicture("view-overlays", 1920, 1080);
}

TEST_F(OverlayPictures, ARoomTellsItsBonusesOneAfterTheOther) {
    using enum SharedModel::BonusType;
    using enum RoomComboEffectDirection;
    const RoomEntity::Bonuses both{{DEFENSE, 12.5}, {DAMAGE, 13.5}};
    const struct {
        RoomEntity::Bonuses Totals;
        const char* Text;
    } starts[] = {{both, "12%"}, {both, "14%"}, {both, "12%"}, {{{EFFICIENCY, 0.009}}, "12%"},
                  {{}, "12%"},   {both, "14%"}};
    for (const auto& [totals, text] : starts) {
        rooms[0]->EnableComboEffect(Left, totals);
        EXPECT_EQ(rooms[0]->Object().GetInChildren<RoomComboEffectController>()->comboBonusText->Text(), text);
    }
    rooms[1]->EnableComboEffect(Right, both);
    rooms[2]->EnableComboEffect(Up, both);
    rooms[3]->EnableComboEffect(Down, {{MANUFACTURE, 8}});
    rooms[4]->StartComboShineEffect(Down, both);
    rooms[5]->StartComboAffectEffect();
    world.Steps(4);
    SavePicture("view-room-bonuses", 1920, 1080);
    rooms[0]->DisableCombo();
    EXPECT_FALSE(rooms[0]->Object().GetInChildren<RoomComboEffectController>());

    auto& once = Engine::Template::Load("Ships/Rooms/ComboInBattle")->Instantiate<RoomComboEffectController>();
    once.StartEffect({50, 50}, Up, both);
    world.Steps(15);
    once.StartEffect({50, 50}, Up, both);
    world.Steps(15);
    EXPECT_TRUE(once.Object().IsActive());
    world.Steps(10);
    EXPECT_FALSE(once.Object().IsActive());
}

TEST_F(OverlayPictures, ShowTheWayOfTheAirAndASelection) {
    auto& selection = Engine::Template::Load("Ships/Rooms/Selection")->Instantiate<RoomSelectionEffectController>();
    selection.HighlightRoomEntity(rooms.back(), RoomSelectionEffectState::Idle, FadeSpriteStyleEnum::RoomSelected);
    auto& other = Engine::Template::Load("Ships/Rooms/Selection")->Instantiate<RoomSelectionEffectController>();
    other.HighlightRoomEntity(rooms[2], RoomSelectionEffectState::Moving, FadeSpriteStyleEnum::RoomPlaceInvalid);
    auto& thin =
        Engine::Template::Load("Ships/Rooms/Oxygen")->Instantiate<OxygenOverlayController>(&rooms[1]->Object());
    thin.UpdateRoomOxygenPercentage(38);
    thin.EnablePercentageText(true);
    auto& signs =
        Engine::Template::Load("Ships/Rooms/DoorSigns")->Instantiate<DoorOverlayController>(&rooms[4]->Object());
    for (const int side : {0, 1}) {
        signs.SetSideDoor(side);
        signs.UpdateDoorStatus(side, side ? SharedModel::DoorState::Closed : SharedModel::DoorState::Auto, false);
    }
    auto& refill =
        Engine::Template::Load("Ships/Rooms/Refill")->Instantiate<RoomAmmoRefillUiController>(&rooms[5]->Object());
    refill.UpdateState(RoomButtonDisplayState::Rush);
    refill.UpdateUi("Speedup", SharedModel::OVResourceGroupExtensions::ToKorrinObject(4));
    world.Steps(20);
    const std::vector<RoomEntity*> way(rooms.begin() + 3, rooms.end());
    ship->oxygenPathEffect->ShowRoomOxygenPathEffect(way);
    world.Steps(20, 0.02);
    SavePicture("view-air", 1920, 1080);
}

// ---- Modules ----

TEST_F(OverlayPictures, ShowModulesAtWork) {
    std::vector<Engine::Handle<ModuleEntityBase>> modules;
    const auto add = [&](RoomEntity& room, int column, int designId) {
        const auto item = std::make_shared<SharedModel::Item>();
        item->ItemDesignId = designId;
        const std::string kind = GetBattleModuleTemplateByType(item->ItemDesign()->ModuleType);
        Engine::Object& slot = Engine::Object::Create("Slot", &room.Object());
        slot.SetPosition({column * 25 - room.Width() / 2 + 12.5f, -room.Height() / 2, 0});
        modules.push_back(&Engine::Template::Load(kind)->Instantiate<ModuleEntityBase>(&slot));
        modules.back()->Initialize(item, &room);
    };
    const int designs[] = {601, 603, 604, 605, 607, 608, 609, 341, 653, 659};
    for (int i = 0; i < 10; ++i) add(*rooms[static_cast<size_t>(2 + i / 2)], i % 2, designs[i]);
    modules[0]->SetHighlight(true);
    rooms[4]->Room->Fire = 100;
    dynamic_cast<ModuleEntitySprinkler&>(*modules[4]).SetRaining(true);
    world.Steps(40);
    modules[5]->Shoot();
    modules[7]->Explode();
    world.Steps(4, 0.03);
    SavePicture("view-modules", 1920, 1080);
}

// What a module shows after what happened to it in a battle.
struct ModuleTest : testing::Test {
    ModuleTest() {
        SharedModel::InstallDesigns<SharedModel::ItemDesign>(
            R"({"1":{"Id":1,"ItemType":11,"ModuleType":4,"EnhancementPoint":5},
                "2":{"Id":2,"ItemType":11,"ModuleType":5,"EnhancementPoint":1},"3":{"Id":3,"ItemType":11,"ModuleType":7},
                "4":{"Id":4,"ItemType":11,"ModuleType":4,"Flags":4096}})");
    }
    template <class T = ModuleEntityBase>
    T& Make(int designId) {
        item->ItemDesignId = designId;
        const std::string kind = GetBattleModuleTemplateByType(item->ItemDesign()->ModuleType);
        T& module = Engine::Template::Load(kind)->Instantiate<T>(&room);
        module.Initialize(item, nullptr);
        return module;
    }

    TestClient client;
    Engine::Object& room = Engine::Object::Create("Room");
    const std::shared_ptr<SharedModel::Item> item = std::make_shared<SharedModel::Item>();
};

TEST_F(ModuleTest, WhatHasHitPointsWearsOut) {
    ModuleEntityBase& sacks = Make(1);
    EXPECT_EQ(sacks.DisplayState(), 0);
    const std::pair<double, float> cases[] = {{500, 0}, {250, 2}, {0, 4}, {-10, 4}, {900, 0}};
    for (const auto& [hp, state] : cases) {
        sacks.TakeDamage(hp);
        EXPECT_EQ(sacks.DisplayState(), state) << hp;
    }
    EXPECT_EQ(Make(4).DisplayState(), 4);
}

TEST_F(ModuleTest, ASprinklerRainsUntilTheFireInItsRoomIsOut) {
    auto& pipe = Make<ModuleEntitySprinkler>(2);
    auto& view = Engine::Object::Create("Room").Add<RoomEntity>();
    view.Room = std::make_shared<SharedModel::Room>();
    pipe.Initialize(item, &view);
    view.Room->Fire = 100;
    client.World.Steps(1);
    EXPECT_FALSE(pipe.waterEffect->IsPlaying()) << "the battle tells when";
    for (const int fire : {100, 0}) {
        view.Room->Fire = fire;
        pipe.SetRaining(true);
        EXPECT_TRUE(pipe.waterEffect->IsPlaying());
        client.World.Steps(5);
        EXPECT_EQ(pipe.waterEffect->IsPlaying(), fire > 0);
    }
}

TEST_F(ModuleTest, ABombArrivesAndGoesWithItsExplosion) {
    const Engine::Handle<ModuleEntityExplosive> bomb = &Make<ModuleEntityExplosive>(3);
    EXPECT_FALSE(bomb->model->Object().IsActive());
    EXPECT_EQ(bomb->Object().Placement().Position.y, 40);
    client.World.Steps(16);
    EXPECT_TRUE(bomb->model->Object().IsActive());
    client.World.Steps(21);
    EXPECT_EQ(bomb->Object().Placement().Position.y, 0);
    bomb->Explode();
    client.World.Steps(19);
    EXPECT_TRUE(bomb);
    client.World.Steps(3);
    EXPECT_FALSE(bomb);
}

// ---- What signs show ----

struct OverlayTest : testing::Test {
    OverlayTest() {
        room.Id = 1;
        room.Columns = room.Rows = 2;
        room.RoomShortName = "Galley";
        room.Level = 3;
        room.MaxSystemPower = 4;
    }
    bool IsShown(std::string_view part) { return overlay.Object().Find(part)->IsActive(); }
    size_t Lit() {
        return static_cast<size_t>(
            std::ranges::count_if(overlay.roomHpBar->Children(), [&](const std::unique_ptr<Engine::Object>& lamp) {
                return lamp->IsActive() &&
                       lamp->Get<Engine::Image>()->Color() == overlay.divisionBarSpriteController->powerColor;
            }));
    }

    TestClient client;
    SharedModel::RoomDesign room;
    Engine::Object& place = Engine::Template::Parse(R"({"Name": "Room", "Size": [50, 50]})", "test")->Instantiate();
    Room3dOverlay& overlay = Engine::Template::Load("Ships/Rooms/Overlay")->Instantiate<Room3dOverlay>(&place);
};

TEST_F(OverlayTest, WhatStaysInTheSetKeepsWhatItWasTold) {
    overlay.SetUi(room, Flag::RoomTitle | Flag::RoomHpBar | Flag::FadeOverlay);
    EXPECT_EQ(overlay.roomTitle->Text(), "Galley:3");
    EXPECT_EQ(Lit(), 4u);
    overlay.UpdateHpBar(200, 400);
    EXPECT_EQ(Lit(), 2u);
    overlay.AddUi(room, Flag::UpgradableIcon);
    overlay.RemoveUi(room, Flag::FadeOverlay);
    EXPECT_EQ(Lit(), 2u);
    EXPECT_TRUE(IsShown("Upgrade"));
    EXPECT_FALSE(IsShown("Cover"));

    SharedModel::RoomDesign better = room;
    better.MaxSystemPower = 5;
    overlay.SetUi(better, overlay.Flags());
    client.World.Steps(20);  // they are lit one by one
    EXPECT_EQ(Lit(), 5u);
}

TEST_F(OverlayTest, ACardTellsTheHitPointsOfRoomsWithAShortName) {
    const auto looks = Engine::Template::Parse(R"({
        "Name":"Card", "RoomUI":{"roomName":"Text","barUIController":"Lamps"},
        "Children":[{"Name":"Text","Label":{}},
                    {"Name":"Lamps","DivisionBarUIController":{"barUIContainer":"Lamps","barUICell":"Rooms/Lamp"}}]})",
                                               "card");
    RoomUI& card = looks->Instantiate<RoomUI>(&place);
    card.UpdateProfileView(room);
    EXPECT_EQ(card.roomName->Text(), "Galley");
    EXPECT_TRUE(card.barUIController->IsActive());
    room.RoomName = "Bulwark Lv3", room.RoomShortName = "";
    card.UpdateProfileView(room);
    EXPECT_EQ(card.roomName->Text(), "");
    EXPECT_FALSE(card.barUIController->IsActive());
}

TEST_F(OverlayTest, SmallRoomsAndTrapsHaveFewerSigns) {
    constexpr int All = 0xFFF;
    overlay.SetUi(room, All);
    for (const char* const part : {"Title", "Icon", "Banner", "Upgrade", "Breath"}) EXPECT_TRUE(IsShown(part)) << part;
    SharedModel::RoomDesign trap = room;
    trap.RoomType = SharedModel::RoomType::Trap;
    overlay.SetUi(trap, All);
    for (const char* const part : {"Title", "Upgrade"}) EXPECT_FALSE(IsShown(part)) << part;
    SharedModel::RoomDesign small = room;
    small.Columns = small.Rows = 1;
    overlay.SetUi(small, All);
    for (const char* const part : {"Title", "Icon", "Banner"}) EXPECT_FALSE(IsShown(part)) << part;
    EXPECT_TRUE(IsShown("Upgrade"));
}

TEST_F(OverlayTest, OneFrameServesBothWaysOfAiming) {
    const auto frames = [&] { return place.GetAllInChildren<RoomBattleAimTargetEffect>(); };
    overlay.AddUi(room, Flag::AimTargetEnemyEffect);
    overlay.AddUi(room, Flag::AimTargetPlayerEffect);
    ASSERT_EQ(frames().size(), 1u);
    overlay.AddUi(room, Flag::DimAimTargetIndicator);
    client.World.Steps(3);
    EXPECT_FLOAT_EQ(frames().front()->frameSelection->Color().A, frames().front()->dimColor.A);
    overlay.RemoveUi(room, Flag::AimTargetEnemyEffect | Flag::AimTargetPlayerEffect);
    EXPECT_TRUE(frames().empty());

    overlay.AddUi(room, Flag::SelectionRedHighlight);
    ASSERT_EQ(frames().size(), 1u);
    EXPECT_NE(frames().front()->frameSelection->Color(), frames().front()->normalColor) << "not that of an aim";
    overlay.RemoveUi(room, Flag::SelectionRedHighlight);
    EXPECT_TRUE(frames().empty());
}

TEST_F(OverlayTest, TheRefillButtonTellsOfTaps) {
    auto& refill = Engine::Template::Load("Ships/Rooms/Refill")->Instantiate<RoomAmmoRefillUiController>(&place);
    EXPECT_FALSE(refill.button->IsActive());
    refill.UpdateState(RoomButtonDisplayState::AmmoRefill);
    int taps = 0;
    refill.ClickAction.Add([&] { ++taps; });
    refill.button->Get<Engine::Button>()->Clicked();
    EXPECT_EQ(taps, 1);
    refill.UpdateState(RoomButtonDisplayState::None);
    EXPECT_FALSE(refill.button->IsActive());
}

TEST_F(OverlayTest, AirThatRunsOutTintsTheRoomAndAWarningComesOnce) {
    auto& air = Engine::Template::Load("Ships/Rooms/Oxygen")->Instantiate<OxygenOverlayController>(&place);
    air.UpdateRoomOxygenPercentage(25);
    EXPECT_EQ(air.oxygenPercentage->Text(), "25%");
    EXPECT_FLOAT_EQ(air.oxygenOverlayEffect->Color().A, 0.375f);
    air.UpdateRoomOxygenPercentage(0);
    EXPECT_TRUE(air.oxygenOverlayEffect->Object().IsActive());
    air.AnimatePingPongTransparent();
    client.World.Steps(5);
    air.AnimatePingPongTransparent();
    client.World.Steps(11);
    EXPECT_NEAR(air.oxygenOverlayEffect->Color().A, 0.85f, 0.05f);
    client.World.Steps(12);
    EXPECT_FALSE(air.oxygenOverlayEffect->Object().IsActive());
}

}  // namespace
}  // namespace Orvane2
