#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"

namespace Orvane2 {

// Lets a room blink when it is hit. Another hit meanwhile lets it blink as often again from then on.
class RoomDamageFlashEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> roomDamageFlashSpr;  // covers a room of two by two cells; others stretch it
    int flashFrequency = 3;                             // how often it blinks
    double flashTime = 0.1;                             // seconds that it is seen, and then not

    void SetDamageFlashEnable(bool enable);
    void StartDamageFlashEffect();
    void OnStart() override;
    void OnDisable() override;
    COMPONENT

private:
    Engine::Routine Blink();
    Engine::Routine _blinking;
    int _currentFlashCount = 0;
};

}  // namespace Orvane2
