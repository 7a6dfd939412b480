#pragma once
#include "Engine/Canvas/Effects.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"

// How things look and feel, in numbers: the records of content/configs.
namespace SharedModel {
struct RoomDesign;
}

namespace Orvane2 {

struct GameConfig {
    float generateResourceInterval = 30;  // seconds until a room has something to collect again
    // The research that opens the battle's door menu.
    int researchBasicSecurityAccessLevel = SharedModel::FixedIds::DoorControlResearch;
    float dragDistanceThreshold = 2;  // of ScrollableObject
    RECORD
};

struct ColorConfig {
    std::vector<Engine::Color> colorUiPreset;  // of ColorHelper::ColorUiString
    std::vector<Engine::GradientStop> statPointColorGradient;
    Engine::Color StatPointColor(float part) const;      // 1 is 12 points
    std::vector<Engine::Color> shipGridColorCollection;  // of EGridColor, the last one first
    RECORD

    // ---- Named, but read by nobody ----
    Engine::Color affordable, unAffordable, negativeResourceColor;
    Engine::Color hdrRed, hdrGreen;  // their parts may exceed 1
    Engine::Color ownerHighlightColor, enemyHighlightColor;
};

// How the ship shakes when a room is put down, by its size.
struct GeneralEffectConfig {
    float roomPlacementShakerIntensity = 3, roomPlacementShakerRangeMultiply = 1.25f,
          roomPlacementShakerSpeedMultiply = 1.5f;
    RECORD
};

// ---- Labels that float over a battle ----

ENUM(BattleLabelType, None = 0, ShipDamage = 1, CharacterDamage = 2, RoomDamage = 3, Dodge = 4, Evade = 5, Xp = 6,
     Repair = 7)

struct BattleLabelConfig {
    Engine::Color LabelTextColor;
    float LabelScale = 1;
    RECORD
};

struct BattleLabelConfigs {
    BattleLabelConfig ShipDamage, CharacterDamage, RoomDamage, Dodge, Evade, Xp, Repair;
    const BattleLabelConfig* GetBattleLabelConfig(BattleLabelType type) const;  // null for None
    RECORD
};

// ---- Figures, rooms and shots ----

// The kinds of figures, by their skeletons.
struct CharacterSkeletonTypeConfig {
    AssetLink Human, Worm, Special, BigHeadSmallArms, Robot, Critter;
    RECORD
};

// How crew move while they train. The number is that of a CharacterState.
struct GymAnimationConfig {
    Core::OrderedMap<int, int> TrainingAnimations;  // by the ids of the trainings
    std::optional<int> GetTrainingDesignCharacterAnimation(std::optional<int> trainingDesignId) const;
    RECORD
};

// "placeholder_room3x2", which stands in for a room that is not drawn.
std::string GetDefaultRoomPlaceHolderName(const SharedModel::RoomDesign& design);

// The template of a shot's view.
std::string_view GetMissileTemplate(SharedModel::MissileType type, SharedModel::FlightType flight);

}  // namespace Orvane2
