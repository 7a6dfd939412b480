/*
 * Writes effect values into one registered material. The effect methods go through Set, which asks
 * Validate first, so a subclass can hold them back by overriding it; by default nothing is written
 * until RegisterTargetSkinMaterial has been called. SelfUltimateEffectController does that in
 * OnWake, whereas ImageUltimateEffectController only finds its image.
 */
#include "Orvane2/Effects/UltimateEffectController.h"

#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(UltimateEffectController, Engine::Component)
END

DESCRIBE_COMPONENT(SelfUltimateEffectController, UltimateEffectController)
END

DESCRIBE_COMPONENT(ImageUltimateEffectController, UltimateEffectController)
    MEMBERS(image)
END

void UltimateEffectController::Set(Engine::ShaderProperty property, float value) {
    if (!Validate()) return;
    _targetSkinMat->Values.Set(property, Engine::Vector4(value));
    // The values sit in the material, so the object has to be told that it looks different.
    Object().MarkChanged();
}

void UltimateEffectController::OutlineEffect(bool shown) {
    Set(ShaderController::InnerOutlineFadeRange, shown ? 0.188f : 0);
}
void UltimateEffectController::BrightnessEffect(float brightness) { Set(ShaderController::Brightness, brightness); }
void UltimateEffectController::FullGlowDissolveFadeEffect(float there) {
    Set(ShaderController::FullGlowDissolveFade, there);
}

void SelfUltimateEffectController::OnWake() {
    auto* const graphic = Object().Get<Engine::Graphic>();
    if (!graphic) return;
    if (!graphic->Material())
        graphic->SetMaterial(std::make_shared<Engine::Material>(
            Engine::Material{"Effects", {{ShaderController::FullGlowDissolveEdgeColorColor, {1.9f, 1.4f, 0.5f, 0}}}}));
    // A material that was there before is registered itself, not a copy, so others that share it
    // change too.
    RegisterTargetSkinMaterial(graphic->Material());
}

void ImageUltimateEffectController::OnEnable() {
    if (!image) image = Object().Get<Engine::Image>();
}

// ---- Named, but read by nobody ----

void UltimateEffectController::SineGlowFadeEffect(bool glows) { Set(ShaderController::SineGlowFade, glows); }

}  // namespace Orvane2
