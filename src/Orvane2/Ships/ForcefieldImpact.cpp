#include "Orvane2/Ships/ForcefieldImpact.h"

#include <algorithm>

namespace Orvane2 {

using Engine::Vector4;

DESCRIBE_COMPONENT(ForcefieldImpact, Engine::Component)
    MEMBERS(impactRippleAmplitude, impactRippleMaxRadius, impactRippleTime, field)
END

void ForcefieldImpact::ApplyImpact(Engine::Vector3 point, Engine::Vector3 direction) {
    EnableRipple(true);
    field->SetValue("_impactRippleMaxRadius", Vector4(impactRippleMaxRadius));
    field->SetValue("_impactRippleAmplitude", Vector4(impactRippleAmplitude));
    field->SetValue("_impactRippleDirection", Vector4(direction, 0));
    field->SetValue("_impactPoint", Vector4(point, 0));
    const auto show = [this](float part) { field->SetValue("_impactPart", Vector4(part)); };
    _ripple.Stop();
    _ripple = Engine::Tween::Value(0, 1, impactRippleTime, show, &Object()).OnComplete([this] { EnableRipple(false); });
}

void ForcefieldImpact::SetFill(float fill) {
    _curTransparent = fill;
    field->SetValue("_fill", Vector4(fill < 0 ? -1 : std::min(fill, 1.0f) * 1.08f - 1));
}

}  // namespace Orvane2
