#include "TenvoEngine/Controller/SoundController.h"

#include <algorithm>

#include "Engine/World.h"

namespace TenvoEngine {

Engine::Routine SoundController::FadeOut(int playing, double fadeTime, bool stopWhenFaded) {
    const double start = Engine::World::Current().Time();
    const float volume = Engine::Audio::Volume(playing);
    for (double part = 0; part < 1 && Engine::Audio::IsPlaying(playing);) {
        co_await Engine::NextFrame();
        part = fadeTime > 0 ? std::min((Engine::World::Current().Time() - start) / fadeTime, 1.0) : 1;
        Engine::Audio::SetVolume(playing, volume * static_cast<float>(1 - part));
    }
    if (stopWhenFaded) Engine::Audio::Stop(playing);
}

int SoundController::FadeIn(Engine::Audio::Sound sound, double fadeTime) {
    sound.Volume = std::clamp(sound.Volume, 0.0f, 1.0f);
    sound.FadeIn = fadeTime * sound.Volume;
    return Engine::Audio::Play(sound);
}

}  // namespace TenvoEngine
