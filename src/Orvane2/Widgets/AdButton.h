#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Widgets.h"
#include "SharedModel/Models/RewardVideoIntention.h"

namespace Orvane2 {

// Offers something for seeing an advertisement.
class AdButton : public Engine::Component {
public:
    bool IsSingleWatch = false;  // a tick stays where the reward was earned
    Engine::Handle<Engine::Label> playButtonText;
    Engine::Handle<Engine::Button> playButton;
    Core::Text adsTitle = "Video";
    Engine::Handle<Engine::Object> videoIconG0, tickIconG0, adsEffect;
    SharedModel::RewardVideoIntention adIntent = SharedModel::RewardVideoIntention::None;
    int TargetId = 0;  // of what the reward is about
    Core::Event<> Rewarded;

    Engine::Routine PlayVideoButtonPressed();
    void UpdateButtonText(bool status, std::string_view text);
    void OnStart() override;
    void OnEnable() override;
    void Update() override;
    COMPONENT

private:
    void ShowWhetherEarned(bool isEarned);
    void Attract(bool isWaiting);  // while it waits to be pressed, it shines, and its words breathe
    Engine::Tween _breath;
    bool _isAdReady = false, _adFailedToLoad = false, _isAsking = false;
    bool _pendingLoad = false;  // the player has pressed before there was one
};

}  // namespace Orvane2
