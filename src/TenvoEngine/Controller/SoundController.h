#pragma once
#include "Engine/Audio/Audio.h"
#include "Engine/Routine.h"

namespace TenvoEngine {

// Sounds that come and go softly.
namespace SoundController {

// Lowers a playing sound to silence within a time, and ends it there when asked to.
Engine::Routine FadeOut(int playing, double fadeTime, bool stopWhenFaded);
// Starts a sound in silence and raises it to its volume, at most 1; the whole way from 0 to 1 would take the fade time.
int FadeIn(Engine::Audio::Sound sound, double fadeTime);

}  // namespace SoundController

}  // namespace TenvoEngine
