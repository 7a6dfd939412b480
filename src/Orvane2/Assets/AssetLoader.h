#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"

namespace Orvane2 {

// Puts one asset below its object when a scene asks for it.
class AssetLoader : public Engine::Component {
public:
    Core::Text assetKey;
    void LoadAsset() { Place(); }
    COMPONENT

private:
    Engine::Routine Place();
};

}  // namespace Orvane2
