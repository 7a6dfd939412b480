#pragma once
#include "Engine/Canvas/Graphic.h"

namespace TenvoEngine {

// Writes the label beside it letter by letter, as fast on every machine.
class Typewriter : public Engine::Component {
public:
    static constexpr double SecondsPerLetter = 0.015;

    Engine::Signal<> Finished;            // the last letter was written
    Engine::Handle<Engine::Object> next;  // moves while the text stands there whole, and asks for a tap
    bool AsksForTap = true;               // else something else has to be done first

    void Write(Core::Text text);
    void ShowAll();  // at once, of which nobody is told
    void Stop();     // in the middle of it
    bool IsWriting() const { return _isWriting; }

    void Update() override;
    COMPONENT

private:
    Engine::Label& Paper() const { return *Object().Get<Engine::Label>(); }
    void ShowNext();

    std::optional<Engine::Vector3> _placeOfNext;
    bool _isWriting = false, _isWet = false;
    double _start = 0;
};

}  // namespace TenvoEngine
