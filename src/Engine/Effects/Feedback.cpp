/*
 * Plays a list of timed steps on objects. Begin copies the steps into running ones, and Update
 * lets their time pass: Start runs once when the delay is over, Show in the frames that follow,
 * and End when the duration is up. A running step remembers the offset and growth it has put on
 * its target, and Move and Grow apply the difference to that. So several steps, or other code, can
 * move the same object at once, and Stop can take a step's share back.
 */
#include "Engine/Effects/Feedback.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Core/Log.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Text/InterfaceText.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(Feedback)
    MEMBERS(Label, What, Target, Delay, Duration, Course, Range, OtherRange, Speed, Color, Text, Made)
END

DESCRIBE_COMPONENT(FeedbackPlayer, Component)
    MEMBER(Steps)
    {"Play", 0, &Engine::ActionTypeOf<static_cast<void (Self::*)()>(&Self::Play)>, {Core::NoJson, Core::NoCopy}},
        ACTION(PlayReversed)
    ACTION(Stop)
END

Feedback* FeedbackPlayer::Find(std::string_view label) {
    // The pointer leads into Steps and holds until that list gains or loses elements. What is
    // played already has its own copies and does not see a change.
    const auto found = std::ranges::find(Steps, label, &Feedback::Label);
    return found == Steps.end() ? nullptr : &*found;
}

Feedback* FeedbackPlayer::Find(FeedbackKind what) {
    const auto found = std::ranges::find(Steps, what, &Feedback::What);
    return found == Steps.end() ? nullptr : &*found;
}

void FeedbackPlayer::Play(float intensity) { Begin(intensity, false); }
void FeedbackPlayer::PlayReversed() { Begin(1, true); }

void FeedbackPlayer::Begin(float intensity, bool isReversed) {
    // This comes before the check, so that an inactive player also gives back what it has changed.
    Stop();
    if (!IsActive()) return;
    // The first play counts as 0 and takes Range, the second takes OtherRange, the third Range
    // again. Plays of an inactive player are not counted.
    const bool isOther = _times++ % 2;
    for (const Feedback& step : Steps) {
        Running& running = _running.emplace_back(Running{step, intensity, isReversed});
        if (isOther && step.OtherRange != Vector3(0)) running.Step.Range = step.OtherRange;
        if (!running.Step.Target) running.Step.Target = &Object();
    }
}

void FeedbackPlayer::Stop() {
    // The list is empty before anything is undone, so IsPlaying is false already. Offset 0 and
    // growth 1 undo a step's share, also for Move and Grow steps, which would keep it at their
    // natural end.
    for (Running& running : std::exchange(_running, {})) {
        if (!running.Step.Target) continue;
        Move(running, Vector3(0));
        Grow(running, Vector3(1));
        End(running);
    }
}

void FeedbackPlayer::Update() {
    for (Running& running : _running) {
        const Feedback& step = running.Step;
        // Asked before the time moves on, so that it is true in the frame that crosses the delay
        // and false afterwards. With a delay of 0.5 and frames of 0.2, the time goes 0.2, 0.4,
        // 0.6, and Start runs at 0.6.
        const bool isNew = running.Time <= step.Delay;
        running.Time += World::Current().FrameTime();
        if (!step.Target || running.Time <= step.Delay) continue;
        if (isNew) Start(running);
        // A duration of 0 counts as a whole course at once. The part is cut at 1 below, so a long
        // frame still shows the end of the course before the step is removed.
        const double part = step.Duration > 0 ? (running.Time - step.Delay) / step.Duration : 1;
        Show(running, static_cast<float>(std::min(part, 1.0)));
    }
    std::erase_if(_running, [](Running& running) {
        const bool isOver = !running.Step.Target || running.Time >= running.Step.Delay + running.Step.Duration;
        if (isOver) End(running);
        return isOver;
    });
}

// One that must be fetched first comes a little later, and the game goes on.
static Routine PlaySound(Handle<Object> target, Audio::Sound sound) {
    if (sound.Path.empty()) {
        Core::LogError("AssetPackSoundKey is null or empty");
        co_return;
    }
    if (target->GetOrAdd<AudioSource>().Play(sound)) co_return;
    co_await Audio::Prepare(sound.Path);
    // The target may have ended or been switched off during the wait.
    if (target && target->IsActive()) target->GetOrAdd<AudioSource>().Play(sound);
}

void FeedbackPlayer::Start(Running& running) {
    const Feedback& step = running.Step;
    if (step.What == FeedbackKind::Sound)
        PlaySound(step.Target, {step.Text, "effects", std::clamp(running.Intensity, 0.0f, 1.0f)});
    // The colors from before are kept, because Blink mixes from them in every frame and End
    // returns to them.
    if (step.What == FeedbackKind::Blink)
        for (const Handle<StageGraphic>& graphic : step.Target->GetAllInChildren<StageGraphic>())
            running.Colors.emplace_back(graphic, graphic->Color());
    if (!step.Made) return;
    // It stands below the target and so moves along with it; End destroys it.
    running.Made = &step.Made->Instantiate(step.Target.TryGet());
    if (Label* label = running.Made->GetInChildren<Label>()) {
        label->SetText(InterfaceText(step.Text));
        label->SetColor(step.Color);
    }
}

// Three waves that never meet, so that it does not look like a circle.
static Vector3 Tremble(double time) {
    const double turn = time * 2 * std::numbers::pi;
    return {std::sin(turn), std::sin(turn * 1.31 + 1.7), std::sin(turn * 0.83 + 4)};
}

void FeedbackPlayer::Show(Running& running, float part) {
    const Feedback& step = running.Step;
    static const std::vector<float> thereAndBack{0, 1, 0};
    const std::vector<float>& course = step.Course.empty() ? thereAndBack : step.Course;
    // With the course there and back, a part of 0.5 gives 1, and an intensity of 2 makes that 2.
    // Reversed, the course is read from 1 down to 0.
    const float amount = Along(course, running.IsReversed ? 1 - part : part, 0.0f) * running.Intensity;
    const double beat = (running.Time - step.Delay) * step.Speed;
    switch (step.What) {
        case FeedbackKind::Shake: return Move(running, step.Range * Tremble(beat) * amount);
        case FeedbackKind::Move: return Move(running, step.Range * amount);
        // The lower limit matters because Grow later divides by this value. A range of -2 at an
        // amount of 1 would give -1 and becomes 0.001.
        case FeedbackKind::Grow: return Grow(running, glm::max(1.0f + step.Range * amount, 1e-3f));
        // The first half of a beat shows the color, the second half the old one. At a speed of 20
        // a beat lasts 0.05 seconds.
        case FeedbackKind::Blink: return Blink(running, std::fmod(beat, 1) < 0.5 ? amount : 0);
        case FeedbackKind::Text:
            if (!running.Made) return;
            // The text rises by the part and not by the amount: steadily upwards, whatever the
            // course, the intensity or the direction, while the course goes into its alpha.
            running.Made->SetPosition(running.Made->Placement().Position - running.Offset + step.Range * part);
            running.Offset = step.Range * part;
            return running.Made->GetOrAdd<CanvasGroup>().SetAlpha(amount);
        case FeedbackKind::Light:
            if (!running.Made) return;
            for (const Handle<LightSpot>& light : running.Made->GetAllInChildren<LightSpot>())
                light->SetColor(step.Color), light->SetStrength(amount);
            return;
        case FeedbackKind::Sound:
        case FeedbackKind::Effect: return;
    }
}

void FeedbackPlayer::Move(Running& running, Vector3 offset) {
    // For a text, Offset belongs to the made object and not to the target, so the target must stay
    // where it is.
    if (running.Step.What == FeedbackKind::Text || offset == running.Offset) return;
    Engine::Object& target = *running.Step.Target;
    // If the step has added 2 to a place of 10, and somebody else moves the object from 12 to 15,
    // an offset of 3 leads to 15 - 2 + 3 = 16. The other's move survives.
    target.SetPosition(target.Placement().Position - running.Offset + offset);
    running.Offset = offset;
}

void FeedbackPlayer::Grow(Running& running, Vector3 growth) {
    if (growth == running.Growth) return;
    Engine::Object& target = *running.Step.Target;
    // A scale of 2 at a growth of 1.5 is 3; back at a growth of 1 it is 3 / 1.5 = 2.
    target.SetScale(target.Placement().Scale / running.Growth * growth);
    running.Growth = growth;
}

void FeedbackPlayer::Blink(Running& running, float amount) {
    for (const auto& [graphic, color] : running.Colors)
        if (graphic) graphic->SetColor(Lerp(color, running.Step.Color, amount));
}

void FeedbackPlayer::End(Running& running) {
    // An amount of 0 gives the old colors back. Other kinds have no colors stored, so nothing
    // happens for them.
    Blink(running, 0);
    // A shake can end away from its middle, so its offset is taken back. Move and Grow stay where
    // their course ends, which is the old place when its last value is 0.
    if (running.Step.What == FeedbackKind::Shake && running.Step.Target) Move(running, Vector3(0));
    if (running.Made) running.Made->Destroy();
}

}  // namespace Engine
