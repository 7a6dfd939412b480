#pragma once
#include "Orvane2/Galaxy/GmMarkers.h"

namespace Orvane2 {

// The sign over the goal of the trip. A touch flies there.
class GmFloatingWarpPin : public GmCanvasObject {
public:
    Engine::Handle<Engine::Label> titleText;

    void OnClickWrap();
    void LateUpdate() override;
    COMPONENT
};

}  // namespace Orvane2
