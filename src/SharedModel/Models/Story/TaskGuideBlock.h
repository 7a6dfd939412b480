#pragma once
#include <array>

#include "SharedModel/Models/Designs/UiBlockDesign.h"

namespace SharedModel {

// What must have happened before a step of the guide counts.
ENUM(WaitAction, None = 0, MineralCollectReady = 1, EnemyRoomDestroyed = 2, EnemyShipDestroyed = 3, SystemView = 4,
     PlayerReactorDamaged = 5, PlayerEnterMainScene = 6, PlayerEnterBattleScene = 7, PlayerShipUpgrade = 8)

// A step of the tutorial guide: where the player is expected, and what ends the step.
struct TaskGuideBlock {
    static constexpr std::string_view PlayerViewCondition = "playerView", PlayerInMainScene = "mainScene",
                                      PlayerMiningLaserPowered = "mininglaserpowered",
                                      PlayerAffordShipLv2Upgrade = "CanAffordShipUpgrade",
                                      PlayerCannotAffordShipLv2Upgrade = "CannotAffordShipUpgrade",
                                      PlayerSavesForShipLv2Upgrade = "SavesForShipUpgrade", PlayerShipView = "shipView",
                                      PlayerNonShipView = "nonShipView";
    static constexpr std::array GuideConditions = {PlayerViewCondition,
                                                   PlayerInMainScene,
                                                   PlayerMiningLaserPowered,
                                                   PlayerAffordShipLv2Upgrade,
                                                   PlayerCannotAffordShipLv2Upgrade,
                                                   PlayerSavesForShipLv2Upgrade,
                                                   PlayerShipView,
                                                   PlayerNonShipView};

    int StepIndex = 0;
    SharedModel::TargetMenuPanel TargetMenuPanel = SharedModel::TargetMenuPanel::MainScene;  // the one on top
    TutorialGuideActionType GuideActionType = TutorialGuideActionType::None;
    bool isOnUI = false;
    SharedModel::WaitAction WaitAction = SharedModel::WaitAction::None;
    std::optional<float> _stepGameSpeed;
    std::optional<bool> _hideAfterHighlight;
    Core::Text GuideCondition;  // one that makes the step unnecessary
    float StartDateTime = 0;    // seconds since the program began; set when the step is shown

    float StepGameSpeed() const { return _stepGameSpeed.value_or(1); }
    bool HideAfterHighlight() const { return _hideAfterHighlight.value_or(false); }
    RECORD
};

}  // namespace SharedModel
