#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(BackgroundEffectType, Normal = 0, Lightning = 1, Nebula = 2, Asteroid = 3, Mirror = 4, Solar = 5)
ENUM(BackgroundType, Main = 0, Battle = 1, Both = 2, Special = 3)
ENUM(EnvironmentType, None = 0, Asteroid = 1, Solar = 2)
ENUM(HazardType, None = 0, EMP = 1, Fire = 2, Freeze = 3)
// Initial strikes on the first frame only, Interval again and again.
ENUM(HazardCategory, None = 0, Initial = 1, Interval = 2)
ENUM(OrbitAnchorAlignment, None = 0, Center = 1, Top = 2, Bottom = 3, Left = 4, Right = 5, TopLeft = 6, TopRight = 7,
     BottomLeft = 8, BottomRight = 9)

// The space behind a scene, and the hazard that it brings into a battle.
struct Background : DesignBaseModel<Background> {
    Text FarObjectSpriteIds = "";
    Text MediumObjectSpriteIds = "";
    Text CloseObjectSpriteIds = "";
    SharedModel::BackgroundEffectType BackgroundEffectType = SharedModel::BackgroundEffectType::Normal;
    SharedModel::BackgroundType BackgroundType = SharedModel::BackgroundType::Main;
    Text BackgroundName = "";
    SharedModel::EnvironmentType EnvironmentType = SharedModel::EnvironmentType::None;
    int EnvironmentIntArgument = 0;
    double EnvironmentFloatArgument = 0;
    bool IsActive = false;
    SharedModel::HazardType HazardType = SharedModel::HazardType::None;
    int HazardArgument = 0;  // the fire added to a room, or the frames for which someone stays frozen
    int MinHazardInterval = 0;
    int MaxHazardInterval = 0;
    int HazardChance = 0;  // percent for each room or crew member
    SharedModel::HazardCategory HazardCategory = SharedModel::HazardCategory::None;
    SharedModel::OrbitAnchorAlignment OrbitAnchorAlignment = SharedModel::OrbitAnchorAlignment::None;
    std::optional<int> OrbitAnimationId;
    RECORD
};

}  // namespace SharedModel
