#include "Orvane2/Armory/ArmoryPanels.h"

#include <gmock/gmock.h>

#include "Orvane2/Armory/ArmoryOrders.h"
#include "Orvane2/Armory/RearmPanel.h"
#include "Orvane2/Battle/UnseenBattle.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Deeds/ArmoryModels.h"
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using SharedModel::AmmoLayout;

constexpr int TinHerring = 301, PepperHerring = 302, Gull = 401;  // 15, 15 and 60 seconds to build

TEST(AmmoDataModelTest, TheTimeOfTheQueueBelongsToItsKindsFromTheLastOneOn) {
    SharedModel::LoadWorld(CONTENT_DIR "/designs");
    AmmoLayout ammo;
    ammo.AmmoManufacture.AddItemReward(TinHerring, 2).AddItemReward(PepperHerring, 1).AddItemReward(Gull, 1);
    ammo.PreviousAmmoManufacture = ammo.AmmoManufacture;
    ammo.Ammo.AddItemReward(TinHerring, 3);
    ammo.AmmoUsed.AddItemReward(303, 4);
    ammo.ManufactureStartAt = SharedModel::DateTimeHelper::UtcNow().AddSeconds(-9.5);
    ammo.ManufactureEndAt = ammo.ManufactureStartAt->AddSeconds(105);

    const auto models = AmmoDataModel::ParseAmmoLayout(ammo);
    ASSERT_EQ(models.size(), 4);
    const AmmoDataModel &tin = models.At(TinHerring), &used = models.At(303);
    EXPECT_EQ(tin.TotalAmmoQueue(), 5);
    EXPECT_EQ(tin.RemainBuildTime, 20);
    EXPECT_NEAR(tin.BuildProgressPercentage, 20.5 / 30, 0.02);
    EXPECT_EQ(models.At(PepperHerring).RemainBuildTime, 15);
    EXPECT_EQ(models.At(Gull).BuildProgressPercentage, 1);
    EXPECT_EQ(used.UsedAmmoQuantity, 4);
    EXPECT_EQ(used.RemainBuildTime, 0);
}

struct ArmoryTest : MenuTest {
    void OpenArmory(std::string_view room) {
        _roomId = Room(room).RoomId;
        OpenArmoryMenuPanel(_roomId);
        world.Steps(20, 0.02);
        Wait(ListActiveLeagueSeasons());  // whatever was asked before is answered now
    }
    // As the server knows it: a tap does not change the record.
    int Ordered(int design) { return Record().GetRoomLayout(_roomId)->AmmoLayout->GetTotalAmmoObject(design).count; }
    std::string Shown(std::string_view kind) { return TextOf(Button(kind, "Quantity")); }
    void WaitForOrders() {
        const Engine::Routine sending = ArmoryOrders::OfScene().SendNow();
        EXPECT_TRUE(Becomes([&] { return !sending.IsRunning(); }));
    }
    // Of the kind whose name begins so.
    std::string Button(std::string_view kind, std::string_view name) {
        for (const auto& slot : canvas->GetAllInChildren<ArmorySlotViewController>())
            if (slot->ammoTitle->Text().Value().starts_with(kind)) {
                slot->Object().Name = std::string(kind);
                return std::string(kind) + "/" + std::string(name);
            }
        throw std::runtime_error("There is no " + std::string(kind));
    }
    int _roomId = 0;
};

// The first tap is sent at once, the others together; the server knows all of them in the end.
TEST_F(ArmoryTest, WhatIsTappedIsOrderedAndPaid) {
    ComeHome("captain");
    OpenArmory("Harpoon Rack");
    SavePicture("menu-armory", 1920, 1080);
    const int before = Ordered(TinHerring), minerals = Record().TotalMinerals();
    Tap(Button("Tin", "Add"));
    EXPECT_TRUE(TenvoEngine::AlertController::IsAlertShown());  // the room is full
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);
    for (int i = 0; i < 4; ++i) Tap(Button("Tin", "Remove"));
    EXPECT_EQ(Shown("Tin"), std::to_string(before - 4));  // at once
    EXPECT_TRUE(Becomes([&] { return Ordered(TinHerring) == before - 4; }));

    const int pepper = Ordered(PepperHerring), owned = std::exchange(Record().MineralOvItem()->Quantity, 5);
    Tap(Button("Pepper", "Add"));
    EXPECT_THAT(Alert(), testing::HasSubstr("Not enough for that"));
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);
    EXPECT_EQ(Shown("Pepper"), std::to_string(pepper));  // what is not paid for is not ordered
    Record().MineralOvItem()->Quantity = owned;

    for (int i = 0; i < 3; ++i) Tap(Button("Pepper", "Add"));
    Tap(Button("Pepper", "Remove"));
    Tap(Button("Tin", "Remove"));
    Tap(Button("Pepper", "Add"));
    Tap(Button("Tin", "Add"));
    SavePicture("menu-armory-building", 1920, 1080);
    WaitForOrders();
    Restart();
    EXPECT_EQ(Ordered(TinHerring), before - 4);
    EXPECT_EQ(Ordered(PepperHerring), pepper + 3);
    EXPECT_EQ(Record().TotalMinerals(), minerals + 4 * 10 - 3 * 15);
}

TEST_F(ArmoryTest, ARackWhoseConstructionWasJustCalledOffElsewhereIsNotChosen) {
    ComeHome("captain");
    OpenArmory("Harpoon Rack");
    DropdownDataModel gone;
    gone.TargetId = -1;
    Panels().GetInChildren<ArmoryMenuPanel>()->UpdateSelectionItem(gone);
    world.Steps(20, 0.05);
    EXPECT_TRUE(GameScreen::Current()->HasMenuPanelOpen());
}

TEST_F(ArmoryTest, WhoeverLeavesHomeHasOrderedEverything) {
    ComeHome("captain");
    OpenArmory("Harpoon Rack");
    Look("menu-armory-small-phone", 740, 360);
    Look("menu-armory-smaller-phone", 667, 375);
    Engine::Canvas::SetScreen({667, 375}), Engine::Canvas::SetDensity(160), world.Steps(2);
    EXPECT_LT(ScreenBounds(PartOf(Panels(), "Chevron")).Max().x, ScreenBounds(PartOf(Panels(), "Owned")).X);
    Engine::Canvas::SetScreen({1920, 1080}), Engine::Canvas::SetDensity(0), world.Steps(2);
    EXPECT_TRUE(PartOf(Panels(), "Arrows").IsActive());
    CloseAll();
    Record().ActiveLayout()->RoomLayouts().Erase(Room("Gull Loft").RoomId);
    OpenArmory("Harpoon Rack");
    EXPECT_FALSE(PartOf(Panels(), "Arrows").IsActive()) << "there is no other armory left";
    const int before = Ordered(TinHerring);
    for (int i = 0; i < 3; ++i) Tap(Button("Tin", "Remove"));
    const Engine::Handle<MainSceneController> home = MainSceneController::Instance();
    home->LoadNextScene("MainScene");
    ASSERT_TRUE(Becomes([&] { return !home; }));
    EXPECT_EQ(Ordered(TinHerring), before - 3);
}

TEST_F(ArmoryTest, OnlyTheFirstRushOfADayIsFree) {
    ComeHome("captain");
    OpenArmory("Gull Loft");
    SavePicture("menu-armory-crafts", 1920, 1080);
    Look("menu-armory-phone", 844, 390);
    Tap(Button("Little", "Picture"));
    world.Steps(20, 0.02);
    SavePicture("menu-armory-info", 1920, 1080);
    Tap("ArmoryInfoPanel/Close");
    world.Steps(40, 0.02);
    const auto orderGulls = [&] {
        for (int i = 0; i < 6; ++i) Tap(Button("Little", "Remove"));
        WaitForOrders();
        for (int i = 0; i < 6; ++i) Tap(Button("Little", "Add"));
        WaitForOrders();
    };
    orderGulls();
    ASSERT_GT(Deeds::AmmoTimeRemaining(_roomId), 200);
    EXPECT_EQ(Deeds::AmmoRushCost(_roomId), 0);
    EXPECT_EQ(Deeds::AmmoRushCost(_roomId), 0);  // to look does not use it up
    Tap("Building/Rush");
    EXPECT_TRUE(Ship().GetRoomEntity(_roomId)->Object().Find("Rush")) << "its light";
    EXPECT_EQ(Deeds::AmmoTimeRemaining(_roomId), 0);
    Wait(ListActiveLeagueSeasons());                  // it is answered after the rush
    EXPECT_EQ(Deeds::AmmoTimeRemaining(_roomId), 0);  // the server agrees

    orderGulls();
    const int price = Deeds::AmmoRushCost(_roomId), korrin = Record().TotalKorrin();
    EXPECT_GT(price, 0);
    Tap("Building/Rush");
    EXPECT_TRUE(Becomes([&] { return Record().TotalKorrin() == korrin - price; }));

    // Whoever waits sees on the list how far the whole order is, and in the armory how far what is left of it.
    orderGulls();
    MainSceneUIController::Instance()->OpenMenuPanel<RearmMenuPanel>();
    world.Steps(20, 0.05);
    const double whole = Deeds::AmmoTimeRemaining(_roomId);
    const auto expectBarsOf = [&](double seconds) {
        world.Steps(25, 0.05);
        const double left = Deeds::AmmoTimeRemaining(_roomId),
                     queued = Record().GetRoomLayout(_roomId)->AmmoLayout->TotalBuildTime();
        EXPECT_NEAR(PartOf(Panels(), Button("Little", "Progress")).Get<Engine::Image>()->FillAmount(),
                    1 - left / queued, 0.05);
        for (const auto& row : canvas->GetAllInChildren<RearmCellController>())
            if (row->Data().RoomId == _roomId) EXPECT_NEAR(row->progressBar->FillAmount(), 1 - left / seconds, 0.05);
    };
    PassTime(130);
    expectBarsOf(whole);
    for (const auto& slot : canvas->GetAllInChildren<ArmorySlotViewController>())
        if (slot->ammoTitle->Text().Value().starts_with("Little")) slot->OnRemoveAmmoClicked();
    WaitForOrders();
    expectBarsOf(whole - 60);  // what is called off was never done
}

TEST_F(ArmoryTest, AfterABattleTheShipIsRearmed) {
    ComeHome("captain");
    _roomId = Room("Harpoon Rack").RoomId;
    Wait(FightUnseen(server));
    world.Steps(5, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    const auto missing = [&](int roomId) {
        const auto row = RearmDataModel::GetRearmDataModelForRoomId(Record(), roomId);
        return row ? row->MissingQuantity() : 0;
    };
    ASSERT_GT(missing(_roomId), 0);
    OpenArmory("Harpoon Rack");
    for (const auto& slot : canvas->GetAllInChildren<ArmorySlotViewController>())
        EXPECT_THAT(slot->quantityText->Text().Value(), testing::Not(testing::HasSubstr("/")));
    CloseAll();
    SavePicture("home-rearm", 1280, 720);
    Engine::Canvas::SetScreen({768, 1024});
    world.Steps(2, 0.02);
    EXPECT_LT(ScreenBounds(PartOf(*canvas, "MissionsButton")).Max().x, ScreenBounds(PartOf(*canvas, "RearmButton")).X);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2, 0.02);
    Tap("RearmButton");
    world.Steps(20, 0.02);
    SavePicture("menu-rearm", 1920, 1080);
    auto& list = *PartOf(Panels(), "Rooms").Get<Engine::ScrollView>();
    Drag(ScreenBounds(PartOf(Panels(), "Kinds")).Center(), {0, 100});
    EXPECT_LT(list.NormalizedPosition().y, 0.9f) << "a finger on the ammunition moves the list, too";
    list.StopMovement(), list.SetNormalizedPosition({0, 1});
    const int sling = Room("Comet Sling").RoomId;
    ASSERT_GT(missing(sling), 0);
    for (const auto& row : Panels().GetAllInChildren<RearmCellController>())
        if (row->Data().RoomId == sling)
            for (int tap = 0; tap < 2; ++tap) Tap(ScreenBounds(*row->Object().Find("Rearm")).Center());
    EXPECT_TRUE(Becomes([&] { return missing(sling) == 0; }));
    Wait(ListActiveLeagueSeasons());  // whatever else was asked is answered now
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "a quick hand has ordered it once";
    Tap("RearmMenuPanel/All");
    EXPECT_EQ(missing(_roomId), 0);
    EXPECT_GT(Deeds::AmmoTimeRemaining(_roomId), 0);
    world.Steps(30, 0.05);
    SavePicture("menu-rearm-building", 1920, 1080);
    Restart();
    EXPECT_EQ(missing(_roomId), 0);
    EXPECT_GT(Deeds::AmmoTimeRemaining(_roomId), 0);
    EXPECT_FALSE(canvas->Find("RearmButton")->IsActive()) << "all of it is ordered";
}

TEST_F(ArmoryTest, ThePurseIsTrueWhereAnotherDeviceHasRearmedFirst) {
    ComeHome("captain");
    Wait(FightUnseen(server));
    world.Steps(5, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    LocalServer::TestPlayer tablet(server, GetDeviceKey());
    ASSERT_TRUE(tablet.Ask(SharedModel::RearmAllAmmoRequest()).IsSuccess());
    Deeds::RearmAllRooms();
    EXPECT_THAT(Alert(), testing::HasSubstr("Nothing to rearm"));
    const int minerals = tablet.Ask(SharedModel::GetCompleteCurrentUserRequest()).User->Ship->TotalMinerals();
    EXPECT_TRUE(Becomes([&] { return Record().TotalMinerals() == minerals; })) << Record().TotalMinerals();
}

}  // namespace
}  // namespace Orvane2
