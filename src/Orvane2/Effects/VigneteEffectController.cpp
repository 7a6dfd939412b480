/*
 * Gives an image its own material and sets its border width by distance; OnWake must have made the
 * material first.
 */
#include "Orvane2/Effects/VigneteEffectController.h"

#include <algorithm>

namespace Orvane2 {

DESCRIBE_COMPONENT(VigneteEffectController, Engine::Component)
    MEMBERS(vigneteImage, vigneteRange)
END

void VigneteEffectController::OnWake() {
    _material = std::make_shared<Engine::Material>(Engine::Material{"DarkEdge"});
    vigneteImage->SetMaterial(_material);
}

// The recorded display stays as it is: only its material changes.
void VigneteEffectController::UpdateVignete(float distance, float nearest, float farthest) {
    static const Engine::ShaderProperty borderWidth("_BorderWidth");
    // The bounds must differ, as their difference is the divisor. With 10 and 30, a distance of 15
    // gives 0.25, and a range of 0.1 to 0.5 then yields 0.4.
    const float part = std::clamp((distance - nearest) / (farthest - nearest), 0.0f, 1.0f);
    _material->Values.Set(borderWidth, Engine::Vector4(Engine::Lerp(vigneteRange.y, vigneteRange.x, part)));
}

}  // namespace Orvane2
