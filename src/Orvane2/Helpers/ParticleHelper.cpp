#include "Orvane2/Helpers/ParticleHelper.h"

#include <algorithm>

#include "Core/Log.h"

namespace Orvane2 {

using Engine::Object, Engine::Particles;

DESCRIBE(ParticleSwitchModel)
    MEMBERS(particleTarget, picture, colors)
END

DESCRIBE(ParticleSwitchCollection)
    MEMBERS(key, switchModels)
END

DESCRIBE_COMPONENT(ParticleSwitcher, Engine::Component)
    MEMBERS(SwitchCollections)
END

void ParticleHelper::SetParticleShapeMesh(Object& effect, Engine::Handle<Engine::StageGraphic> source, bool stop) {
    for (const auto& particles : effect.GetAllInChildren<Particles>(true)) {
        if (stop) particles->Stop(true);
        particles->Shape = Engine::EmitterShape::Graphic;
        particles->Source = source;
    }
}

void ParticleHelper::SetParticleGroupDuration(Object& effect, float seconds) {
    for (const auto& particles : effect.GetAllInChildren<Particles>(true)) {
        particles->Duration = seconds;
        if (particles->IsPlaying()) particles->Play(true);
    }
}

void ParticleHelper::Play(Object& effect) {
    for (const auto& particles : effect.GetAllInChildren<Particles>()) particles->Play(true);
}

void ParticleHelper::Stop(Object& effect) {
    for (const auto& particles : effect.GetAllInChildren<Particles>()) particles->Stop(true);
}

bool ParticleHelper::SetParticleCollection(Object& effect, std::string_view key) {
    auto* const switcher = effect.Get<ParticleSwitcher>();
    return switcher && switcher->ChangeParticleCollection(key);
}

bool ParticleSwitcher::ChangeParticleCollection(std::string_view key) {
    const auto found = std::ranges::find(SwitchCollections, key, &ParticleSwitchCollection::key);
    if (key.empty() || found == SwitchCollections.end()) {
        Core::LogWarning(Object().Path() + " has no particles of the look \"" + std::string(key) + "\".");
        return false;
    }
    for (const ParticleSwitchModel& model : found->switchModels) {
        if (!model.particleTarget) continue;
        if (!model.picture.IsNull()) model.particleTarget->SetPicture(model.picture);
        if (!model.colors.empty()) model.particleTarget->Colors = model.colors;
    }
    return true;
}

// ---- Named, but read by nobody ----

void ParticleHelper::SetParticleGroupMaximum(Object& effect, int most) {
    for (const auto& particles : effect.GetAllInChildren<Particles>(true)) particles->Most = most;
}

}  // namespace Orvane2
