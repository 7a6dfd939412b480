#include "Engine/Audio/AudioSource.h"

#include <algorithm>

#include "Core/Random.h"

namespace Engine {

DESCRIBE_COMPONENT(AudioSource, Component)
    MEMBER(_volume, Key("Volume"))
    MEMBERS(Group)
    ACTION(Stop)
END

int AudioSource::Play(Audio::Sound sound, std::string_view kind) {
    std::erase_if(_playing, [&](const Playing& playing) {
        const bool isReplaced = sound.IsLooped && playing.IsLooped;
        if (isReplaced) Audio::Stop(playing.Number);
        return isReplaced || !Audio::IsPlaying(playing.Number);
    });
    const float volume = sound.Volume;
    const bool isLooped = sound.IsLooped;
    sound.Volume *= _volume;
    sound.Group = Group;
    const int number = Audio::Play(sound);
    if (number) _playing.push_back({number, std::string(kind), volume, isLooped});
    return number;
}

int AudioSource::PlayOneOf(const std::vector<std::string>& paths, bool isLooped, std::string_view kind) {
    if (paths.empty()) return 0;
    return Play({.Path = Core::Random::Any().OneOf(paths), .IsLooped = isLooped}, kind);
}

void AudioSource::SetVolume(float volume) {
    _volume = volume;
    for (const Playing& playing : _playing) Audio::SetVolume(playing.Number, playing.Volume * volume);
}

void AudioSource::SetSide(float side) {
    for (const Playing& playing : _playing) Audio::SetSide(playing.Number, side);
}

void AudioSource::Stop() {
    for (const Playing& playing : _playing) Audio::Stop(playing.Number);
    _playing.clear();
}

void AudioSource::StopKind(std::string_view kind) {
    std::erase_if(_playing, [&](const Playing& playing) {
        if (playing.Kind == kind) Audio::Stop(playing.Number);
        return playing.Kind == kind;
    });
}

bool AudioSource::IsPlaying() const {
    return std::ranges::any_of(_playing, [](const Playing& playing) { return Audio::IsPlaying(playing.Number); });
}

}  // namespace Engine
