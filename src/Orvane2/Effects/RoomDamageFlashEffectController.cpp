#include "Orvane2/Effects/RoomDamageFlashEffectController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomDamageFlashEffectController, Engine::Component)
    MEMBERS(roomDamageFlashSpr, flashFrequency, flashTime)
END

void RoomDamageFlashEffectController::OnStart() {
    constexpr float Usual = 50;
    roomDamageFlashSpr->SetScale(Engine::Vector3(Object().Rectangle().Size() / Usual, 1));
}

void RoomDamageFlashEffectController::SetDamageFlashEnable(bool enable) {
    if (roomDamageFlashSpr) roomDamageFlashSpr->SetActive(enable);
}

void RoomDamageFlashEffectController::StartDamageFlashEffect() {
    _currentFlashCount = 0;
    if (IsActive() && !_blinking.IsRunning()) _blinking = Blink();
}

Engine::Routine RoomDamageFlashEffectController::Blink() {
    while (_currentFlashCount++ < flashFrequency) {
        SetDamageFlashEnable(true);
        co_await Engine::Wait(flashTime);
        SetDamageFlashEnable(false);
        co_await Engine::Wait(flashTime);
    }
}

void RoomDamageFlashEffectController::OnDisable() { SetDamageFlashEnable(false); }

}  // namespace Orvane2
