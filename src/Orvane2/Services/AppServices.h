#pragma once
#include <functional>
#include <string>

#include "Engine/Routine.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// The service of a platform that brings news to a device while the game does not run. A desktop has none: nothing must
// be set up there, and it has no token.
struct AppServices {
    virtual ~AppServices() = default;
    // Sets up what is missing. 0 when all is there, else the service's own number for what is not.
    virtual Engine::Pending<int> CheckAndFixDependencies() {
        Engine::Pending<int> checked;
        checked.Complete(0);
        return checked;
    }
    // To be called with the token by which this device is reached, a secret, on the main thread.
    std::function<void(std::string)> TokenReceived;
};

}  // namespace Orvane2
