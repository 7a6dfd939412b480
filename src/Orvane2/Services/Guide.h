#pragma once
#include <initializer_list>
#include <string_view>

#include "Orvane2/Services/Others.h"

namespace SharedModel {
struct MissionDesign;
struct TaskGuideBlock;
enum class TutorialGuideActionType : int;
enum class WaitAction : int;
}  // namespace SharedModel

namespace Orvane2 {

// Leads newcomers by the hand: it lights the one thing to touch next. Screens tell it what the player does and what
// happens; they need not know whether it runs.
struct Guide {
    using Action = SharedModel::TutorialGuideActionType;

    virtual ~Guide() = default;
    virtual void StartGuide(const SharedModel::MissionDesign& mission) {}
    virtual void EndGuide() {}
    virtual void HideGuide() {}  // until the player has done what it asked for
    virtual bool RunningGuide() const { return false; }
    virtual bool GuideShowing() const { return false; }  // it speaks, and only what it has lit can be used
    virtual const SharedModel::MissionDesign* CurrentGuide() const { return nullptr; }
    virtual const SharedModel::TaskGuideBlock* CurrentTaskGuideBlock() const { return nullptr; }

    // The player did one of these.
    virtual void PlayerActionIn(std::initializer_list<Action> actions) {}
    void PlayerActionIn(Action action) { PlayerActionIn({action}); }
    // Something happened that a step may wait for. It is forgotten with the guide, or else with the session.
    virtual void AddWaitAction(SharedModel::WaitAction event, bool longTerm) {}
    virtual bool GetWaitActionComplete(SharedModel::WaitAction event) const { return false; }
    virtual void ClearAllWaitActions() {}
    // One of those that a TaskGuideBlock names. A step that waits for it ends when it comes true.
    virtual void SetGuideCondition(std::string_view key, bool value, bool updateGuideStep = true) {}
};

}  // namespace Orvane2
