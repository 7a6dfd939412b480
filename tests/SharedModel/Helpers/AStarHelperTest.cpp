#include "SharedModel/Helpers/AStarHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

using Systems = std::vector<int>;

// Five star systems; 5 asks for what no ship has. A link is "from, to, two-way, seconds".
struct StarMap : testing::Test {
    struct Link {
        int From, To;
        bool IsTwoWay;
        int Seconds;
    };
    static void Install(std::initializer_list<Link> links) {
        InstallDesigns<StarSystem>(R"({"1":{"Id":1},"2":{"Id":2},"3":{"Id":3},"4":{"Id":4},
                                       "5":{"Id":5,"RequirementString":"1 > 2"}})");
        const DesignMap<StarSystemLink> designs = MakeDesigns<StarSystemLink>();
        for (const Link& link : links) {
            auto design = std::make_shared<StarSystemLink>();
            design->Id = static_cast<int>(designs->size()) + 1;
            design->FromStarSystemId = link.From, design->ToStarSystemId = link.To;
            design->IsTwoWay = link.IsTwoWay, design->TravelTime = link.Seconds;
            designs->Add(design->Id, design);
        }
        StarSystemLink::PopulateDesigns(designs);
    }
    Systems Route(int from, int to, std::optional<int> next = {}, const OrderedMap<int, int>* explored = nullptr) {
        const StarSystemLink::NodeMap map = StarSystemLink::GenerateAStarMapForStarMap();
        Systems ids;
        for (const auto& node :
             AStarHelper::FindPath(from, to, map, StarSystemLink::GenerateMapDictionary(map, *Player.PlayerShip),
                                   Seconds, next, explored))
            ids.push_back(node->X);
        return ids;
    }

    TestPlayer Player;
    double Seconds = -1;
};

TEST_F(StarMap, LinksLeadWhereTheShipMayGo) {
    Install(
        {{1, 2, false, 10}, {2, 5, true, 20}, {5, 3, true, 30}, {1, 2, true, 5}, {1, 6, true, 1}, {-1, 2, true, 1}});
    const StarSystemLink::NodeMap map = StarSystemLink::GenerateAStarMapForStarMap();
    EXPECT_EQ(map, (StarSystemLink::NodeMap{{0}, {1}, {1}, {1}, {1}, {1}}));
    const StarSystemLink::LinkedNodes linked = StarSystemLink::GenerateMapDictionary(map, *Player.PlayerShip);
    EXPECT_EQ(linked.size(), 3u);
    EXPECT_EQ(linked.Get(1), (Systems{2, 2}));
    EXPECT_EQ(linked.Get(2), (Systems{1}));
    EXPECT_EQ(linked.Get(5), (Systems{2, 3}));

    EXPECT_EQ(StarSystemLink::Get(1, 2)->TravelTime, 10);
    EXPECT_EQ(StarSystemLink::Get(2, 1)->TravelTime, 5);
    EXPECT_EQ(StarSystemLink::Get(3, 2), nullptr);
}

TEST_F(StarMap, TheQuickestRouteWins) {
    Install({{1, 2, true, 100}, {2, 4, true, 100}, {1, 3, true, 50}, {3, 4, true, 60}, {3, 2, true, 20}});
    EXPECT_EQ(Route(1, 4), (Systems{1, 3, 4}));
    EXPECT_EQ(Seconds, 110);
    EXPECT_EQ(Route(1, 2), (Systems{1, 3, 2}));
    EXPECT_EQ(Route(1, 4, 2), (Systems{1, 2, 3, 4}));  // under way to 2
    EXPECT_EQ(Seconds, 180);
    EXPECT_EQ(Route(1, 1), (Systems{1}));
    EXPECT_EQ(Seconds, 0);
    EXPECT_EQ(Route(1, 5), Systems{});
    EXPECT_EQ(Seconds, 0);
}

TEST_F(StarMap, UnexploredSystemsStopTheWay) {
    Install({{1, 2, true, 100}, {2, 3, true, 100}, {3, 4, true, 100}});
    const struct {
        OrderedMap<int, int> Explored;
        int To;
        Systems Route;
    } cases[] = {
        {{}, 2, {}},
        {{{1, 100}, {2, 50}}, 2, {1, 2}},
        {{{1, 100}, {2, 50}}, 3, {}},
        {{{1, 99}, {2, 100}}, 3, {1, 2, 3}},
        {{{1, 100}, {3, 100}}, 4, {1, 2, 3, 4}},
    };
    for (const auto& [explored, to, route] : cases) EXPECT_EQ(Route(1, to, {}, &explored), route);
}

TEST_F(StarMap, EqualRoutesAndCirclesWithoutTimeAreDecidedAlike) {
    // The way through 3 looks shorter by the ids and is found first; an equal one replaces it.
    Install({{1, 2, true, 100}, {1, 3, true, 100}, {2, 4, true, 100}, {3, 4, true, 100}});
    EXPECT_EQ(Route(1, 4), (Systems{1, 2, 4}));
    Install({{1, 2, true, 0}, {2, 3, true, 0}, {3, 1, true, 0}});
    EXPECT_EQ(Route(1, 4), Systems{});
}

TEST_F(StarMap, ChainsOfOneWayLinks) {
    Install({{1, 2, true, 100}, {2, 4, false, 100}, {1, 3, false, 50}, {3, 2, false, 20}});
    const auto chain = [](int from, int to) { return Ids(StarSystemLink::GetPath(from, to)); };
    EXPECT_EQ(chain(1, 4), (Systems{3, 4, 2}));
    EXPECT_EQ(chain(2, 1), Systems{});
    EXPECT_EQ(chain(1, 1), Systems{});
}

TEST(AStarHelper, WalksAGridByItsAllowedSteps) {
    const StarSystemLink::NodeMap map{{1, 1, 1}, {1, -1, 1}, {9, 1, 1}};
    AStarHelper::GridSteps steps;
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 3; ++y) steps.insert({{x, y, x + 1, y}, {x, y, x, y + 1}});
    const auto cells = [&] {
        std::vector<std::pair<int, int>> cells;
        for (const auto& node : AStarHelper::FindPath(0, 0, 2, 2, map, steps)) cells.emplace_back(node->X, node->Y);
        return cells;
    };
    EXPECT_EQ(cells(), (std::vector<std::pair<int, int>>{{0, 0}, {0, 1}, {0, 2}, {1, 2}, {2, 2}}));
    steps.erase({0, 1, 0, 2});
    EXPECT_EQ(cells(), (std::vector<std::pair<int, int>>{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}));
    steps.erase({2, 1, 2, 2});
    EXPECT_TRUE(cells().empty());
}

}  // namespace SharedModel
