/*
 * Reveals a label's text by elapsed real time, so a slow frame shows several letters at once.
 * Write starts the clock, and Update derives the letter count from it. _isWriting lasts until the
 * last letter is begun, _isWet a little longer, until it has fully appeared.
 */
#include "TenvoEngine/Widgets/Typewriter.h"

#include <cmath>
#include <numbers>

#include "Engine/World.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(Typewriter, Engine::Component)
    MEMBERS(Finished, next)
END

void Typewriter::Write(Core::Text text) {
    Paper().SetText(std::move(text));
    _isWriting = _isWet = true;
    _start = Engine::World::Current().RealTime();
    Update();
}

void Typewriter::ShowAll() {
    _isWriting = _isWet = false;
    Paper().ShowLetters(INFINITY);
}

void Typewriter::Stop() {
    // Once the last letter is begun, this does nothing and lets it finish appearing.
    if (std::exchange(_isWriting, false)) _isWet = false;
}

void Typewriter::ShowNext() {
    constexpr double Round = 1.6;
    constexpr float Reach = 3;
    next->SetActive(AsksForTap && !_isWriting && !Paper().Text().IsNullOrEmpty());
    // Remembered once, so that the sway does not drift.
    if (!_placeOfNext) _placeOfNext = next->Placement().Position;
    const double part = Engine::World::Current().RealTime() / Round * 2 * std::numbers::pi;
    next->SetPosition(*_placeOfNext + Engine::Vector3(Reach * static_cast<float>(std::sin(part)), 0, 0));
}

void Typewriter::Update() {
    if (next) ShowNext();
    if (!_isWet) return;
    // Begins at 1; after 0.15 seconds it is 11.
    const double letters = 1 + (Engine::World::Current().RealTime() - _start) / SecondsPerLetter;
    const int count = Paper().Layout().LetterCount();
    _isWet = letters < count + Engine::Writing::Wet;
    Paper().ShowLetters(_isWet ? static_cast<float>(letters) : INFINITY);
    // The flag is cleared before the signal, so it is raised once per text, and a listener may
    // call Write again. An empty text finishes within Write itself.
    if (letters >= count && std::exchange(_isWriting, false)) Finished();
}

}  // namespace TenvoEngine
