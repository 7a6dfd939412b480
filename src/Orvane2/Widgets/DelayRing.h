#pragma once
#include "Engine/Stage/Stage.h"
#include "TenvoEngine/Controller/DelayAction.h"

namespace Orvane2 {

// A mark with a ring that fills until an order is carried out. Then the mark is gone.
class DelayRing : public Engine::Component, public TenvoEngine::IDelayAction {
public:
    Engine::Handle<Engine::StageGraphic> ring;

    void Begin(float usualTime);        // in seconds, as long as nobody knows better
    void Confirm(float remainingTime);  // now it is known

    Engine::Object& DelayObjectRef() override { return Object(); }
    void StartDelayAction() override { ring->Object().SetActive(true); }
    void EndDelayAction() override { Object().Destroy(); }
    bool DelayAnimationValidate() override { return true; }
    void DelayActionUpdate(float elapsed) override;
    COMPONENT

private:
    float _elapsed = 0;
};

}  // namespace Orvane2
