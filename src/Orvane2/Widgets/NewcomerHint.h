#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

// Tells those who have never fought what they can do.
class NewcomerHint : public Engine::Component {
public:
    static bool IsNeeded();
    void OnStart() override { Object().SetActive(IsNeeded()); }
    COMPONENT
};

}  // namespace Orvane2
