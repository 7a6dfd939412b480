#pragma once
#include "Orvane2/Services/Ads.h"
#include "SharedModel/Models/RewardVideoIntention.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

// Has the next advertisement ready before somebody wants to see it.
class AdManager : public TenvoEngine::SingletonBehaviour<AdManager> {
public:
    void PrepareSDK();  // once the player has signed in
    bool AdReady() const { return _isLoaded; }
    void RequestRewardBasedVideo();
    // Fails while none is loaded.
    Engine::Operation<AdOutcome> ShowVideoAd(SharedModel::RewardVideoIntention intention, int argument);
    COMPONENT

    // ---- Named, but read by nobody ----
    bool IsAdShowing() const { return _isShowing; }

private:
    Engine::Routine Load();
    Engine::Routine _loading;
    int _failures = 0;  // in a row
    bool _isLoaded = false, _isAsking = false, _isShowing = false;
};

}  // namespace Orvane2
