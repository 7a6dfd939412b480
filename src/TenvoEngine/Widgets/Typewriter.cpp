#include "TenvoEngine/Widgets/Typewriter.h"

#include "Engine/World.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(Typewriter, Engine::Component)
    MEMBERS(Finished)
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

void Typewriter::Update() {
    if (!_isWet) return;
    const double letters = 1 + (Engine::World::Current().RealTime() - _start) / SecondsPerLetter;
    const int count = Paper().Layout().LetterCount();
    _isWet = letters < count + Engine::Writing::Wet;
    Paper().ShowLetters(_isWet ? static_cast<float>(letters) : INFINITY);
    if (letters >= count && std::exchange(_isWriting, false)) Finished();
}

}  // namespace TenvoEngine
