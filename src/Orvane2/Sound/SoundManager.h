#pragma once
#include "Engine/Audio/AudioSource.h"
#include "Orvane2/Services/Sounds.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

// What has a volume of its own.
ENUM(VolumeKind, Sound = 0, Music = 1, Voice = 2, Galaxy = 3)

// All that is heard: sounds by their keys or the ids of their assets, one of a list for each thing that happens, sounds
// that belong to objects, and music. What cannot be played is silent and troubles nobody.
namespace Orvane2 {

class SoundManager : public TenvoEngine::SingletonBehaviour<SoundManager>, public Sounds {
public:
    using Sound = Engine::Audio::Sound;
    using AudioSource = Engine::AudioSource;
    using Source = Engine::Handle<AudioSource>;  // where none is given, soundAudioSource

    Source soundAudioSource, musicAudioSource, voiceAudioSource, galaxyAudioSource;

    // ---- Volumes from 0 to 1 ----
    float Volume(VolumeKind kind) const;
    void SetVolume(VolumeKind kind, float volume);  // also for the next start
    float SoundVolume() const { return ChannelVolume("effects"); }
    void SetSoundVolume(float volume) { SetChannelVolume("effects", volume); }
    float MusicVolume() const { return ChannelVolume("music"); }
    void SetMusicVolume(float volume) { SetChannelVolume("music", volume); }
    float VoiceVolume() const { return ChannelVolume("voice"); }
    void SetVoiceVolume(float volume) { SetChannelVolume("voice", volume); }
    float GalaxyVolume() const { return galaxyAudioSource->Volume(); }
    void SetGalaxyVolume(float volume);

    // ---- By key and by id: only while a scene has its screen ----
    void PlaySoundByKey(std::string_view key, bool isLooped = false, Source source = {});
    void PlaySoundById(int assetId, bool isLooped = false, Source source = {});
    void PlaySound(const Sound& sound, bool isLooped = false, Source source = {});
    void PlayRandomSoundEffect(const std::vector<std::string>& keys, bool isLooped = false, Source source = {});
    void PlayRandomSoundEffect(const std::vector<int>& assetIds, bool isLooped = false, Source source = {});
    // Lasts so many seconds, with its fades; where the pitch is adjusted, the whole sound fits into them.
    void PlaySoundWithFadeInOutDurationByKey(std::string_view key, double duration, bool adjustsPitch, double fadeIn,
                                             double fadeOut, Source source = {});

    // ---- One of a list for each thing that happens ----
    void LoadSoundManagers(const std::vector<std::string_view>& labels) override;
    void AddSoundManagerObject(const SoundManagerObject& list);  // the first one of a kind stays
    // Waits for its list.
    void PlaySoundFromSoundManager(AudioType kind, bool isLooped = false, Source source = {});
    int Play(AudioType kind, bool isLooped, AudioSource* source) override;
    void Stop(int playing) override;
    void Speak(const SharedModel::CharacterDesign& who, bool agrees) override;

    // ---- Sounds that belong to an object, one for each key ----
    // With a spatial blend of 1 it is heard from where the object is on the screen, with 0 from everywhere.
    void PlayDynamicSound(std::string_view key, Engine::Object* target, bool isLooped, double fadeIn,
                          float spatialBlend);
    void StopDynamicSound(std::string_view key, double fadeOut);

    // ---- What has a name of its own: PlayClickSound(), PlayVictorySound() ... ----
#define NAMED_SOUND(operation, key) \
    void operation() { PlaySoundByKey(key); }
#include "Orvane2/Sound/NamedSounds.inc"
#undef NAMED_SOUND

    void PlayLoadingMusic() override { PlayMusic("01 - Loading v1.01 reduced intro"); }
    void PlayGalaxyMusic() { PlayMusic(GalaxyMusic); }
    void PlayGameplayMusic() override;  // goes on after a place that has no music of its own
    void PlayStoryMusic() { PlayMusic("Story_Music"); }
    void PlaySelectingShipMusic() { PlayMusic("03 - Selecting Ship v1.00"); }
    void PlayBattleMusic() { PlayMusic("04 - Battle v2.00"); }
    void PlayLobbyStoryMusic() { PlayMusic("05 - Lobby Story v1.00"); }

    void PlayGxyAccelerationSound(double duration, bool adjustsPitch, double fadeIn, double fadeOut) {
        PlaySoundWithFadeInOutDurationByKey("GxyAcceleration", duration, adjustsPitch, fadeIn, fadeOut);
    }

    void OnStart() override;
    void LateUpdate() override;
    void OnLowMemory() override;
    void OnDestroy() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    void StopLoopingSound() { StopSource(soundAudioSource); }
    void StopSound(Source source, AudioType kind);
    void PlayFemaleVoiceHelloSound() { PlayVoice("FemaleVoiceHello"); }
    void PlayFemaleVoiceHelloV2Sound() { PlayVoice("FemaleVoiceHello_Ver2"); }
    void PlayFemaleVoiceOkSound() { PlayVoice("FemaleVoiceOk"); }
    void PlayMaleVoiceAlrightThenSound() { PlayVoice("MaleVoiceAlrightThen"); }
    void PlayMaleVoiceHello() { PlayVoice("MaleVoiceHello"); }
    void PlayMaleVoiceHiThereSound() { PlayVoice("MaleVoiceHiThere"); }
    void PlayRobotVoiceDigiSound() { PlayVoice("RobotVoiceDigiSound"); }

protected:
    void SingletonAwake() override;

private:
    struct Waiting {
        bool IsLooped;
        Source From;
    };
    struct Attached {
        Source From;
        float SpatialBlend;
    };

    static float ChannelVolume(std::string_view channel);
    static void SetChannelVolume(std::string_view channel, float volume);
    static bool HasScreen();
    Engine::Routine Preload();

    Engine::Routine LoadLists(std::vector<std::string> files);

    // At once where it is cached, else when it has come.
    void Begin(std::string_view key, bool isLooped, Source source);
    Engine::Routine BeginLater(std::string key, bool isLooped, Source source);
    void StopSource(Source source);
    static constexpr std::string_view GalaxyMusic = "Starmap_Music";
    void PlayMusic(std::string_view key);
    void PlayVoice(std::string_view key) { PlaySoundByKey(key, false, voiceAudioSource); }
    Engine::Routine PlayTimed(std::string key, double duration, bool adjustsPitch, double fadeIn, double fadeOut,
                              Source source);
    Engine::Routine PlayAttached(std::string key, Source source, bool isLooped, double fadeIn);

    std::string _music;  // the last piece that was asked for
    Core::OrderedMap<std::string, Sound> _cacheAudioClips;
    Engine::Routine _preload;
    // Loops on their way to a source, of which only the last one counts.
    Core::OrderedMap<const AudioSource*, Engine::Routine> _comingLoops;
    Core::OrderedMap<AudioType, std::vector<std::string>> _soundManagerObjects;
    Core::OrderedMap<AudioType, std::vector<Waiting>> _soundManagerWaitActions;
    Core::OrderedMap<int, Source> _ownLoops;  // of those that came without a source
    int _lastLoop = 0;
    Core::OrderedMap<std::string, Attached> _dynamicSounds;
    Core::OrderedMap<std::string, double> _spoken;  // when each voice was last heard
    Core::Subscription _sceneLoaded;
};

}  // namespace Orvane2
