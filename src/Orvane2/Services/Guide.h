#pragma once
#include <string_view>

#include "Orvane2/Services/Others.h"

namespace SharedModel {
enum class TutorialGuideActionType : int;
}

namespace Orvane2 {

// What the guide through the game waits for.
enum class GuideWaitAction { MineralCollectReady = 1, PlayerShipUpgrade = 8 };

struct Guide {
    virtual ~Guide() = default;
    virtual bool IsRunning() { return false; }
    virtual void AddWaitAction(GuideWaitAction action) {}
    virtual void SetCondition(std::string_view name, bool isMet) {}  // one of those that a TaskGuideBlock names
    virtual void PlayerActionIn(SharedModel::TutorialGuideActionType action) {}  // the player did what it points at
};

}  // namespace Orvane2
