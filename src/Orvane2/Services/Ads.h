#pragma once
#include <string>

#include "Engine/Routine.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

enum class AdOutcome { Failed, Closed, Earned };

// A network of advertisements. `AdManager` keeps one film ready and shows it.
struct Ads {
    virtual ~Ads() = default;
    virtual Engine::Operation<bool> Load() { co_return false; }
    // Earned once it was seen to its end and the server has granted what the placement promises.
    virtual Engine::Operation<AdOutcome> Show(std::string placement, std::string customData) {
        co_return AdOutcome::Failed;
    }
};

}  // namespace Orvane2
