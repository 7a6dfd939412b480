#include "Orvane2/Battle/RoomCells.h"

#include "Engine/Effects/Particles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/AmmoShelf.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Battle/DisplayOptions.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/GraphicsController.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {
namespace {

struct RoomCellsTest : BattleTest {
    // The first cell whose room is like that.
    template <class Condition>
    RoomCell& CellOf(Condition condition) {
        for (const auto& cell : canvas->GetAllInChildren<RoomCell>())
            if (condition(cell->Room())) return *cell;
        throw std::runtime_error("There is no such cell");
    }
    RoomCell& Weapon() {
        return CellOf([](const SharedModel::Room& room) {
            return room.CategoryType() == SharedModel::CategoryType::Weapon && room.AssignedPower > 0;
        });
    }
    void TapOn(const Engine::Object& object) {
        Tap(Engine::ScreenBounds(object).Center());
        Fight(0.2);
    }
    // A row of the display options.
    void ChooseOption(std::string_view text) {
        for (const auto& cell : canvas->GetAllInChildren<FilterOptionCell>())
            if (cell->filterOptionName->Text().Value().starts_with(text)) return TapOn(cell->Object());
        throw std::runtime_error("There is no such option");
    }
};

TEST_F(RoomCellsTest, ATapPicksARoomAndItsKeysMovePower) {
    GoToBattle("captain");
    Look("battle-rooms");
    RoomCell& cell = Weapon();
    const SharedModel::Room& room = cell.Room();
    const int power = static_cast<int>(room.AssignedPower);
    TapOn(cell.window->Object());
    EXPECT_EQ(Selection::Picked(), Scene().GetRoomEntity(room.Id));
    TapOn(*cell.keys->Find("Less"));
    EXPECT_EQ(room.AssignedPower, power - 1);
    Look("battle-rooms-picked");
    TapOn(*cell.keys->Find("More"));
    EXPECT_EQ(room.AssignedPower, power);
    TapOn(*cell.keys->Find("More"));  // it takes no more
    EXPECT_EQ(room.AssignedPower, power);
    Look("battle-rooms-phone", 844, 390);

    // A shocked room obeys when that is over; nothing is forgotten until then.
    ASSERT_GE(power, 2);
    Scene().GetRoomEntity(room.Id)->Room->EMP = 150;
    const auto& controls = *cell.Object().GetInParents<PowerControls>();
    const int free = controls.FreePower();
    TapOn(*cell.keys->Find("Less"));
    EXPECT_EQ(controls.FreePower(), free) << "nobody else gets what it still has";
    TapOn(*cell.keys->Find("More"));
    for (const auto& [key, wanted] : {std::pair("Less", power - 2), {"More", power}}) {
        for (int i = 0; i < 2; ++i) TapOn(*cell.keys->Find(key));
        Fight(2);
        EXPECT_EQ(room.AssignedPower, wanted);
    }

    int& hp = Scene().GetRoomEntity(room.Id)->Room->BattleSystemPower;
    const int before = std::exchange(hp, 50);
    EXPECT_TRUE(controls.CanStep(room, -1)) << "a hit has left it less than was ordered";
    hp = before;

    // Held, it gives up everything; a drag upwards brings it back.
    Pointer(Engine::InputEvent::Kind::PointerDown, Engine::ScreenBounds(*cell.keys->Find("Less")).Center());
    Fight(1);
    Pointer(Engine::InputEvent::Kind::PointerUp, Engine::ScreenBounds(*cell.keys->Find("Less")).Center());
    EXPECT_EQ(room.AssignedPower, 0);
    Drag(Engine::ScreenBounds(cell.window->Object()).Center(), {0, 120}, 100);
    Fight(0.2);
    EXPECT_EQ(room.AssignedPower, 0) << "a slow finger moves nothing";
    Drag(Engine::ScreenBounds(cell.window->Object()).Center(), {0, 120}, 20);
    Fight(0.2);
    EXPECT_EQ(room.AssignedPower, power);
    TapOn(cell.window->Object());
    EXPECT_EQ(Selection::Picked(), nullptr);

    // The row of lamps grows under the finger, and shrinks also where the cell goes away meanwhile.
    Pointer(Engine::InputEvent::Kind::PointerDown, Engine::ScreenBounds(cell.window->Object()).Center());
    Pointer(Engine::InputEvent::Kind::PointerMove,
            Engine::ScreenBounds(cell.window->Object()).Center() + Engine::Vector2(0, 40), 30);
    EXPECT_EQ(cell.power->Object().Placement().Scale.x, 2);
    cell.Object().SetActive(false);
    Fight(0.5);
    EXPECT_EQ(cell.power->Object().Placement().Scale.x, 1);
}

TEST_F(RoomCellsTest, EveryRoomOfALargeShipHasItsPage) {
    GoToBattle("captain");
    Engine::Object& strip = *canvas->Find("Strip");
    const auto cells = strip.GetAllInChildren<RoomCell>(true);
    const auto seen = [&] { return strip.GetAllInChildren<RoomCell>(); };
    const auto expectWhole = [&] {
        for (const auto& cell : seen())
            EXPECT_LE(Engine::ScreenBounds(cell->Object()).Max().x, Engine::ScreenBounds(strip).Max().x + 1)
                << cell->Object().Name;
    };
    ASSERT_LT(seen().size(), cells.size());
    EXPECT_FALSE(strip.Find("Up")->IsActive());
    size_t all = seen().size();
    for (int taps = 0; taps < 5 && strip.Find("Down")->IsActive(); ++taps) {
        TapOn(*strip.Find("Down"));
        expectWhole();
        all += seen().size();
    }
    EXPECT_EQ(all, cells.size());
    EXPECT_TRUE(strip.Find("Up")->IsActive());
    // A heading has a cell behind it.
    for (const auto& group : strip.GetAllInChildren<RoomCellGroup>(true)) {
        const auto& page = group->Object().Parent()->Children();
        EXPECT_LT(static_cast<size_t>(group->Object().SiblingIndex()) + 1, page.size());
    }

    // Whoever picks a room on the ship sees its page, and has its keys there.
    for (const auto& cell : {cells.front(), cells.back()}) {
        Selection::Pick(Scene().GetRoomEntity(cell->RoomId()));
        Fight(0.2);
        EXPECT_TRUE(cell->IsActive());
        EXPECT_TRUE(cell->keys->IsActive());
        expectWhole();
    }
    Look("battle-rooms-last-page");
    Look("battle-rooms-last-page-phone", 844, 390);
}

TEST_F(RoomCellsTest, ARoomThatIsUpgradedOrBrokenTakesNoOrders) {
    GoToBattle("newcomer");
    SharedModel::Room& room = *Scene().GetRoomEntity(Weapon().RoomId())->Room;
    const auto tapPicks = [&] {
        TapOn(Weapon().window->Object());
        return Selection::Picked() != nullptr;
    };
    const auto sight = [&] { return Weapon().aim->Object().Get<Engine::CanvasGroup>(); };
    room.RoomLayout->RoomLayoutStatus = SharedModel::RoomStatus::Upgrading;
    Weapon().Show(Scene().GetRoomEntity(room.Id)->Room);
    EXPECT_FALSE(tapPicks());
    EXPECT_FALSE(sight()->BlocksTouches);
    EXPECT_LT(sight()->Alpha(), 1) << "it stays there, dimmed";
    const Carriable& onShip = *Scene().GetRoomEntity(room.Id);
    EXPECT_FALSE(onShip.CanBePicked());
    Look("battle-room-upgrading");
    room.RoomLayout->RoomLayoutStatus = SharedModel::RoomStatus::Normal;
    EXPECT_TRUE(tapPicks());
    EXPECT_FALSE(tapPicks());
    const int hp = std::exchange(room.BattleSystemPower, 0);
    EXPECT_FALSE(tapPicks());
    EXPECT_FALSE(Weapon().reloadTrack->IsActive());
    room.BattleSystemPower = hp;
    room.DisableCount = 1;
    EXPECT_FALSE(tapPicks()) << "a leak stays, however well the room is repaired";
    EXPECT_FALSE(sight()->BlocksTouches);
}

TEST_F(RoomCellsTest, ACellFlashesWhenAShotHitsItsRoom) {
    GoToBattle("newcomer");
    Scene().BattleFrameHandler().Speed = 0;
    Scene().UserShip()->ShipModel()->Shield = 0;
    const RoomCell& cell = Weapon();
    SharedModel::Room& room = *Scene().GetRoomEntity(cell.RoomId())->Room;
    const auto flashes = [&] {
        for (int i = 0; i < 40 && !cell.hit->IsActive(); ++i) world.Steps(1, 1.0 / 40);
        return cell.hit->IsActive();
    };
    room.BattleSystemPower -= 20;
    EXPECT_FALSE(flashes()) << "it burns";
    SharedModel::Missile shot;
    shot.MissileDesign = SharedModel::MissileDesign::FindById(43);
    shot.MissileType = SharedModel::MissileType::TurretBullet;
    shot.FlightType = SharedModel::FlightType::Linear;
    shot.AttackingRoom = Scene().EnemyShip()->RoomEntities().front()->Room.get();
    shot.TargetRoom = &room;
    Scene().View().MissileShoot(shot);
    Scene().View().DestroyMissileEntity(shot);
    EXPECT_TRUE(flashes());
}

TEST_F(RoomCellsTest, TheGuideHearsThatTheOreLampIsPickedAlsoAboard) {
    struct Listener : Guide {
        void PlayerActionIn(std::initializer_list<Action> actions) override {
            Heard += std::ranges::count(actions, Action::HighlightPVPMineralMiningLaser);
        }
        std::ptrdiff_t Heard = 0;
    };
    GoToBattle("captain");
    RoomCell& lamp =
        CellOf([](const SharedModel::Room& room) { return room.Design().RootRoomDesignId == MiningLaser; });
    const auto listener = std::make_shared<Listener>();
    const auto guide = std::exchange(Others().Guide, listener);
    Selection::Pick(Scene().GetRoomEntity(lamp.RoomId()));
    Fight(0.2);
    EXPECT_EQ(listener->Heard, 1);
    TapOn(lamp.window->Object());
    EXPECT_EQ(listener->Heard, 1) << "it was let go of";
    TapOn(lamp.window->Object());
    EXPECT_EQ(listener->Heard, 2);
    Others().Guide = guide;
}

TEST_F(RoomCellsTest, OtherAmmunitionIsLoadedFromItsShelf) {
    GoToBattle("captain");
    RoomCell& lamp = CellOf([](const SharedModel::Room& room) { return room.Design().IsCarryingSingleAmmo(); });
    SharedModel::Room& unarmed = *Scene().GetRoomEntity(lamp.RoomId())->Room;
    unarmed.InBattleAmmo.reset();
    unarmed.RoomLayout->AmmoLayout->Ammo = {};
    Fight(0.1);
    EXPECT_TRUE(lamp.ammo->IsActive()) << "it says that it has none";

    RoomCell& cell = CellOf([](const SharedModel::Room& room) {
        return room.Design().CanEquipItems() && room.RoomLayout->AmmoLayout->Ammo.Items.size() > 1;
    });
    Selection::Pick(Scene().GetRoomEntity(cell.RoomId()));
    Fight(0.2);
    Look("battle-ammunition");
    const auto kinds = canvas->GetAllInChildren<BattleItemCellController>();
    ASSERT_GT(kinds.size(), 1u);
    for (const auto& kind : kinds) {
        TapOn(kind->Object());
        EXPECT_TRUE(kind->chosen->IsActive());
    }
    EXPECT_EQ(cell.Room().InBattleAmmo, cell.Room().RoomLayout->AmmoLayout->Ammo.Items[kinds.size() - 1].designId);
    EXPECT_TRUE(cell.ammo->IsActive());
    EXPECT_EQ(cell.ammo->iconSelected->Picture(), kinds.back()->slot->iconSelected->Picture());
    EXPECT_EQ(cell.ammo->capacityText->Text(), "/" + std::string(cell.ammo->quantityText->Text()));
    Scene().SetItemManualCommandAction(cell.RoomId(), 0);
    Fight(0.2);
    EXPECT_FALSE(cell.ammo->IsActive()) << "nothing is loaded";
    EXPECT_TRUE(canvas->Find("Shelf")->IsActive());
    TapOn(cell.aim->Object());
    EXPECT_FALSE(canvas->Find("Shelf")->IsActive()) << "it is aimed now";
}

TEST_F(RoomCellsTest, EachShockedRoomKeepsWhatWasOrderedForIt) {
    GoToBattle("admiral");
    std::vector<RoomBattleEntity*> guns;
    for (const auto& cell : canvas->GetAllInChildren<RoomCell>(true)) {
        const auto& stock = cell->Room().RoomLayout->AmmoLayout;
        if (cell->Room().Design().CanEquipItems() && stock && stock->Ammo.Items.size() > 1)
            guns.push_back(Scene().GetRoomEntity(cell->RoomId()));
    }
    ASSERT_GT(guns.size(), 1u);
    for (RoomBattleEntity* const gun : guns) {
        gun->Room->EMP = 3000;
        Selection::Pick(gun);
        Fight(0.2);
        TapOn(canvas->GetAllInChildren<BattleItemCellController>().back()->Object());
    }
    for (RoomBattleEntity* const gun : guns) {
        Selection::Pick(gun);
        Fight(0.2);
        const BattleItemCellController& last = *canvas->GetAllInChildren<BattleItemCellController>().back();
        EXPECT_TRUE(last.chosen->IsActive());
        const RoomCell& cell = *BattleActionPanelController::OnScreen()->PickedCell();
        EXPECT_EQ(cell.ammo->iconSelected->Picture(), last.slot->iconSelected->Picture());
    }
}

TEST_F(RoomCellsTest, FoldedGroupsStaySo) {
    GoToBattle("newcomer");
    RoomCell& cell = Weapon();
    const float width = cell.window->Object().Rectangle().Width;
    TapOn(*canvas->Find("Strip")->Find("Head"));
    EXPECT_LT(cell.window->Object().Rectangle().Width, width);
    EXPECT_TRUE(TenvoEngine::SaveDataConfig::CollapsiblePanelWeaponCollapse);
    EXPECT_TRUE(cell.aim->Object().IsActive());
    Look("battle-rooms-folded");
    TapOn(*canvas->Find("Strip")->Find("Head"));
    EXPECT_EQ(cell.window->Object().Rectangle().Width, width);
}

TEST_F(RoomCellsTest, MissingAirIsToldByTheGreenhouseAndByFaces) {
    GoToBattle("captain");
    Fight(1);
    const auto signs = [this](std::string_view list, std::string_view name) {
        int count = 0;
        for (const auto& image : canvas->Find(list)->GetAllInChildren<Engine::Image>())
            count += image->Object().Name == name;
        return count;
    };
    EXPECT_EQ(signs("Strip", "NoAir") + signs("People", "Trouble"), 0);
    for (RoomEntity* const room : Scene().UserShip()->RoomEntities()) {
        room->Room->Oxygen = 0;
        if (room->Room->RoomType() == SharedModel::RoomType::Oxygen) Selection::Pick(room);  // its page is shown
    }
    Fight(0.1);
    EXPECT_EQ(signs("Strip", "NoAir"), 1);
    EXPECT_GT(signs("People", "Trouble"), 1);
    SavePicture("battle-no-air", 1280, 720);
}

TEST_F(RoomCellsTest, DisplayOptionsHoldAtOnceAndInTheNextBattle) {
    GoToBattle("newcomer");
    TapOn(*canvas->Find("DisplayButton"));
    ChooseOption("Show all damage");
    ChooseOption("Show damage you chose");
    EXPECT_TRUE(TenvoEngine::SaveDataConfig::DamageLabelOff);
    EXPECT_FALSE(TenvoEngine::SaveDataConfig::DamageLabelAlways);
    const auto& crew = Scene().UserShip()->CharacterEntities();
    const auto& bar = dynamic_cast<CharacterEntityBattle&>(*crew.front()).characterHealthBar->Object();
    EXPECT_TRUE(bar.IsActive());
    ChooseOption("Bars over heads");
    EXPECT_FALSE(bar.IsActive());
    ChooseOption("Who may go where");
    Look("battle-options");
    Look("battle-options-phone", 844, 390);
    TapOn(*canvas->Find("Dim"));
    EXPECT_FALSE(canvas->Find("Options")->IsActive());
}

TEST_F(RoomCellsTest, WhatOnlyDecoratesComesAndGoesInTheMiddleOfABattle) {
    GoToBattle("captain");
    Fight(3);
    const std::vector<RoomEntity*> rooms = Scene().UserShip()->RoomEntities();
    const auto burn = [&] {
        for (int i = 0; i < 8; ++i) {
            for (size_t room = 0; room < rooms.size(); ++room)
                (room % 2 ? rooms[room]->Room->Fire : rooms[room]->Room->EMP) = 400;
            Fight(0.25);
        }
    };
    const auto inTheAir = [](const RoomEntity& room, std::string_view name) {
        return room.Object().Find(name)->Get<Engine::ParticleSystem>()->Count();
    };
    const auto expectDecoration = [&](bool isThere) {
        burn();
        EXPECT_GT(inTheAir(*rooms[1], "Fire"), 0);
        EXPECT_GT(inTheAir(*rooms[0], "Emp"), 0);
        EXPECT_EQ(inTheAir(*rooms[1], "Fire/Smoke") > 0, isThere);
        EXPECT_EQ(inTheAir(*rooms[0], "Emp/Sparks") > 0, isThere);
        EXPECT_EQ(rooms[1]->Object().Find("Fire/Glow")->Get<Engine::LightSpot>()->IsActive(), isThere);
    };
    expectDecoration(true);
    SavePicture("battle-decorated", 1280, 720);
    const auto decorate = [](bool on) {
        for (const auto flag : {GraphicToggleSettingsFlags::VFXEffect, GraphicToggleSettingsFlags::Particle})
            GraphicsController::SetGraphicToggleFlag(flag, on);
    };
    decorate(false);
    expectDecoration(false);
    SavePicture("battle-plain", 1280, 720);
    decorate(true);
    expectDecoration(true);
}

}  // namespace
}  // namespace Orvane2
