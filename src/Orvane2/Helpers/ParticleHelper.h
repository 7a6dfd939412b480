#pragma once
#include "Engine/Effects/Particles.h"

// All particles of an effect at once, and the looks that it can have: for what befalls a whole ship.
namespace Orvane2 {

namespace ParticleHelper {

// They start all over what is drawn there.
void SetParticleShapeMesh(Engine::Object& effect, Engine::Handle<Engine::StageGraphic> source, bool stop = false);
void SetParticleGroupDuration(Engine::Object& effect, float seconds);  // those that play begin anew
void Play(Engine::Object& effect);
void Stop(Engine::Object& effect);  // what is in the air ends its way
// False when the effect has no such look.
bool SetParticleCollection(Engine::Object& effect, std::string_view key);

// ---- Named, but read by nobody ----
void SetParticleGroupMaximum(Engine::Object& effect, int most);

}  // namespace ParticleHelper

// What is not set stays as it is.
struct ParticleSwitchModel {
    Engine::Handle<Engine::Particles> particleTarget;
    Core::Text picture;
    std::vector<Engine::Color> colors;
    RECORD
};

struct ParticleSwitchCollection {
    std::string key;
    std::vector<ParticleSwitchModel> switchModels;
    RECORD
};

// Gives an effect another look, such as the fire of an engine that follows the ship's skin. Of two with the same key
// the first one holds.
class ParticleSwitcher : public Engine::Component {
public:
    std::vector<ParticleSwitchCollection> SwitchCollections;
    bool ChangeParticleCollection(std::string_view key);
    COMPONENT
};

}  // namespace Orvane2
