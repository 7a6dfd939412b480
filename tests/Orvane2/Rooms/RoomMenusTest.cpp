#include <set>

#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "Orvane2/Rooms/RoomProfile.h"
#include "Orvane2/Rooms/RoomShop.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

struct RoomMenusTest : MenuTest {
    RoomShopCard& Card(std::string_view name) {
        for (const auto& card : canvas->GetAllInChildren<RoomShopCard>())
            if (card->roomName->Text() == name) return *card;
        throw std::runtime_error("There is no " + std::string(name));
    }
    // Of a large screen, and of a phone with a notch.
    void SavePictures(const std::string& name) {
        SavePicture(name, 1920, 1080);  // asks the server for the pictures
        int waited = 0;
        world.StepUntil([&] { return ++waited > 300; });
        for (const auto& [window, width, height] :
             {std::tuple("-tablet", 1024, 768), {"-wide", 1680, 720}, {"", 1920, 1080}}) {
            SavePicture(name + window, width, height);
            EXPECT_EQ(FaultsOf(Panels()), "") << window;
        }
        canvas->Get<Engine::Canvas>()->SetScaleFactor(2);
        Engine::Canvas::SetUnsafeMargins({94, 0, 0, 0});
        SavePicture(name + "-phone", 1688, 780);
        EXPECT_EQ(FaultsOf(Panels()), "");
        Engine::Canvas::SetUnsafeMargins({0, 0, 0, 0});
        canvas->Get<Engine::Canvas>()->SetScaleFactor(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(RoomMenusTest, TheShopSellsARoomThatThenHangsOnThePointer) {
    ComeHome("newcomer");
    const int minerals = Record().TotalMinerals();
    const size_t rooms = Ship().RoomEntities().size();
    GameScreen::Current()->OpenMenuPanel<ShopRoomMenuPanel>();
    world.Steps(20, 0.05);
    Tap(ScreenBounds(Card("Ore Lamp").Object()).Center());
    SavePictures("menu-room-shop");
    EXPECT_EQ(TextOf("Head/Name"), "Ore Lamp") << "it stays chosen in a window of another size";

    Tap("Support");
    world.Steps(5, 0.05);
    EXPECT_THROW(Card("Gull Loft"), std::runtime_error);
    RoomShopCard& table = Card("Chart Table");
    Tap(ScreenBounds(table.Object()).Center());
    world.Steps(5, 0.05);
    EXPECT_EQ(TextOf("Head/Name"), "Chart Table");
    EXPECT_EQ(TextOf("Owns/Words/Value"), "0/1");
    const Engine::Vector2 button = PlaceOf("Purchase");
    Tap(button);
    EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
    Tap(button);  // a second click says nothing
    world.Steps(20, 0.05);
    Tap((PlaceOfCell(2, 4) + PlaceOfCell(3, 5)) / 2.0f);
    ASSERT_TRUE(Becomes([] { return Selection::Picked() != nullptr; }));
    EXPECT_EQ(Ship().RoomEntities().size(), rooms + 1);
    EXPECT_EQ(Record().TotalMinerals(), minerals - 300);

    EXPECT_FALSE(Wait(Deeds::FreeADrone())) << "what is nearly done is finished for nothing";
    EXPECT_TRUE(Wait(Deeds::FreeADrone())) << "one asks again for the next room";

    // There is no second one, and it says so.
    GameScreen::Current()->OpenMenuPanel<ShopRoomMenuPanel>();
    world.Steps(20, 0.05);
    Tap("Support");
    world.Steps(5, 0.05);
    EXPECT_EQ(Card("Chart Table").roomQuantity->Text(), "MAX");
}

TEST_F(RoomMenusTest, TheShopTellsWhatABiggerShipWouldHave) {
    ComeHome("newcomer");
    GameScreen::Current()->OpenMenuPanel<ShopRoomMenuPanel>();
    world.Steps(20, 0.05);
    const auto cards = canvas->GetAllInChildren<RoomShopCard>();
    const auto locked = std::ranges::find_if(cards, [](const auto& card) { return card->lockUiContainer->IsActive(); });
    ASSERT_NE(locked, cards.end());
    const Engine::Rectangle picture = ScreenBounds(*(*locked)->picture);
    Tap({picture.Center().x, picture.Max().y - 20});
    world.Steps(5, 0.05);
    EXPECT_EQ(TextOf("Locked/Text"), (*locked)->neededLevel->Text().Value());
    EXPECT_FALSE(canvas->Find("Purchase")->IsActive());
    SavePictures("menu-room-shop-locked");

    constexpr int DayTern = 2;
    Record().ShipDesignId = DayTern;
    Record().RaiseVersion();
    world.Steps(5, 0.05);
    std::multiset<std::string> forSale;
    for (const auto& card : canvas->GetAllInChildren<RoomShopCard>())
        if (!card->lockUiContainer->IsActive()) forSale.insert(std::string(card->roomName->Text()));
    EXPECT_EQ(forSale.count("Harpoon Rack"), 1u) << "whoever has it open as the ship grows";
}

TEST_F(RoomMenusTest, WhatIsFoundOutOverTheShopIsForSaleThere) {
    ComeHome("captain");
    GameScreen::Current()->OpenMenuPanel<ShopRoomMenuPanel>();
    world.Steps(20, 0.05);
    EXPECT_THROW(Card("Thunder Pot"), std::runtime_error);
    constexpr int ThunderPots = 381;
    ResearchInfoPanel::ShowInTree(SharedModel::ResearchDesign::FindById(ThunderPots));
    world.Steps(5, 0.05);
    Press("ResearchInfoPanel/Start");
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return PartOf(Panels(), "ResearchInfoPanel/Rush").IsActive(); }));
    PassTime(3600);
    EXPECT_TRUE(Becomes([&] {
        const auto cards = canvas->GetAllInChildren<RoomShopCard>();
        return std::ranges::any_of(cards, [](const auto& card) { return card->roomName->Text() == "Thunder Pot"; });
    }));
}

TEST_F(RoomMenusTest, ARoomIsUpgradedFromItsPage) {
    ComeHome("captain");
    const int id = Room("Boiler").RoomId;
    OpenRoomProfileMenu(id);
    world.Steps(20, 0.05);
    SavePictures("menu-room-profile");
    EXPECT_EQ(canvas->Find("Bonuses/Damage/Total/Value")->Get<Engine::Label>()->Text(), "0")
        << "a boiler shoots at nobody";
    Engine::Canvas::SetDensity(160), Engine::Canvas::SetScreen({667, 375}), world.Steps(5);
    EXPECT_FALSE(PartOf(Panels(), "Arrows").IsActive()) << "there is no room for them";
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080}), world.Steps(5);
    EXPECT_TRUE(PartOf(Panels(), "Arrows").IsActive());
    for (RoomEntity* const room : Ship().RoomEntities()) {
        const std::vector<RoomOffer> offers = OffersFor(*room->RoomDesign());
        if (offers.empty() || offers.front().State != RoomUpgradeState::Upgrade) continue;
        canvas->Find("RoomProfileMenuPanel")->Get<RoomProfileMenuPanel>()->Show(room->RoomId);
        world.Steps(5, 0.05);
        SavePictures("menu-room-upgrade");
        Tap("Buy");
        EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
        EXPECT_EQ(Selection::Picked(), room) << "to cancel or to rush it";
        const int upgraded = room->RoomId;
        EXPECT_TRUE(Becomes(
            [&] { return Record().FindRoomLayout(upgraded)->RoomLayoutStatus == SharedModel::RoomStatus::Upgrading; }));
        return;
    }
    FAIL() << "The captain can upgrade nothing.";
}

TEST_F(RoomMenusTest, AnUpgradeWaitsForADrone) {
    ComeHome("captain");
    const auto rooms = Ship().RoomEntities();
    const auto found = std::ranges::find_if(rooms, [](RoomEntity* room) {
        const std::vector<RoomOffer> offers = OffersFor(*room->RoomDesign());
        return !offers.empty() && offers.front().State == RoomUpgradeState::Upgrade;
    });
    ASSERT_NE(found, rooms.end());
    for (const RoomEntity* const room : rooms) {
        if (room == *found) continue;
        SharedModel::RoomLayout& place = *Record().FindRoomLayout(room->RoomId);
        place.RoomLayoutStatus = SharedModel::RoomStatus::Building;
        place.ConstructionEndDate = Core::Clock::UtcNow().AddSeconds(3600);
    }
    OpenRoomProfileMenu((*found)->RoomId);
    world.Steps(20, 0.05);
    Tap("Buy");
    EXPECT_NE(Alert().find("All your drones are at work."), std::string::npos);
}

TEST_F(RoomMenusTest, ARoomThatAnotherDeviceUpgradesMeanwhileStaysASite) {
    ComeHome("captain");
    SharedModel::UpgradeRoomRequest faster;
    for (RoomEntity* const room : Ship().RoomEntities())
        if (const auto offers = OffersFor(*room->RoomDesign());
            !offers.empty() && offers.front().State == RoomUpgradeState::Upgrade)
            faster.RoomId = room->RoomId, faster.UpgradeRoomDesignId = offers.front().Design->Id;
    ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(faster).IsSuccess());
    const auto& design = *SharedModel::RoomDesign::FindById(faster.UpgradeRoomDesignId);
    Deeds::StartRoomUpgrade(faster.RoomId, design, {}, false);
    Alert();
    world.Steps(60, 0.05);
    EXPECT_EQ(Record().FindRoomLayout(faster.RoomId)->RoomLayoutStatus, SharedModel::RoomStatus::Upgrading);
    EXPECT_NE(Record().GetRoom(faster.RoomId)->RoomDesignId, design.Id) << "not ready yet";
}

TEST_F(RoomMenusTest, ARoomsPageCountsOnWhatItMakes) {
    ComeHome("captain");
    OpenRoomProfileMenu(Room("Ore Lamp").RoomId);
    world.Steps(20, 0.05);
    const std::string before = TextOf("Capacity/Value");
    PassTime(60);
    world.Steps(30, 0.05);
    EXPECT_NE(TextOf("Capacity/Value"), before);
    SharedModel::RemoveRoomRequest store;  // on another device: on the shelf it makes nothing
    store.RoomId = Room("Ore Lamp").RoomId;
    EXPECT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(store).IsSuccess());
    EXPECT_TRUE(Becomes([] { return !TenvoEngine::MenuPanelController::IsMenuPanelOpen(); }));
}

TEST_F(RoomMenusTest, WhatIsNeededSaysWhetherItIsThere) {
    ComeHome("captain");
    Engine::Object& panel = Show(R"({"Use": "Common/Requirements", "Name": "Needs", "At": "Center"})");
    const struct {
        const char *Text, *Line;
        bool IsMet;
    } cases[] = {
        {"shiplevel>=3", "Ship level 3+", true},
        {"shiplevel>=30", "Ship level 30+", false},
        {"shiplevel==3", "Ship level 3", true},
        {"room:503>=1", "Boiler Lv3 On Ship 1+", true},
        {"room:503>900", "Boiler Lv3 On Ship 901+", false},
        {"korrin>=999999", "999999+", false},
        {"gas+mineral>=10", "Combined Gas and Ore >= 10", true},
        {"pvpwins>=100000", "Battles won >= 100000", false},
    };
    for (const auto& [text, line, isMet] : cases) {
        const int met = panel.Get<RequirementsPanel>()->InitializeRequirementsDisplay(
            SharedModel::OVRequirementSet::ParseRequirementSets(text));
        EXPECT_EQ(met, isMet) << text;
        EXPECT_EQ(panel.GetInChildren<RequirementsConditionElement>()->text->Text(), line);
    }
    const auto met = [&](const char* text) {
        return panel.Get<RequirementsPanel>()->InitializeRequirementsDisplay(
            SharedModel::OVRequirementSet::ParseRequirementSets(text));
    };
    EXPECT_EQ(met("shiplevel>=30 || shiplevel>=3"), 1);  // one of them is enough
    EXPECT_EQ(met("shiplevel>=3 || shiplevel>=30"), 1);
    EXPECT_EQ(met("shiplevel>=3 && shiplevel>=30"), 1);  // two needs, of which one is met
    EXPECT_EQ(met(""), 0);
    met("korrin>=5");
    EXPECT_EQ(panel.GetInChildren<RequirementsConditionElement>()->icon->Picture(), "korrinIcon");
}

TEST_F(RoomMenusTest, NeighboursShineWhileARoomIsCarriedToThem) {
    ComeHome("newcomer");
    RoomEntity& helm = Room("Wheelhouse");
    Tap(PlaceOf(helm));
    world.Steps(5, 0.05);
    std::set<std::string> bonuses;
    Pointer(Engine::InputEvent::Kind::PointerDown, PlaceOf(helm));
    for (int row = 0; row < Ship().gridEntity->Rows(); ++row)
        for (int column = 0; column < Ship().gridEntity->Columns(); ++column) {
            Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOfCell(column, row), 2);
            const auto* const effect = Ship().Object().GetInChildren<RoomComboEffectController>();
            if (effect && bonuses.insert(effect->comboBonusText->Text().Value()).second && bonuses.size() == 1) {
                Engine::Canvas::SetScreen({1280, 720});
                Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOfCell(column, row), 2);
                SavePicture("home-room-combo", 1280, 720);
                Engine::Canvas::SetScreen({1920, 1080});
            }
        }
    Pointer(Engine::InputEvent::Kind::PointerUp, {1900, 1060});
    EXPECT_FALSE(bonuses.empty());
    world.Steps(40, 0.05);
    EXPECT_TRUE(Ship().Object().GetAllInChildren<RoomComboEffectController>().empty());
}

}  // namespace
}  // namespace Orvane2
