#include "Orvane2/Assets/ViewConfigs.h"

#include <fmt/format.h>

#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {

using SharedModel::FlightType, SharedModel::MissileType, SharedModel::SkeletonType;

DESCRIBE(GameConfig)
    MEMBERS(generateResourceInterval, researchBasicSecurityAccessLevel, dragDistanceThreshold)
END

DESCRIBE(ColorConfig)
    MEMBERS(colorUiPreset, affordable, unAffordable, negativeResourceColor, shipGridColorCollection, hdrRed, hdrGreen,
            statPointColorGradient, ownerHighlightColor, enemyHighlightColor)
END

DESCRIBE(GeneralEffectConfig)
    MEMBERS(roomPlacementShakerIntensity, roomPlacementShakerRangeMultiply, roomPlacementShakerSpeedMultiply)
END

DESCRIBE(BattleLabelConfig)
    MEMBERS(LabelTextColor, LabelScale)
END

DESCRIBE(BattleLabelConfigs)
    MEMBERS(ShipDamage, CharacterDamage, RoomDamage, Dodge, Evade, Xp, Repair)
END

DESCRIBE(CharacterSkeletonTypeConfig)
    MEMBERS(Human, Worm, Special, BigHeadSmallArms, Robot, Critter)
END

DESCRIBE(GymAnimationConfig)
    MEMBERS(TrainingAnimations)
END

std::optional<int> GymAnimationConfig::GetTrainingDesignCharacterAnimation(std::optional<int> trainingDesignId) const {
    const int* const state = trainingDesignId ? TrainingAnimations.Find(*trainingDesignId) : nullptr;
    return state ? std::optional(*state) : std::nullopt;
}

Engine::Color ColorConfig::StatPointColor(float part) const {
    if (statPointColorGradient.empty()) return {};
    const Engine::GradientStop* before = &statPointColorGradient.front();
    for (const Engine::GradientStop& stop : statPointColorGradient) {
        if (part <= stop.Place) {
            const float width = stop.Place - before->Place;
            return width > 0 ? Lerp(before->Color, stop.Color, (part - before->Place) / width) : stop.Color;
        }
        before = &stop;
    }
    return before->Color;
}

const BattleLabelConfig* BattleLabelConfigs::GetBattleLabelConfig(BattleLabelType type) const {
    switch (type) {
        case BattleLabelType::None: return nullptr;
        case BattleLabelType::ShipDamage: return &ShipDamage;
        case BattleLabelType::CharacterDamage: return &CharacterDamage;
        case BattleLabelType::RoomDamage: return &RoomDamage;
        case BattleLabelType::Dodge: return &Dodge;
        case BattleLabelType::Evade: return &Evade;
        case BattleLabelType::Xp: return &Xp;
        case BattleLabelType::Repair: return &Repair;
    }
    return nullptr;
}

std::string GetDefaultRoomPlaceHolderName(const SharedModel::RoomDesign& design) {
    return fmt::format("placeholder_room{}x{}", design.Columns, design.Rows);
}

std::string_view GetMissileTemplate(MissileType type, FlightType flight) {
    switch (type) {
        case MissileType::Rocket: return "Missiles/Rocket";
        case MissileType::LongDistanceMissile: return "Missiles/LongDistanceMissile";
        case MissileType::TurretBullet: return "Missiles/TurretBullet";
        case MissileType::Projectile: return "Missiles/Projectile";
        case MissileType::Laser:
            if (flight == FlightType::Immediate) return "Missiles/ImmediateLaser";
            break;
        case MissileType::Bomb: break;  // is thrown, and never seen on its way
    }
    return "Missiles/LinearLaser";
}

}  // namespace Orvane2
