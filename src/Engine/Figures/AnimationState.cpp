/*
 * Plays animations on numbered tracks and works out one pose from them. Set, Add, SetEmpty and
 * Clear change the lanes and note what started or ended; Update then moves the time on, passes
 * from entry to entry, and calls Apply for the pose and TellAll for the listeners, in that order.
 * Apply builds _pose anew from _base each time, from track 0 upwards. Track 0 alone mixes over
 * from the pose before it.
 */
#include "Engine/Figures/AnimationState.h"

#include <algorithm>
#include <cmath>

#include "Engine/World.h"

namespace Engine {

// Chooses a build at once, because MakeEntry and Apply read through _manner without asking whether
// it is set.
AnimationState::AnimationState(std::shared_ptr<const SkeletonData> data) : _data(std::move(data)) { SetBuild(""); }

void AnimationState::SetBuild(std::string_view name) {
    _manner = &_data->FindBuild(name).Manner;
    _stand = _data->Channels().Stand;
    // Adds goes by the same index as Numbers and must be at least as long. Entries made earlier
    // keep the durations of the build they were made under.
    for (size_t i = 0; i < _stand.Numbers.size(); ++i) _stand.Numbers[i] += _manner->Adds[i];
    _pose = _base = _stand;
}

// ---- Tracks ----

AnimationState::Lane& AnimationState::LaneOf(int track) {
    if (track < 0) throw Core::ArgumentError("Tracks are counted from 0.");
    // Asking for track 2 first also makes lanes 0 and 1. Growing may move the lanes, so a
    // reference to one must not be kept across a call for a higher track.
    if (static_cast<size_t>(track) >= _lanes.size()) _lanes.resize(static_cast<size_t>(track) + 1);
    return _lanes[track];
}

std::shared_ptr<TrackEntry> AnimationState::MakeEntry(int track, const Animation* animation, bool loop) const {
    auto entry = std::make_shared<TrackEntry>();
    entry->Animation = animation;
    entry->Track = track;
    entry->Loop = loop;
    // A build whose Time is 1.5 stretches an animation of 2 seconds to 3. Without an animation
    // both are 0.
    entry->AnimationEnd = entry->Duration = animation ? animation->Duration * _manner->Time : 0;
    entry->MixDuration = DefaultMix;
    return entry;
}

void AnimationState::Start(std::shared_ptr<TrackEntry> entry) {
    Lane& lane = LaneOf(entry->Track);
    if (lane.Current) _notices.push_back({Notice::Ended, lane.Current});
    if (entry->Track == 0) {
        _base = _stand;
        // Keeps the pose shown now as the start of the mix; before the first Apply there is none
        // worth keeping, so the mix takes no time. MixDuration is read just here: changing it
        // still counts for a queued entry, but no longer for one that has started.
        _before = _pose, _mixed = 0, _mixDuration = _isFresh ? 0 : entry->MixDuration;
    }
    lane.Current = std::move(entry);
    _notices.push_back({Notice::Started, lane.Current});
}

std::shared_ptr<TrackEntry> AnimationState::Set(int track, std::string_view animation, bool loop) {
    const Animation* const found = _data->FindAnimation(animation);
    // An unknown name leaves the track and its queue as they were.
    if (!found) return nullptr;
    LaneOf(track).Queue.clear();
    Start(MakeEntry(track, found, loop));
    return Current(track);
}

std::shared_ptr<TrackEntry> AnimationState::Add(int track, std::string_view animation, bool loop, float delay) {
    const Animation* const found = _data->FindAnimation(animation);
    if (!found) return nullptr;
    const std::shared_ptr<TrackEntry> entry = MakeEntry(track, found, loop);
    entry->Delay = delay;
    if (Lane& lane = LaneOf(track); lane.Current) lane.Queue.push_back(entry);
    else Start(entry);
    return entry;
}

std::shared_ptr<TrackEntry> AnimationState::SetEmpty(int track, float mixDuration) {
    LaneOf(track).Queue.clear();
    const std::shared_ptr<TrackEntry> entry = MakeEntry(track, nullptr, false);
    entry->MixDuration = mixDuration;
    Start(entry);
    return entry;
}

void AnimationState::Clear(int track) {
    Lane& lane = LaneOf(track);
    lane.Queue.clear();
    if (!lane.Current) return;
    // Apply starts from _base, so this holds the pose, with what higher tracks added to it, until
    // Start on track 0 or SetBuild puts the stand back.
    if (track == 0) _base = _pose;
    _notices.push_back({Notice::Ended, std::exchange(lane.Current, nullptr)});
}

std::shared_ptr<TrackEntry> AnimationState::Current(int track) const {
    return track < 0 || static_cast<size_t>(track) >= _lanes.size() ? nullptr : _lanes[track].Current;
}

// ---- Time ----

void AnimationState::Update(float seconds) {
    for (size_t track = 0; track < _lanes.size(); ++track) {
        double left = seconds;
        while (const std::shared_ptr<TrackEntry> entry = _lanes[track].Current) {
            auto& queue = _lanes[track].Queue;
            const double to = entry->Time + left * entry->TimeScale;
            if (queue.empty() || queue.front()->Delay > to) {
                Move(entry, to);
                break;
            }
            // With the entry at 0.9, a step of 0.3 and a Delay of 1, the old one moves to 1 and
            // the next gets the remaining 0.2. A Delay that has already passed starts the next one
            // now and never turns time back.
            const double start = std::max<double>(queue.front()->Delay, entry->Time);
            Move(entry, start);
            left = to - start;
            const std::shared_ptr<TrackEntry> next = queue.front();
            queue.erase(queue.begin());
            Start(next);
        }
    }
    _mixed += seconds;
    Apply();
    // Comes last because listeners may call Set or Add, which change the lanes and queues that the
    // loop above walks through.
    TellAll();
}

// Notes what happens on the way, in every round of a loop.
void AnimationState::Move(const std::shared_ptr<TrackEntry>& entry, double to) {
    const double from = std::exchange(entry->Time, to), end = entry->AnimationEnd;
    if (!entry->Animation || to <= from || end <= 0) return;
    const Animation& animation = *entry->Animation;
    const float perFrame = entry->Duration / animation.Duration / Animation::FramesPerSecond;
    const int last = entry->Loop ? static_cast<int>(to / end) : 0;
    for (int round = entry->Loop ? static_cast<int>(from / end) : 0; round <= last; ++round) {
        const double start = round * end;
        for (const auto& [frame, name] : animation.Movement->Events) {
            const double inside = (frame - animation.FirstFrame) * perFrame, at = start + inside;
            // Leaves out events of the movement that lie outside this animation's frames, and
            // those at or after the end of a round.
            if (inside < 0 || inside >= end || inside > entry->Duration) continue;
            // A step takes in its end but not its start, so nothing is told twice; an event at 0
            // needs its own case. With an end of 2, a step from 1.5 to 2.5 notes the completion at
            // 2, then an event at 0.3 as 2.3.
            if (at <= to && (at > from || at == 0)) _notices.push_back({Notice::Happened, entry, name});
        }
        if (start + end > from && start + end <= to) _notices.push_back({Notice::Completed, entry});
    }
}

void AnimationState::Apply() {
    _pose = _base;
    for (const Lane& lane : _lanes) {
        if (!lane.Current || !lane.Current->Animation) continue;
        const TrackEntry& entry = *lane.Current;
        const Animation& animation = *entry.Animation;
        const double end = entry.AnimationEnd;
        const double time = entry.Loop && end > 0 ? std::fmod(entry.Time, end) : std::min(entry.Time, end);
        const auto part = static_cast<float>(std::clamp(time / entry.Duration, 0.0, 1.0));
        // Turns stretched time back into frames: 1.5 of 3 seconds is a part of 0.5, which is 1
        // second into an animation of 2.
        animation.Movement->Apply(animation.FirstFrame + part * animation.Duration * Animation::FramesPerSecond,
                                  *_manner, _data->Channels().Stand, _pose);
    }
    _isFresh = false;
    // Also keeps a mix of 0 seconds from being divided by.
    if (_mixed >= _mixDuration) return;
    // Starts and ends gently: 0.03 of 0.12 seconds is a part of 0.25 and a weight of about 0.16.
    const float part = _mixed / _mixDuration, weight = part * part * (3 - 2 * part);
    for (size_t i = 0; i < _pose.Numbers.size(); ++i)
        _pose.Numbers[i] = _before.Numbers[i] + (_pose.Numbers[i] - _before.Numbers[i]) * weight;
    // What was held until now is let go softly.
    for (size_t i = 0; i < _pose.Holds.size(); ++i)
        if (_pose.Holds[i] == 0) _pose.Holds[i] = _before.Holds[i];
    if (_pose.Pin == 0) _pose.Pin = _before.Pin;
}

// What a listener sets off is told in the next update.
void AnimationState::TellAll() {
    for (const Notice& notice : std::exchange(_notices, {}))
        World::Guard("the end of an animation", [&] {
            TrackEntry& entry = *notice.Entry;
            const auto tell = [&](const Core::Event<TrackEntry&>& own, const Core::Event<TrackEntry&>& all) {
                // The entry's own listeners hear it before those of the whole state. The notice
                // shares the entry, so it outlives being replaced.
                own(entry), all(entry);
            };
            if (notice.What == Notice::Started) tell(entry.Started, Started);
            if (notice.What == Notice::Ended) tell(entry.Ended, Ended);
            if (notice.What == Notice::Completed) tell(entry.Completed, Completed);
            if (notice.What == Notice::Happened) entry.Happened(entry, notice.Name), Happened(entry, notice.Name);
        });
}

}  // namespace Engine
