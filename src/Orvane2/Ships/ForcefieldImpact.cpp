#include "Orvane2/Ships/ForcefieldImpact.h"

#include <algorithm>

namespace Orvane2 {

using Engine::ShaderProperty, Engine::Vector4;

DESCRIBE_COMPONENT(ForcefieldImpact, Engine::Component)
    MEMBERS(impactRippleAmplitude, impactRippleMaxRadius, impactRippleTime, field)
END

// Of the shader Shield.
static const ShaderProperty Fill("_fill"), Ripple("_enableRipple"), Radius("_impactRippleMaxRadius"),
    Amplitude("_impactRippleAmplitude"), Direction("_impactRippleDirection"), Point("_impactPoint"),
    Part("_impactPart");

void ForcefieldImpact::EnableRipple(bool enable) { field->SetValue(Ripple, Vector4(enable ? 1 : 0)); }

void ForcefieldImpact::ApplyImpact(Engine::Vector3 point, Engine::Vector3 direction) {
    EnableRipple(true);
    field->SetValue(Radius, Vector4(impactRippleMaxRadius));
    field->SetValue(Amplitude, Vector4(impactRippleAmplitude));
    field->SetValue(Direction, Vector4(direction, 0));
    field->SetValue(Point, Vector4(point, 0));
    const auto show = [this](float part) { field->SetValue(Part, Vector4(part)); };
    _ripple.Stop();
    _ripple = Engine::Tween::Value(0, 1, impactRippleTime, show, &Object()).OnComplete([this] { EnableRipple(false); });
}

void ForcefieldImpact::SetFill(float fill) {
    _curTransparent = fill;
    field->SetValue(Fill, Vector4(fill < 0 ? -1 : std::min(fill, 1.0f) * 1.08f - 1));
}

}  // namespace Orvane2
