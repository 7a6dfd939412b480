#include "SharedModel/Models/Battle.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(Battle, RanksItsEndByStars) {
    const struct {
        int FrameLimit, EndFrame, Stars;
    } cases[] = {
        {0, 1160, 0},  {0, 1161, 1},  {0, 2360, 1}, {0, 2361, 2},
        {-5, 4760, 2}, {-5, 4761, 3}, {0, 9999, 3}, {10000, 2361, 0},
    };
    for (const auto& [frameLimit, endFrame, stars] : cases) {
        Battle battle;
        battle.FrameLimit = frameLimit;
        battle.BattleEndFrame = endFrame;
        EXPECT_EQ(battle.CalculateBattleStarRank(), stars) << endFrame;
    }
}

TEST(Battle, BelievesADefenderWhoSaysThatHeLost) {
    using enum OutcomeType;
    const struct {
        OutcomeType Outcome, DefenderSays, Settled;
    } cases[] = {
        {Waiting, DefenderWon, WaitingForResultToFinalse},
        {Waiting, AttackerWon, AttackerWon},
        {Waiting, Processing, Waiting},
        {Playing, Draw, WaitingForResultToFinalse},
        {DefenderWon, AttackerWon, DefenderWon},
        {WaitingForResultToFinalse, AttackerWon, WaitingForResultToFinalse},
    };
    for (const auto& [outcome, defenderSays, settled] : cases) {
        Battle battle;
        battle.OutcomeType = outcome;
        battle.DefendingClientOutcomeType = defenderSays;
        battle.DetermineChallengeBattleResult();
        EXPECT_EQ(battle.OutcomeType, settled) << Core::EnumName(outcome) << " " << Core::EnumName(defenderSays);
    }
}

TEST(Battle, SettlesLateChallengesByTheServersOutcome) {
    Core::ManualClock clock(DateTime::Of(2026, 5, 1));
    Battle battle;
    battle.BattleDate = clock.Now;
    battle.DefendingClientOutcomeType = OutcomeType::DefenderWon;
    battle.UpdateChallengeBattleResult(4000, OutcomeType::Playing);
    EXPECT_EQ(battle.FrameNumberBattleEnds, 4000);
    EXPECT_EQ(battle.OutcomeType, OutcomeType::WaitingForResultToFinalse);
    clock.Now = clock.Now.AddSeconds(181);
    battle.UpdateChallengeBattleResult(4000, OutcomeType::Draw);
    EXPECT_EQ(battle.OutcomeType, OutcomeType::Draw);
    EXPECT_TRUE(battle.IsFinalized());
}

TEST(Battle, MakesTheRoomsOfAStationOnce) {
    InstallDesigns<RoomDesign>(R"({"7":{"Id":7,"MissileDesignId":3}})");
    Battle battle;
    battle.StationRoomDesignIds = "7,8,";
    const List<Room> rooms = battle.StationShipRooms();
    ASSERT_EQ(rooms->size(), 1u);
    EXPECT_EQ(rooms->front()->MissileDesignId, 3);
    EXPECT_EQ(rooms->front()->ShipId, 1);
    battle.StationRoomDesignIds = "7,7";
    EXPECT_EQ(battle.StationShipRooms(), rooms);
}

TEST(BattleShip, TellsWhoTakesPart) {
    ORVUser user;
    Ship ship;
    ship.User = &user;
    user.AllianceId = 5;
    const BattleShip stranger(ship, ShipGroupType{2});
    EXPECT_EQ(stranger.UserName, "");
    EXPECT_EQ(stranger.ToJson().find("Alliance"), std::string::npos) << "its fleet's record did not come along";

    user.UserName = "A name of 17 char";
    user.Alliance = std::make_shared<Alliance>();
    user.Alliance->Id = 5;
    const auto crew = [](int id) {
        auto character = std::make_shared<Character>();
        character->Id = id;
        return character;
    };
    const BattleShip known(ship, {{crew(3), crew(5)}, {}, {crew(9)}}, ShipGroupType{1});
    EXPECT_EQ(known.UserName, "A name of 17 cha");
    EXPECT_EQ(known.AllianceId, 5);
    EXPECT_EQ(known.GroundBattleCharacterIds, "3,5,9");
}

}  // namespace SharedModel
