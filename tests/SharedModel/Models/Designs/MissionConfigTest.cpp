#include "SharedModel/Models/Designs/MissionConfig.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

template <class T>
static T Read(std::string_view text, std::string_view expectedError = "") {
    Text error;
    T config = MissionConfigBase::GetConfig<T>(text, error);
    EXPECT_EQ(error, expectedError.empty() ? Text() : Text(std::string(expectedError) + std::string(text)));
    return config;
}

TEST(MissionConfig, NamesAnEnemyShip) {
    const struct {
        std::string_view Text, Error;
        int Ship;
        bool DisableAi;
        int Frames;
    } cases[] = {
        {"123", "", 123, false, 0},
        {"123|true", "", 123, true, 0},
        {"123|7200", "", 123, false, 7200},
        {"123|False|90", "", 123, false, 3600},
        {"123|abc|90|1", "", 123, false, 3600},
        {"x|true", "invalid ship battle shipId before |. ShipId is not an int: ", 0, false, 0},
    };
    for (const auto& [text, error, ship, disableAi, frames] : cases) {
        const auto config = Read<MissionShipIdConfig>(text, error);
        EXPECT_EQ(std::tuple(config.EnemyShipId, config.DisablePlayerAi, config.FrameLimit),
                  std::tuple(ship, disableAi, frames));
    }
}

TEST(MissionConfig, DescribesARandomEnemy) {
    using Config = MissionShipRandomShipDesignConfig;
    const auto config = Read<Config>("45|difficulty:1.5|second:120|shipname:Raider|DisableAI:TRUE");
    EXPECT_EQ(config.EnemyShipDesignId, 45);
    EXPECT_EQ(config.Difficulty, 1.5);
    EXPECT_EQ(config.FrameLimit, 4800);
    EXPECT_EQ(config.MissionShipName, "Raider");
    EXPECT_TRUE(config.DisablePlayerAi);
    Read<Config>("|a:1", "invalid ship design id before |. ShipId is not an int: ");
    Read<Config>("45|difficulty", "Invalid mission ship random config in : ");
    Read<Config>("45|Speed:3", "Unknown key(Speed) in mission ship random config: ");
    Read<Config>("45|disableai:1", "Invalid bool for disableAI config in : ");
    Read<Config>("45|second:x", "Invalid second for disableAI config in : ");
    EXPECT_EQ(Read<Config>("45|second:1|difficulty:x", "Invalid difficulty for config in : ").FrameLimit, 40);

    Read<MissionShipRandomPlayerLevelConfig>("");
    Read<MissionShipRandomPlayerLevelConfig>("|", "Invalid mission ship random config in : ");
    const Config forLevel =
        Read<MissionShipRandomPlayerLevelConfig>("difficulty:2|second:1").ToShipDesignRandomConfig(7);
    EXPECT_EQ(std::tuple(forLevel.EnemyShipDesignId, forLevel.Difficulty, forLevel.FrameLimit), std::tuple(7, 2.0, 40));
}

TEST(MissionConfig, SendsTheCrewInWaves) {
    const std::string_view noCount = "invalid ground battle character config string, characterCount is not an int : ",
                           noId = "invalid ground battle character config string, characterId is not an int : ";
    EXPECT_EQ(Read<GroundBattleEntryConfig>("charactercount:3|foo:bar").CharacterCount, 3);
    Read<DungeonEntryConfig>("CharacterCount:x", noCount);
    Read<DungeonEntryConfig>("CharacterCount", noCount);

    using Waves = std::vector<std::vector<int>>;
    EXPECT_EQ(Read<GroundBattleEnemyConfig>("77|1,2;3,3").WavedCharacterIds, (Waves{{1, 2}, {3}}));
    EXPECT_EQ(Read<GroundBattleEnemyConfig>("77|1,2;", noId).WavedCharacterIds, (Waves{{1, 2}}));
    EXPECT_EQ(Read<GroundBattleEnemyConfig>("77", "invalid ground battle config ").WavedCharacterIds, std::nullopt);
}

TEST(MissionConfig, TheEnemyCrewTakesItsPlaces) {
    const std::shared_ptr<Ship> ship = MakeShip();
    ship->Characters = MakeList<Character>();
    for (int id : {1, 2, 3}) {
        ship->Characters->push_back(std::make_shared<Character>());
        ship->Characters->back()->Id = id;
    }
    const auto layout = std::make_shared<CharacterLayout>();
    layout->Id = 2;
    layout->AILayouts.resize(1);
    PlaceRoom(*ship, 10, 1, 0, 0).RoomLayout->CharacterLayouts.Set(2, layout);

    const auto waves = Read<GroundBattleEnemyConfig>("77|3,2;1").GetWavedCharacters(*ship);
    ASSERT_EQ(waves.size(), 2u);
    EXPECT_EQ(waves[0][1]->Id, 2);
    EXPECT_NE(waves[0][1].get(), ship->GetCharacter(2));
    EXPECT_EQ(waves[0][1]->GroundBattlePositionIndex, 1);
    EXPECT_EQ(waves[0][1]->GroundBattleAiLayouts->size(), 1u);
    EXPECT_EQ(ship->GetCharacter(2)->GroundBattlePositionIndex, 1);
    EXPECT_EQ(waves[1][0]->GroundBattlePositionIndex, 0);
    EXPECT_THROW(Read<GroundBattleEnemyConfig>("77|1,9").GetWavedCharacters(*ship), Core::InvalidOperationError);
}

}  // namespace SharedModel
