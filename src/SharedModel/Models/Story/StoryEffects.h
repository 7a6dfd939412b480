#pragma once
#include "Core/Record.h"

// What a story's source text sets for a node, and the readers of these settings. A reader's message is absent when it
// succeeds.
namespace SharedModel {

ENUM(UiEffectType, None = 0, ScreenShake = 1, FlashingRedBorder = 2)
ENUM(SoundPlayMode, Once = 0, Loop = 1)

struct UiEffect {
    SharedModel::UiEffectType UiEffectType = SharedModel::UiEffectType::None;
    int DurationInSeconds = 0;

    // "ScreenShake:2, FlashingRedBorder:2"
    static std::vector<UiEffect> Parse(std::string_view text, Core::Text& errorMsg);
    RECORD
};

struct SoundEffect {
    int AssetDesignId = 0;
    SharedModel::SoundPlayMode SoundPlayMode = SharedModel::SoundPlayMode::Once;

    // "asset:4@loop,asset:3@once"
    static std::vector<SoundEffect> Parse(std::string_view text, Core::Text& errorMsg);
    RECORD
};

// The place of a node on the map of a dungeon, which has three rows.
struct DungeonMapPosition {
    int X = 0, Y = 0;

    // "4,2"
    static std::optional<DungeonMapPosition> Parse(std::string_view text, Core::Text& errorMsg);
    RECORD
};

}  // namespace SharedModel
