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
    float Duration = 0;      // of the animation, which slow builds stretch
    float AnimationEnd = 0;  // later than that, the last pose is held
    float TimeScale = 1;
    float MixDuration = 0;  // how long it takes over from what moved before
    double Time = 0;        // since its start

    std::string_view Name() const { return Animation ? std::string_view(Animation->Name) : ""; }

    // A replaced one ends; one that came to its end completes, and a loop does so each time.
    Core::Event<TrackEntry&> Started, Ended, Completed;
    Core::Event<TrackEntry&, const std::string&> Happened;  // what the animation tells
};

// What somebody does: an animation and its queue on each track. Higher tracks lie over lower ones and move only what
// their animations mention. Listeners hear of everything in the next update, so whoever sets an animation can still
// add them.
class AnimationState {
public:
    explicit AnimationState(std::shared_ptr<const SkeletonData> data);
    void SetBuild(std::string_view name);  // nothing is mixed over from before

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

    void Update(float seconds);
    const Engine::Pose& Pose() const { return _pose; }

private:
    struct Lane {
        std::shared_ptr<TrackEntry> Current;
        std::vector<std::shared_ptr<TrackEntry>> Queue;
    };
    struct Notice {
        enum Kind { Started, Ended, Completed, Happened } What;
        std::shared_ptr<TrackEntry> Entry;
        std::string Name = {};
    };
    Lane& LaneOf(int track);
    std::shared_ptr<TrackEntry> MakeEntry(int track, const Animation* animation, bool loop) const;
    void Start(std::shared_ptr<TrackEntry> entry);
    void Move(const std::shared_ptr<TrackEntry>& entry, double to);
    void Apply();
    void TellAll();

    std::shared_ptr<const SkeletonData> _data;
    const Manner* _manner = nullptr;
    std::vector<Lane> _lanes;
    std::vector<Notice> _notices;
    Engine::Pose _stand, _base, _pose;  // of the build; below all tracks; now
    Engine::Pose _before;               // when the last animation of track 0 took over
    float _mixed = 0, _mixDuration = 0;
    bool _isFresh = true;  // nothing was shown yet
};

}  // namespace Engine
