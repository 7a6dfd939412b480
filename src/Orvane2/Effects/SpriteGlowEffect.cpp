/*
 * Finds the image of its object when enabled and gives it a glowing material, built once on first
 * use.
 */
#include "Orvane2/Effects/SpriteGlowEffect.h"

#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(SpriteGlowEffect, Engine::Component)
    MEMBERS(ImageComponent)
END

const std::shared_ptr<Engine::Material>& SpriteGlowEffect::DefaultGlowMaterial() {
    static const auto material = std::make_shared<Engine::Material>(
        Engine::Material{"Effects",
                         {{ShaderController::SineGlowFade, Vector4(0.35f)},
                          {ShaderController::SineGlowColor, {0.96f, 0.72f, 0.25f, 1}}}});
    return material;
}

void SpriteGlowEffect::OnEnable() {
    // An image once found is not given the material again; where none was found, the next enabling
    // looks anew.
    if (ImageComponent) return;
    ImageComponent = Object().Get<Engine::Image>();
    if (ImageComponent) ImageComponent->SetMaterial(DefaultGlowMaterial());
}

}  // namespace Orvane2
