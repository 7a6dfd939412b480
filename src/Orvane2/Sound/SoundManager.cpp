#include "Orvane2/Sound/SoundManager.h"

#include <algorithm>
#include <cmath>

#include "Core/Random.h"
#include "Core/Strings.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Tween.h"
#include "Engine/World.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Controller/SoundController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::Audio;
using TenvoEngine::GameSceneController, TenvoEngine::SaveManager;

DESCRIBE_COMPONENT(SoundManager, TenvoEngine::SingletonBase)
    MEMBERS(soundAudioSource, musicAudioSource, voiceAudioSource, galaxyAudioSource)
END

static constexpr const char* SoundVolumeKey = "soundvolumeKey";
static constexpr struct {
    const char* Key;
    float (SoundManager::*Get)() const;
    void (SoundManager::*Set)(float);
} Volumes[] = {
    // by VolumeKind
    {SoundVolumeKey, &SoundManager::SoundVolume, &SoundManager::SetSoundVolume},
    {"musicvolumeKey", &SoundManager::MusicVolume, &SoundManager::SetMusicVolume},
    {"voicevolumeKey", &SoundManager::VoiceVolume, &SoundManager::SetVoiceVolume},
    {"galaxyvolumeKey", &SoundManager::GalaxyVolume, &SoundManager::SetGalaxyVolume},
};

void SoundManager::SingletonAwake() {
    const auto add = [this](const char* name, const char* group) {
        AudioSource& source = Engine::Object::Create(name, &Object()).Add<AudioSource>();
        source.Group = group;
        return &source;
    };
    soundAudioSource = add("Sounds", "effects");
    musicAudioSource = add("Music", "music");
    voiceAudioSource = add("Voices", "voice");
    galaxyAudioSource = add("Galaxy", "effects");
    Others().Sounds = {std::shared_ptr<void>(), this};
}

void SoundManager::OnDestroy() {
    if (Others().Sounds.get() == this) Others().Sounds = std::make_shared<Sounds>();
}

void SoundManager::OnStart() {
    for (const auto& volume : Volumes) (this->*volume.Set)(SaveManager::GetFloat(volume.Key, 1));
    _preload = Preload();
    _sceneLoaded = {Engine::World::Current().SceneLoaded, [this](Engine::Object&) {
                        if (_cacheAudioClips.empty() && !_preload.IsRunning()) _preload = Preload();
                    }};
}

// ---- Volumes ----

// Ears hear ratios: every step of the slider is the same number of decibels.
static constexpr float Quietest = -80;

void SoundManager::SetChannelVolume(std::string_view channel, float volume) {
    const float part = std::isnan(volume) ? 1 : std::clamp(volume, 0.0f, 1.0f);
    Audio::SetGroupVolume(channel, std::pow(10.0f, Quietest * (1 - part) / 20));
}

float SoundManager::ChannelVolume(std::string_view channel) {
    return 1 - 20 * std::log10(Audio::GroupVolume(channel)) / Quietest;
}

void SoundManager::SetGalaxyVolume(float volume) { galaxyAudioSource->SetVolume(std::clamp(volume, 0.0f, 1.0f)); }

float SoundManager::Volume(VolumeKind kind) const { return (this->*Volumes[static_cast<size_t>(kind)].Get)(); }

void SoundManager::SetVolume(VolumeKind kind, float volume) {
    const auto& entry = Volumes[static_cast<size_t>(kind)];
    (this->*entry.Set)(volume);
    SaveManager::SetFloat(entry.Key, volume);
}

// ---- Sounds that are at hand ----

Engine::Routine SoundManager::Preload() {
    for (const std::string& key : GetAssetKeysByLabels({"cached"})) {
        const std::shared_ptr<Sound> sound = co_await LoadAssetByAssetKey<Sound>(key);
        if (co_await Audio::Prepare(sound->Path) > 0) _cacheAudioClips.Set(key, *sound);
    }
}

void SoundManager::OnLowMemory() {
    _preload.Stop();
    _cacheAudioClips.clear();
    Audio::ForgetSilent();
}

// ---- Voices ----

// Players pick and move their crew all the time.
void SoundManager::Speak(const SharedModel::CharacterDesign& who, bool agrees) {
    constexpr double Pause = 20;
    const std::vector<std::string_view> words = Core::SplitKeepEmpty(who.SpeechVoice.Value(), ',');
    const std::string key(agrees ? words.back() : words.front());
    const double now = Engine::World::Current().RealTime();
    const double* const last = _spoken.Find(key);
    if (key.empty() || (last && now - *last < Pause)) return;
    _spoken.Set(key, now);
    PlayVoice(key);
}

// ---- By key and by id ----

bool SoundManager::HasScreen() {
    TenvoEngine::UIControllerInterface* const screen = GameSceneController::CurrentUIController();
    return screen && screen->SceneObjectRef();
}

void SoundManager::PlaySoundByKey(std::string_view key, bool isLooped, Source source) {
    if (HasScreen()) Begin(key, isLooped, source ? source : soundAudioSource);
}

void SoundManager::PlaySoundById(int assetId, bool isLooped, Source source) {
    if (const Asset* const asset = Asset::FindById(assetId))
        PlaySoundByKey(asset->AssetDesignName.Value(), isLooped, source);
}

void SoundManager::PlaySound(const Sound& sound, bool isLooped, Source source) {
    Sound played = sound;
    played.IsLooped = isLooped;
    (source ? source : soundAudioSource)->Play(played);
}

void SoundManager::PlayRandomSoundEffect(const std::vector<std::string>& keys, bool isLooped, Source source) {
    if (!keys.empty()) PlaySoundByKey(Core::Random::Any().OneOf(keys), isLooped, source);
}

void SoundManager::PlayRandomSoundEffect(const std::vector<int>& assetIds, bool isLooped, Source source) {
    if (!assetIds.empty()) PlaySoundById(Core::Random::Any().OneOf(assetIds), isLooped, source);
}

void SoundManager::Begin(std::string_view key, bool isLooped, Source source) {
    if (isLooped) _comingLoops[source.TryGet()].Stop();
    if (const Sound* const cached = _cacheAudioClips.Find(std::string(key)))
        return PlaySound(*cached, isLooped, source);
    Engine::Routine coming = BeginLater(std::string(key), isLooped, source);
    if (isLooped) _comingLoops.Set(source.TryGet(), coming);
}

Engine::Routine SoundManager::BeginLater(std::string key, bool isLooped, Source source) {
    const std::shared_ptr<Sound> sound = co_await LoadAssetByAssetKey<Sound>(key);
    if (co_await Audio::Prepare(sound->Path) > 0 && source && source->IsActive()) PlaySound(*sound, isLooped, source);
}

void SoundManager::StopSource(Source source) {
    if (!source) return;
    _comingLoops[source.TryGet()].Stop();
    source->Stop();
}

void SoundManager::PlaySoundWithFadeInOutDurationByKey(std::string_view key, double duration, bool adjustsPitch,
                                                       double fadeIn, double fadeOut, Source source) {
    if (HasScreen())
        PlayTimed(std::string(key), duration, adjustsPitch, fadeIn, fadeOut, source ? source : galaxyAudioSource);
}

Engine::Routine SoundManager::PlayTimed(std::string key, double duration, bool adjustsPitch, double fadeIn,
                                        double fadeOut, Source source) {
    constexpr const char* Kind = "timed";
    Sound sound = *co_await LoadAssetByAssetKey<Sound>(key);
    const double length = co_await Audio::Prepare(sound.Path);
    if (length <= 0 || !source) co_return;
    if (adjustsPitch && duration > 0) sound.Pitch = static_cast<float>(length / duration);
    sound.Volume = SoundVolume();
    sound.FadeIn = fadeIn;
    source->StopKind(Kind);
    const int playing = source->Play(sound, Kind);
    co_await Engine::Wait(std::max(fadeIn, duration - fadeOut));
    co_await TenvoEngine::SoundController::FadeOut(playing, fadeOut, true);
}

void SoundManager::PlayMusic(std::string_view key) {
    if (!HasScreen()) return;
    _music = key;
    Begin(key, true, musicAudioSource);
}

void SoundManager::PlayGameplayMusic() {
    if (_music != GalaxyMusic || !musicAudioSource->IsPlaying()) PlayGalaxyMusic();
}

// ---- Lists ----

void SoundManager::LoadSoundManagers(const std::vector<std::string_view>& labels) {
    std::vector<std::string> files;
    for (size_t i = 0; i < labels.size() && files.empty(); ++i) files = GetAssetKeysByLabels({labels[i]});
    LoadLists(std::move(files));
}

Engine::Routine SoundManager::LoadLists(std::vector<std::string> files) {
    for (const std::string& key : files) {
        const std::shared_ptr<SoundLists> file = co_await LoadAssetByAssetKey<SoundLists>(key);
        for (const SoundManagerObject& list : file->Lists) AddSoundManagerObject(list);
    }
}

void SoundManager::AddSoundManagerObject(const SoundManagerObject& list) {
    if (_soundManagerObjects.Contains(list.AudioType)) return;
    _soundManagerObjects.Set(list.AudioType, list.SoundEffects);
    const std::vector<Waiting> waiting = _soundManagerWaitActions.Get(list.AudioType);
    _soundManagerWaitActions.Erase(list.AudioType);
    for (const Waiting& request : waiting)
        if (request.From) PlaySoundFromSoundManager(list.AudioType, request.IsLooped, request.From);
}

void SoundManager::PlaySoundFromSoundManager(AudioType kind, bool isLooped, Source source) {
    if (!source) source = soundAudioSource;
    const std::vector<std::string>* const sounds = _soundManagerObjects.Find(kind);
    if (!sounds) _soundManagerWaitActions[kind].push_back({isLooped, source});
    else if (!sounds->empty()) Begin(Core::Random::Any().OneOf(*sounds), isLooped, source);
}

int SoundManager::Play(AudioType kind, bool isLooped, AudioSource* source) {
    const bool needsSource = isLooped && !source;
    if (needsSource) source = &Object().Add<AudioSource>();
    PlaySoundFromSoundManager(kind, isLooped, source);
    if (!needsSource) return 0;
    _ownLoops.Set(++_lastLoop, source);
    return _lastLoop;
}

void SoundManager::Stop(int playing) {
    if (const Source source = _ownLoops.Get(playing)) source->Destroy();
    _ownLoops.Erase(playing);
}

// ---- Sounds that belong to an object ----

void SoundManager::PlayDynamicSound(std::string_view key, Engine::Object* target, bool isLooped, double fadeIn,
                                    float spatialBlend) {
    if (!target) return;
    Attached& sound = _dynamicSounds[std::string(key)];
    if (sound.From) sound.From->Destroy();
    sound = {&target->Add<AudioSource>(), spatialBlend};
    PlayAttached(std::string(key), sound.From, isLooped, fadeIn);
}

// From its present volume. Of two fades the later one counts: it sets the volume last in each frame.
static Engine::Tween FadeAudioSourceVolume(SoundManager::Source source, float volume, double seconds) {
    return Engine::Tween::Value(
               source->Volume(), volume, seconds,
               [source](float present) {
                   if (source) source->SetVolume(present);  // the same key may sound anew meanwhile
               },
               &source->Object())
        .Ease(Engine::Easing::Linear);
}

Engine::Routine SoundManager::PlayAttached(std::string key, Source source, bool isLooped, double fadeIn) {
    Sound sound = *co_await LoadAssetByAssetKey<Sound>(key);
    sound.IsLooped = isLooped;
    if (co_await Audio::Prepare(sound.Path) <= 0 || !source) co_return;
    if (fadeIn > 0) {
        source->SetVolume(0);
        FadeAudioSourceVolume(source, 1, fadeIn);
    }
    source->Play(sound);
}

void SoundManager::StopDynamicSound(std::string_view key, double fadeOut) {
    const Source source = _dynamicSounds.Get(std::string(key)).From;
    if (!source) return;
    if (!source->IsPlaying()) return source->Destroy();  // it may still be on its way
    FadeAudioSourceVolume(source, 0, fadeOut).OnComplete([source] {
        if (source) source->Destroy();
    });
}

void SoundManager::LateUpdate() {
    _comingLoops.EraseIf([](const auto& entry) { return !entry.second.IsRunning(); });
    _dynamicSounds.EraseIf([](const auto& entry) { return !entry.second.From; });
    TenvoEngine::SceneControllerInterface* const scene = GameSceneController::CurrentSceneController();
    const Engine::Camera* const camera = scene ? scene->GetCamera(TenvoEngine::CameraType::Main) : nullptr;
    if (!camera) return;
    for (const auto& [key, sound] : _dynamicSounds) {
        const float across = camera->WorldToViewportPoint(sound.From->Object().WorldPosition()).x;  // 0 to 1
        sound.From->SetSide(sound.SpatialBlend * (2 * across - 1));
    }
}

// ---- Named, but read by nobody ----

void SoundManager::StopSound(Source source, AudioType kind) {
    StopSource(source);
    _soundManagerWaitActions.Erase(kind);
}

}  // namespace Orvane2
