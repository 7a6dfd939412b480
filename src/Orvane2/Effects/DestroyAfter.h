#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"

namespace Orvane2 {

// Its object is there for a while only.
class DestroyAfter : public Engine::Component {
public:
    double duration = 0;  // seconds
    void OnStart() override { End(); }
    COMPONENT

private:
    Engine::Routine End();
};

}  // namespace Orvane2
