/*
 * Switches decoration on and off by the flags of GraphicsController. The base class applies the
 * setting when its object is enabled and again with each GameSettingUpdate, and the derived
 * classes decide what is switched: the alpha of a group, particles or a light.
 */
#include "Orvane2/Effects/GameSettings.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Session/GraphicsController.h"

namespace Orvane2 {

using Flags = GraphicToggleSettingsFlags;
using TenvoEngine::NotificationType;

DESCRIBE(AbstractGameSetting, TenvoEngine::TenvoBehaviour)
END

DESCRIBE_COMPONENT(VFXConfig, AbstractGameSetting)
END

DESCRIBE_COMPONENT(ParticleConfig, AbstractGameSetting)
END

DESCRIBE_COMPONENT(LightingConfig, AbstractGameSetting)
END

std::span<const NotificationType> AbstractGameSetting::ListenNotificationTypes() const {
    // It must be static, since the span that is returned only points to it.
    static constexpr NotificationType types[] = {NotificationType::GameSettingUpdate};
    return types;
}

void AbstractGameSetting::OnEnable() {
    TenvoBehaviour::OnEnable();
    // Catches up with a change that came while the object was disabled.
    UpdateSetting();
}

void VFXConfig::UpdateSetting() {
    // The flag itself serves as alpha, so whatever is hidden stays active.
    Object().GetOrAdd<Engine::CanvasGroup>().SetAlpha(GraphicsController::GetGraphicToggleFlag(Flags::VFXEffect));
}

void ParticleConfig::UpdateSetting() {
    const bool areWanted = GraphicsController::GetGraphicToggleFlag(Flags::Particle);
    for (const auto& particles : Object().GetAllInChildren<Engine::Particles>(true)) particles->SetWanted(areWanted);
}

void LightingConfig::UpdateSetting() {
    if (auto* const light = Object().Get<Engine::LightSpot>())
        light->SetEnabled(GraphicsController::GetGraphicToggleFlag(Flags::VFXEffect));
}

}  // namespace Orvane2
