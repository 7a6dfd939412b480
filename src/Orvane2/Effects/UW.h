#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

// Lets the picture on its object run past, again and again: so many times its own width and height in each second, to
// the left and down.
class UW : public Engine::Component {
public:
    float ScrollX = 0.5f, ScrollY = 0.5f;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT
};

}  // namespace Orvane2
