#include "SharedModel/DesignManagers/RoomManager.h"

#include <gtest/gtest.h>

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// A player with a hull of level 3 and one placed room.
struct RoomManagerTest : testing::Test {
    RoomManagerTest() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":3}})");
        Player.PlayerShip->ShipDesignId = 1;
        PlacedRoom->Id = 7;
        Player.PlayerShip->SetActiveLayout(std::make_shared<ShipLayout>());
        Player.PlayerShip->ActiveLayout()->RoomLayouts().Set(7, Place);
    }
    ~RoomManagerTest() override { Services() = Before; }

    const ModelServices Before = Services();
    TestPlayer Player;
    std::shared_ptr<Room> PlacedRoom = std::make_shared<Room>();
    std::shared_ptr<RoomLayout> Place = std::make_shared<RoomLayout>();
};

TEST_F(RoomManagerTest, CountsWhatARoomCanBecome) {
    InstallDesigns<RoomDesign>(R"({
        "10":{"Id":10,"RootRoomDesignId":10,"Level":1,"Flags":8},
        "11":{"Id":11,"RootRoomDesignId":10,"Level":2,"UpgradeFromRoomDesignId":10,"MinShipLevel":3},
        "12":{"Id":12,"RootRoomDesignId":10,"Level":2,"UpgradeFromRoomDesignId":10,"MinShipLevel":4},
        "13":{"Id":13,"RootRoomDesignId":10,"Level":2,"UpgradeFromRoomDesignId":10,"Flags":32},
        "14":{"Id":14,"RootRoomDesignId":10,"Level":1,"UpgradeFromRoomDesignId":10,"Flags":40},
        "15":{"Id":15,"RootRoomDesignId":10,"Level":1},
        "16":{"Id":16,"RootRoomDesignId":10,"Level":2,"UpgradeFromRoomDesignId":10,"RequirementString":"shiplevel>=9"}})");
    PlacedRoom->RoomDesignId = 10;
    EXPECT_EQ(RoomManager::AvailableUpgrades(*PlacedRoom), 2);  // the upgrade to 11 and the switch to 14
    PlacedRoom->RoomDesignId = 12;
    EXPECT_FALSE(RoomManager::CanBeUpgraded(*PlacedRoom));
}

struct SentRequests : Requests {
    void BuyAmmo(int roomId, const std::string& order, const std::vector<int>&, bool,
                 std::function<void(bool)> done) override {
        Sent = std::to_string(roomId) + " buys " + order;
        done(true);
    }
    void DeleteAmmo(int roomId, const std::string& remaining, const std::vector<int>&,
                    std::function<void(bool)> done) override {
        Sent = std::to_string(roomId) + " keeps " + remaining;
        done(true);
    }
    std::string Sent;
};
struct SeenReservations : Reservations {
    std::vector<int> Reserve(const ParseObject& amount, int sign, std::string_view key, Release release) override {
        EXPECT_EQ(release, Release::OnAnyAPIState);
        Seen = std::string(key) + (sign < 0 ? " -" : " +") + amount.ToParseString(false);
        return {1};
    }
    std::string Seen;
};

TEST_F(RoomManagerTest, OrdersAmmunitionThatThePlayerCanPay) {
    InstallDesigns<RoomDesign>(R"({
        "10":{"Id":10,"Capacity":100,"MissileDesignId":5}, "11":{"Id":11,"Capacity":100,"ManufactureType":3}})");
    InstallDesigns<ItemDesign>(R"({
        "20":{"Id":20,"ItemType":3,"MissileDesignId":5,"ItemSpace":1,"ManufactureCost":"mineral:10"},
        "21":{"Id":21,"ItemType":3,"ItemSpace":1,"BuildTime":60,"ManufactureCost":"mineral:10"}})");
    const auto mineral = std::make_shared<Item>();
    mineral->ItemDesignId = Constant::MINERAL_ITEM_DESIGN_ID, mineral->Quantity = 30;
    Player.PlayerShip->Items->push_back(mineral);
    const auto requests = std::make_shared<SentRequests>();
    const auto reservations = std::make_shared<SeenReservations>();
    Services().Requests = requests, Services().Reservations = reservations;

    const struct {
        int RoomDesignId, ItemDesignId, Quantity, Queued;
        bool Bought;
        const char *Sent, *Reserved;
    } cases[] = {
        {10, 20, 3, 0, true, "7 buys item:20x3", "BuyAmmo-20 -mineral:30"},
        {10, 20, 4, 0, false, "", ""},  // the player cannot pay
        {11, 21, 2, 0, true, "7 buys item:21x2", "BuyAmmo-21 -mineral:20"},
        {11, 21, 1, 3, true, "7 buys item:21x4", "BuyAmmo-21 -mineral:10"},  // the order is the whole queue
    };
    for (const auto& [room, item, quantity, queued, bought, sent, reserved] : cases) {
        requests->Sent = reservations->Seen = "";
        PlacedRoom->RoomDesignId = room;
        if (queued) Place->AmmoLayout->AddManufactureAmmo(item, queued);
        std::optional<bool> answer;
        RoomManager::BuyAmmoWithPrePurchase(*ItemDesign::FindById(item), PlacedRoom, quantity,
                                            [&](bool success) { answer = success; });
        EXPECT_EQ(answer, bought) << item << " x " << quantity;
        EXPECT_EQ(requests->Sent, sent);
        EXPECT_EQ(reservations->Seen, reserved);
    }

    Place->AmmoLayout->AddAmmo(20, 5);
    RoomManager::DeleteAmmo(*ItemDesign::FindById(21), *PlacedRoom, 2, [](bool) {});
    EXPECT_EQ(requests->Sent, "7 keeps item:20x5|item:21x1");
    EXPECT_EQ(reservations->Seen, "DeleteAmmo +mineral:20");
}

}  // namespace SharedModel
