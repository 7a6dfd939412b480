#include "Orvane2/Widgets/AdButton.h"

#include "Orvane2/Session/AdManager.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(AdButton, Engine::Component)
    MEMBERS(IsSingleWatch, playButtonText, playButton, adsTitle, videoIconG0, tickIconG0, adsEffect, adIntent, TargetId)
    ACTION(PlayVideoButtonPressed)
END

void AdButton::OnStart() {
    Show(State::Loading);
    if (auto* const ads = AdManager::Instance()) ads->RequestRewardBasedVideo();
}

void AdButton::UpdateButtonText(bool status, std::string_view text) {
    playButton->SetInteractable(status);
    playButtonText->SetText(std::string(text));
}

void AdButton::Show(State state) {
    _state = state;
    const bool isReady = state == State::Ready, isEarned = state == State::Earned;
    UpdateButtonText(isReady || state == State::Loading, Translate(state == State::Loading ? "Loading" : adsTitle));
    videoIconG0->SetActive(!isEarned);
    tickIconG0->SetActive(isEarned);
    adsEffect->SetActive(isReady);
}

// A press before there is a film counts as soon as there is one.
void AdButton::Update() {
    const auto* const ads = AdManager::Instance();
    if (_state != State::Loading || !ads || !ads->AdReady()) return;
    Show(State::Ready);
    if (std::exchange(_pendingLoad, false)) PlayVideoButtonPressed();
}

Engine::Routine AdButton::PlayVideoButtonPressed() {
    if (_state != State::Ready) {
        _pendingLoad = _state == State::Loading;
        co_return;
    }
    Show(State::Playing);
    const AdOutcome outcome = co_await AdManager::Instance()->ShowVideoAd(adIntent, TargetId);
    Show(outcome == AdOutcome::Earned && IsSingleWatch ? State::Earned : State::Loading);
    if (outcome == AdOutcome::Earned) Rewarded();
    if (outcome == AdOutcome::Failed) playButtonText->SetText(Translate("Unavailable"));
}

}  // namespace Orvane2
