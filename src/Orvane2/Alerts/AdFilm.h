#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Services/Ads.h"
#include "TenvoEngine/Alerts/Alert.h"

namespace Orvane2 {

// A few seconds of paper theatre in the place of an advertisement. Whoever turns it away has not seen it.
class AdFilm : public TenvoEngine::Alert {
public:
    Engine::Handle<Engine::Object> boat, from, to;
    std::vector<Engine::Handle<Engine::CanvasGroup>> words;  // one after the other
    double Seconds = 7;
    void ShowAlert() override;
    COMPONENT

private:
    Engine::Routine Play();
    Engine::Routine _playing;
};

// This machine's own network of advertisements.
struct FilmAds : Ads {
    Engine::Operation<bool> Load() override;
    Engine::Operation<AdOutcome> Show(std::string placement, std::string customData) override;
};

}  // namespace Orvane2
