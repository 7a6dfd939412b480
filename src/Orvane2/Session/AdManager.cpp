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
    if (!_isLoaded && !_loading.IsRunning()) _loading = Load();
}

// After each failure in a row it waits twice as long, up to about a minute.
Engine::Routine AdManager::Load() {
    for (int failures = 1; !co_await Others().Ads->Load(); ++failures)
        co_await Engine::Wait(std::pow(2, std::min(6, failures)));
    _isLoaded = true;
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
