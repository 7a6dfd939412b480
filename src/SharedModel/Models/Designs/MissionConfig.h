#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;
struct Ship;

// How a story node sets up its battle, read from the node's config text.
struct MissionConfigBase {
    virtual ~MissionConfigBase() = default;

    bool DisablePlayerAi = false;
    int FrameLimit = 0;  // 0 sets none

    // Reads the text into this object. The message is absent on success; what was read before an error stays.
    virtual Text _ApplyConfig(const Text& config) = 0;
    template <class T>
    static T GetConfig(const Text& config, Text& errorMsg) {
        T result;
        errorMsg = result._ApplyConfig(config);
        return result;
    }
};

// "123|true|90": the enemy ship, the player's AI switched off, the time limit in seconds.
struct MissionShipIdConfig : MissionConfigBase {
    int EnemyShipId = 0;
    Text _ApplyConfig(const Text& config) override;
};

// "45|difficulty:1.5|second:120|shipname:Raider|disableai:true".
struct MissionShipRandomShipDesignConfig : MissionConfigBase {
    int EnemyShipDesignId = 0;
    double Difficulty = 0;
    Text MissionShipName;
    Text _ApplyConfig(const Text& config) override;
};

// The same without a ship design, which follows from the player's level.
struct MissionShipRandomPlayerLevelConfig : MissionConfigBase {
    double Difficulty = 0;
    Text MissionShipName;
    MissionShipRandomShipDesignConfig ToShipDesignRandomConfig(int shipDesignId) const;
    Text _ApplyConfig(const Text& config) override;
};

// "charactercount:3": how many crew members the player takes along.
struct GroundBattleEntryConfig : MissionConfigBase {
    int CharacterCount = 0;
    Text _ApplyConfig(const Text& config) override;
};

// "77|1,2;3": the enemy ship and the waves of its crew.
struct GroundBattleEnemyConfig : MissionConfigBase {
    int EnemyShipId = 0;
    std::optional<std::vector<std::vector<int>>> WavedCharacterIds;  // no id twice in a wave
    // The waves as fighters, numbered by their place in the wave.
    std::vector<std::vector<std::shared_ptr<Character>>> GetWavedCharacters(Ship& ship) const;
    Text _ApplyConfig(const Text& config) override;

    // ---- Named, but read by nobody ----
    bool ContainCharacterId(int characterId) const;
};

// ---- Named, but read by nobody ----
struct DungeonEntryConfig : GroundBattleEntryConfig {};

}  // namespace SharedModel
