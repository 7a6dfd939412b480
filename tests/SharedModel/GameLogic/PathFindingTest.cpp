#include "SharedModel/GameLogic/PathFinding.h"

#include <gtest/gtest.h>

#include "Core/Errors.h"

namespace SharedModel::PathFinding {

static constexpr std::span<const Offset> Crew = MovementPatterns::BottomRightTopLeft;

TEST(PathFinding, TakesTheFirstOfEquallyShortWays) {
    const Grid grid(3, 3);
    EXPECT_EQ(grid.GetPath({0, 0}, {1, 1}, Crew), (Path{{0, 0}, {0, 1}, {1, 1}}));
    EXPECT_EQ(grid.GetPath({0, 0}, {2, 2}), (Path{{0, 0}, {1, 1}, {2, 2}}));
}

TEST(PathFinding, CountsAttemptsAlikeEverywhere) {
    const Grid grid(3, 3);
    EXPECT_EQ(grid.GetPath({0, 0}, {1, 1}, Crew, 4).size(), 3u);
    EXPECT_TRUE(grid.GetPath({0, 0}, {1, 1}, Crew, 3).empty());
    EXPECT_EQ(grid.GetPath({1, 1}, {1, 1}, Crew, 0), (Path{{1, 1}}));
}

TEST(PathFinding, GoesThroughBlockedCellsOnlyWhereNoOtherWayIs) {
    Grid grid(3, 2);
    grid.BlockCell({1, 0});
    EXPECT_EQ(grid.GetPath({0, 0}, {2, 0}, Crew).size(), 5u);
    grid.BlockCell({1, 1});
    EXPECT_EQ(grid.GetPath({0, 0}, {2, 0}, Crew).size(), 3u);
}

TEST(PathFinding, KeepsToAllowedMovesAndToItsBorders) {
    Grid grid(3, 1);
    grid.AllowMove({0, 0}, {1, 0});
    EXPECT_TRUE(grid.GetPath({0, 0}, {2, 0}, Crew).empty());
    grid.AllowMove({1, 0}, {2, 0});
    const Path& path = grid.ListPath({0, 0}, {2, 0}, Crew);
    EXPECT_EQ(path.size(), 3u);
    EXPECT_EQ(&grid.ListPath({0, 0}, {2, 0}, Crew), &path);
    grid.ForbidMove({1, 0}, {2, 0});
    EXPECT_TRUE(grid.ListPath({0, 0}, {2, 0}, Crew).empty());
    EXPECT_TRUE(grid.ListPath({-1, 0}, {2, 0}, Crew).empty());
    EXPECT_TRUE(grid.ListPath({0, 0}, {3, 0}, Crew).empty());
    EXPECT_THROW(grid.BlockCell({3, 0}), Core::ArgumentError);
    EXPECT_THROW(grid.SetCellCost({0, 0}, 0.5f), Core::ArgumentError);
}

}  // namespace SharedModel::PathFinding
