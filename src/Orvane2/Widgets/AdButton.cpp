#include "Orvane2/Widgets/AdButton.h"

#include "Orvane2/Api/Asking.h"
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

void AdButton::Attract(bool isWaiting) {
    if (isWaiting == _breath.IsRunning()) return;
    adsEffect->SetActive(isWaiting);
    _breath.Stop();
    Engine::Object& words = playButtonText->Object();
    words.SetScale(Engine::Vector3(1));
    if (isWaiting) _breath = Engine::Tween::Scale(words, Engine::Vector3(1.06f), 0.8).Loop(true);
}

// Until there was a film, or one has failed.
void AdButton::Update() {
    const auto* const ads = AdManager::Instance();
    if (_isAdReady || _adFailedToLoad) return;
    _isAdReady = ads && ads->AdReady();
    UpdateButtonText(_isAdReady, Translate(_isAdReady ? adsTitle : "Loading"));
    Attract(true);
    if (_isAdReady && std::exchange(_pendingLoad, false)) PlayVideoButtonPressed();
}

Engine::Routine AdButton::PlayVideoButtonPressed() {
    if (_isAsking) co_return;  // the film is over, and its reward on its way
    AdManager& ads = *AdManager::Instance();
    if (!ads.AdReady()) {  // the press counts as soon as there is one
        _pendingLoad = true;
        _isAdReady = false;
        co_return ads.RequestRewardBasedVideo();
    }
    const Asking asking(_isAsking);
    Attract(false);
    const AdOutcome outcome = co_await ads.ShowVideoAd(adIntent, TargetId);
    if (outcome == AdOutcome::Earned) {
        ShowWhetherEarned(IsSingleWatch);
        Rewarded();
    }
    _adFailedToLoad = outcome == AdOutcome::Failed;
    if (_adFailedToLoad) UpdateButtonText(false, Translate("Unavailable"));
}

}  // namespace Orvane2
