#pragma once
#include "Engine/Routine.h"

namespace Engine {

// Sounds of the content folder by path, without the ending. Silent on a machine without a sound device; what is played
// can still be asked, so tests need none.
class Audio {
public:
    struct Sound {
        std::string Path;
        std::string Group = "effects";  // volumes are set for each group
        float Volume = 1;
        bool IsLooped = false;
        double FadeIn = 0;  // seconds
        float Pitch = 1;    // also its speed
    };
    // Reads a sound beside the main thread, so that it begins without a pause. Gives its length in seconds, 0 when it
    // is missing.
    static Operation<double> Prepare(std::string path);
    static void ForgetSilent();  // frees the memory of all that does not play
    // The number by which a playing sound is known; 0 when it is missing. One without a path is silence.
    static int Play(const Sound& sound);
    static int Play(std::string_view path) { return Play(Sound{std::string(path)}); }
    static void Stop(int playing, double fadeOut = 0);
    static bool IsPlaying(int playing);
    static float Volume(int playing);  // 0 when it is over
    static void SetVolume(int playing, float volume);
    static void SetSide(int playing, float side);  // from -1, left, to 1, right; where a sound has one channel only
    static std::vector<std::string> Heard();       // the paths, in the order of their starts
    static void SetGroupVolume(std::string_view group, float volume);
    static float GroupVolume(std::string_view group);
    static void SetFolder(std::string folder);
    static void RunFrame();  // called by the world
    static void StopAll();
};

}  // namespace Engine
