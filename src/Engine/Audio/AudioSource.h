#pragma once
#include "Engine/Audio/Audio.h"
#include "Engine/Object.h"

namespace Engine {

// The sounds that come from an object, and end with it. One of them may loop; the others lie over it.
class AudioSource : public Component {
public:
    std::string Group = "effects";  // of all that it plays

    float Volume() const { return _volume; }
    void SetVolume(float volume);  // of all that it plays
    void SetSide(float side);      // from where it is heard, as in Audio
    // The number under which `Audio` knows it. The kind is whatever the caller wants to stop it by.
    int Play(Audio::Sound sound, std::string_view kind = {});
    int PlayOneOf(const std::vector<std::string>& paths, bool isLooped = false, std::string_view kind = {});
    void Stop();
    void StopKind(std::string_view kind);
    bool IsPlaying() const;

    void OnDisable() override { Stop(); }
    COMPONENT

private:
    struct Playing {
        int Number;
        std::string Kind;
        float Volume;
        bool IsLooped;
    };
    std::vector<Playing> _playing;
    float _volume = 1;
};

}  // namespace Engine
