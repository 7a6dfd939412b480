#pragma once
#include "Engine/Canvas/Widgets.h"

namespace TenvoEngine {

// A few words beside what they speak of. They go by themselves or with the next touch. There is never more than one.
class Hint : public Engine::Component {
public:
    Engine::Handle<Engine::Label> Text;
    float MostWidth = 320;
    double ShownTime = 3, FadeTime = 0.12;

    // Above the object, or below it where there is no room.
    static void Show(const Engine::Object& beside, std::string text);
    COMPONENT

private:
    void StandBeside(const Engine::Object& object);
    Engine::Routine ComeAndGo();
};

// Tells why the control of its object cannot be used, to a player who tries. While there is a reason, it is locked.
class DisabledReason : public Engine::Component, public Engine::IPointerHandler {
public:
    std::string Title;  // of an alert that tells it; without one it is a hint
    const std::string& Reason() const { return _reason; }
    void SetReason(std::string reason);  // none frees the control

    void OnWake() override;
    unsigned HandledActions() const override { return static_cast<unsigned>(Engine::PointerAction::Click); }
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT

private:
    std::string _reason;
};

// Turns its object evenly, for as long as the player has to wait.
class Spinner : public Engine::Component {
public:
    float DegreesPerSecond = -180;  // to the left where it is positive
    void Update() override;
    COMPONENT
};

}  // namespace TenvoEngine
