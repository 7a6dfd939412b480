#pragma once
#include "Engine/Effects/Lines.h"

namespace Orvane2 {

// A bar that runs around the middle of its rectangle, from the top to the right.
class RingBar : public Engine::LineGraphic {
public:
    void SetFillAmount(float part);
    void OnRectangleChanged() override { Draw(); }
    COMPONENT

private:
    void Draw();
    float _part = 1;
};

}  // namespace Orvane2
