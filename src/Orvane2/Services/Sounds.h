#pragma once
#include <string_view>
#include <vector>

#include "Orvane2/Assets/SoundConfigs.h"
#include "Orvane2/Services/Others.h"

namespace Engine {
class AudioSource;
}
namespace SharedModel {
struct CharacterDesign;
}

namespace Orvane2 {

struct Sounds {
    virtual ~Sounds() = default;
    // One of the sounds for something that happens. With a source it comes from there and ends with it; a loop without
    // one gives the number that ends it.
    virtual int Play(AudioType kind, bool isLooped = false, Engine::AudioSource* source = nullptr) { return 0; }
    virtual void Stop(int playing) {}
    // Somebody of the crew says hello, or agrees. Who has just said it says nothing.
    virtual void Speak(const SharedModel::CharacterDesign& who, bool agrees) {}
    // Brings the lists of a scene: of the first label that has any.
    virtual void LoadSoundManagers(const std::vector<std::string_view>& labels) {}
    virtual void PlayLoadingMusic() {}
    virtual void PlayGameplayMusic() {}
};

}  // namespace Orvane2
