#pragma once
#include "Core/Event.h"
#include "Engine/Component.h"

namespace Orvane2 {

// Tells whether the player of a scene has touched nothing for some seconds. What a guide waits for does not count.
class IdleController : public Engine::Component {
public:
    static bool IsPlayerIdle() { return _isIdle; }
    inline static Core::Event<bool> Changed;

    void OnDisable() override { SetIdle(false); }
    void Update() override;
    COMPONENT

private:
    static void SetIdle(bool isIdle);
    inline static bool _isIdle = false;
    double _quietTime = 0;
};

}  // namespace Orvane2
