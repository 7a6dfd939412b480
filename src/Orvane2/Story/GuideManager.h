#pragma once
#include <deque>
#include <tuple>

#include "Orvane2/Services/Guide.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "SharedModel/Models/ORVTask.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

// Leads newcomers through the game. A guide is a mission whose nodes are its steps: each says a few words, lights what
// is to be touched, and ends when a screen tells that it was done.
// A light shows, it never holds: only what can be done here and now is lit, the way back stays free, and the third
// press that ends no step sends the guide aside until the thing is done or comes into sight again.
class GuideManager : public TenvoEngine::SingletonBehaviour<GuideManager>, public Guide {
public:
    Engine::TemplateLink guidePanelController;

    void StartGuide(const SharedModel::MissionDesign& mission) override;
    void EndGuide() override;
    void HideGuide() override;
    bool RunningGuide() const override { return _guide; }
    bool GuideShowing() const override { return _panel && _panel->IsShown(); }
    const SharedModel::MissionDesign* CurrentGuide() const override { return _guide; }
    const SharedModel::TaskGuideBlock* CurrentTaskGuideBlock() const override { return _block ? &*_block : nullptr; }

    using Guide::PlayerActionIn;
    void PlayerActionIn(std::initializer_list<Action> actions) override;
    void AddWaitAction(SharedModel::WaitAction event, bool longTerm) override;
    bool GetWaitActionComplete(SharedModel::WaitAction event) const override;
    void ClearAllWaitActions() override;
    void SetGuideCondition(std::string_view key, bool value, bool updateGuideStep) override;
    bool GetGuideCondition(std::string_view key) const;

    void Update() override;
    void OnDestroy() override;
    COMPONENT

protected:
    void SingletonAwake() override;

private:
    using Steps = std::deque<SharedModel::StoryNode>;
    using Block = std::optional<SharedModel::TaskGuideBlock>;
    enum class Phase {
        Looking,  // for what the step is about
        Telling,
        LetGo,  // the player is free until there is something to light
    };

    GuidePanelController& Panel();
    void StepsAreOver();
    bool TakeNextStep();  // false where there is none
    void RunNextStep();
    void GoOn();
    bool ShouldSkipStep() const;
    bool Waits() const;  // for something that has not happened yet
    bool PointsAtSomething() const;
    bool LacksBuilder() const;  // for what the present step asks
    bool IsOnlyTold() const;
    bool ComeNearer() const;
    bool IsPressedInVain();
    bool HasSavedEnough();
    const SharedModel::ORVTask* Task() const;
    void SkipWhatIsDone();
    bool IsUndone() const;
    void SkipTo(Steps::iterator step);  // one that comes later, if there is any
    void Tell();
    void LetGo();
    void GuideStepFinishedManual();
    void GuideStepFinishedAuto();
    GuidePanelController::Targets FindTargets() const;
    void SetBattleSpeed(float speed) const;

    const SharedModel::MissionDesign* _guide = nullptr;
    Steps _steps;  // still to come
    SharedModel::StoryNode _step;
    Block _block;  // of the step; a plain one only speaks
    // A battle may have a guide of its own.
    std::tuple<const SharedModel::MissionDesign*, Steps, SharedModel::StoryNode, Block> _before;
    bool _endsWithBattle = false, _asksForSavings = false;
    Phase _phase = Phase::Looking;
    double _since = 0;  // the phase began, or its targets were last seen
    int _presses = 0;   // since he has told the step
    int _refusals = 0;  // of the step
    bool _hadTargets = false, _comesFromMenu = false, _hasLookedNear = false;
    bool _saysNoneBuilds = false;  // in place of the step
    Engine::Handle<GuidePanelController> _panel;
    Engine::Routine _hide;

    std::vector<SharedModel::WaitAction> _waitActionsLongTerm, _waitActionsShortTerm;
    Core::OrderedMap<std::string_view, bool> _guideCondition;
};

}  // namespace Orvane2
