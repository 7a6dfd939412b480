#include "Engine/Audio/Audio.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <sndfile.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Workers.h"
#include "Engine/World.h"

// Every sound is kept by its clock as well as by the device, so that a machine without one behaves alike.
namespace Engine {

namespace {

// Without a sound card, asking for one only fills the terminal with complaints. Said before the program begins: later,
// other threads read the environment.
[[maybe_unused]] const bool isSilent = access("/dev/snd", F_OK) != 0 && setenv("ALSOFT_DRIVERS", "pulse,null", 0) == 0;

struct Samples {
    std::vector<short> Values;
    int Channels = 1, Rate = 1;
};

struct Clip {
    ALuint Buffer = 0;
    double Seconds = 0;
    ~Clip() {
        if (Buffer) alDeleteBuffers(1, &Buffer);
    }
};

struct Playing {
    Audio::Sound What;
    std::shared_ptr<Clip> Recording;
    ALuint Source = 0;
    double Start = 0, Seconds = 0;
    double FadeStart = 0, FadeTime = 0;  // towards silence when IsEnding
    bool IsEnding = false;
};

struct State {
    ALCdevice* Device = nullptr;
    ALCcontext* Context = nullptr;
    bool WasOpened = false;
    std::string Folder = "content/sounds";
    Core::OrderedMap<std::string, std::shared_ptr<Clip>> Clips;  // a missing one is null
    Core::OrderedMap<std::string, float> Groups;
    Core::OrderedMap<int, Playing> All;
    int LastNumber = 0;

    void Open() {
        if (std::exchange(WasOpened, true)) return;
        Device = alcOpenDevice(nullptr);
        Context = Device ? alcCreateContext(Device, nullptr) : nullptr;
        if (!Context || !alcMakeContextCurrent(Context)) Context = nullptr;
        if (Device) std::atexit(Close);
    }
    static void Close();
};

State& Sounds() {
    static State& state = *new State;  // until the process ends
    return state;
}

void State::Close() {
    alcMakeContextCurrent(nullptr);
    if (Sounds().Context) alcDestroyContext(Sounds().Context);
    alcCloseDevice(Sounds().Device);
}

std::optional<Samples> Read(const std::string& file) {
    SF_INFO about{};
    for (const char* ending : {".ogg", ".wav"}) {
        SNDFILE* const open = sf_open(AssetFiles::PathOf(file + ending).c_str(), SFM_READ, &about);
        if (!open) continue;
        Samples samples{{}, about.channels, std::max(about.samplerate, 1)};
        samples.Values.resize(static_cast<size_t>(about.frames) * about.channels);
        sf_readf_short(open, samples.Values.data(), about.frames);
        sf_close(open);
        return samples;
    }
    return std::nullopt;
}

std::shared_ptr<Clip> Keep(const std::string& path, const std::optional<Samples>& samples) {
    State& state = Sounds();
    if (!samples) {
        Core::LogError("The sound " + path + " is missing");
        return state.Clips.Set(path, nullptr);
    }
    const auto clip = std::make_shared<Clip>();
    const auto& [values, channels, rate] = *samples;
    clip->Seconds = static_cast<double>(values.size()) / channels / rate;
    if (state.Context) {
        alGenBuffers(1, &clip->Buffer);
        alBufferData(clip->Buffer, channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, values.data(),
                     static_cast<int>(values.size() * sizeof(short)), rate);
    }
    return state.Clips.Set(path, clip);
}

std::shared_ptr<Clip> Load(const std::string& path) {
    const auto* const known = Sounds().Clips.Find(path);
    return known ? *known : Keep(path, Read(Sounds().Folder + "/" + path));
}

bool IsHere(const std::string& path) {
    const std::string file = Sounds().Folder + "/" + path;
    return AssetFiles::IsHere(file + ".ogg") && AssetFiles::IsHere(file + ".wav");
}

// The game does not stand still for a noise that is still on its way: it is heard the next time.
bool IsOnItsWay(const Audio::Sound& sound) {
    return !sound.IsLooped && !Sounds().Clips.Contains(sound.Path) && !IsHere(sound.Path);
}

// How much of it the fade lets through now.
double PartOf(const Playing& playing, double now) {
    if (playing.FadeTime <= 0) return 1;
    const double part = std::clamp((now - playing.FadeStart) / playing.FadeTime, 0.0, 1.0);
    return playing.IsEnding ? 1 - part : part;
}

float VolumeOf(const Playing& playing, double now) {
    return playing.What.Volume * Audio::GroupVolume(playing.What.Group) * static_cast<float>(PartOf(playing, now));
}

// Music takes much memory, and comes back seldom.
void Release(const Playing& playing) {
    constexpr double LongPiece = 20;  // seconds
    if (playing.Source) alDeleteSources(1, &playing.Source);
    if (playing.Recording->Seconds > LongPiece) Sounds().Clips.Erase(playing.What.Path);
}

}  // namespace

Operation<double> Audio::Prepare(std::string path) {
    if (path.empty()) co_return 0;
    State& state = Sounds();
    state.Open();
    while (!state.Clips.Contains(path) && !IsHere(path)) co_await NextFrame();
    if (!state.Clips.Contains(path)) {
        const auto read = [file = state.Folder + "/" + path] { return Read(file); };
        const auto samples = co_await Workers::Compute<std::optional<Samples>>(read);
        if (!state.Clips.Contains(path)) Keep(path, samples.value_or(std::nullopt));
    }
    const std::shared_ptr<Clip> clip = state.Clips.Get(path);
    co_return clip ? clip->Seconds : 0;
}

void Audio::ForgetSilent() {
    Sounds().Clips.EraseIf([](const auto& entry) { return entry.second.use_count() <= 1; });
}

int Audio::Play(const Sound& sound) {
    if (sound.Path.empty()) return 0;
    State& state = Sounds();
    state.Open();
    if (IsOnItsWay(sound)) return 0;
    const std::shared_ptr<Clip> clip = Load(sound.Path);
    if (!clip) return 0;
    const double now = World::Current().RealTime();
    Playing playing{sound, clip, 0, now, clip->Seconds / sound.Pitch, now, sound.FadeIn};
    if (state.Context) {
        alGenSources(1, &playing.Source);
        alSourcei(playing.Source, AL_BUFFER, static_cast<ALint>(clip->Buffer));
        alSourcei(playing.Source, AL_LOOPING, sound.IsLooped);
        alSourcef(playing.Source, AL_GAIN, VolumeOf(playing, now));
        alSourcef(playing.Source, AL_PITCH, sound.Pitch);
        alSourcePlay(playing.Source);
    }
    state.All.Set(++state.LastNumber, playing);
    return state.LastNumber;
}

void Audio::RunFrame() {
    const double now = World::Current().RealTime();
    Sounds().All.EraseIf([&](auto& entry) {
        Playing& playing = entry.second;
        const bool isOver = (!playing.What.IsLooped && now >= playing.Start + playing.Seconds) ||
                            (playing.IsEnding && now >= playing.FadeStart + playing.FadeTime);
        if (isOver) Release(playing);
        else if (playing.Source) alSourcef(playing.Source, AL_GAIN, VolumeOf(playing, now));
        return isOver;
    });
}

void Audio::Stop(int number, double fadeOut) {
    Playing* playing = Sounds().All.Find(number);
    if (!playing) return;
    if (fadeOut > 0) {
        // It goes on from where it is, also when it was fading already.
        const double now = World::Current().RealTime();
        playing->FadeStart = now - (1 - PartOf(*playing, now)) * fadeOut;
        playing->IsEnding = true;
        playing->FadeTime = fadeOut;
        return;
    }
    Release(*playing);
    Sounds().All.Erase(number);
}

void Audio::StopAll() {
    for (const auto& [number, playing] : Sounds().All) Release(playing);
    Sounds().All.clear();
}

bool Audio::IsPlaying(int number) { return Sounds().All.Contains(number); }
float Audio::Volume(int number) {
    const Playing* playing = Sounds().All.Find(number);
    return playing ? playing->What.Volume : 0;
}
void Audio::SetVolume(int number, float volume) {
    if (Playing* playing = Sounds().All.Find(number)) playing->What.Volume = volume;
}
void Audio::SetSide(int number, float side) {
    const Playing* playing = Sounds().All.Find(number);
    if (!playing || !playing->Source) return;
    side = std::clamp(side, -1.0f, 1.0f);
    alSourcei(playing->Source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSource3f(playing->Source, AL_POSITION, side, 0, -std::sqrt(1 - side * side));  // always as near
}
std::vector<std::string> Audio::Heard() {
    std::vector<std::string> paths;
    for (const auto& [number, playing] : Sounds().All) paths.push_back(playing.What.Path);
    return paths;
}
void Audio::SetGroupVolume(std::string_view group, float volume) { Sounds().Groups.Set(std::string(group), volume); }
float Audio::GroupVolume(std::string_view group) { return Sounds().Groups.Get(std::string(group), 1); }
void Audio::SetFolder(std::string folder) {
    Sounds().Folder = std::move(folder);
    Sounds().Clips.clear();
}

}  // namespace Engine
