#include "Orvane2/Session/AdManager.h"

#include <algorithm>
#include <cmath>

#include "Orvane2/Session/FeatureManager.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(AdManager, TenvoEngine::SingletonBase)
END

void AdManager::PrepareSDK() {
    if (FeatureManager::Flags.ShowAds) RequestRewardBasedVideo();
}

void AdManager::RequestRewardBasedVideo() {
    if (_isLoaded || (_isAsking && _loading.IsRunning())) return;
    _loading.Stop();  // it only waited
    _loading = Load();
}

// After each failure in a row it waits twice as long, up to about a minute, or until somebody asks for one.
Engine::Routine AdManager::Load() {
    for (;; co_await Engine::Wait(std::pow(2, std::min(6, _failures)))) {
        _isAsking = true;
        _isLoaded = co_await Others().Ads->Load();
        _isAsking = false;
        if (_isLoaded) break;
        ++_failures;
    }
    _failures = 0;
}

Engine::Operation<AdOutcome> AdManager::ShowVideoAd(SharedModel::RewardVideoIntention intention, int argument) {
    if (!std::exchange(_isLoaded, false)) co_return AdOutcome::Failed;
    _isShowing = true;
    const AdOutcome outcome =
        co_await Others().Ads->Show(std::string(Core::EnumName(intention)), std::to_string(argument));
    _isShowing = false;
    RequestRewardBasedVideo();
    co_return outcome;
}

}  // namespace Orvane2
