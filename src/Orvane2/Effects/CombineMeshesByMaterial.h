#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

// Makes one mesh of all those at and below its object that look alike, so that they are drawn in one go. They cannot
// move apart any more.
class CombineMeshesByMaterial : public Engine::Component {
public:
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
