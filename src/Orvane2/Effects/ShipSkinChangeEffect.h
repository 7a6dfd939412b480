#pragma once
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Tween.h"
#include "Orvane2/Effects/MaterialHandler.h"

namespace Engine {
class ParticleSystem;
}

namespace Orvane2 {

// New paint on the hull beside it. A front of light runs from the middle to the ends, behind which the pattern shines
// already; then the paint changes, and the light runs back.
class ShipSkinChangeEffect : public Engine::Component {
public:
    float duration = 1.2f;
    std::string star = "Effects/PaintStar";  // what jumps off the front

    // Null stands for a hull as it is drawn. One that is still on its way does not arrive any more.
    void PlayEffect(const std::shared_ptr<Engine::Material>& paint, std::function<void()> atPeak);
    void FinishEffect();
    void OnDisable() override { FinishEffect(); }
    COMPONENT

private:
    void ShowFront(float reach);

    MaterialHandler _handler;
    std::shared_ptr<Engine::Material> _light;
    std::vector<Engine::Handle<Engine::ParticleSystem>> _stars;
    Engine::Rectangle _hull;
    Engine::Tween _tween;
};

}  // namespace Orvane2
