#include "SharedModel/Models/Designs/MissionConfig.h"

#include <algorithm>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using Core::EqualsIgnoreCase, Core::SplitKeepEmpty, Core::TryParseInt;

static std::string About(std::string_view message, std::string_view config) {
    return std::string(message) + std::string(config);
}

static std::optional<bool> TryParseBool(std::string_view text) {
    if (EqualsIgnoreCase(text, "true")) return true;
    if (EqualsIgnoreCase(text, "false")) return false;
    return {};
}

static bool ReadInt(std::string_view text, int& value) {
    const std::optional<int> number = TryParseInt(text);
    if (number) value = *number;
    return number.has_value();
}

Text MissionShipIdConfig::_ApplyConfig(const Text& config) {
    const std::vector<std::string_view> parts = SplitKeepEmpty(config, '|');
    if (!ReadInt(parts[0], EnemyShipId))
        return About("invalid ship battle shipId before |. ShipId is not an int: ", config);
    // The second part counts frames, the third seconds.
    for (size_t i = 1; i < parts.size() && i < 3; ++i) {
        if (const std::optional<bool> disable = TryParseBool(parts[i])) DisablePlayerAi = *disable;
        else if (ReadInt(parts[i], FrameLimit) && i == 2) FrameLimit *= Battle::FramesPerSecond;
    }
    return nullptr;
}

// Reads "key:value" parts into a config of either kind.
template <class Config>
static Text ReadRandomShip(Config& result, std::span<const std::string_view> parts, std::string_view config) {
    for (std::string_view part : parts) {
        const std::vector<std::string_view> pieces = SplitKeepEmpty(part, ':');
        if (pieces.size() != 2) return About("Invalid mission ship random config in : ", config);
        const std::string_view key = pieces[0], value = pieces[1];
        if (EqualsIgnoreCase(key, "disableai")) {
            const std::optional<bool> disable = TryParseBool(value);
            if (!disable) return About("Invalid bool for disableAI config in : ", config);
            result.DisablePlayerAi = *disable;
        } else if (EqualsIgnoreCase(key, "second")) {
            if (!ReadInt(value, result.FrameLimit)) return About("Invalid second for disableAI config in : ", config);
            result.FrameLimit *= Battle::FramesPerSecond;
        } else if (EqualsIgnoreCase(key, "difficulty")) {
            const std::optional<double> difficulty = Core::TryParseDouble(value);
            if (!difficulty) return About("Invalid difficulty for config in : ", config);
            result.Difficulty = *difficulty;
        } else if (EqualsIgnoreCase(key, "shipname")) {
            result.MissionShipName = value;
        } else {
            return Core::FormatText("Unknown key({0}) in mission ship random config: {1}", key, config);
        }
    }
    return nullptr;
}

Text MissionShipRandomShipDesignConfig::_ApplyConfig(const Text& config) {
    const std::vector<std::string_view> parts = SplitKeepEmpty(config, '|');
    if (!ReadInt(parts[0], EnemyShipDesignId))
        return About("invalid ship design id before |. ShipId is not an int: ", config);
    return ReadRandomShip(*this, std::span(parts).subspan(1), config);
}

Text MissionShipRandomPlayerLevelConfig::_ApplyConfig(const Text& config) {
    if (config.IsNullOrEmpty()) return nullptr;
    return ReadRandomShip(*this, SplitKeepEmpty(config, '|'), config);
}

MissionShipRandomShipDesignConfig MissionShipRandomPlayerLevelConfig::ToShipDesignRandomConfig(int shipDesignId) const {
    MissionShipRandomShipDesignConfig config;
    config.EnemyShipDesignId = shipDesignId;
    config.Difficulty = Difficulty;
    config.MissionShipName = MissionShipName;
    config.DisablePlayerAi = DisablePlayerAi;
    config.FrameLimit = FrameLimit;
    return config;
}

Text GroundBattleEntryConfig::_ApplyConfig(const Text& config) {
    for (std::string_view part : SplitKeepEmpty(config, '|')) {
        const std::vector<std::string_view> pieces = SplitKeepEmpty(part, ':');
        if (!EqualsIgnoreCase(pieces[0], "charactercount")) continue;
        if (pieces.size() < 2 || !ReadInt(pieces[1], CharacterCount))
            return About("invalid ground battle character config string, characterCount is not an int : ", config);
    }
    return nullptr;
}

Text GroundBattleEnemyConfig::_ApplyConfig(const Text& config) {
    const std::vector<std::string_view> parts = SplitKeepEmpty(config, '|');
    if (parts.size() != 2) return About("invalid ground battle config ", config);
    if (!ReadInt(parts[0], EnemyShipId))
        return About("invalid ground battle shipId before |. ShipId is not an int: ", config);
    WavedCharacterIds.emplace();
    for (std::string_view waveText : SplitKeepEmpty(parts[1], ';')) {
        std::vector<int> wave;
        for (std::string_view idText : SplitKeepEmpty(waveText, ',')) {
            int id = 0;
            if (!ReadInt(idText, id))
                return About("invalid ground battle character config string, characterId is not an int : ", config);
            if (std::ranges::find(wave, id) == wave.end()) wave.push_back(id);
        }
        WavedCharacterIds->push_back(std::move(wave));
    }
    return nullptr;
}

std::vector<std::vector<std::shared_ptr<Character>>> GroundBattleEnemyConfig::GetWavedCharacters(Ship& ship) const {
    std::vector<std::vector<std::shared_ptr<Character>>> waves;
    if (!WavedCharacterIds) return waves;
    for (const std::vector<int>& ids : *WavedCharacterIds) {
        std::vector<std::shared_ptr<Character>>& wave = waves.emplace_back();
        for (int id : ids) {
            Character* const character = ship.GetCharacter(id);
            if (!character)
                throw Core::InvalidOperationError(
                    Core::FormatText("Character {0} not found in ground battle config.", id));
            const int position = static_cast<int>(wave.size());
            character->GroundBattlePositionIndex = position;
            const CharacterLayout* const layout = ship.GetCharacterLayout(id);
            wave.push_back(Character::GenerateGroundBattleCharacter(
                *character, position, layout ? layout->AILayouts : std::vector<AILayout>()));
        }
    }
    return waves;
}

// ---- Named, but read by nobody ----

bool GroundBattleEnemyConfig::ContainCharacterId(int characterId) const {
    return WavedCharacterIds && std::ranges::any_of(*WavedCharacterIds, [&](const std::vector<int>& wave) {
               return std::ranges::find(wave, characterId) != wave.end();
           });
}

}  // namespace SharedModel
