#pragma once
#include "Engine/Stage/Stage.h"
#include "Engine/Template.h"

namespace Engine {

ENUM(FeedbackKind, Shake = 0, Move = 1, Grow = 2, Blink = 3, Text = 4, Light = 5, Sound = 6, Effect = 7)

// One thing that happens when a player is told that something happened.
struct Feedback {
    std::string Label;
    FeedbackKind What = FeedbackKind::Shake;
    Handle<Object> Target;  // the player's own object, unless told otherwise
    double Delay = 0, Duration = 0.3;
    // How much of it there is on the way, in even steps; there and back again, unless told otherwise.
    std::vector<float> Course;
    // Shake and Move: how far it goes at a course of 1; Grow: what is added to the scale then; Text: how far it rises.
    Vector3 Range{1, 1, 0};
    Vector3 OtherRange{0};  // of every second time, unless 0
    float Speed = 20;       // Shake and Blink: how often in a second
    Engine::Color Color;    // Blink, Text and Light
    std::string Text;       // what the text says, or the path of the sound
    TemplateLink Made;      // Text, Light and Effect: what stands at the target meanwhile
    RECORD
};

// A list of things that happen together, described in a file:
//
//     "FeedbackPlayer": {"Steps": [{"What": "Shake", "Range": 2}, {"What": "Sound", "Text": "cached/error"}]}
class FeedbackPlayer : public Component {
public:
    std::vector<Feedback> Steps;

    // What is played already begins again. The intensity multiplies ranges, brightness and volume.
    void Play(float intensity);
    void Play() { Play(1); }
    void PlayReversed();  // from the end of each course to its start
    void Stop();          // what has not ended yet is as it was before
    bool IsPlaying() const { return !_running.empty(); }
    // The first one with a label, or of a kind; null where there is none. Changes show at the next time.
    Feedback* Find(std::string_view label);
    Feedback* Find(FeedbackKind what);

    void Update() override;
    void OnDisable() override { Stop(); }
    COMPONENT

private:
    // A step on its way, and what it did so far, so that others may move the same thing.
    struct Running {
        Feedback Step;
        float Intensity;
        bool IsReversed;
        double Time = 0;
        Vector3 Offset{0}, Growth{1};
        Handle<Engine::Object> Made = {};
        std::vector<std::pair<Handle<StageGraphic>, Engine::Color>> Colors = {};
    };
    void Begin(float intensity, bool isReversed);
    static void Start(Running& running);
    static void Show(Running& running, float part);
    static void Move(Running& running, Vector3 offset);
    static void Grow(Running& running, Vector3 growth);
    static void Blink(Running& running, float amount);
    static void End(Running& running);

    std::vector<Running> _running;
    int _times = 0;
};

}  // namespace Engine
