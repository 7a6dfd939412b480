#pragma once
#include "Core/Event.h"
#include "Engine/Figures/SkeletonData.h"

namespace Engine {

// One animation on its way over a track. All times are in seconds.
class TrackEntry {
public:
    const Engine::Animation* Animation = nullptr;  // null moves nothing: the track fades out
    int Track = 0;
    bool Loop = false;
    float Delay = 0;         // after the start of the entry before it
    float AnimationEnd = 0;  // later than the animation's own end, the last pose is held
    float TimeScale = 1;
    float MixDuration = 0;  // how long it takes over from what moved before
    float Time = 0;         // since its start

    std::string_view Name() const { return Animation ? std::string_view(Animation->Name) : ""; }
    float Duration() const { return Animation ? Animation->Duration : 0; }

    // A replaced one ends; one that came to its end completes, and a loop does so each time.
    Core::Event<TrackEntry&> Started, Ended, Completed;
    Core::Event<TrackEntry&, const std::string&> Happened;  // what the animation tells
};

// What somebody does: an animation and its queue on each track. Higher tracks lie over lower ones and move only what
// their animations mention. Listeners hear of everything in the next update, so whoever sets an animation can still
// add them.
class AnimationState {
public:
    explicit AnimationState(std::shared_ptr<const SkeletonData> data) : _data(std::move(data)) {}

    // Starts anew also what is playing. Null when there is no such animation.
    std::shared_ptr<TrackEntry> Set(int track, std::string_view animation, bool loop);
    // Starts `delay` seconds after the start of the one before it; at once on an empty track.
    std::shared_ptr<TrackEntry> Add(int track, std::string_view animation, bool loop, float delay);
    std::shared_ptr<TrackEntry> SetEmpty(int track, float mixDuration);
    void Clear(int track);  // the pose stays until something else moves it
    std::shared_ptr<TrackEntry> Current(int track) const;

    float DefaultMix = 0.12f;
    Core::Event<TrackEntry&> Started, Ended, Completed;
    Core::Event<TrackEntry&, const std::string&> Happened;

private:
    std::shared_ptr<const SkeletonData> _data;
};

}  // namespace Engine
