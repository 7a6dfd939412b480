#include <gtest/gtest.h>

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

class ShipStock : public testing::Test {
protected:
    static constexpr int Gas = 2, Mineral = 3, Korrin = 1420, Missile = 60, Sword = 61, Badge = 62;

    ShipStock() {
        InstallDesigns<ShipDesign>(
            R"({"1":{"Id":1,"MineralCapacity":1000,"GasCapacity":1000,"EquipmentCapacity":10}})");
        InstallDesigns<RoomDesign>(R"({"1":{"RoomType":12,"ManufactureType":2,"CategoryType":3},
                                       "2":{"RoomType":7,"ManufactureType":3,"ItemRank":1,"Capacity":10}})");
        InstallDesigns<ItemDesign>(R"({"2":{"Id":2,"ItemType":2,"ItemSpace":1,"Rank":1},
            "3":{"Id":3,"ItemType":1,"ItemSpace":1,"Rank":1}, "1420":{"Id":1420,"ItemType":8},
            "1456":{"Id":1456,"ItemType":0}, "60":{"Id":60,"ItemType":3,"ItemSpace":3,"Rank":1},
            "61":{"Id":61,"ItemType":5,"ItemSpace":2,"Rank":1}, "62":{"Id":62,"ItemType":5}})");
    }

    int QuantityOf(int designId) const { return Ship->GetItemCountByItemDesignId(designId); }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(ShipStock, TotalsIncludeWhatIsReserved) {
    struct Reserved : Reservations {
        int Amount = 0;
        int GetReservedObjectValue(const IReserveObject&) override { return Amount; }
    };
    const auto reserved = std::make_shared<Reserved>();
    const ModelServices before = Services();
    Services().Reservations = reserved;
    EXPECT_EQ(Ship->TotalMinerals(), 0);
    Item& mineral = AddItem(*Ship, 1, Mineral, 500);
    AddItem(*Ship, 2, Korrin, 10);
    AddItem(*Ship, 3, 1456, 12000);
    const struct {
        int Reserved, Minerals, Korrin;
    } cases[] = {{-200, 300, -190}, {-600, 0, -590}, {900, 1000, 910}, {0, 500, 10}};
    for (const auto& [amount, minerals, korrin] : cases) {
        reserved->Amount = amount;
        EXPECT_EQ(Ship->TotalMinerals(), minerals) << amount;
        EXPECT_EQ(Ship->TotalKorrin(), korrin) << amount;
    }
    EXPECT_EQ(Ship->TotalResearchPoint(), 9999);
    Ship->SetTotalMinerals(7);
    EXPECT_EQ(mineral.Quantity, 7);
    // A stack that left the ship is no longer its money.
    Ship->Items->erase(Ship->Items->begin());
    EXPECT_EQ(Ship->MineralOvItem(), nullptr);
    Services() = before;
}

TEST_F(ShipStock, PaysAllOrNothing) {
    const struct {
        const char* Cost;
        bool UseKorrin;
        const char* Error;
        int Gas, Mineral, Korrin;
    } cases[] = {
        {"", false, "", 400, 50, 20},
        {"gas:300|mineral:50", false, "", 100, 0, 20},
        {"gas:300|mineral:51", false, "No enough Mineral", 400, 50, 20},
        {"gas:1000", false, "No enough Gas", 400, 50, 20},
        {"gas:1000", true, "", 0, 50, 16},  // 600 gas are worth 4 korrin
        {"gas:1000|korrin:17", true, "No enough Korrin", 400, 50, 20},
        {"korrin:21", false, "No enough Korrin", 400, 50, 20},
        {"korrin:20", false, "", 400, 50, 0},
        {"item:61x5", false, "", 400, 50, 20},
    };
    for (const auto& [cost, useKorrin, error, gas, mineral, korrin] : cases) {
        Ship->Items->clear();
        AddItem(*Ship, 1, Gas, 400);
        AddItem(*Ship, 2, Mineral, 50);
        AddItem(*Ship, 3, Korrin, 20);
        const TryConsumeResourcesResult result = Ship->TryConsumeResources(ParseObject::Parse(cost), useKorrin);
        EXPECT_EQ(std::string_view(result.ErrorMessage), error) << cost;
        EXPECT_EQ(result.UpdatedGas != nullptr, result.IsSuccess()) << cost;
        EXPECT_EQ(QuantityOf(Gas), gas) << cost;
        EXPECT_EQ(QuantityOf(Mineral), mineral) << cost;
        EXPECT_EQ(QuantityOf(Korrin), korrin) << cost;
    }
    Ship->Items->clear();
    EXPECT_EQ(Ship->TryConsumeResources(ParseObject::Parse("gas:1"), true).ErrorMessage, "User gas item not found.");
}

TEST_F(ShipStock, FleetsPayFromTheirCredits) {
    AddItem(*Ship, 1, Korrin, 5);
    ORVUser fleet;
    fleet.UserType = UserType::UserTypeAlliance;
    fleet.Alliance = std::make_shared<Alliance>();
    fleet.Alliance->Credits = 100;
    Ship->User = &fleet;
    EXPECT_TRUE(Ship->TryConsumeResources(ParseObject::Parse("korrin:100"), false).IsSuccess());
    EXPECT_EQ(Ship->TryConsumeResources(ParseObject::Parse("korrin:101"), false).ErrorMessage,
              "No enough korrin in Alliance.");
    EXPECT_EQ(QuantityOf(Korrin), 5);
}

TEST_F(ShipStock, KorrinCoversOnlyGasAndMinerals) {
    AddItem(*Ship, 1, Gas, 400);
    AddItem(*Ship, 2, Mineral, 50);
    AddItem(*Ship, 3, Korrin, 20);
    AddItem(*Ship, 4, Sword, 1);
    const struct {
        const char* Cost;
        bool UseKorrin, IsEnough;
        const char *Adjusted, *Error;
    } cases[] = {
        {"gas:100", false, true, "gas:100", ""},
        {"gas:401", false, false, "", "No enough resource"},
        {"gas:100|mineral:100", true, true, "gas:100|mineral:50|korrin:1", ""},
        {"mineral:100|item:61x1", true, true, "mineral:50|item:61x1|korrin:1", ""},
        {"mineral:100|item:61x2", true, false, "", "No enough resource"},
        {"mineral:100|korrin:20", true, false, "mineral:50", ""},
    };
    for (const auto& [cost, useKorrin, isEnough, adjusted, error] : cases) {
        HasEnoughResourcesResult result;
        EXPECT_EQ(Ship->HasEnoughResources(ParseObject::Parse(cost), useKorrin, result), isEnough) << cost;
        EXPECT_EQ(result.AdjustCostObject.ToParseString(false), adjusted) << cost;
        EXPECT_EQ(std::string_view(result.ErrorMessage), error) << cost;
    }
    Ship->Items = nullptr;
    EXPECT_THROW(Ship->HasEnoughItems("gas:1"), Core::InvalidOperationError);
}

TEST_F(ShipStock, RewardsShareTheirStorage) {
    PlaceRoom(*Ship, 1, 2, 0, 0);
    AddItem(*Ship, 1, Gas, 990);
    const struct {
        const char *Reward, *Collectable, *Uncollected;
    } cases[] = {
        {"gas:10|korrin:5", "gas:10|korrin:5", ""},
        {"gas:11", "gas:10", "gas:1"},
        {"item:60x5", "item:60x3", "item:60x2"},
        {"item:61x3|item:61x1|item:61x2", "item:61x5", "item:61x1"},
        {"item:62x50", "", ""},
        {"item:999x1", "", ""},
    };
    for (const auto& [reward, collectable, uncollected] : cases) {
        ParseObject fits, rest;
        EXPECT_EQ(Ship->HasEnoughCapacity(ParseObject::Parse(reward), rest, fits), !*uncollected) << reward;
        EXPECT_EQ(fits.ToParseString(false), collectable) << reward;
        EXPECT_EQ(rest.ToParseString(false), uncollected) << reward;
    }
}

TEST_F(ShipStock, AttackersTakeAShare) {
    PlaceRoom(*Ship, 1, 1, 0, 0).Manufactured = 101;
    AddRoom(*Ship, 2, 1).Manufactured = 500;
    AddItem(*Ship, 1, Gas, 1234);
    AddItem(*Ship, 2, Mineral, 999);
    EXPECT_EQ(Ship->GetBattleLootResourceParseObject().ToParseString(false), "gas:173|mineral:99");
}

TEST_F(ShipStock, CollectsOnlyGasAndMinerals) {
    EXPECT_TRUE(Ship->CollectAllResources(nullptr, {}, false, ItemType::Korrin).empty());
    EXPECT_THROW(Ship->GetRoomsForResourceCollect(ResourceType::Korrin), Core::ArgumentError);
    int total = -1;
    AddItem(*Ship, 1, Korrin, 20);
    EXPECT_EQ(Ship->GetResourcesStatus(ResourceType::Korrin, total), 20);
    EXPECT_EQ(total, 20);
}

}  // namespace SharedModel
