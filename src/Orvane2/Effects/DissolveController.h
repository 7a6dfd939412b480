#pragma once
#include "Engine/Stage/Stage.h"

namespace Orvane2 {

// Everything with the material on its object dissolves by itself from the moment at which somebody sets that material's
// "_StartAnimation" to 1. Back at 0, it may happen again.
class DissolveController : public Engine::Component {
public:
    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    std::shared_ptr<Engine::Material> mat;
    bool isAnimated = false;
};

}  // namespace Orvane2
