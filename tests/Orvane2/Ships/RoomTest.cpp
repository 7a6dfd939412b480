#include "Orvane2/Ships/Rooms/RoomMainEntity.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomAmmoRefillUiController.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Research.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {
namespace {

using SharedModel::RoomStatus;
using testing::HasSubstr, testing::IsEmpty;

// A ship at home with one room after another.
struct RoomTest : ApiTest {
    static constexpr int Mine = 1, BetterMine = 2, Study = 3, Forge = 4, Sling = 5, Store = 6, Bridge = 7, Well = 8,
                         Shot = 6;

    RoomTest() {
        SharedModel::InstallDesigns<SharedModel::ShipDesign>(
            R"({"1":{"Id":1,"Rows":4,"Columns":8,"MineralCapacity":1000,"Mask":"11111111111111111111111111111111"}})");
        SharedModel::InstallDesigns<SharedModel::ItemDesign>(
            R"({"2":{"Id":2,"ItemType":2},"3":{"Id":3,"ItemType":1,"ItemSpace":1,"Rank":1},
                "6":{"Id":6,"ItemType":3,"MissileDesignId":8,"ItemSpace":2,"BuildTime":45001}})");
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"Rows":2,"Columns":2,"ManufactureType":1,"ManufactureRate":10,"ManufactureCapacity":5000},
                "2":{"Id":2,"Rows":2,"Columns":3,"ManufactureType":1,"ManufactureRate":20,"ManufactureCapacity":5000,
                     "UpgradeFromRoomDesignId":1,"ConstructionTime":60,"PriceString":"mineral:300"},
                "3":{"Id":3,"RoomType":14,"Rows":2,"Columns":2,"Level":1},
                "4":{"Id":4,"RoomType":35,"Rows":2,"Columns":2,"ManufactureType":3,"Capacity":10},
                "5":{"Id":5,"RoomType":35,"Rows":2,"Columns":2,"MissileDesignId":8,"Capacity":10},
                "6":{"Id":6,"RoomType":7,"Rows":2,"Columns":2,"ManufactureType":1,"Capacity":1000},
                "7":{"Id":7,"RoomType":2,"Rows":2,"Columns":2,"ManufactureType":1,"ManufactureRate":10,
                     "ManufactureCapacity":5000},
                "8":{"Id":8,"Rows":2,"Columns":2,"ManufactureType":7,"ManufactureRate":0.1,"Capacity":10}})");
        client.Data->User()->BoostEndDate = {};
        minerals = &SharedModel::AddItem(Record(), 1, SharedModel::Constant::MINERAL_ITEM_DESIGN_ID, 100);
    }

    SharedModel::Ship& Record() { return *client.Data->Ship(); }
    RoomMainEntity& Show(int designId) {
        record = &SharedModel::PlaceRoom(Record(), 5, designId, 0, 0);
        record->ManufactureStartDate = Core::Clock::UtcNow().AddSeconds(-30);
        Engine::Object& scene = Engine::Object::Create("Scene");
        ship = &CreateShipByType(ShipEntityType::Main, client.Data->Ship(), scene);
        client.World.Steps(2);
        return dynamic_cast<RoomMainEntity&>(*ship->GetRoomEntity(5));
    }
    void Build(RoomStatus status, double seconds) {
        Record().SetRoomLayoutStatus(5, status, Core::Clock::UtcNow().AddSeconds(seconds));
        record->RaiseVersion();
        client.World.Steps(2);
    }

    void Tap(const Engine::Object& thing) {
        Engine::Canvas::SetScreen({1000, 1000});
        Engine::Camera& eye = Engine::Object::Create("Eye").Add<Engine::Camera>();
        eye.Object().SetPosition({0, 0, -300});
        client.World.Steps(1);
        for (const auto kind : {Engine::InputEvent::Kind::PointerDown, Engine::InputEvent::Kind::PointerUp}) {
            Engine::InputEvent event;
            event.What = kind;
            event.Place = Engine::Vector2(eye.WorldToScreenPoint(thing.WorldPosition()));
            Engine::Input::Feed(event);
            client.World.Steps(1, 0.01);
        }
    }
    // Units that take half a day each.
    void Order(int count) {
        SharedModel::AmmoLayout& ammo = *record->RoomLayout->AmmoLayout;
        ammo.AddManufactureAmmo(Shot, count);
        ammo.AddPreviousManufactureAmmo(Shot, count);
        ammo.ManufactureStartAt = Core::Clock::UtcNow();
        ammo.ManufactureEndAt = ammo.ManufactureStartAt->AddSeconds(count * 45001);
        Record().RaiseVersion();
        client.World.Steps(2);
    }

    SharedModel::Item* minerals;
    SharedModel::Room* record;
    Engine::Handle<ShipBaseEntity> ship;
};

TEST_F(RoomTest, AnUpgradeCountsDownAndEndsInTheNewRoom) {
    RoomMainEntity& room = Show(Mine);
    struct Listener : Engine::Entity, TenvoEngine::INotification {
        TenvoEngine::NotificationType Types[1] = {TenvoEngine::NotificationType::RoomConstructionEnd};
        int Heard = 0;
        std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override { return Types; }
        void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { ++Heard; }
    } listener;
    TenvoEngine::NotificationController::Instance()->RegisterNotification(listener);

    record->UpgradeRoomDesignId = BetterMine;
    Build(RoomStatus::Upgrading, 45);
    EXPECT_TRUE(room.timeStamp->IsActive());
    EXPECT_THAT(room.timeStamp->timeText->Text().Value(), HasSubstr("s"));
    EXPECT_FLOAT_EQ(room.Width(), 50);
    EXPECT_THAT(server.Asked(), IsEmpty());

    Build(RoomStatus::Upgrading, 0.01);
    EXPECT_TRUE(client.World.StepUntil([&] { return listener.Heard && !server.Asked().empty(); }));
    EXPECT_THAT(server.Asked().front(), HasSubstr("RefreshRoomState"));
    EXPECT_FALSE(room.timeStamp->IsActive());
    EXPECT_EQ(record->RoomDesignId, BetterMine);
    EXPECT_FLOAT_EQ(room.Width(), 75);
    EXPECT_EQ(ship->gridEntity->GetGridCell(2, 0)->RoomEntity, &room);
}

TEST_F(RoomTest, AnUpgradeEndsInItsTimeAlsoWhereTheServerDoesNotAnswer) {
    RoomMainEntity& room = Show(Mine);
    const auto held = server.Hold();
    record->UpgradeRoomDesignId = BetterMine;
    Build(RoomStatus::Upgrading, -1);
    EXPECT_FALSE(room.ConstructingState());
    EXPECT_EQ(record->RoomDesignId, BetterMine);
}

TEST_F(RoomTest, WhatARoomMadeIsCollectedByATouch) {
    RoomMainEntity& room = Show(Mine);
    EXPECT_FALSE(room.ResourceObject());
    room.SetSelected(true);
    client.World.Steps(20);
    EXPECT_FALSE(room.ResourceObject());
    room.SetSelected(false);
    client.World.Steps(20);
    ASSERT_TRUE(room.ResourceObject());

    Tap(room.resourceItem->Object());
    EXPECT_FALSE(room.ResourceObject());
    EXPECT_GE(minerals->Quantity, 400);
    client.World.Steps(1);
    EXPECT_THAT(room.collectFeedback->Object().GetInChildren<Engine::Label>()->Text().Value(), HasSubstr("+3"));
    EXPECT_TRUE(client.World.StepUntil([&] { return !server.Asked().empty(); }));
    EXPECT_THAT(server.Asked().front(), HasSubstr("CollectResources"));
    client.World.Steps(50);
    EXPECT_FALSE(room.ResourceObject());  // the next comes after a while
}

TEST_F(RoomTest, AFullStoreSaysSoAndARefusalGivesBack) {
    RoomMainEntity& room = Show(Mine);
    const int owned = std::exchange(minerals->Quantity, Record().MineralCapacity());
    client.World.Steps(20);
    const auto start = record->ManufactureStartDate;
    Tap(room.resourceItem->Object());
    client.World.Steps(1);
    EXPECT_EQ(room.collectFeedback->Object().GetInChildren<Engine::Label>()->Text(), "Full");
    EXPECT_EQ(minerals->Quantity, Record().MineralCapacity());
    EXPECT_EQ(record->ManufactureStartDate, start) << "what the room has made waits";
    EXPECT_TRUE(room.ResourceObject());

    client.World.Steps(5);  // the sack has shaken its head
    minerals->Quantity = owned;
    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"Not now."})"});
    Tap(room.resourceItem->Object());
    EXPECT_GT(minerals->Quantity, owned);
    EXPECT_TRUE(client.World.StepUntil([&] { return record->ManufactureStartDate == start; }));
    EXPECT_EQ(minerals->Quantity, owned);
}

TEST_F(RoomTest, ASackIsAsLargeHoweverMuchItHolds) {
    RoomMainEntity& room = Show(Mine);
    client.World.Steps(20);
    const auto size = [&] { return room.resourceItem->Object().Placement().Scale.x; };
    EXPECT_FLOAT_EQ(size(), 2);
    record->Manufactured = 5000;
    client.World.Steps(400);
    EXPECT_FLOAT_EQ(size(), 2);
    ship->Object().SetActive(false);
    ship->Object().SetActive(true);
    client.World.Steps(20);
    EXPECT_FLOAT_EQ(size(), 2);
    Tap(room.resourceItem->Object());
    client.World.Steps(400);
    EXPECT_FLOAT_EQ(size(), 2);
}

TEST_F(RoomTest, ASackIsTappedOnceAndKeepsItsSize) {
    ItemResourceEntity& sack = *Show(Mine).resourceItem;
    sack.Reset();
    sack.SetQuantity(100);
    EXPECT_EQ(sack.Object().Placement().Scale, Engine::Vector3(2));
    const int owned = std::exchange(minerals->Quantity, Record().MineralCapacity());
    sack.OnAnimateObjectTapped();  // it shakes its head
    minerals->Quantity = owned;
    sack.OnAnimateObjectTapped();
    EXPECT_EQ(minerals->Quantity, owned);
    sack.Reset();
    sack.OnAnimateObjectTapped();
    EXPECT_GT(minerals->Quantity, owned);
}

TEST_F(RoomTest, WhatTheServerRefusesToCollectComesBackAlone) {
    Show(Mine);
    client.World.Steps(20);
    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"Not now."})"});
    const auto start = record->ManufactureStartDate;
    const int owned = minerals->Quantity;
    dynamic_cast<ShipMainEntity&>(*ship).CollectAllResources(false, true);
    EXPECT_GT(minerals->Quantity, owned);
    minerals->Quantity += 7;  // from somewhere else
    EXPECT_TRUE(client.World.StepUntil([&] { return record->ManufactureStartDate == start; }));
    EXPECT_EQ(minerals->Quantity, owned + 7);
    EXPECT_THAT(server.Asked().front(), HasSubstr("CollectAllRoomResources"));
}

TEST_F(RoomTest, FromTheBridgeAllIsCollectedWithOneRequest) {
    RoomMainEntity& room = Show(Bridge);
    client.World.Steps(20);
    ASSERT_TRUE(room.ResourceObject());
    Tap(room.resourceItem->Object());
    EXPECT_FALSE(room.ResourceObject());
    EXPECT_TRUE(client.World.StepUntil([&] { return !server.Asked().empty(); }));
    EXPECT_THAT(server.Asked().front(), HasSubstr("CollectAllRoomResources"));
    EXPECT_EQ(minerals->Quantity, 100);
}

TEST_F(RoomTest, WhoeverCollectsOneKindAlsoHasThatOfTheBridge) {
    const RoomMainEntity& room = Show(Bridge);
    client.World.Steps(20);
    ASSERT_TRUE(room.ResourceObject());
    dynamic_cast<ShipMainEntity&>(*ship).CollectAllResources(SharedModel::ResourceType::Mineral, false);
    EXPECT_FALSE(room.ResourceObject());
    EXPECT_GT(minerals->Quantity, 100);
}

TEST_F(RoomTest, AStoreIsAsFullAsTheStock) {
    RoomMainEntity& room = Show(Store);
    const Engine::Object& heap = *room.builder->Model()->Find("fill1");
    EXPECT_FLOAT_EQ(heap.Placement().Scale.y, 0.05f);
    minerals->Quantity = 1500;
    minerals->RaiseVersion();
    client.World.Steps(2);
    EXPECT_FLOAT_EQ(heap.Placement().Scale.y, 0.75f);
}

TEST_F(RoomTest, WhatFillsByItselfTellsHowMuchThereIsUntilItIsFull) {
    RoomMainEntity& room = Show(Well);
    EXPECT_TRUE(room.progressBarUi->IsActive());
    EXPECT_EQ(room.progressBarUi->progressValueTxt->Text(), "3/10");
    Selection::Pick(&room);
    record->RefillRoomLocally();
    room.CheckRoomResources();
    EXPECT_FALSE(room.progressBarUi->IsActive()) << "also while it is picked";
}

TEST_F(RoomTest, TheStudyShowsResearchAndEndsIt) {
    SharedModel::InstallDesigns<SharedModel::ResearchDesign>(
        R"({"1":{"Id":1,"ResearchTime":100,"RequiredLabLevel":1},
            "2":{"Id":2,"RequiredLabLevel":1,"AvailabilityMask":1}})");
    const auto research = std::make_shared<SharedModel::Research>();
    research->Id = research->ResearchDesignId = 1;
    research->ResearchState = SharedModel::ResearchState::Researching;
    research->ResearchStartDate = Core::Clock::UtcNow().AddSeconds(-98);
    Record().Researches = SharedModel::MakeList<SharedModel::Research>();
    Record().Researches->push_back(research);
    RoomMainEntity& room = Show(Study);
    const RoomWarningOverlayUi& banner = *room.roomWarningBannerOverlayUi;
    EXPECT_TRUE(banner.IsActive());
    EXPECT_EQ(banner.warningText->Text(), "Studying");
    research->ResearchStartDate = Core::Clock::UtcNow().AddSeconds(-101);
    client.World.Steps(12);
    EXPECT_FALSE(banner.IsActive());
    EXPECT_EQ(research->ResearchState, SharedModel::ResearchState::Completed);
    Selection::Pick(&room);
    Selection::Pick(nullptr);
    EXPECT_TRUE(banner.IsActive()) << "it calls for the next one";
}

TEST_F(RoomTest, OrderedAmmunitionIsCountedDownAndAnEmptyRoomAsksForSome) {
    RoomMainEntity& room = Show(Forge);
    const RoomWarningOverlayUi& banner = *room.roomWarningBannerOverlayUi;
    EXPECT_EQ(banner.warningText->Text(), "Refill");
    EXPECT_FALSE(room.progressBarUi->IsActive());
    Order(2);
    EXPECT_EQ(banner.warningText->Text(), "Filling");
    EXPECT_EQ(room.progressBarUi->progressTimeTxt->Text(), "25:00:01");
    const auto& price = *room.roomAmmoRefillUiController->Object().Find("Price/Cost/Amount");
    EXPECT_EQ(price.Get<Engine::Label>()->Text(), "FREE") << "once a day";
    for (auto* const time :
         {&record->RoomLayout->AmmoLayout->ManufactureStartAt, &record->RoomLayout->AmmoLayout->ManufactureEndAt})
        *time = (*time)->AddSeconds(-22500);
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_NEAR(room.progressBarUi->progressBar->FillAmount(), 0.25f, 0.01f) << "of the time";
    EXPECT_THAT(room.progressBarUi->progressValueTxt->Text().Value(), testing::EndsWith("/90002")) << "seconds";
    EXPECT_TRUE(room.progressBarUi->progressValueTxt->IsActive());
    record->RoomLayout->AmmoLayout->ResetAmmo();
    record->RoomLayout->AmmoLayout->AddAmmo(Shot, 2);
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_FALSE(banner.IsActive());
    EXPECT_FALSE(room.progressBarUi->IsActive());
}

TEST_F(RoomTest, OrderedAmmunitionIsHadAtOnceForKorrinUnlessTheServerRefuses) {
    SharedModel::AddItem(Record(), 2, SharedModel::Constant::KORRIN_ITEM_DESIGN_ID, 100000);
    const RoomAmmoRefillUiController& button = *Show(Forge).roomAmmoRefillUiController;
    EXPECT_FALSE(button.button->IsActive());
    record->FreeDailyAmmoRushUpdatedAt = Core::Clock::UtcNow();  // the free one of today is used up
    Order(1);
    const auto& ammo = record->RoomLayout->AmmoLayout;
    const auto rush = [&] {
        button.button->Get<Engine::Button>()->Clicked();
        client.World.FindFirst<TenvoEngine::CostRewardAlertActionElement>()->InvokeAction();
        client.World.Steps(1);
    };
    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"Not now."})"});
    auto held = server.Hold();
    rush();
    EXPECT_EQ(ammo->Ammo.ItemCount(Shot), 1);
    EXPECT_FALSE(button.button->IsActive());
    held.unlock();
    EXPECT_TRUE(client.World.StepUntil([&] { return button.button->IsActive(); }));
    EXPECT_EQ(ammo->Ammo.ItemCount(Shot), 0);

    server.Answer({"{}"});
    rush();
    EXPECT_TRUE(client.World.StepUntil([&] {  // the layouts may still be read after the refusal
        return testing::Value(server.Asked(), Contains(HasSubstr("SpeedUpBuildingMissilesUsingCredits")));
    }));
    client.World.Steps(5);
    EXPECT_EQ(ammo->Ammo.ItemCount(Shot), 1);
    EXPECT_FALSE(button.button->IsActive());
}

TEST_F(RoomTest, ASignTellsThatThePlayerCanPayForABetterRoom) {
    const RoomMainEntity& room = Show(Mine);
    const auto isOffered = [&] { return (room.room3dOverlay->Flags() & Room3dOverlayFlag::UpgradableIcon) != 0; };
    EXPECT_FALSE(isOffered());
    minerals->Quantity = 300;
    minerals->RaiseVersion();
    client.World.Steps(2);
    EXPECT_TRUE(isOffered());
    record->UpgradeRoomDesignId = BetterMine;
    Build(RoomStatus::Upgrading, 45);
    EXPECT_FALSE(isOffered());
}

TEST_F(RoomTest, ARoomWithItsOwnAmmunitionShowsHowMuchThereIs) {
    RoomMainEntity& room = Show(Sling);
    EXPECT_FALSE(room.roomWarningBannerOverlayUi->IsActive());
    record->RoomLayout->AmmoLayout->AddAmmo(Shot, 3);
    Order(2);
    EXPECT_EQ(room.progressBarUi->progressValueTxt->Text(), "3/5");
}

}  // namespace
}  // namespace Orvane2
