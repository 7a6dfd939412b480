#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Story/GuideOverlays.h"
#include "Orvane2/Story/MissionPanelControllerBase.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace Orvane2 {

class CameraControllerRig;

// The narrator of the guide, a lamplighter who comes down on a plank beside what he speaks of. His words stand on the
// board below it.
class GuideDialogueController : public StoryDialogueController {
public:
    Engine::Handle<Engine::Object> plank, ropes, board, pole, flame;
    Engine::Handle<CharacterEntityUI> narrator;

    // Beside the first of them, and clear of the others; in the middle where there is none.
    void UpdateTarget(const std::vector<Engine::Rectangle>& targets, TargetPosition side);
    Engine::Vector2 FlameOnArrival() const { return FlameFor(HandAt(PlaceBesideTarget())); }
    // His plank is pulled up, until he has something to say.
    void SetLeaving(bool isLeaving) { _isLeaving = isLeaving; }
    bool IsAway() const;
    void DisplayText(const std::string& text) override;
    void StartDisplayText(const std::string& text) override { Fit(text); }
    void UpdateUIByPosition(TargetPosition) override {}
    void ResetUIPosition() override { _target.reset(), _isDown = false; }

    void OnEnable() override;
    void LateUpdate() override;
    COMPONENT

private:
    bool IsSmall() const;
    float Scale() const { return IsSmall() ? 0.5f : 1; }
    void Fit(const std::string& text);
    Engine::Vector2 PlaceBesideTarget() const;
    void Stand(Engine::Vector2 place);
    bool LooksLeft(Engine::Vector2 place) const { return !_target || _target->Center().x < place.x; }
    float StandOnPlank(Engine::Vector2 place) const;  // from its middle
    Engine::Vector2 HandAt(Engine::Vector2 place) const;
    Engine::Vector2 FlameFor(Engine::Vector2 hand) const;
    std::optional<Engine::Vector2> Hand() const;
    void Reach(Engine::Vector2 hand);

    std::optional<Engine::Rectangle> _target;
    Engine::Rectangle _clear;  // from the first target to the last
    TargetPosition _side = TargetPosition::None;
    Engine::Vector2 _place{0};   // of the plank's middle
    Engine::Vector2 _screen{0};  // its size
    float _swing = 0;
    bool _isDown = false, _isLeaving = true, _looksLeft = true;
};

// The guide's part of the screen: it tells a step, lights what the step is about, and takes all other touches.
class GuidePanelController : public Engine::Component, public MissionPanelControllerBase {
public:
    Engine::Handle<GuideBlockerController> guideBlockerController;
    Engine::Handle<InputGuideController> inputGuideController;
    std::vector<Engine::Handle<Engine::Object>> frames;

    using Targets = std::vector<Engine::Handle<GuideRequireObject>>;

    void StartGuide(const SharedModel::StoryNode& step, bool manualEndStoryRequired);
    void Block();  // everything, while a step is looking for its targets
    void UpdateTargetObjects(Targets targets);
    void ResetGuideUI();
    void Hide();
    bool IsShown() const { return _isShown; }
    // Whether the player could use it now, were it not for the guide: it is in sight, and they can pay for it.
    bool IsReachable(const GuideRequireObject& target) const;

    void OnPointerClick() override { MissionPanelControllerBase::OnPointerClick(); }
    void LateUpdate() override;
    COMPONENT

private:
    void HoldCamera(CameraControllerRig* rig);
    Engine::Rectangle PlaceOf(const Engine::Object& object) const;
    std::vector<Engine::Rectangle> Places() const;  // of what is lit
    std::vector<Engine::Rectangle> WaysBack() const;

    Targets _targets;
    bool _isShown = false;
    bool _isAboutLight = false;  // also while that is looked for, or gone
    std::vector<Engine::Handle<Engine::ScrollView>> _frozenLists;
    Engine::Handle<CameraControllerRig> _heldCamera;
};

}  // namespace Orvane2
