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
    if (auto* const ads = AdManager::Instance()) ads->RequestRewardBasedVideo();
}

void AdButton::OnEnable() { ShowWhetherEarned(false); }

void AdButton::UpdateButtonText(bool status, std::string_view text) {
    playButton->SetInteractable(status);
    videoIconG0->SetActive(status);
    playButtonText->SetText(std::string(text));
}

void AdButton::ShowWhetherEarned(bool isEarned) {
    videoIconG0->SetActive(!isEarned);
    tickIconG0->SetActive(isEarned);
    playButton->SetInteractable(!isEarned);
}

// Until there was a film, or one has failed.
void AdButton::Update() {
    const auto* const ads = AdManager::Instance();
    if (_isAdReady || _adFailedToLoad) return;
    _isAdReady = ads && ads->AdReady();
    UpdateButtonText(_isAdReady, Translate(_isAdReady ? adsTitle : "Loading"));
    adsEffect->SetActive(true);
    if (_isAdReady && std::exchange(_pendingLoad, false)) PlayVideoButtonPressed();
}

Engine::Routine AdButton::PlayVideoButtonPressed() {
    AdManager& ads = *AdManager::Instance();
    if (!ads.AdReady()) {  // the press counts as soon as there is one
        _pendingLoad = true;
        _isAdReady = false;
        co_return ads.RequestRewardBasedVideo();
    }
    adsEffect->SetActive(false);
    const AdOutcome outcome = co_await ads.ShowVideoAd(adIntent, TargetId);
    if (outcome == AdOutcome::Earned) {
        ShowWhetherEarned(IsSingleWatch);
        Rewarded();
    }
    _adFailedToLoad = outcome == AdOutcome::Failed;
    if (_adFailedToLoad) UpdateButtonText(false, Translate("Unavailable"));
}

}  // namespace Orvane2
